import type { LoginType } from '@/framework/constants'
import type { AppEvents } from '@/platform/app-events/types'
import type { Device } from '@/platform/device/types'
import type { SignInKits } from '@/platform/sign-in/types'

import { AppleLogin } from './AppleLogin'
import { CommonLogin, type Credentials } from './CommonLogin'
import { GoogleLogin } from './GoogleLogin'
import { WechatLogin } from './WechatLogin'

/** Never offered in a list: she types the credentials on a screen of its own. */
class EmailLogin extends CommonLogin {
  override async login(): Promise<Credentials> {
    throw new Error('Use loginWithCredentials instead')
  }

  loginWithCredentials(email: string, password: string): Credentials {
    return { userInfo: { email }, authInfo: { password } }
  }
}

/** An account may have it bound, but this application can neither sign in with it nor unbind it. */
class QQLogin extends CommonLogin {
  override logout(): void {
    throw new Error('not support')
  }
}

export function createProviders(kits: SignInKits, device: Device, appEvents: AppEvents) {
  return {
    apple: new AppleLogin(kits.apple, device.os),
    wechat: new WechatLogin(kits.wechat, device, appEvents),
    qq: new QQLogin(),
    google: new GoogleLogin(kits.google, device),
    email: new EmailLogin(),
  } satisfies Record<LoginType, CommonLogin>
}

export type Providers = ReturnType<typeof createProviders>
