import type { MemberRecord } from '@/domain/records'
import type { BaseRecord, RecordFieldKey, SettingKey, SettingRecord } from '@/framework/catalogue'
import { DefaultUserId, MainModuleName, RecordStatus } from '@/framework/constants'
import type { PulledRecord } from '@/framework/modules/BaseModule'
import { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'
import type { Database } from '@/framework/modules/fields'
import type { SqlConnection } from '@/platform/sqlite/types'
import { getSettingRecordKey } from '@/storage/settings/SettingService'

import { chooseRestored } from './backups/chooseRestored'
import { FailureReports } from './engine/FailureReports'
import { Streams } from './engine/Streams'
import { getRetryState } from './engine/syncGuard'
import { SyncLoop, type WaitOptions } from './engine/SyncLoop'
import { hasMetAccount, NEVER, signedOut, switched, type SyncState, withOwnStreamsAnew } from './engine/syncState'
import { PendingRecordDao } from './queue/PendingRecordDao'
import { SyncListDao } from './queue/SyncListDao'
import { type AccountToken, hasRecordsOnServer } from './streams/accountContent'
import { listFollowedStreams } from './streams/following'
import { mayArrive, putRecords } from './streams/streamContent'
import { getPrivateStreamKey, getRecordStreamKey, isSetting, listMembersTold } from './streams/streamKeys'
import type { SyncRecord } from './streams/syncRecords'

declare module '@/framework/catalogue' {
  interface Services {
    SyncService: SyncService
  }
}

/** Keeps the signed-in user's records in step with the server. docs/sync.md tells how. */
export class SyncService extends BaseService {
  private readonly queue: SyncListDao
  private readonly parked: PendingRecordDao
  private readonly reports = new FailureReports(this)
  /** Each user gets a new one when her records are loaded. The anonymous user has none. */
  private loop: SyncLoop | undefined

  constructor(database: Database) {
    super('SyncService')
    this.queue = new SyncListDao(database)
    this.parked = new PendingRecordDao(database)
  }

  override async onDataLoaded(): Promise<void> {
    if (this.getUserId() === DefaultUserId) return
    const { queue, parked, reports } = this
    const monitor = this.getService('SyncMonitorService')
    monitor.restore(this.getSetting('syncState'), getRetryState(this.getSetting('syncGuard')))
    this.loop = new SyncLoop({ app: this, streams: new Streams(this, queue), queue, parked, monitor, reports })
    this.loop.timer.restart('same')
    await this.checkAndUpgradeOldBackup(this.loop)
  }

  override destroy(): void {
    this.loop?.stop()
    this.loop = undefined
    super.destroy()
  }

  /**
   * Switches sync on and runs the first round. Sync stays on when that round fails. With a new account, she is not told
   * what that round has brought back.
   */
  async openSync(account?: 'new'): Promise<number | 'not login' | 'already open'> {
    const { loop } = this
    if (!loop || !this.isLogin()) return 'not login'
    const isOpened = await this.command((change) => this.putSwitchOn(change, loop, account))
    return isOpened ? loop.start() : 'already open'
  }

  /** Members that others share with her are still followed afterwards. */
  async shutdownSync(): Promise<SyncState | 'already close'> {
    const { loop } = this
    if (!loop) return 'already close'
    // The command may have to wait for its turn. Until then nothing more may be sent.
    if (this.isSyncOn()) loop.abandonRound()
    return this.command((change) => {
      if (!this.isSyncOn()) return 'already close'
      // They come again: after the next switching on, her stream is pulled from the start.
      change.execute((connection) => this.parked.removeAll(connection))
      this.putState(change, loop, switched(this.getSetting('syncState'), false, change.userId))
      change.afterCommit(() => {
        loop.parts.streams.forgetOwnStreams()
        loop.parts.monitor.invalidate()
        loop.dismissWaiters()
      })
      return this.getSetting('syncState')
    })
  }

  /**
   * Call this in the transaction of a change of user, before the records are loaded anew. It switches the sync of both
   * users off. Changes that have not been sent wait until she signs in again.
   */
  async changeUserWithin(connection: SqlConnection, from: number, to: number): Promise<void> {
    const settings = this.getService('SettingService')
    if (from !== to) await this.queue.changeUser(connection, from, to)
    await this.parked.removeAll(connection)
    // The next user's too: an earlier version did not switch her sync off when she signed out.
    for (const userId of [from, to]) {
      const state = await settings.fetchSettingValue(userId, 'syncState', connection)
      if (state) await settings.writeSettingRow(connection, userId, 'syncState', signedOut(state))
    }
  }

  /** For a user who is not current: what waits of the setting is dropped, and her next sign-in brings the account's. */
  forgetSettingWithin(connection: SqlConnection, userId: number, key: SettingKey): Promise<void> {
    return this.queue.removeRowsOfRecord(connection, userId, getSettingRecordKey(MainModuleName, key))
  }

  /** Call this in the transaction that erases the rows of a user who is not current. */
  forgetUserWithin(connection: SqlConnection, userId: number): Promise<void> {
    return this.queue.removeRowsOfUser(connection, userId)
  }

  /**
   * Keeps the versions that a change of user replaces: it writes records past the store. Call this in its transaction.
   */
  async keepReplacedWithin(
    connection: SqlConnection,
    userId: number,
    replaced: readonly PulledRecord[],
  ): Promise<void> {
    const items = replaced
      .map((each): SyncRecord => ({ module: MainModuleName, ...each }))
      .filter((item) => mayArrive(this, undefined, item, userId))
    for (const streamKey of new Set(items.map((item) => getRecordStreamKey(item, userId)))) {
      const ofStream = items.filter((item) => getRecordStreamKey(item, userId) === streamKey)
      await this.queue.addBases(connection, streamKey, ofStream, this.getAppConfig().version)
    }
  }

  /** Runs a round now, unless one is under way, and answers how many rows it has sent. */
  async startSync(): Promise<number> {
    return this.loop?.start() ?? 0
  }

  /**
   * Resolves after a round that began after this call and had nothing to pull or push. Rejects when a round fails or
   * sync is closed. With `force`, the server also confirms that it holds every record of this phone. This follows her
   * own streams until the next start, even with sync off.
   */
  async untilSynced({ force = false, ...options }: WaitOptions & { force?: boolean } = {}): Promise<void> {
    const { loop } = this
    if (!loop || !this.isLogin()) throw new Error('not login')
    if (force) {
      await this.force(loop)
      const { streams } = loop.parts
      for (const streamKey of listFollowedStreams(streams.getOutlook())) streams.auditsDemanded.add(streamKey)
    }
    return loop.untilSynced(options)
  }

  /** False after a sign-in, until the account's settings and members are here. With her sync off, none are on the way. */
  knowsAccount(): boolean {
    if (!this.isLogin() || this.getSetting('loginStatus').opensSync) return false
    return !this.isSyncOn() || hasMetAccount(this.getSetting('syncState'), this.getUserId())
  }

  /**
   * Resolves when the account's settings and members are here, while her years of records may still be on the way. Rejects
   * if her settings and own members cannot come. Those that friends share with her have streams of their own, which may
   * fail.
   */
  async untilAccountIsKnown(): Promise<void> {
    const isEnough = () => {
      const streams = this.loop?.parts.streams
      // A friend's member comes after all that had been recorded of her before the share. That may be years, so one page of
      // her stream has to do.
      const isUnasked = (streamKey: string) => streams?.getLastSyncTime(streamKey) === NEVER
      return this.knowsAccount() && !streams?.listMissingMembers().some(isUnasked)
    }
    if (isEnough()) return
    await this.untilSynced({ pullOnly: true, isEnough }).catch((error: unknown) => {
      if (!this.knowsAccount()) throw error
    })
    if (!this.knowsAccount()) throw new Error('sync closed')
  }

  /** Follows a stream that she has just joined. Resolves or rejects with the first round that pulls it. */
  async forceQueryStreams(streamKey: string): Promise<void> {
    await this.getService('MemberService').openJoin(streamKey)
    await this.loop?.untilIdle()
    // What a pass has found before does not count.
    this.loop?.parts.streams.successTimes.delete(streamKey)
    await this.loop?.startAfresh()
  }

  /** The next round runs after `intervalMs`. */
  restartTimer(intervalMs: number): void {
    this.loop?.timer.restart('same', intervalMs)
  }

  /**
   * Called at the end of a command, with the records that it has saved for the server and the versions that they
   * replace.
   */
  queueRecords(
    change: Change,
    module: string,
    fieldKey: RecordFieldKey,
    records: readonly BaseRecord[],
    replaced: readonly BaseRecord[],
  ): void {
    const { loop } = this
    const { recordType } = this.getModuleManager().getRecordField(fieldKey).field
    const toItem = (record: BaseRecord): SyncRecord => ({ module, recordType, record })
    const defaults = this.getReplacedDefaults(records.map(toItem), replaced)
    if (!loop?.parts.streams.putChanges(change, records.map(toItem), [...replaced.map(toItem), ...defaults])) return
    change.afterCommit(() => {
      loop.parts.monitor.begin()
      loop.timer.restart('soon')
    })
  }

  /** Adds what a backup holds and the phone lacks. Answers how many records were stored. */
  putRestored(change: Change, items: readonly SyncRecord[]): number {
    const members = this.getService('MemberService')
    const me = members.getMe()
    const restored = chooseRestored(this, items)
    const count = putRecords(this, change, restored, true)
    for (const key of listMembersTold(restored)) this.getService('PeriodService').putGuessAwayForPast(change, key)
    for (const { recordKey } of members.getLocalMembers()) {
      this.getService('PeriodService').putMeetings(change, recordKey)
    }
    if (me.id && !members.getMember(me.recordKey)) this.putRetiredMe(change, me)
    return count
  }

  /** When a pass of the stream last left nothing to do, or 0. */
  getStreamSuccessTime(streamKey: string): number {
    return this.loop?.parts.streams.successTimes.get(streamKey) ?? 0
  }

  getPrivateStreamKey(): string | null {
    return this.isDrawable() ? getPrivateStreamKey(this.getUserId()) : null
  }

  /** Whether the server lists the member for her: one of her own, or one that she has joined. */
  isListed(memberKey: string): boolean {
    return this.loop?.parts.streams.isListed(memberKey) ?? false
  }

  /** Whether her account may hold records of the member that have yet to come. Without an account, the next one may. */
  mayBringMore(memberKey: string): boolean {
    return this.loop?.parts.streams.isFirstPass(memberKey) ?? true
  }

  /** For an account that she is about to enter. Settings and a "me" do not count. */
  hasRecordsOnServer(account: AccountToken): Promise<boolean> {
    return hasRecordsOnServer(this.getService('ServerService'), account)
  }

  async checkHasRemoteStream(streamKey: string): Promise<boolean> {
    return (await this.getService('ServerService').checkLastSyncTime(streamKey)).lastSyncTime > 0
  }

  clearSyncRecovery(sessionId: number): void {
    if (this.getRunningState('syncRecovery')?.sessionId === sessionId) this.updateRunningState('syncRecovery', null)
  }

  /** Call this when her "me" has taken the key of a restored one. It deletes the old "me" on the server too. */
  private putRetiredMe(change: Change, former: MemberRecord): void {
    change.execute((connection) => this.queue.removeRowsNaming(connection, former.recordKey))
    if (!this.getSetting('syncState').lastSyncTime) return
    // The new "me" goes out first. Her other phones change to the new key before they hear of the deletion.
    change.save('members', this.getService('MemberService').getMe())
    change.save('members', { ...former, id: 0, status: RecordStatus.Deleted, updateTime: Date.now() })
    // The records that have moved to the new key are new on its stream.
    const streams = this.loop?.parts.streams
    const { recordKey } = this.getService('MemberService').getMe()
    if (streams && !streams.isFirstPass(recordKey)) streams.putFullSend(change, recordKey)
  }

  /** Settings that had no row. Their former value is the default, on her other phones too. */
  private getReplacedDefaults(items: readonly SyncRecord[], replaced: readonly BaseRecord[]): SyncRecord[] {
    const { store } = this.getModuleManager()
    return items.filter(isSetting).flatMap((item) => {
      const { module, fieldKey, recordKey } = item.record
      if (replaced.some((former) => former.recordKey === recordKey)) return []
      const value = store.beforeDraft(() => store.getSetting(module, fieldKey))
      const record: SettingRecord = { ...item.record, value, updateTime: 0 }
      return { ...item, record }
    })
  }

  /** False when it is on already. */
  private putSwitchOn(change: Change, loop: SyncLoop, account?: 'new'): boolean {
    if (this.isSyncOn()) return false
    this.putState(change, loop, switched(this.getSetting('syncState'), true, change.userId))
    change.afterCommit(() => {
      loop.parts.monitor.enable()
      const mayRestore = account !== 'new' && !this.getRunningState('setupInProgress')
      loop.parts.monitor.begin(mayRestore ? 'initial' : 'incremental')
    })
    return true
  }

  private force(loop: SyncLoop): Promise<void> {
    const { streams } = loop.parts
    return this.command((change) => {
      if (this.isSyncOn() || streams.isForced) return
      this.putState(change, loop, withOwnStreamsAnew(this.getSetting('syncState'), change.userId))
      change.afterCommit(() => (streams.isForced = true))
    })
  }

  /** Saves a state without the streams' times, and ends the round under way: it would store a time again. */
  private putState(change: Change, loop: SyncLoop, state: SyncState): void {
    change.saveSetting('syncState', state)
    change.afterCommit(() => {
      loop.abandonRound()
      loop.parts.streams.forgetPulls()
    })
  }

  /** Sync replaces the automatic backup of earlier versions. It is switched on once for everybody who had that. */
  private async checkAndUpgradeOldBackup(loop: SyncLoop): Promise<void> {
    const status = this.getSetting('autoBackupStatus')
    if (this.isSyncOn() || !this.isLogin() || !status.inited || !status.enable || status.upgraded) return
    await this.command((change) => {
      this.putSwitchOn(change, loop)
      change.saveSetting('autoBackupStatus', { ...status, upgraded: true, upgradeTime: Date.now() })
    })
    await loop.start()
  }
}
