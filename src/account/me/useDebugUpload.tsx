import type { ReactElement } from 'react'

import { Configure } from '@/framework/config'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { describeFailure } from '@/framework/i18n/describeFailure'
import { useService } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useEverySixthTap } from '@/framework/ui/touch/useEverySixthTap'
import { systemAlert } from '@/platform/system-alert'
import { useTrans } from '@/texts/AppI18n'

/** The hidden upload of all her records, for when support asks her for them. */
export function useDebugUpload(): [dialogs: ReactElement, onTap: () => void] {
  const { t } = useTrans()
  const periods = useService('PeriodService')
  const [waitNotice, showWait, hideWait] = useInfoDlg()
  const [receipt, showReceipt, hideReceipt] = useInfoDlg({ btnText: t('common.confirm'), keepShowing: true })

  const onUploaded = () => {
    const debugTime = DateTimeUtil.getDateTimeStr(Date.now())
    const values = { appName: Configure.APP_NAME, debugTime, userUUID: periods.getSetting('userUUID') ?? '' }
    hideWait()
    showReceipt(t('common.debugInfo'), t('common.debugInfoDesc', values), hideReceipt)
  }

  const onTap = useEverySixthTap(() => {
    showWait(t('common.generating'), t('common.generateDebugInfo'))
    const fail = (message: string) => {
      hideWait()
      systemAlert.show('DebugInfo generate error!', message, [{ text: t('dlg.known') }])
    }
    periods.uploadDebugInfo().then(
      (answer) => (answer === undefined || answer === 'pending' ? fail(t('sync.networkFailed')) : onUploaded()),
      (error: unknown) => fail(describeFailure(error)),
    )
  })

  const dialogs = (
    <>
      {waitNotice}
      {receipt}
    </>
  )
  return [dialogs, onTap]
}
