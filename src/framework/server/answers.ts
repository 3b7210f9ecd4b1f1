import { log } from '../util/log'
import { isObject } from '../util/shapes'
import type { AnsweredProvider, LoginStatus, UserLoginInfo } from './wire'

export interface LoginAnswer {
  userLoginInfo?: { loginStatus: LoginStatus; loginTypeInfo?: AnsweredProvider[] | null }
  needLogin?: boolean
}

/** The server's refusal of a token whose account has been deleted or renewed. The message names the parameter. */
export function isUnknownToken(error: unknown): boolean {
  return error instanceof Error && error.message === 'unknown accessToken'
}

/** A part of an answer that the caller cannot do without. */
export function required<T>(part: T | null | undefined): T {
  if (!part) throw new Error('get response error')
  return part
}

export function readLoginAnswer(data: LoginAnswer | null | undefined): UserLoginInfo {
  const { loginStatus, loginTypeInfo } = required(data?.userLoginInfo)
  const listed = Array.isArray(loginTypeInfo) ? loginTypeInfo.filter(isObject) : []
  return { loginStatus, loginTypeInfo: listed.map(parseProvider) }
}

function parseProvider(sent: AnsweredProvider): AnsweredProvider {
  const provider = { ...sent }
  for (const field of ['userInfo', 'authInfo'] as const) {
    const text = sent[field]
    try {
      if (text && typeof text === 'string') provider[field] = JSON.parse(text)
    } catch {
      // Without the parser's message, which quotes the text and so may hold a credential.
      log.error(`${field} of ${sent.loginType} is not JSON`)
    }
  }
  return provider
}
