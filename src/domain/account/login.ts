import type { LoginType } from '@/framework/constants'
import type { LoginStatus, LoginTypeInfo } from '@/framework/server/wire'

/** One entry for each provider. At first it is a single blank entry, which reads as a map without any provider. */
export type LoginTypeInfos = Partial<LoginTypeInfo> & Partial<Record<LoginType, LoginTypeInfo>>

export function newLoginStatus(): LoginStatus {
  return { isLogin: false, accessToken: null, loginTime: 0, logoutTime: 0 }
}

export function newLoginTypeInfo(loginType?: LoginType): LoginTypeInfo {
  return { loginType, isLogin: false, loginTime: 0, logoutTime: 0, authInfo: {}, userInfo: {} }
}
