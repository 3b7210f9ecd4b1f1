import type { ReactElement } from 'react'

import { describeFailure } from '@/framework/i18n/describeFailure'
import { useService } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useTrans } from '@/texts/AppI18n'

/**
 * What follows a sign-in begins once this phone knows her account, which as a rule is at once. If the account cannot come,
 * she is told, and the step does not begin.
 */
export function useKnownAccount(): [notice: ReactElement, whenKnown: (step: () => void, onFail?: () => void) => void] {
  const { t } = useTrans()
  const login = useService('LoginService')
  const sync = useService('SyncService')
  const [notice, tell] = useInfoDlg()

  const whenKnown = (step: () => void, onFail?: () => void) => {
    if (sync.knowsAccount()) return step()
    const fail = (error: unknown) => {
      onFail?.()
      tell(t('login.warmTips'), t('login.accountNotLoaded', { errMsg: describeFailure(error) }))
    }
    void login.spinUntilDone(login.untilAccountIsKnown()).then(step, fail)
  }
  return [notice, whenKnown]
}
