import { startTransition, useOptimistic } from 'react'

import type { EventInfo } from '@/domain/events/EventInfo'
import type { EventValue } from '@/domain/records'
import { useEventValues } from '@/engine/events/eventHooks'
import { inTimeOrder, type Values } from '@/engine/events/eventValues'
import { useService } from '@/framework/store/hooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'

import { applyTap, saveTap } from './tapRule'

/**
 * The day's values of a type, and the tap on one. While taps are on their way to the disk, their outcome is shown in
 * place of what is stored; a tap that could not be saved is thereby taken back.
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
      // A whole list, not the rule: laid over a store that has just taken the tap in, the rule would undo it.
      show(inTimeOrder(applyTap(event, shown, tapped)))
      await saveTap(events, event, day, tapped, memberKey).catch(showFailure)
    })
  }

  return [shown, onSelectValue]
}
