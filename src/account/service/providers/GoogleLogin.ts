import { log } from '@/framework/util/log'
import { DistChannel, Utils } from '@/framework/util/Utils'
import type { Device } from '@/platform/device/types'
import type { GoogleKit } from '@/platform/sign-in/types'

import { CommonLogin, type Credentials } from './CommonLogin'

/** Lets the dialog that asked her close before Google's own sheet opens. */
const DIALOG_CLOSING_MS = 250

export class GoogleLogin extends CommonLogin {
  constructor(
    private readonly kit: GoogleKit,
    private readonly device: Device,
  ) {
    super()
  }

  override checkSupport(): boolean {
    return this.device.distChannel === DistChannel.Google
  }

  override async login(): Promise<Credentials> {
    await Utils.sleep(DIALOG_CLOSING_MS)
    const { idToken, ...userInfo } = await this.kit.signIn({ silent: false, nonce: String(Date.now()) })
    // At once, and not only when she leaves: the account can also end elsewhere, or the server can refuse this sign-in.
    this.logout()
    return { userInfo, authInfo: { idToken } }
  }

  /** So that Google asks again which account she means. */
  override logout(): void {
    if (this.checkSupport()) log.guard('signing out of Google', () => this.kit.signOut())
  }
}
