/*
 * Fills the place of a sign-in kit that is not there: availability questions resolve to false,
 * requests reject.
 */
import type { GoogleKit, WechatKit } from './types'

const refuse = (name: string) => () => Promise.reject(new Error(`${name} not available`))

export const absentWechat: WechatKit = {
  registerApp: async () => false,
  isWXAppInstalled: async () => false,
  sendAuthRequest: refuse('WeChat'),
}

export const absentGoogle: GoogleKit = { signIn: refuse('GoogleSignIn'), signOut: refuse('GoogleSignIn') }
