/**
 * Once an account has ended, the server cannot say whose records this phone has kept. The sign-ins that were bound to
 * it can: whoever signs in with one of them is the same person, whatever account that leads to now.
 */
import { LoginType } from '@/framework/constants'
import type { AnsweredProvider } from '@/framework/server/wire'
import { isObject, isText } from '@/framework/util/shapes'
import { Utils } from '@/framework/util/Utils'

import { isLoginType } from './loginRecords'

/** Where a provider's profile names her. WeChat's `openId` comes from the phone, and `unionid` from the server. */
const NAMES: Record<LoginType, readonly string[]> = {
  [LoginType.AppleID]: ['user'],
  [LoginType.WeChat]: ['unionid', 'openId'],
  [LoginType.Google]: ['id', 'email'],
  [LoginType.QQ]: [],
  [LoginType.Email]: ['email'],
}

/** The bound sign-ins, as digests: they outlast the account, and need not tell who she was. */
export function listSignIns(entries: readonly AnsweredProvider[]): string[] {
  return entries.flatMap(({ isLogin, loginType, userInfo }) => {
    if (!isLogin || !isLoginType(loginType) || !isObject(userInfo)) return []
    return NAMES[loginType].flatMap((name) => {
      const value = userInfo[name]
      if (!isText(value) || !value) return []
      const subject = loginType === LoginType.Email ? value.trim().toLowerCase() : value
      return `${loginType}:${Utils.md5(`${name}.${subject}`)}`
    })
  })
}

export const isByEmail = (signIn: string): boolean => signIn.startsWith(LoginType.Email)

/**
 * Those that prove who she is. Once an account has ended, anybody can open a new one with its e-mail address. So the
 * address counts only where there was nothing else.
 */
export function selectProofs(signIns: readonly string[]): readonly string[] {
  const byProvider = signIns.filter((signIn) => !isByEmail(signIn))
  return byProvider.length ? byProvider : signIns
}
