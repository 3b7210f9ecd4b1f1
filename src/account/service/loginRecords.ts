/** The two settings that say who is signed in, and how a server's answer changes them. Neither holds a credential. */
import { newLoginStatus, newLoginTypeInfo } from '@/domain/account/login'
import { LoginType } from '@/framework/constants'
import type { AnsweredProvider, LoginStatus, LoginTypeInfo, UserLoginInfo } from '@/framework/server/wire'
import { isNumber, isObject, isText } from '@/framework/util/shapes'

import type { Providers } from './providers'

export type LoginInfo = Record<LoginType, LoginTypeInfo>

export interface LoginRecords {
  loginStatus: LoginStatus
  loginTypeInfo: LoginInfo
}

/** An account that the server has confirmed. */
export interface Account {
  userId: number
  accessToken: string
  veltoId: string | undefined
  listed: readonly AnsweredProvider[]
}

const loginTypes = Object.values(LoginType)

export function isLoginType(value: unknown): value is LoginType {
  return loginTypes.some((type) => type === value)
}

/** Reads a stored entry. Anything that is not an entry of that type gives a new one. */
function readEntry(type: LoginType, value: unknown): LoginTypeInfo {
  if (!isObject(value) || value.loginType !== type) return newLoginTypeInfo(type)
  return {
    loginType: type,
    isLogin: Boolean(value.isLogin),
    loginTime: isNumber(value.loginTime) ? value.loginTime : 0,
    logoutTime: isNumber(value.logoutTime) ? value.logoutTime : 0,
    authInfo: {},
    userInfo: isObject(value.userInfo) ? value.userInfo : {},
  }
}

export function readLoginInfo(stored: unknown): LoginInfo {
  const entries = loginTypes.map((type) => [type, readEntry(type, isObject(stored) && stored[type])])
  return Object.fromEntries(entries)
}

/** Every provider unbound. Apple's profile stays, because Apple tells it only once. */
export function withNothingBound({ apple }: LoginInfo): LoginInfo {
  const userInfo = apple.userInfo.user ? apple.userInfo : {}
  return readLoginInfo({ apple: { loginType: LoginType.AppleID, userInfo } })
}

export function signedOut(loginInfo: LoginInfo): LoginRecords {
  return { loginStatus: { ...newLoginStatus(), logoutTime: Date.now() }, loginTypeInfo: withNothingBound(loginInfo) }
}

export function requireAccount({ loginStatus, loginTypeInfo }: UserLoginInfo): Account {
  const { isLogin, userId = 0, accessToken, veltoId } = { ...loginStatus }
  if (!isLogin || !Number.isSafeInteger(userId) || userId <= 0 || !isText(accessToken) || !accessToken) {
    throw new Error('get response error')
  }
  return { userId, accessToken, veltoId, listed: loginTypeInfo }
}

/** The records of an account after a sign-in with `entry`. After a renewal there is no `entry`. */
export function signedIn(
  before: LoginRecords,
  { userId, veltoId, listed }: Account,
  providers: Providers,
  entry?: LoginTypeInfo,
): LoginRecords {
  const loginTypeInfo = { ...before.loginTypeInfo }
  if (entry?.loginType) loginTypeInfo[entry.loginType] = readEntry(entry.loginType, entry)

  for (const answered of listed) {
    const type = answered.loginType
    if (!answered.isLogin || !isLoginType(type)) continue
    const own = loginTypeInfo[type]
    const userInfo = isObject(answered.userInfo)
      ? providers[type].mergeUserInfo(own.userInfo, answered.userInfo)
      : own.userInfo
    if (!own.isLogin) loginTypeInfo[type] = { ...readEntry(type, answered), userInfo }
    else if (type === entry?.loginType) loginTypeInfo[type] = { ...own, userInfo }
  }

  const loginTime = before.loginStatus.isLogin ? before.loginStatus.loginTime : Date.now()
  const loginStatus = { ...before.loginStatus, isLogin: true, accessToken: null, loginTime, userId, veltoId }
  return { loginStatus, loginTypeInfo }
}
