import { type ReactElement, useEffect, useEffectEvent } from 'react'

import { LoginType } from '@/framework/constants'
import { useService } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { log } from '@/framework/util/log'
import { useTrans } from '@/texts/AppI18n'

const DELAY_MS = 200

/** When she can choose between Apple and WeChat, tells her that only WeChat also works on an Android phone. */
export function useWechatTip({ once }: { once: boolean }): ReactElement {
  const { t } = useTrans()
  const login = useService('LoginService')
  const [dialog, tell] = useInfoDlg()

  const show = useEffectEvent(() => {
    const hasChoice = login.checkSupport(LoginType.AppleID) && login.checkSupport(LoginType.WeChat)
    if (!hasChoice || login.isLogin() || (once && login.getSetting('hasShownWechatTips'))) return
    const remember = () => log.guard('noting the tip', () => login.saveSetting('hasShownWechatTips', true))
    tell(t('login.loginTip'), t('login.wechatLoginTip'), once ? remember : undefined)
  })
  useEffect(() => {
    const timer = setTimeout(() => show(), DELAY_MS)
    return () => clearTimeout(timer)
  }, [])

  return dialog
}
