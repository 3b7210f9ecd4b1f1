/**
 * Once an account has ended, the server cannot say whose records this phone has kept. The sign-ins that were bound to
 * it can: whoever signs in with one of them is the same person, whatever account that leads to now.
 */
import { LoginType } from '@/framework/constants'
import type { AnsweredProvider } from '@/framework/server/wire'
import { isObject, isText } from '@/framework/util/shapes'
import { Utils } from '@/framework/util/Utils'

import { isLoginType } from './loginRecords'

/**
 * Where a provider's profile names her. WeChat's `openId` comes from the phone, and `unionid` from the server. An e-mail
 * address is missing here: when its account has ended, anybody can open a new one with it.
 */
const NAMES: Record<LoginType, readonly string[]> = {
  [LoginType.AppleID]: ['user'],
  [LoginType.WeChat]: ['unionid', 'openId'],
  [LoginType.Google]: ['id'],
  [LoginType.QQ]: [],
  [LoginType.Email]: [],
}

/** The bound sign-ins, as digests: they outlast the account, and need not tell who she was. */
export function listSignIns(entries: readonly AnsweredProvider[]): string[] {
  return entries.flatMap(({ isLogin, loginType, userInfo }) => {
    if (!isLogin || !isLoginType(loginType) || !isObject(userInfo)) return []
    return NAMES[loginType].flatMap((name) => {
      const value = userInfo[name]
      return isText(value) && value ? Utils.md5(`${loginType}.${name}.${value}`) : []
    })
  })
}
