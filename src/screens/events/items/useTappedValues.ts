import { startTransition, useOptimistic } from 'react'

import type { EventInfo } from '@/domain/events/EventInfo'
import type { EventValue } from '@/domain/records'
import { useEventValues } from '@/engine/events/eventHooks'
import { inTimeOrder, type Values } from '@/engine/events/eventValues'
import { useService } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'

import { applyTap, saveTap } from './tapRule'

/**
 * The day's values of a type, and the tap on one. While taps are being saved, their outcome is shown in place of what
 * is stored. If a tap could not be saved, the stored values show again.
 */
export function useTappedValues(
  event: EventInfo,
  day: number,
  memberKey: string,
): [Values, (value: EventValue['value']) => void] {
  const events = useService('EventService')
  const showFailure = useFailureNotice()
  const [shown, show] = useOptimistic(useEventValues(event.type, day, memberKey))

  function onSelectValue(value: EventValue['value']) {
    const tapped = { time: Date.now(), value }
    startTransition(async () => {
      // Shows a finished list. If the rule were applied to the store here, it would undo a tap that the store already
      // holds.
      show(inTimeOrder(applyTap(event, shown, tapped)))
      await saveTap(events, event, day, tapped, memberKey).catch(showFailure)
    })
  }

  return [shown, onSelectValue]
}
