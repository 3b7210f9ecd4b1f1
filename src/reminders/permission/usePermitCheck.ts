import { useService } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { useTrans } from '@/texts/AppI18n'

/** A check for event handlers: true when reminders may be delivered, and otherwise a tip that says what is missing. */
export function usePermitCheck() {
  const { t } = useTrans()
  const notify = useService('NotifyService')
  const [tipDialog, showTip] = useInfoDlg()

  function checkHasNotifyPermit(): boolean {
    if (notify.hasNotifyPermit()) return true
    showTip(t('dlg.tips'), t(DeviceUtil.isIOS ? 'notify.openNotifyNotice' : 'notify.openCalendarNotice'))
    return false
  }

  return [tipDialog, checkHasNotifyPermit] as const
}
