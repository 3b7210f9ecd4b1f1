import { AppleAuthenticationScope, signInAsync } from 'expo-apple-authentication'
import { NativeModules, Platform } from 'react-native'

import { absentGoogle, absentWechat } from './absentKits'
import type { GoogleKit, SignInKits, WechatKit } from './types'

// Each comes with its vendor's own kit, which is not part of this project.
const native: { WeChat?: WechatKit | null; GoogleSignIn?: GoogleKit | null } = NativeModules

export const signInKits: SignInKits = {
  apple: {
    // Every version of iOS that the application runs on has it.
    isAvailable: () => Platform.OS === 'ios',
    async signIn() {
      const requestedScopes = [AppleAuthenticationScope.EMAIL, AppleAuthenticationScope.FULL_NAME]
      return { ...(await signInAsync({ requestedScopes })), authorizedScopes: requestedScopes }
    },
  },
  wechat: native.WeChat ?? absentWechat,
  google: native.GoogleSignIn ?? absentGoogle,
}
