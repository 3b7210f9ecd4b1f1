import type { Services } from '../catalogue'
import type { LoginType } from '../constants'
import { BaseService, type ServiceContext } from '../modules/BaseService'
import { DeviceUtil } from '../util/DeviceUtil'
import { log } from '../util/log'
import { isText } from '../util/shapes'
import { isUnknownToken, type LoginAnswer, readLoginAnswer, required } from './answers'
import { type Fetch, type RequestParams, ServerApi } from './ServerApi'
import type {
  ClientVersion,
  LoginTypeInfo,
  NewAppInfo,
  RecordVersion,
  StreamState,
  SyncData,
  UpdateInfo,
  UserActionName,
  UserLoginInfo,
} from './wire'

type ActionDetails = RequestParams[string]

interface SyncDigest {
  mod: string
  type: string
  key: string
  time: number
}

export const device = `${DeviceUtil.brand}-${DeviceUtil.model}`

/** The records of ten years are eight megabytes, and a phone may send only some hundred kilobits a second. */
const UPLOAD_TIMEOUT_MS = 600_000

/** Speaks to the server for this install and its user: user actions, accounts, updates and sync. */
export class BaseServerService extends BaseService {
  private readonly serverApi: ServerApi
  private readonly pendingActions: { action: UserActionName; args: ActionDetails }[] = []
  private uuidLoaded = false

  constructor(fetch: Fetch, serviceName: keyof Services = 'ServerService') {
    super(serviceName)
    this.serverApi = new ServerApi(fetch)
  }

  override init(context: ServiceContext): void {
    super.init(context)
    const { baseUrl, requestSignKey } = this.getAppConfig()
    this.serverApi.setBaseUrl(baseUrl)
    this.serverApi.setSignKey(requestSignKey ?? '')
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

  async querySyncStreams(): Promise<{ streamKey: string; lastSyncTime: number }[]> {
    type Answer = { streamSyncTimes?: { streamKey: string; lastSyncTime: number }[] }
    return required(await this.signed<Answer>('querySyncStreams')).streamSyncTimes ?? []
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

  async pullSyncRecords(streamKey: string, lastSyncTime: number): Promise<StreamState & { records?: SyncData[] }> {
    type Answer = StreamState & { records?: SyncData[] }
    const data = required(await this.signed<Answer>('pullSyncRecords', { device, streamKey, lastSyncTime }))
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

  protected signed<Data>(
    endpoint: string,
    params?: RequestParams,
    timeoutMs?: number,
  ): Promise<Data | null | undefined> {
    return this.send(params, (all) => this.serverApi.generalPost<Data>(endpoint, all, timeoutMs))
  }

  protected unsigned<Data>(
    endpoint: string,
    params?: RequestParams,
    timeoutMs?: number,
  ): Promise<Data | null | undefined> {
    return this.send(params, (all) => this.serverApi.postWithoutSign<Data>(endpoint, all, timeoutMs))
  }

  /** Whichever request meets it first: that her account has ended concerns the whole application. */
  private async send<Answer>(params: RequestParams | undefined, post: (all: RequestParams) => Promise<Answer>) {
    const all = { ...this.getBaseParams(), ...params }
    try {
      return await post(all)
    } catch (error) {
      const { accessToken } = all
      if (isText(accessToken) && isUnknownToken(error) && this.isDataLoaded()) {
        this.getService('LoginService').onUnknownToken(accessToken)
      }
      throw error
    }
  }

  private getBaseParams(): RequestParams {
    return {
      platform: DeviceUtil.os,
      userUUID: this.getUserUUID(),
      accessToken: this.getUserAccessToken(),
    }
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
