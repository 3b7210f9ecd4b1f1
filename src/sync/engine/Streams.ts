import { MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import type { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'
import { isText } from '@/framework/util/shapes'

import type { SyncListDao } from '../queue/SyncListDao'
import { listFollowedStreams, type Outlook, type StreamSyncTime } from '../streams/following'
import { collectStream, mayLeave } from '../streams/streamContent'
import { getPrivateStreamKey, getRecordStreamKey, getRecordStreamKeys } from '../streams/streamKeys'
import type { SyncRecord } from '../streams/syncRecords'
import {
  getPullTime,
  getStreamTime,
  NEVER,
  type SyncState,
  withPullTime,
  withStreamAnew,
  withStreamTime,
} from './syncState'

const SERVER_LIST_FRESH_MS = 30_000
const ANEW_EVERY_MS = 10 * MINUTE_MS

/** What this phone knows of the current user's streams. It also fills their queue. It never asks the server. */
export class Streams {
  /** Her own streams are followed even with her sync off. */
  isForced = false
  /** Streams whose parked records have been looked at since the start. */
  readonly unparked = new Set<string>()
  /** Streams whose next audit runs at once. */
  readonly auditsDemanded = new Set<string>()
  /** When a pass of each stream last left nothing to do. */
  readonly successTimes = new Map<string, number>()
  /** The streams that the server has listed since the start. */
  readonly everListed = new Set<string>()

  /** How far each stream has been pulled beyond what is stored: a time that came without records is not worth writing. */
  private readonly pullTimes = new Map<string, number>()
  /** When each stream was last begun anew. */
  private readonly anewTimes = new Map<string, number>()
  private serverStreams: readonly StreamSyncTime[] = []
  private serverStreamsTime = 0

  constructor(
    private readonly app: BaseService,
    private readonly queue: SyncListDao,
  ) {}

  getOutlook(): Outlook {
    const members = this.app.getService('MemberService')
    return {
      userId: this.app.getUserId(),
      now: Date.now(),
      // Her token does not matter here. What she changes without one goes out after the next sign-in.
      isAllowed: this.app.getSetting('syncState').on || this.isForced,
      members: this.app.getRecords('members', true),
      mayRead: (member) => members.isMemberAuthed(member),
      serverStreams: this.serverStreams,
      untoldLeaves: this.app.getSetting('untoldLeaves'),
      invitedStreamKeys: this.app.getSetting('openJoins'),
      getLastSyncTime: (streamKey) => this.getLastSyncTime(streamKey),
    }
  }

  isServerListFresh(): boolean {
    return Math.abs(Date.now() - this.serverStreamsTime) < SERVER_LIST_FRESH_MS
  }

  setServerList(streams: readonly StreamSyncTime[]): void {
    this.serverStreams = streams.filter((entry) => isText(entry?.streamKey))
    for (const { streamKey } of this.serverStreams) this.everListed.add(streamKey)
    this.serverStreamsTime = Date.now()
  }

  expireServerList(): void {
    this.serverStreamsTime = 0
  }

  getLastSyncTime(streamKey: string): number {
    return Math.max(getPullTime(this.app.getSetting('syncState'), streamKey), this.pullTimes.get(streamKey) ?? NEVER)
  }

  /** Whether the server is known to hold a record of this stream. */
  isOnServer(streamKey: string): boolean {
    return this.getLastSyncTime(streamKey) > 0 || this.isListed(streamKey)
  }

  /** Whether the server's list has the stream: her own, or one that she has joined. */
  isListed(streamKey: string): boolean {
    return this.serverStreams.some((entry) => entry.streamKey === streamKey)
  }

  /** Who of the followed streams is not here yet. A friend's member comes on her own stream only. */
  listMissingMembers(): string[] {
    const outlook = this.getOutlook()
    const arrived = new Set([getPrivateStreamKey(outlook.userId), ...outlook.members.map(({ recordKey }) => recordKey)])
    return listFollowedStreams(outlook).filter((streamKey) => !arrived.has(streamKey))
  }

  /** From the stream's first pull until its full send is queued, however many pages that takes. */
  isFirstPass(streamKey: string): boolean {
    return getStreamTime(this.app.getSetting('syncState'), streamKey) === NEVER
  }

  /** Call this whenever the stored times are cleared. */
  forgetPulls(): void {
    this.pullTimes.clear()
  }

  /** Call this when sync is switched off. */
  forgetOwnStreams(): void {
    this.isForced = false
    this.serverStreams = []
    this.expireServerList()
    this.auditsDemanded.clear()
  }

  putTime(change: Change, streamKey: string, time: number): void {
    this.putState(change, (state) => withStreamTime(state, streamKey, time))
  }

  /** Call this in the transaction that stores the page. A download of years takes many starts of the application. */
  putPullTime(change: Change, streamKey: string, time: number): void {
    this.putState(change, (state) => withPullTime(state, streamKey, time))
  }

  notePullTime(streamKey: string, time: number): void {
    this.pullTimes.set(streamKey, time)
  }

  /** At most every ten minutes. A server that often answers an older time must not get all records at every round. */
  mayBeginAnew(streamKey: string): boolean {
    return Math.abs(Date.now() - (this.anewTimes.get(streamKey) ?? 0)) > ANEW_EVERY_MS
  }

  /** The next pass begins from the start: a pull of everything, then a full send. */
  putAnew(change: Change, streamKey: string): void {
    this.anewTimes.set(streamKey, Date.now())
    this.putState(change, (state) => withStreamAnew(state, streamKey))
    change.afterCommit(() => this.pullTimes.delete(streamKey))
  }

  /** Queues her changes on each of their streams that is followed, and answers whether there was one. */
  putChanges(change: Change, changed: readonly SyncRecord[], replaced: readonly SyncRecord[]): boolean {
    const outlook = this.getOutlook()
    const ownStreams = listFollowedStreams({ ...outlook, isAllowed: true })
    this.putReplaced(change, replaced, ownStreams)
    this.putSignedInWith(change, replaced, ownStreams)

    const followed = listFollowedStreams(outlook)
    // When the member list could not be read, no stream is known. She can still log for the current member.
    const followsAll = outlook.isAllowed && this.app.hasLoadFailed('members')
    const members = this.app.getService('MemberService').getMembers()
    const byStream = new Map<string, SyncRecord[]>()
    for (const item of changed.filter((each) => mayLeave(this.app, each))) {
      for (const streamKey of getRecordStreamKeys(item, change.userId, members)) {
        if (!followsAll && !followed.includes(streamKey)) continue
        const items = byStream.get(streamKey) ?? []
        items.push(item)
        byStream.set(streamKey, items)
      }
    }
    for (const [streamKey, items] of byStream) this.putRows(change, streamKey, items)
    return byStream.size > 0
  }

  /**
   * Keeps the version that a record's first change replaces, on the record's own stream. It is kept with her sync off
   * too: after switching on, it tells what she has changed.
   */
  putReplaced(change: Change, replaced: readonly SyncRecord[], streamKeys: readonly string[]): void {
    const { version } = this.app.getAppConfig()
    for (const streamKey of streamKeys) {
      const items = this.listOwn(change, replaced, streamKey)
      if (items.length) change.execute((connection) => this.queue.addBases(connection, streamKey, items, version))
    }
  }

  /** Until a stream has met the account's, the version that she had at the sign-in tells what she has set since. */
  private putSignedInWith(change: Change, replaced: readonly SyncRecord[], streamKeys: readonly string[]): void {
    if (this.app.getSetting('syncState').trustsOwnTimes) return
    const { loginTime } = this.app.getSetting('loginStatus')
    const signedInWith = replaced.filter(({ record }) => record.updateTime <= loginTime)
    for (const streamKey of streamKeys.filter((key) => this.isFirstPass(key))) {
      this.putRows(change, streamKey, this.listOwn(change, signedInWith, streamKey), 'signedIn')
    }
  }

  /** Those whose own stream it is. */
  private listOwn({ userId }: Change, items: readonly SyncRecord[], streamKey: string): SyncRecord[] {
    return items.filter((item) => getRecordStreamKey(item, userId) === streamKey && mayLeave(this.app, item))
  }

  putFullSend(change: Change, streamKey: string): void {
    // Nothing older than the sign-in comes any more.
    change.execute((connection) => this.queue.removeSignedInWith(connection, streamKey))
    this.putRows(change, streamKey, collectStream(this.app, streamKey))
  }

  putRows(change: Change, streamKey: string, items: readonly SyncRecord[], status?: 'signedIn'): void {
    const { version } = this.app.getAppConfig()
    if (items.length)
      change.execute((connection) => this.queue.addRecords(connection, streamKey, items, version, status))
  }

  private putState(change: Change, step: (state: SyncState) => SyncState): void {
    const state = this.app.getSetting('syncState')
    const next = step(state)
    if (next !== state) change.saveSetting('syncState', next)
  }
}
