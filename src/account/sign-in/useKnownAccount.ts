import { useNavigation } from '@react-navigation/native'
import type { ReactElement } from 'react'

import { describeFailure } from '@/framework/i18n/describeFailure'
import { useModuleManager, useService } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useTrans } from '@/texts/AppI18n'

/**
 * What follows a sign-in begins once this phone knows her account, which as a rule is at once. If the account cannot come,
 * she is told, and the step does not begin.
 */
export function useKnownAccount(): [notice: ReactElement, whenKnown: (step: () => void, onFail?: () => void) => void] {
  const { t } = useTrans()
  const navigation = useNavigation()
  const manager = useModuleManager()
  const login = useService('LoginService')
  const sync = useService('SyncService')
  const [notice, tell] = useInfoDlg()

  const whenKnown = (step: () => void, onFail?: () => void) => {
    if (sync.knowsAccount()) return step()
    const fail = async (error: unknown) => {
      onFail?.()
      // She may be signing out: that ends the wait too.
      await manager.whenWritten()
      if (!login.isLogin()) return
      tell(t('login.warmTips'), t('login.accountNotLoaded', { errMsg: describeFailure(error) }))
    }
    // She may have gone on to something else.
    const goOn = () => (navigation.isFocused() ? step() : onFail?.())
    void login.spinUntilDone(login.untilAccountIsKnown()).then(goOn, fail)
  }
  return [notice, whenKnown]
}
