/*
 * Decides whether leaving a day's log should first raise the question of a new period, and carries
 * out her answer. The guard compares the signs on record at opening with those at leaving, and
 * holds her only if the first ones came in between. A yes starts the period and may lead on to a
 * question about its start time. `proceed`, handed in by the guard's caller, is what finally lets
 * her go.
 */
import { type ReactNode, useState } from 'react'

import type { LeaveGuard } from '@/framework/navigation/useLeaveGuard'
import { useModuleManager } from '@/framework/store/hooks'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { PeriodTimeDialog } from '@/framework/ui/dialogs/SelectTimeDialog'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { useTrans } from '@/texts/AppI18n'

import { getPeriodEventCount, mayBeFirstDay, SIGNAL_TYPES } from './periodSignals'

/** When she has logged the first flow or pain of a day outside any period, asks on leaving whether one has begun. */
export function usePeriodGuess(day: number, memberKey: string): [dialogs: ReactNode, guard: LeaveGuard] {
  const { t } = useTrans()
  const manager = useModuleManager()
  const { EventService: events, PeriodService: periods, MemberService: members } = manager.services
  const showFailure = useFailureNotice()
  const [question, askGuess] = useConfirmDlg({
    cancelText: t('event.no'),
    confirmText: t('event.yes'),
    noEmphasize: true,
  })
  const [timeDialog, askTime] = useMountedDialog(PeriodTimeDialog, {})

  const hasSignals = () => getPeriodEventCount(events.getEventsByDate(day, memberKey)) > 0
  // Worked out on the first render and then kept, so a day that already had signs at opening never
  // raises the question.
  const [hadSignals] = useState(hasSignals)

  // Leaves at once, or after one more dialog if this member's setting asks for a start time.
  // Leaving does not wait for the write; a failure is reported when it comes.
  function checkRecordStartTime(proceed: () => void) {
    if (!members.getMemberSetting(memberKey).recordBeginTime) return proceed()
    const leaveWhile = (write: Promise<unknown>) => {
      write.catch(showFailure)
      proceed()
    }
    // The last callback also switches the setting off for this member, so later periods do not
    // bring up this dialog.
    askTime(
      t('event.recordPeriodStartTimeTitle'),
      new Date(),
      (time) => leaveWhile(periods.updatePeriodStartTime(day, time.getTime(), memberKey)),
      proceed,
      () => leaveWhile(members.updateMemberSetting(memberKey, 'recordBeginTime', false)),
    )
  }

  // The period must exist before its start time can be set, hence the chain. If starting it fails,
  // the failure is shown and `proceed` is not called.
  const ask = (proceed: () => void) =>
    askGuess(
      t('dlg.kindReminder'),
      t('event.periodStartGuessMsg'),
      () => void periods.startPeriod(day, false, memberKey).then(() => checkRecordStartTime(proceed), showFailure),
      proceed,
    )

  const guard: LeaveGuard = {
    // A write still under way holds her too, as its record may not be readable yet.
    holds: () =>
      !hadSignals && mayBeFirstDay(periods, day, memberKey) && (hasSignals() || events.isWriting(SIGNAL_TYPES)),
    ask(proceed) {
      // Signs that can be read already need no waiting. Otherwise the answer is only known after
      // the writes, and without a sign by then she leaves unasked.
      if (hasSignals()) return ask(proceed)
      // She was quicker than the disk: what she has just tapped counts too.
      void manager.whenWritten().then(() => (hasSignals() ? ask(proceed) : proceed()))
    },
  }

  const dialogs = (
    <>
      {question}
      {timeDialog}
    </>
  )
  return [dialogs, guard]
}
