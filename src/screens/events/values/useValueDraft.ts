import { useState } from 'react'

import type { EventType } from '@/domain/events/EventType'
import type { EventValue } from '@/domain/records'
import type { PlacedValue } from '@/engine/events/eventValues'
import type { RouteParams } from '@/framework/catalogue'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

export interface ValueDraft<Value extends EventValue = EventValue> extends PlacedValue<Value> {
  type: EventType
  /** The value as it is stored; nothing for a new one. */
  old: PlacedValue | undefined
  /** She has confirmed an edit, even one that changed nothing. */
  changed: boolean
  /** Without arguments, notes an edit of something else on the page. */
  edit(change?: Partial<Value>, day?: number): void
}

/** The value that a page is editing. `open` builds it once, from the time that a new value would take. */
export function useValueDraft<Value extends EventValue>(
  { event, dateTime, vv, useTime }: RouteParams['AddEventValue'],
  open: (time: number, stored: EventValue | undefined) => Value,
): ValueDraft<Value> {
  const [state, setState] = useState(() => {
    const now = Date.now()
    const day = dateTime || now
    const time = useTime ? day : DateTimeUtil.mergeTime(day, now)
    return { day, vv: open(time, vv), old: vv && { day, vv }, changed: false }
  })
  return {
    ...state,
    type: event.type,
    edit: (change, day) =>
      setState((held) => ({ ...held, day: day ?? held.day, vv: { ...held.vv, ...change }, changed: true })),
  }
}
