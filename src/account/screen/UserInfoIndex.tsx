import { useLayoutEffect, useRef } from 'react'

import type { ScreenProps } from '@/framework/navigation/pages'
import { SwiperPage, type SwiperPageHandle } from '@/framework/ui/pager/SwiperPage'
import { useTrans } from '@/texts/AppI18n'

import { Login } from '../sign-in/login-tab/Login'
import { useIsLogin } from '../sign-in/useIsLogin'
import { CancelAccountButton } from './cancel/CancelAccountButton'
import { useCancelAccount } from './cancel/useCancelAccount'
import { UserInfo } from './profile-tab/UserInfo'
import { useReviewCheck } from './useReviewCheck'

/** The account screen: signing in and out, the public profile, and the way to delete the account. */
export function UserInfoIndex({ navigation, route }: ScreenProps<'UserInfoIndex'>) {
  const { t } = useTrans()
  const isLogin = useIsLogin()
  const pager = useRef<SwiperPageHandle<'login' | 'userInfo'>>(null)
  const [cancelDialogs, cancelAccount] = useCancelAccount()
  useReviewCheck()

  // Each new option draws the whole navigator again, so one without a sign-in gets none.
  useLayoutEffect(() => {
    if (!isLogin) return undefined
    navigation.setOptions({ headerRight: () => <CancelAccountButton onPress={cancelAccount} /> })
    return () => navigation.setOptions({ headerRight: undefined })
  }, [navigation, isLogin, cancelAccount])

  const tabs = [
    { key: 'login', name: t('login.login') },
    { key: 'userInfo', name: t('login.userInfo') },
  ] as const

  return (
    <>
      <SwiperPage
        ref={pager}
        items={tabs}
        renderPage={({ key }) =>
          key === 'login' ? (
            <Login nextStep={route.params?.nextStep} />
          ) : (
            <UserInfo switchLoginPage={() => pager.current?.selectKey('login')} />
          )
        }
      />
      {cancelDialogs}
    </>
  )
}
