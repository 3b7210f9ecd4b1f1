import { newLoginStatus } from '@/domain/account/login'
import { hasAnyRecords } from '@/engine/members/ownRecords'
import { DefaultUserId, LoginType } from '@/framework/constants'
import type { BoundUser } from '@/framework/modules/ModuleManager'
import { isUnknownToken } from '@/framework/server/answers'
import type { LoginStatus, LoginTypeInfo } from '@/framework/server/wire'
import { log } from '@/framework/util/log'
import { isObject, isText } from '@/framework/util/shapes'
import type { SqlConnection } from '@/platform/sqlite/types'

import { bringsSetup } from '../switch/bringsSetup'
import { noteFileInTheWay, switchToUser, type UserSwitch } from '../switch/switchToUser'
import { clearOut } from './clearOut'
import { listSignIns } from './formerOwner'
import {
  type Account,
  isLoginType,
  type LoginInfo,
  type LoginRecords,
  readLoginInfo,
  requireAccount,
  signedIn,
  signedOut,
  withNothingBound,
} from './loginRecords'
import { LoginState } from './LoginState'
import type { Credentials } from './providers/CommonLogin'

export interface LoginOutcome {
  loginInfo: LoginTypeInfo
  loginStatus: LoginStatus
}

/** What a sign-in gives a right to. */
interface Access {
  /** Whether the records that were on the screen belong to it. */
  isOwner: boolean
  /** The user whose lock it may clear, if any. */
  unlocks: number | undefined
}

type Relogin = Access & { userId: number }

/**
 * The operations on her account. They run one at a time, and each asks the server before it stores anything. When a
 * sign-in resolves, the server has confirmed it.
 */
export abstract class BaseLoginService extends LoginState {
  /** Asks her whether the records made without an account move into it. If no question is set, they stay. */
  private checkNeedMerge: (() => Promise<boolean>) | undefined
  private cancelling: Promise<'success' | 'ended'> | undefined
  private renewing: Promise<'success'> | undefined

  /** She is signed in, and the account's records are in the store. A new account has none at the server either. */
  protected abstract afterLogin(user: BoundUser, account?: 'new'): Promise<void>

  /**
   * The sign-in has been stored and has ended its turn. This may take as long as the network does, and she can sign out
   * meanwhile.
   */
  protected abstract afterSignIn(): Promise<void>

  /** Called when her rows are erased. Removes what she has outside the database. It never fails. */
  protected abstract afterErase(): Promise<void>

  setMergeQuestion(ask: (() => Promise<boolean>) | undefined): void {
    this.checkNeedMerge = ask
  }

  /** Signs her in or, when she is signed in, binds the provider to her account. */
  async loginByType(type: LoginType): Promise<LoginTypeInfo> {
    const isBinding = this.isLogin()
    const { user, credentials } = await this.askProvider(type)
    await this.signInOnce(user, isBinding, type, credentials)
    return this.getLoginInfoByType(type)
  }

  async loginByEmail(email: string, password: string): Promise<LoginOutcome> {
    const credentials = this.loginTypes.email.loginWithCredentials(email, password)
    await this.signInOnce(this.bindUser(), this.isLogin(), LoginType.Email, credentials)
    return { loginInfo: this.getLoginInfoByType(LoginType.Email), loginStatus: this.getLoginStatus() }
  }

  /**
   * Proves who holds the phone. That may be a stranger. So the request carries no token, which would bind the
   * stranger's provider to her account, and none of her records moves into the stranger's account.
   */
  async reloginByType(type: LoginType): Promise<Relogin> {
    const { user, credentials } = await this.askProvider(type)
    return this.relogin(user, type, credentials)
  }

  reloginByEmail(email: string, password: string): Promise<Relogin> {
    const credentials = this.loginTypes.email.loginWithCredentials(email, password)
    return this.relogin(this.bindUser(), LoginType.Email, credentials)
  }

  private async relogin(user: BoundUser, type: LoginType, credentials: Credentials): Promise<Relogin> {
    const { access, entered } = await this.operate(async () => {
      return { access: await this.signIn(user, type, credentials, { isRelogin: true }), entered: this.bindUser() }
    }, user)
    await this.afterSignIn()
    // Whoever has signed out meanwhile has come to a lock that this sign-in must not open.
    if (!entered.isCurrent()) throw new Error('user changed')
    return { userId: entered.userId, ...access }
  }

  /** Unbinds one provider. She stays signed in. */
  logoutByType(type: LoginType): Promise<LoginOutcome | 'success'> {
    return this.operate(async (user) => {
      const bound = this.getLoginInfoByType(type)
      if (!bound.isLogin) return 'success'
      this.loginTypes[type].logout()
      const loginInfo = { ...bound, isLogin: false, logoutTime: Date.now() }
      await this.getService('ServerService').updateLoginInfo(type, loginInfo)
      await this.saveEntry(user, type, loginInfo)
      return { loginInfo, loginStatus: this.getLoginStatus() }
    })
  }

  /** Needs no network. Her account's records stay on the phone for the next sign-in. */
  logout(): Promise<void> {
    const user = this.bindUser()
    return this.operations.run(async () => {
      // A second call, made while the first was running, has nothing left to do.
      if (this.bindUser().userId === DefaultUserId) return
      if (!user.isCurrent()) throw new Error('user changed')
      const records = signedOut(this.getLoginInfo())
      const hasEnded = !!this.getSetting('accountEnd')
      await this.leave({
        to: DefaultUserId,
        also: (connection) =>
          hasEnded
            ? clearOut(this.getModuleManager(), connection, user.userId, false)
            : this.writeRows(connection, user.userId, records),
      })
    })
  }

  /**
   * Deletes her account, at the server and then on the phone. What she has recorded without an account stays, and so do
   * the records of others who sign in on this phone. "ended" means that the server no longer knew the account, and only
   * this phone had something to delete. A second call gets the outcome of the one under way: it would be refused after
   * that, and she would believe that nothing has been deleted.
   */
  cancelAccount(): Promise<'success' | 'ended'> {
    this.cancelling ??= this.endAndErase().finally(() => (this.cancelling = undefined))
    return this.cancelling
  }

  private endAndErase(): Promise<'success' | 'ended'> {
    return this.operate(async () => {
      if (!this.isLogin() && !this.getSetting('accountEnd')) throw new Error('not login')
      const outcome = this.isLogin() && (await unlessEnded(this.getService('ServerService').cancelAccount()))
      await this.afterDeletion(() => this.leave({ to: DefaultUserId, records: 'erase' }))
      return outcome || 'ended'
    })
  }

  /**
   * Erases all that this phone holds. `also` writes further rows in the same transaction. When she is signed in, the
   * server erases her account first, and she goes on in a new, empty one. A second call is as with `cancelAccount`.
   */
  renewAccount(also?: UserSwitch['also']): Promise<'success'> {
    this.renewing ??= this.renewAndErase(also).finally(() => (this.renewing = undefined))
    return this.renewing
  }

  private renewAndErase(also?: UserSwitch['also']): Promise<'success'> {
    return this.operate(async () => {
      const opensSync = this.isSyncOn()
      const answer = this.isLogin() && (await unlessEnded(this.getService('ServerService').renewAccount()))
      // No screen would show her that the rows of another account are still there.
      const records = 'eraseAll'
      if (answer) {
        const account = requireAccount(answer)
        await this.afterDeletion(() => this.enter(account, { records, also, opensSync }))
        await this.afterLogin(this.bindUser(), 'new')
      } else {
        await this.leave({ to: DefaultUserId, records, also })
      }
      return 'success' as const
    })
  }

  /**
   * Her account was deleted or renewed on another phone, or by a call whose answer was lost. She is signed out, and her
   * records stay where they are. If the server knows the account again later, she can sign in and go on.
   */
  onUnknownToken(accessToken: string): void {
    log.guard('signing out of an account that has ended', () =>
      this.operations.run(async () => {
        if (this.getUserAccessToken() === accessToken) await this.endAccount()
      }),
    )
  }

  /**
   * Asks the server: her other phone may have ended the account, or a call of this one whose answer was lost. Fails if the
   * server cannot tell.
   */
  private async hasAccountEnded(): Promise<boolean> {
    if (this.getSetting('accountEnd')) return true
    if (!this.isLogin()) return false
    return !(await unlessEnded(this.getService('ServerService').querySyncStreams()))
  }

  /**
   * After a deletion that failed: whether the server has ended her account all the same. Its answer may have been lost, or
   * this phone could not follow. `AccountEndNotice` then tells her, and a notice of the failure would contradict it.
   */
  async hasEndedAllTheSame(): Promise<boolean> {
    return this.getSetting('accountEnd') !== 'told' && this.hasAccountEnded().catch(() => false)
  }

  /** Fetches her WeChat profile from the server again. Fails with "relogin" when only a new sign-in can get it. */
  protected async refreshWechatEntry(user: BoundUser): Promise<LoginInfo> {
    const own = this.getLoginInfoByType(LoginType.WeChat)
    if (!own.isLogin) throw new Error('relogin')
    const { unionid } = own.userInfo
    const answer = await this.getService('ServerService').refreshLoginInfo(isText(unionid) ? unionid : undefined)
    const listed = answer.loginTypeInfo.find(({ loginType }) => loginType === LoginType.WeChat)
    if (!listed?.isLogin) throw new Error('relogin')
    if (!isObject(listed.userInfo)) throw new Error('get response error')
    await this.saveEntry(user, LoginType.WeChat, { ...own, userInfo: listed.userInfo })
    return this.getLoginInfo()
  }

  /**
   * Refuses an operation that was asked for under another user: a second "clear all" must not reach the next user's
   * rows.
   */
  protected async operate<T>(operation: (user: BoundUser) => Promise<T>, user?: BoundUser): Promise<T> {
    const owner = user ?? this.bindUser()
    return this.operations.run(() => {
      if (!owner.isCurrent()) throw new Error('user changed')
      return operation(owner)
    })
  }

  /**
   * The provider is asked before the operation takes its turn: she may stay in its application for as long as she
   * likes.
   */
  private async askProvider(type: LoginType): Promise<{ user: BoundUser; credentials: Credentials }> {
    if (!this.isDrawable()) throw new Error('not inited')
    if (!isLoginType(type)) throw new Error('not support')
    const user = this.bindUser()
    const credentials = await this.loginTypes[type].login(this.getLoginInfoByType(type).userInfo)
    // Whether she has anything to move is asked of all her records, those from long ago included.
    await this.getModuleManager().whenWritten()
    return { user, credentials }
  }

  /** An earlier tap may have signed her in while this one waited. She then has what she asked for. */
  private async signInOnce(
    user: BoundUser,
    isBinding: boolean,
    type: LoginType,
    credentials: Credentials,
  ): Promise<void> {
    await this.operations.run(async () => {
      if (!isBinding && this.isLogin()) return
      if (!user.isCurrent()) throw new Error('user changed')
      await this.signIn(user, type, credentials)
    })
    await this.afterSignIn()
  }

  private async signIn(
    user: BoundUser,
    type: LoginType,
    credentials: Credentials,
    { isRelogin = false } = {},
  ): Promise<Access> {
    const entry = { ...this.getLoginInfoByType(type), ...credentials, isLogin: true, loginTime: Date.now() }
    const answer = await this.getService('ServerService').updateLoginInfo(type, entry, { withoutToken: isRelogin })
    const account = requireAccount(answer)
    let access: Access = { isOwner: true, unlocks: user.userId }
    if (account.userId === user.userId) await this.stayIn(user, account, entry)
    else access = await this.changeAccount(user, account, entry, isRelogin)
    await this.afterLogin(this.bindUser())
    return access
  }

  private async changeAccount(
    user: BoundUser,
    account: Account,
    entry: LoginTypeInfo,
    isRelogin: boolean,
  ): Promise<Access> {
    const app = this.getModuleManager()
    const owners = this.listOwners()
    const isOwner = listSignIns([entry, ...account.listed]).some((signIn) => owners.includes(signIn))
    const hasEnded = await this.hasAccountEnded()
    // Without a token she counts as signed out, even if the records on the screen are an account's. They must not
    // vanish without a question.
    const mayMove = (isOwner || !isRelogin) && (hasEnded || !this.isLogin())
    const mayBring = !isRelogin && (isOwner || !owners.length)
    const moves = async () => {
      if (!hasAnyRecords(app) && mayBring && (await bringsSetup(app, account))) return true
      // She may have recorded something while the server was asked.
      return hasAnyRecords(app) && this.checkNeedMerge?.()
    }
    const records = mayMove && (await moves()) ? 'move' : 'keep'
    const also = (connection: SqlConnection) => clearOut(app, connection, user.userId, records === 'move')
    await this.enter(account, { records, also: hasEnded ? also : undefined, opensSync: true }, entry)

    if (records === 'move') return { isOwner, unlocks: account.userId }
    const holder = hasEnded ? DefaultUserId : user.userId
    // Only her own sign-in leads to the records of an account, but every sign-out leads to those of nobody.
    const isGuarded = holder === DefaultUserId && owners.length > 0 && !isOwner
    return { isOwner, unlocks: isGuarded ? undefined : holder }
  }

  /** The account's records are in the store already: she binds a provider, or had no token. */
  private async stayIn(user: BoundUser, account: Account, entry: LoginTypeInfo): Promise<void> {
    const before = { loginStatus: this.getLoginStatus(), loginTypeInfo: this.getLoginInfo() }
    await this.vault.save(user.userId, account.accessToken)
    try {
      await user.command((change) => {
        this.putLoginRecords(change, signedIn(before, account, this.loginTypes, entry))
        if (this.getSetting('accountEnd')) change.saveSetting('accountEnd', null)
      })
    } catch (error) {
      // The token alone would sign her in while she is told that it failed.
      if (!before.loginStatus.isLogin) await this.vault.remove(user.userId)
      noteFileInTheWay(this.getModuleManager(), error)
      throw error
    }
  }

  /** The token is stored first: a kill must not leave her in the account without it. */
  private async enter(
    account: Account,
    { records, also, opensSync }: Omit<UserSwitch, 'to'> & { opensSync: boolean },
    entry?: LoginTypeInfo,
  ) {
    const { userId } = account
    await this.vault.save(userId, account.accessToken)
    await this.switchUser({
      to: userId,
      records,
      also: async (connection) => {
        await also?.(connection)
        const before = await this.readRows(connection, userId)
        const { loginStatus, loginTypeInfo } = signedIn(before, account, this.loginTypes, entry)
        await this.writeRows(connection, userId, { loginStatus: { ...loginStatus, opensSync }, loginTypeInfo })
      },
    })
  }

  private async leave(change: UserSwitch): Promise<void> {
    const wasGoogleLogin = this.isGoogleLogin()
    await this.switchUser(change)
    if (wasGoogleLogin) this.loginTypes.google.logout()
  }

  /** Whether the switch succeeds or fails, only the user who is current afterwards keeps a token. */
  private async switchUser(change: UserSwitch): Promise<void> {
    try {
      await switchToUser(this.getModuleManager(), change)
      if (change.records === 'erase' || change.records === 'eraseAll') await this.afterErase()
    } finally {
      await this.getService('SettingService')
        .fetchUserId()
        .then((userId) => this.vault.keepOnly(userId))
        .catch((error: unknown) => log.error('could not remove a token', error))
    }
  }

  /**
   * The server has deleted her account. If its rows cannot be erased (the disk may be full), she is signed out all the
   * same.
   */
  private async afterDeletion(erase: () => Promise<void>): Promise<void> {
    try {
      // Her data goes with her window, which Android may have ended while the server was deleting.
      await this.getModuleManager().startup()
      await erase()
    } catch (error) {
      // If this fails too, the next request with her token signs her out.
      await this.endAccount().catch((failure: unknown) => log.error('could not sign out', failure))
      throw error
    }
  }

  /** The providers stay noted: only they can still tell whose records these are. */
  private async endAccount(): Promise<void> {
    const user = this.bindUser()
    await user.command((change) => {
      change.saveSetting('loginStatus', signedOut(this.getLoginInfo()).loginStatus)
      change.saveSetting('accountEnd', 'new')
      this.getService('MemberService').putDefaultMember(change)
    })
    await this.vault.remove(user.userId)
  }

  private saveEntry(user: BoundUser, type: LoginType, entry: LoginTypeInfo): Promise<void> {
    return user.command((change) => change.saveSetting('loginTypeInfo', { ...this.getLoginInfo(), [type]: entry }))
  }

  /**
   * The rows of a user who is not current. She has no token here, so the providers that they list as bound may be out
   * of date.
   */
  private async readRows(connection: SqlConnection, userId: number): Promise<LoginRecords> {
    const settings = this.getService('SettingService')
    const status = await settings.fetchSettingValue(userId, 'loginStatus', connection)
    const entries = await settings.fetchSettingValue(userId, 'loginTypeInfo', connection)
    return {
      loginStatus: { ...newLoginStatus(), ...status, isLogin: false },
      loginTypeInfo: withNothingBound(readLoginInfo(entries)),
    }
  }

  private async writeRows(connection: SqlConnection, userId: number, records: LoginRecords): Promise<void> {
    const settings = this.getService('SettingService')
    await settings.writeSettingRow(connection, userId, 'loginTypeInfo', records.loginTypeInfo)
    await settings.writeSettingRow(connection, userId, 'loginStatus', records.loginStatus)
  }
}

/**
 * Resolves to `undefined` when the server does not know the account. It was deleted or renewed, so nothing is left to
 * erase.
 */
function unlessEnded<T>(request: Promise<T>): Promise<T | undefined> {
  return request.catch((error: unknown) => {
    if (isUnknownToken(error)) return undefined
    throw error
  })
}
