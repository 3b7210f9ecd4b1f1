import { DefaultUserId, LoginType } from '@/framework/constants'
import { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'
import type { LoginStatus, LoginTypeInfo } from '@/framework/server/wire'
import { log } from '@/framework/util/log'
import { isObject } from '@/framework/util/shapes'
import { Turns } from '@/framework/util/Turns'
import type { AppEvents } from '@/platform/app-events/types'
import type { Device } from '@/platform/device/types'
import type { KeyValueStore } from '@/platform/key-value/types'
import type { SecureStore } from '@/platform/secure-store/types'
import type { SignInKits } from '@/platform/sign-in/types'
import { emptyOldCredentials } from '@/storage/previousTables'

import { isByEmail, listSignIns, selectProofs } from './formerOwner'
import { isLoginType, type LoginInfo, type LoginRecords, readLoginInfo, withNothingBound } from './loginRecords'
import { createProviders, type Providers } from './providers'
import { TokenVault } from './TokenVault'

export interface LoginFacilities {
  appEvents: AppEvents
  device: Device
  keyValueStore: KeyValueStore
  secureStore: SecureStore
  signInKits: SignInKits
}

/**
 * The reading half of `LoginService`: who is signed in, and with what. Ask here, and do not read the two settings. A
 * database that was restored on a new phone says "signed in" but has no token; she then counts as signed out and keeps
 * her records.
 */
export abstract class LoginState extends BaseService {
  protected readonly loginTypes: Providers
  protected readonly vault: TokenVault
  protected readonly operations = new Turns()

  constructor({ appEvents, device, keyValueStore, secureStore, signInKits }: LoginFacilities) {
    super('LoginService')
    this.loginTypes = createProviders(signInKits, device, appEvents)
    this.vault = new TokenVault(secureStore, keyValueStore)
  }

  override async onDataLoading(userId: number): Promise<void> {
    if (userId !== DefaultUserId) await this.vault.load(userId)
  }

  override onDataLoaded(): void {
    for (const [type, provider] of Object.entries(this.loginTypes)) {
      log.guard(`preparing the sign-in with ${type}`, () => provider.init(this.getAppConfig()))
    }
    log.guard('putting the credentials away', () => this.operations.run(() => this.putCredentialsAway()))
  }

  override isLogin(): boolean {
    return this.getUserAccessToken() !== null
  }

  override getUserAccessToken(): string | null {
    if (!this.isDrawable()) return null
    const { isLogin, accessToken } = this.getSetting('loginStatus')
    const userId = this.getUserId()
    if (!isLogin || userId === DefaultUserId) return null
    return accessToken || this.vault.get(userId)
  }

  getTokenHolder(): number | undefined {
    return this.vault.getLastHolder()
  }

  /** Without the token. */
  getLoginStatus(): LoginStatus {
    return { ...this.getSetting('loginStatus'), isLogin: this.isLogin(), accessToken: null }
  }

  getLoginInfo(): LoginInfo {
    const stored = readLoginInfo(this.getSetting('loginTypeInfo'))
    return this.isLogin() ? stored : withNothingBound(stored)
  }

  getLoginInfoByType(type: LoginType): LoginTypeInfo {
    return this.getLoginInfo()[type]
  }

  /** The sign-ins that the records in the store belong to, by `listSignIns`. Empty if they have no known owner. */
  listOwners(): readonly string[] {
    if (this.getUserId() === DefaultUserId) return this.getSetting('formerSignIns')
    return selectProofs(listSignIns(Object.values(readLoginInfo(this.getSetting('loginTypeInfo')))))
  }

  /**
   * Whether she can prove by e-mail that the records in the store are hers. For an account that still exists her password
   * does, whatever else is bound to it: this phone may not offer that.
   */
  isOwnedByEmail(): boolean {
    const isBound = readLoginInfo(this.getSetting('loginTypeInfo')).email.isLogin
    return (isBound && !this.getSetting('accountEnd')) || this.listOwners().some(isByEmail)
  }

  isWechatLogin(): boolean {
    return this.getLoginInfoByType(LoginType.WeChat).isLogin
  }

  isGoogleLogin(): boolean {
    return this.getLoginInfoByType(LoginType.Google).isLogin
  }

  /** Whether this phone offers the provider. If `strict` is false, a bound provider counts as well. */
  checkSupport(type: LoginType, strict = true): boolean {
    if (!isLoginType(type)) return false
    return (!strict && this.getLoginInfoByType(type).isLogin) || this.loginTypes[type].checkSupport()
  }

  protected putLoginRecords(change: Change, { loginStatus, loginTypeInfo }: LoginRecords): void {
    change.saveSetting('loginTypeInfo', loginTypeInfo)
    change.saveSetting('loginStatus', loginStatus)
  }

  /** Earlier versions kept credentials in the two rows, and a kill can leave the token of a user who has gone. */
  private async putCredentialsAway(): Promise<void> {
    if (!this.isDataLoaded()) return
    const user = this.bindUser()
    const status = this.getSetting('loginStatus')
    const entries = this.getSetting('loginTypeInfo')
    if (status.accessToken || Object.values(entries).some(holdsCredentials)) {
      const token = this.getUserAccessToken()
      if (token) await this.vault.save(user.userId, token)
      const cleaned = { loginStatus: { ...status, accessToken: null }, loginTypeInfo: readLoginInfo(entries) }
      await user.command((change) => this.putLoginRecords(change, cleaned))
    }
    // A kill can also leave the token of an account that has ended.
    await this.vault.keepOnly(this.getSetting('accountEnd') ? DefaultUserId : user.userId)
    await this.forgetCredentialsOfOthers(user.userId)
    const upgrade = this.getSetting('dbUpgradeState')?.v1v2
    // Before the upgrade is done, the old table may hold the only copy of her token.
    if (upgrade?.done || upgrade?.settings?.done) await this.getModuleManager().getDatabase().use(emptyOldCredentials)
  }

  /** The other users need a new sign-in anyway. */
  private async forgetCredentialsOfOthers(currentId: number): Promise<void> {
    const manager = this.getModuleManager()
    const table = manager.getTable('settings')
    const cleaned = (await table.getAllRecords()).flatMap((row) => {
      const { userId, fieldKey, value } = row
      if (userId === currentId || !isObject(value)) return []
      if (fieldKey === 'loginStatus' && value.accessToken) return { ...row, value: { ...value, accessToken: null } }
      const isTelling = fieldKey === 'loginTypeInfo' && Object.values(value).some(holdsCredentials)
      return isTelling ? { ...row, value: readLoginInfo(value) } : []
    })
    for (const row of cleaned)
      await manager.writeTables((connection) => table.within(connection).saveRecord(row.userId, row))
  }
}

function holdsCredentials(entry: unknown): boolean {
  return isObject(entry) && Object.keys(entry.authInfo ?? {}).length > 0
}
