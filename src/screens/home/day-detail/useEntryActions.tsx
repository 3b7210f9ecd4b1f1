/*
 * Carries out what she asks of a row in the time line, choosing the call by the kind of entry.
 * Logged values go to the event service, run through the day's commands; period and phase
 * boundaries go to the commands themselves. The returned dialogs include those of useDayCommands
 * and must be rendered.
 */
import { useService } from '@/framework/store/hooks'
import { useSelectTimeDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useTrans } from '@/texts/AppI18n'

import type { DayAction } from '../day-commands/DayAction'
import { useDayCommands } from '../day-commands/useDayCommands'
import type { DetailEntry } from './detailEntries'

/** Deleting an entry of the day and changing its clock time, each after its question. */
export function useEntryActions(day: number, onPhaseChanged: () => void) {
  const { t } = useTrans()
  const events = useService('EventService')
  const { commandsOn, confirm, dialogs } = useDayCommands({ deletePhaseTitle: 'dlg.deleteConfirm', onPhaseChanged })
  const [timeDialog, selectTime] = useSelectTimeDlg()

  const onDelete = (entry: DetailEntry) => {
    const commands = commandsOn(day)
    // Boundaries leave here; the question below is only for logged values.
    if (entry.kind !== 'value') return commands.perform(getUndoing(entry))
    confirm(t('dlg.deleteConfirm'), t('home.deleteEventMsg', { name: entry.eventName }), () =>
      commands.run(() => events.removeEventValue(entry.eventType, day, entry.value, commands.memberKey)),
    )
  }

  const onEditTime = (entry: DetailEntry) => {
    const commands = commandsOn(day)
    // A boundary is titled by its valueName. The name is empty for a value of unknown type, and
    // then the general title is used.
    const name = entry.kind === 'value' ? entry.eventName : entry.valueName
    selectTime(name ? t('home.editTimeName', { name }) : t('home.editTime'), entry.eventTime, (chosen) => {
      const time = chosen.getTime()
      if (entry.kind === 'period') commands.setPeriodTime(entry.boundary, time)
      else if (entry.kind === 'phase') commands.setPhaseTime(entry.phase, entry.boundary, time)
      else commands.run(() => events.updateEventValueTime(entry.eventType, day, entry.value, time, commands.memberKey))
    })
  }

  return {
    onDelete,
    onEditTime,
    dialogs: (
      <>
        {dialogs}
        {timeDialog}
      </>
    ),
  }
}

/**
 * Deleting a boundary row undoes that boundary. A phase's start takes the whole phase with it,
 * while its end only reopens it. Cancelling a period names no record, as the commands are already
 * bound to the day.
 */
function getUndoing(entry: Exclude<DetailEntry, { kind: 'value' }>): DayAction {
  const isStart = entry.boundary === 'start'
  if (entry.kind === 'phase') return { kind: isStart ? 'deletePhase' : 'reopenPhase', phase: entry.phase }
  return isStart ? { kind: 'cancelPeriod' } : { kind: 'undoPeriodEnd', period: entry.period }
}
