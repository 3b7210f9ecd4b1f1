import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto'

import { checkText, type JsonObject, parseObject } from '../params.ts'
import { refuse } from '../Refusal.ts'

export const LOGIN_TYPES = ['apple', 'wechat', 'google', 'email'] as const
export type LoginType = (typeof LOGIN_TYPES)[number]

export const MAX_LOGIN_INFO_LENGTH = 16_384

/** Who somebody says she is with one provider. */
export interface Credentials {
  loginType: LoginType
  /** The provider's id of her, or her e-mail address. */
  subject: string
  userInfo: JsonObject
  /** E-mail only. */
  password?: string
}

/**
 * A real server would have the provider confirm the code or token in `authInfo`. This one talks to no provider and
 * believes the id in `userInfo`, which is why it must stay on this machine.
 */
export function readCredentials(loginType: LoginType, loginInfo: JsonObject): Credentials {
  const userInfo = parseObject(loginInfo.userInfo, 'userInfo', MAX_LOGIN_INFO_LENGTH)
  switch (loginType) {
    case 'apple':
      return { loginType, subject: checkText(userInfo.user, 'user'), userInfo }
    case 'google':
      return { loginType, subject: checkText(userInfo.id ?? userInfo.email, 'id'), userInfo }
    case 'wechat':
      return { loginType, subject: checkText(userInfo.openId, 'openId'), userInfo }
    case 'email': {
      const email = checkText(userInfo.email, 'email').trim()
      if (!/^[^@\s]+@[^@\s]+$/.test(email)) refuse(400, 'invalid email')
      const { password } = parseObject(loginInfo.authInfo, 'authInfo', MAX_LOGIN_INFO_LENGTH)
      return { loginType, subject: email.toLowerCase(), userInfo: { email }, password: checkText(password, 'password') }
    }
  }
}

export function hashPassword(password: string, salt = randomBytes(16).toString('hex')): string {
  return `${salt}:${scryptSync(password, salt, 32).toString('hex')}`
}

export function isPassword(password: string, hash: string): boolean {
  return timingSafeEqual(Buffer.from(hashPassword(password, hash.split(':')[0])), Buffer.from(hash))
}
