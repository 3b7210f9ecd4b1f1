import type { OperatingSystem } from '@/platform/device/types'
import type { AppleKit } from '@/platform/sign-in/types'

import { CommonLogin, type Credentials, type ProviderProfile } from './CommonLogin'

export class AppleLogin extends CommonLogin {
  constructor(
    private readonly kit: AppleKit,
    private readonly os: OperatingSystem,
  ) {
    super()
  }

  override checkSupport(): boolean {
    return this.os === 'ios' && this.kit.isAvailable()
  }

  override async login(stored: ProviderProfile): Promise<Credentials> {
    if (!this.checkSupport()) throw new Error('ios version not support')
    const { user, email, fullName, realUserStatus, identityToken, authorizationCode, authorizedScopes } =
      await this.kit.signIn()
    return {
      userInfo: this.mergeUserInfo(stored, { user, email, fullName, realUserStatus }),
      authInfo: { identityToken, authorizationCode, authorizedScopes },
    }
  }

  /** Apple tells her name and e-mail at the first sign-in only. */
  override mergeUserInfo(stored: ProviderProfile, latest: ProviderProfile): ProviderProfile {
    if (stored.user !== latest.user) return latest
    return { ...stored, ...Object.fromEntries(Object.entries(latest).filter(([, value]) => saysSomething(value))) }
  }
}

/** A name that Apple keeps to itself arrives as an object of nulls. */
function saysSomething(value: unknown): boolean {
  return value && typeof value === 'object' ? Object.values(value).some(Boolean) : Boolean(value)
}
