import type { AppConfig } from '@/framework/config'
import type { LoginTypeInfo } from '@/framework/server/wire'

export type ProviderProfile = LoginTypeInfo['userInfo']

/** What a provider says of her: `authInfo` proves it to the server, and is never stored. */
export type Credentials = Pick<LoginTypeInfo, 'userInfo' | 'authInfo'>

/** One way to sign in. It turns her consent into credentials. It does not call the server and stores nothing. */
export class CommonLogin {
  /** Called at every load of the data. The load does not wait for it. */
  async init(_config: AppConfig): Promise<void> {}

  /** Whether it is offered on this phone. */
  checkSupport(): boolean {
    return false
  }

  async login(_stored: ProviderProfile): Promise<Credentials> {
    throw new Error('not support')
  }

  /** She unbinds this provider. A failure keeps it bound. */
  logout(): void {}

  mergeUserInfo(_stored: ProviderProfile, latest: ProviderProfile): ProviderProfile {
    return latest
  }
}
