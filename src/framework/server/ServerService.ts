import type { LoginType } from '../constants'
import { log } from '../util/log'
import { isText } from '../util/shapes'
import { type LoginAnswer, readLoginAnswer, required } from './answers'
import { BaseServerService, device } from './BaseServerService'
import type { Fetch, RequestParams } from './ServerApi'
import type {
  ApiUsage,
  BackupInfo,
  ClientVersion,
  InviteCodeInfo,
  LoginTypeInfo,
  NewAppInfo,
  RecordVersion,
  Review,
  StreamState,
  SyncData,
  UpdateInfo,
  UserActionName,
  UserLoginInfo,
} from './wire'

declare module '@/framework/catalogue' {
  interface Services {
    ServerService: ServerService
  }
}

type ActionDetails = RequestParams[string]

interface SyncDigest {
  mod: string
  type: string
  key: string
  time: number
}

/** An account that she is about to enter. Without one, a request is about the account that she is signed in to. */
interface TokenHolder {
  accessToken?: string
}

type RecognisedRecords = ApiUsage & { records: unknown[] }

/** For fetching a whole backup, and for a picture in which the server looks for records. */
const LONG_TIMEOUT_MS = 120_000
/** The records of ten years are eight megabytes, and a phone may send only about a hundred kilobits a second. */
const UPLOAD_TIMEOUT_MS = 600_000

/** Every endpoint of the server but those of Discovery. */
export class ServerService extends BaseServerService {
  private readonly pendingActions: { action: UserActionName; args: ActionDetails }[] = []
  private uuidLoaded = false

  constructor(fetch: Fetch) {
    super(fetch, 'ServerService')
  }

  override destroy(): void {
    super.destroy()
    this.uuidLoaded = false
  }

  override onDataLoaded(): void {
    this.sendPendingActions()
  }

  override onDataChanged(): void {
    this.sendPendingActions()
  }

  /**
   * Never fails: the answer is undefined when the server has not got the action, and "pending" while it waits in memory
   * because the install does not know its UUID yet.
   */
  async saveUserAction(action: UserActionName, args: ActionDetails = {}): Promise<unknown> {
    if (!this.uuidLoaded) {
      this.pendingActions.push({ action, args })
      return 'pending'
    }
    try {
      const timeoutMs = action === 'UploadDebugInfo' ? UPLOAD_TIMEOUT_MS : undefined
      return (await this.unsigned('saveUserAction', { action, device, args }, timeoutMs)) ?? null
    } catch {
      log.error(`user action ${action} was not reported`)
      return undefined
    }
  }

  async checkAppUpdate(client: Partial<ClientVersion>): Promise<UpdateInfo | undefined> {
    return required(await this.unsigned<{ updateInfo?: UpdateInfo }>('checkAppUpdate', client)).updateInfo
  }

  async checkNewAppInfo(): Promise<NewAppInfo | undefined> {
    return required(await this.unsigned<{ appInfo?: NewAppInfo }>('checkNewAppInfo')).appInfo
  }

  async addUpgradeUser(): Promise<unknown> {
    return required(await this.signed<{ res: unknown }>('addUpgradeUser')).res
  }

  /** With her token it binds or unbinds the provider; without one it is a sign-in. */
  async updateLoginInfo(
    loginType: LoginType,
    provider: LoginTypeInfo,
    { withoutToken = false } = {},
  ): Promise<UserLoginInfo> {
    const { userInfo, authInfo } = provider
    const loginInfo = { ...provider, userInfo: JSON.stringify(userInfo), authInfo: JSON.stringify(authInfo) }
    const params = { loginType, loginInfo, ...(withoutToken && { accessToken: null }) }
    return readLoginAnswer(await this.signed('updateLoginInfo', params))
  }

  async refreshLoginInfo(unionId: string | undefined): Promise<UserLoginInfo> {
    const data = await this.signed<LoginAnswer>('refreshLoginInfo', { unionId })
    if (data?.needLogin && !data.userLoginInfo) throw new Error('relogin')
    return readLoginAnswer(data)
  }

  async cancelAccount(): Promise<'success'> {
    await this.signed('cancelAccount')
    return 'success'
  }

  async renewAccount(): Promise<UserLoginInfo> {
    return readLoginAnswer(await this.signed('renewAccount'))
  }

  async querySyncStreams(holder: TokenHolder = {}): Promise<{ streamKey: string; lastSyncTime: number }[]> {
    type Answer = { streamSyncTimes?: { streamKey: string; lastSyncTime: number }[] }
    return required(await this.signed<Answer>('querySyncStreams', { ...holder })).streamSyncTimes ?? []
  }

  async checkLastSyncTime(streamKey: string): Promise<StreamState> {
    const { lastSyncTime, needPull } = required(await this.signed<StreamState>('checkLastSyncTime', { streamKey }))
    return { lastSyncTime, needPull }
  }

  async pushSyncRecords(streamKey: string, lastSyncTime: number, records: readonly SyncData[]): Promise<StreamState> {
    const data = required(
      await this.signed<StreamState>('pushSyncRecords', { device, lastSyncTime, streamKey, records }),
    )
    return { lastSyncTime: data.lastSyncTime, needPull: data.needPull }
  }

  async pullSyncRecords(
    streamKey: string,
    lastSyncTime: number,
    holder: TokenHolder = {},
  ): Promise<StreamState & { records?: SyncData[] }> {
    type Answer = StreamState & { records?: SyncData[] }
    const data = required(await this.signed<Answer>('pullSyncRecords', { device, streamKey, lastSyncTime, ...holder }))
    return { lastSyncTime: data.lastSyncTime, needPull: data.needPull, records: data.records }
  }

  /** Tells the server which records this phone holds, and answers those that the server lacks. */
  async auditSyncRecords(
    streamKey: string,
    held: readonly RecordVersion[],
  ): Promise<{ needRecords?: RecordVersion[] }> {
    const digests = held.map(toDigest)
    const data = await this.signed<{ needRecords?: SyncDigest[] }>('auditSyncRecords', { device, streamKey, digests })
    return { needRecords: required(data).needRecords?.map(fromDigest) }
  }

  async getBackupCount(): Promise<number> {
    return required(await this.unsigned<{ count: number }>('getBackupCount')).count
  }

  async getBackupInfos(): Promise<BackupInfo[]> {
    return required((await this.unsigned<{ backups?: BackupInfo[] }>('getBackupInfos'))?.backups)
  }

  async getBackupData(backupId: number): Promise<unknown> {
    return required((await this.unsigned<{ backup?: unknown }>('getBackupData', { backupId }, LONG_TIMEOUT_MS))?.backup)
  }

  async shouldForceUnlock(): Promise<boolean> {
    return required(await this.signed<{ unlock?: boolean }>('shouldForceUnlock')).unlock === true
  }

  async fetchInviteCode(memberKey: string): Promise<InviteCodeInfo | undefined> {
    const answer = required(await this.signed<{ inviteCode?: InviteCodeInfo }>('fetchInviteCode', { memberKey }))
    return isText(answer.inviteCode?.inviteCode) ? answer.inviteCode : undefined
  }

  /** Answers the key of the member that the code shares. */
  async searchMemberInvite(inviteCode: string): Promise<string | undefined> {
    return required(await this.signed<{ memberKey?: string }>('searchMemberInvite', { inviteCode })).memberKey
  }

  /** Answers the key of the joined member. */
  async joinMemberInvite(inviteCode: string): Promise<string | undefined> {
    const { memberKey } = required(await this.signed<{ memberKey?: unknown }>('joinMemberInvite', { inviteCode }))
    return isText(memberKey) ? memberKey : undefined
  }

  async quitMemberInvite(memberKey: string): Promise<unknown> {
    return required(await this.signed<{ res: unknown }>('quitMemberInvite', { memberKey })).res
  }

  /** `memberId` is the server's user id of the account that loses the share. */
  async removeMemberInvite(memberKey: string, memberId: number): Promise<unknown> {
    return required(await this.signed<{ res: unknown }>('removeMemberInvite', { memberKey, memberId })).res
  }

  /** `contentId` is 0 for content that has not been submitted yet. */
  async queryReviewStatus(contentType: 'nickname' | 'avatarUrl', content: string, contentId: number): Promise<Review> {
    const params = { contentType, content, contentId }
    return required((await this.signed<{ reviewStatus?: Review }>('queryReviewStatus', params))?.reviewStatus)
  }

  async userAPILimit(api: string): Promise<Partial<ApiUsage> | null | undefined> {
    return this.signed('userAPILimit', { api })
  }

  async image2Records(type: string, imageBase64: string): Promise<RecognisedRecords> {
    if (!type || !imageBase64) return { records: [], usageCount: 0, limitCount: 0 }
    const data = await this.signed<RecognisedRecords>('image2Records', { type, imageBase64 }, LONG_TIMEOUT_MS)
    return required(Array.isArray(data?.records) ? data : undefined)
  }

  private sendPendingActions(): void {
    if (this.uuidLoaded || !this.getUserUUID()) return
    this.uuidLoaded = true
    for (const { action, args } of this.pendingActions.splice(0)) void this.saveUserAction(action, args)
  }
}

function toDigest({ module, recordType, recordKey, updateTime }: RecordVersion): SyncDigest {
  return { mod: module, type: recordType, key: recordKey, time: updateTime }
}

function fromDigest({ mod, type, key, time }: SyncDigest): RecordVersion {
  return { module: mod, recordType: type, recordKey: key, updateTime: time }
}
