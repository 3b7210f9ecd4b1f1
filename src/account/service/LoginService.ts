import {
  getDefaultUserInfo,
  getDefaultUserName,
  getSystemAvatar,
  ReviewContentType,
  ReviewStatus,
  type UserInfo,
} from '@/domain/account/profile'
import type { NetworkInfo } from '@/domain/records'
import { LoginType } from '@/framework/constants'
import type { Change } from '@/framework/modules/Change'
import type { BoundUser } from '@/framework/modules/ModuleManager'
import { log } from '@/framework/util/log'
import { Utils } from '@/framework/util/Utils'
import type { Files } from '@/platform/files/types'
import type { Picture } from '@/resources/pictures/Picture'

import { AvatarCopy } from './AvatarCopy'
import { BaseLoginService } from './BaseLoginService'
import { downloadAvatar, removeAvatars } from './downloadAvatar'
import type { LoginInfo } from './loginRecords'
import type { LoginFacilities } from './LoginState'
import {
  isShown,
  ReviewedFields,
  withGapsFilled,
  withGoogleProfile,
  withReview,
  withWechatProfile,
} from './profileRules'

declare module '@/framework/catalogue' {
  interface Services {
    LoginService: LoginService
  }
}

const REVIEW_POLL_MS = 300_000
const PATIENCE_MS = 3000

/** For what she does not depend on. It goes on by itself: a slow server does not keep her waiting. */
const briefly = (work: unknown) => Promise.race([work, Utils.sleep(PATIENCE_MS)])

const reportFirstSync = (error: unknown) => log.error('the first sync after the sign-in failed', error)

/**
 * Her account. `LoginState` knows who is signed in, and `BaseLoginService` signs in and out. This class holds her
 * public profile: the name and avatar that other accounts see once the server has reviewed them.
 */
export class LoginService extends BaseLoginService {
  private refreshReviewStatusTimer: ReturnType<typeof setInterval> | undefined
  private readonly avatarCopy: AvatarCopy

  constructor(private readonly phone: LoginFacilities & { files: Files }) {
    super(phone)
    this.avatarCopy = new AvatarCopy(this, phone.files)
  }

  override onDataLoaded(): void {
    super.onDataLoaded()
    if (!this.isLogin()) return
    log.guard('checking the profile', () => this.checkUserInfoReviewStatus(this.bindUser()))
    if (this.getSetting('loginStatus').opensSync) log.guard('finishing the sign-in', () => this.finishSignIn())
  }

  /** A new avatar can also come from her other phone. */
  override onDataChanged(): void {
    if (this.isLogin()) log.guard('copying the avatar', () => this.avatarCopy.update(this.bindUser()))
  }

  override destroy(): void {
    super.destroy()
    this.stopRefreshReviewStatusTimer()
    this.avatarCopy.forgetTries()
  }

  getUserInfo(): UserInfo {
    return this.getSetting('userInfo') ?? getDefaultUserInfo()
  }

  getUserNameStatus(): ReviewStatus {
    return this.getUserInfo().nameStatus || ReviewStatus.None
  }

  getUserAvatarStatus(): ReviewStatus {
    return this.getUserInfo().avatarStatus || ReviewStatus.None
  }

  getUserName(): string {
    return (isShown(this.getUserNameStatus()) && this.getUserInfo().name) || getDefaultUserName()
  }

  /** The built-in picture, or a URI. */
  getUserAvatar(): Picture | string {
    const isReviewed = this.getUserAvatarStatus() === ReviewStatus.Passed
    return (isReviewed ? this.avatarCopy.locate() : this.getNetworkInfo().avatarUri) ?? getSystemAvatar()
  }

  getNetworkInfo(): NetworkInfo {
    return {
      userId: this.getSetting('userId'),
      userName: this.getUserName(),
      avatarUri: (isShown(this.getUserAvatarStatus()) && this.getUserInfo().avatarUrl) || null,
    }
  }

  async updateUserName(name: string): Promise<void> {
    if (!name || name === this.getUserInfo().name) return
    await this.submit(this.bindUser(), (profile) => ({
      ...profile,
      name,
      nameStatus: ReviewStatus.Reviewing,
      nameReviewId: 0,
    }))
  }

  refreshLoginInfo(): Promise<LoginInfo> {
    return this.operate(async (user) => {
      const loginInfo = await this.refreshWechatEntry(user)
      await this.takeProviderProfile(user)
      return loginInfo
    })
  }

  /**
   * Asks the server how the review of her name and avatar stands. One that has no review id yet is submitted by this.
   * It never fails.
   */
  async updateUserInfoReviewStatus(): Promise<void> {
    if (!this.isLogin()) return
    const user = this.bindUser()
    for (const type of Object.values(ReviewContentType)) {
      if (!user.isCurrent()) return
      await this.review(user, type).catch((error: unknown) => log.error(`no review of the ${type}`, error))
    }
  }

  downlodaAvatar(address: string): Promise<string | null> {
    return downloadAvatar(this.phone.files, address)
  }

  /**
   * Resolves when this phone knows her account, as it does after a sign-in whose first download has succeeded. Rejects if
   * that cannot come now either.
   */
  async untilAccountIsKnown(): Promise<void> {
    await this.finishSignIn()
    const sync = this.getService('SyncService')
    if (!sync.knowsAccount()) await sync.untilAccountIsKnown()
  }

  protected override async afterLogin(user: BoundUser, account?: 'new'): Promise<void> {
    // Only after she has entered an account. If she binds a provider or renews her sign-in, she has already chosen whether
    // her records go to the server.
    const opensSync = this.getSetting('loginStatus').opensSync
    const firstRound = opensSync && this.getService('SyncService').openSync(account).catch(reportFirstSync)
    if (opensSync) await this.noteOpenedSync(user)
    await this.takeProviderProfile(user)
    // On a quick network she reads at once what the first sync has found, and not in the middle of what comes next.
    await briefly(firstRound)
  }

  /** What she has signed in for must not begin on a phone that knows neither her lock nor her members. */
  protected override async afterSignIn(): Promise<void> {
    const user = this.bindUser()
    await this.getService('SyncService').untilAccountIsKnown().catch(reportFirstSync)
    // The account's members have come with the face that they had.
    await user
      .command((change) => this.putNetworkInfo(change))
      .catch((error: unknown) => {
        // If she has signed out meanwhile, nothing has failed.
        if (user.isCurrent()) throw error
      })
  }

  /** Removes every copy: no setting names the older ones, from before a sign-out or a new avatar. */
  protected override afterErase(): Promise<void> {
    return removeAvatars(this.phone.files)
  }

  /** Call this right after sync was switched on. From then on, only she switches it. */
  private async noteOpenedSync(user: BoundUser): Promise<void> {
    await user
      .command((change) => {
        if (this.isSyncOn()) change.saveSetting('loginStatus', { ...this.getSetting('loginStatus'), opensSync: false })
      })
      .catch(reportFirstSync)
  }

  /** Without this, a kill right after the sign-in would leave sync off and her name missing. */
  private finishSignIn(): Promise<void> {
    return this.operations.run(async () => {
      if (this.isLogin() && this.getSetting('loginStatus').opensSync) await this.afterLogin(this.bindUser())
    })
  }

  private async takeProviderProfile(user: BoundUser): Promise<void> {
    const { wechat, google } = this.getLoginInfo()
    try {
      if (wechat.isLogin) {
        await this.submit(user, (profile) => withWechatProfile(profile, wechat.userInfo))
      } else if (google.isLogin) {
        await this.changeProfile(user, (profile) => withGoogleProfile(profile, google.userInfo))
        this.stopRefreshReviewStatusTimer()
      }
    } catch (error) {
      log.error("could not take the provider's profile", error)
    }
    await user.command((change) => this.putNetworkInfo(change))
  }

  private async checkUserInfoReviewStatus(user: BoundUser): Promise<void> {
    const stored = this.getSetting('userInfo')
    if (stored?.nameStatus === ReviewStatus.Reviewing || stored?.avatarStatus === ReviewStatus.Reviewing) {
      this.startRefreshReviewStatusTimer()
    } else if (this.isWechatLogin() && !(stored?.nameStatus && stored.avatarStatus)) {
      const { userInfo } = this.getLoginInfoByType(LoginType.WeChat)
      await this.changeProfile(user, (profile) => withGapsFilled(profile, userInfo))
    } else {
      if (stored?.avatarStatus === ReviewStatus.Passed && !stored.version) {
        await user.command((change) => this.putPublished(change, { ...this.getUserInfo(), version: 1 }))
      }
      await this.updateUserInfoReviewStatus()
    }
  }

  private async submit(user: BoundUser, edit: (profile: UserInfo) => UserInfo): Promise<void> {
    await this.changeProfile(user, edit)
    await briefly(this.updateUserInfoReviewStatus())
    if (user.isCurrent()) this.startRefreshReviewStatusTimer()
  }

  private async review(user: BoundUser, type: ReviewContentType): Promise<void> {
    const fields = ReviewedFields[type]
    const asked = this.getUserInfo()
    if (!asked[fields.status] || asked[fields.status] === ReviewStatus.None) return
    const server = this.getService('ServerService')
    const answer = await server.queryReviewStatus(type, asked[fields.content] ?? '', asked[fields.contentId] ?? 0)

    const hasChanged = await user.command((change) => {
      const profile = this.getUserInfo()
      // While the answer was on its way, she may have chosen another name, or another answer may have come.
      if (Object.values(fields).some((field) => profile[field] !== asked[field])) return false
      const reviewed = withReview(profile, fields, answer)
      if (Utils.deepEqual(reviewed, profile)) return false
      this.putPublished(change, reviewed)
      if (type === ReviewContentType.AvatarUrl) change.saveSetting('avatarLocalUri', null)
      return true
    })
    if (hasChanged && type === ReviewContentType.AvatarUrl) await this.avatarCopy.update(user)
  }

  private changeProfile(user: BoundUser, edit: (profile: UserInfo) => UserInfo): Promise<void> {
    return user.command((change) => change.saveSetting('userInfo', edit(this.getUserInfo())))
  }

  private putPublished(change: Change, profile: UserInfo): void {
    change.saveSetting('userInfo', profile)
    this.putNetworkInfo(change)
  }

  private putNetworkInfo(change: Change): void {
    this.getService('MemberService').putNetworkInfo(change, this.getNetworkInfo())
  }

  private startRefreshReviewStatusTimer(): void {
    this.stopRefreshReviewStatusTimer()
    this.refreshReviewStatusTimer = setInterval(async () => {
      await this.updateUserInfoReviewStatus()
      const statuses = [this.getUserNameStatus(), this.getUserAvatarStatus()]
      if (statuses.every((status) => status === ReviewStatus.Passed)) this.stopRefreshReviewStatusTimer()
    }, REVIEW_POLL_MS)
  }

  private stopRefreshReviewStatusTimer(): void {
    clearInterval(this.refreshReviewStatusTimer)
  }
}
