/*
 * Builds the commands for a chosen day together with the dialogs they ask through. Dialog hooks,
 * the failure notice, translation and navigation are gathered into one prompts object, which each
 * DayCommands receives beside the services and the caller's options. Since the questions are drawn
 * by these hooks, the returned dialogs must be rendered by the caller, or nothing asked here can
 * appear.
 */
import { useNavigation } from '@react-navigation/native'

import type { Navigation } from '@/framework/navigation/pages'
import { useModuleManager } from '@/framework/store/hooks'
import { useConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { PeriodTimeDialog } from '@/framework/ui/dialogs/SelectTimeDialog'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { useTrans } from '@/texts/AppI18n'

import { type DayCommandOptions, DayCommands, type DayPrompts } from './DayCommands'

/** `commandsOn(day)` is for event handlers; `dialogs` goes anywhere into the tree. */
export function useDayCommands(options?: DayCommandOptions) {
  const { t } = useTrans()
  const { services } = useModuleManager()
  const navigation = useNavigation<Navigation>()
  const fail = useFailureNotice()
  const [infoDlg, showInfo] = useInfoDlg()
  const [confirmDlg, confirm] = useConfirmDlg()
  // A three-way question on a two-way dialog: the confirm slot merges, the cancel slot starts anew
  // and the ignore slot backs out. That is why askNewOrMerge passes onMerge before onNew.
  const [startConfirmDlg, confirmStart] = useConfirmDlg({
    cancelText: t('home.newStartBtn'),
    ignoreText: t('dlg.cancel'),
    confirmText: t('app.merge'),
    noEmphasize: true,
  })
  const [periodTimeDlg, askTime] = useMountedDialog(PeriodTimeDialog, { ignoreText: t('home.stopRecordingBtn') })

  const prompts: DayPrompts = {
    t,
    confirm,
    fail,
    inform: (message) => showInfo(t('dlg.kindReminder'), message),
    // The middle button, "Cancel" here, is drawn only when it has an action.
    askNewOrMerge: (message, onNew, onMerge) =>
      confirmStart(t('home.startConfirmTitle'), message, onMerge, onNew, () => {}),
    // Opens at the current time and hands on milliseconds, not the dialog's Date.
    askClockTime: (title, onOK, onStopAsking) =>
      askTime(title, Date.now(), (time) => onOK(time.getTime()), undefined, onStopAsking),
    openPregnancyStart: (memberKey, selectedDate) =>
      navigation.navigate('PregnancyStartSetting', { memberKey, selectedDate }),
  }

  return {
    // A new object per call, bound to the day passed in and to this render's prompts.
    commandsOn: (day: number) => new DayCommands(services, prompts, day, options),
    confirm,
    dialogs: (
      <>
        {infoDlg}
        {confirmDlg}
        {startConfirmDlg}
        {periodTimeDlg}
      </>
    ),
  }
}
