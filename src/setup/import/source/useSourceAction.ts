import { useNavigation } from '@react-navigation/native'
import { type ReactElement, useEffect, useRef } from 'react'

import { useCheckLoginDlg } from '@/account'
import type { Navigation } from '@/framework/navigation/pages'
import { useService } from '@/framework/store/hooks'
import type { PhotoSource } from '@/platform/photos/types'
import { useTrans } from '@/texts/AppI18n'

/**
 * One action at a time for both cards, and only when she is signed in. A tap waits through the sign-in and then runs by
 * itself, unless she has left the screen meanwhile.
 */
export function useSourceAction(
  action: (source: PhotoSource) => Promise<void>,
): [gate: ReactElement, onSource: (source: PhotoSource) => void] {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const login = useService('LoginService')
  const [gate, needLogin] = useCheckLoginDlg()
  const pending = useRef<PhotoSource>(undefined)
  const isInFlight = useRef(false)

  useEffect(() => navigation.addListener('blur', () => (pending.current = undefined)), [navigation])

  function drop() {
    pending.current = undefined
  }

  function resume() {
    const source = pending.current
    drop()
    if (!source || !navigation.isFocused() || !login.isLogin()) return
    isInFlight.current = true
    void action(source).finally(() => (isInFlight.current = false))
  }

  function onSource(source: PhotoSource) {
    if (isInFlight.current || (pending.current && !login.isLogin())) return
    pending.current = source
    needLogin(t('ai.loginRequired'), t('ai.loginRequiredDesc'), resume, true, drop)
  }

  return [gate, onSource]
}
