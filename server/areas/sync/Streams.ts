/*
 * Answers the sync calls by which phones list, check, pull, push and audit streams of records.
 * Apart from listing, a call first passes through admit, which settles whether the caller owns the
 * stream, shares it or once shared it. Stream times steer the exchange: a pull hands out records
 * after the phone's time, and a push is taken only from a phone that has caught up. Rights decides
 * what a caller may write, Records stores it, and Shares supplies the state of sharers.
 */
import type { Endpoints } from '../../api.ts'
import { type Params, readInteger, readText } from '../../params.ts'
import { refuse } from '../../Refusal.ts'
import { Area, type Ground } from '../Area.ts'
import { Rights } from '../sharing/Rights.ts'
import type { Shares } from '../sharing/Shares.ts'
import { ownerOf, readDigests, readItems, toWire, updateTimeOf } from './items.ts'
import type { Records } from './Records.ts'

interface Caller {
  userId: number
  streamKey: string
  /** A former sharer is never refused: one refusal would fail every later round of her phone. */
  isFormer: boolean
}

/** The five calls of sync. */
export class Streams extends Area {
  /** Records in the answer to one pull. A test may set it. */
  pageSize = 500

  private readonly records: Records
  private readonly shares: Shares
  private readonly rights: Rights

  constructor(ground: Ground, records: Records, shares: Shares) {
    super(ground)
    this.records = records
    this.shares = shares
    this.rights = new Rights(ground, records, shares)
  }

  readonly endpoints: Endpoints = {
    querySyncStreams: { signed: true, answer: (params) => this.list(this.accounts.authenticate(params)) },
    checkLastSyncTime: { signed: true, answer: (params) => this.check(this.admit(params)) },
    pullSyncRecords: { signed: true, answer: (params) => this.pull(this.admit(params), params) },
    pushSyncRecords: { signed: true, answer: (params) => this.push(this.admit(params), params) },
    auditSyncRecords: { signed: true, answer: (params) => this.audit(this.admit(params), params) },
  }

  private admit(params: Params): Caller {
    const userId = this.accounts.authenticate(params)
    const streamKey = readText(params, 'streamKey')
    if (ownerOf(streamKey) === userId) return { userId, streamKey, isFormer: false }
    // No state at all means that she never had a share here, which is refused. A state other than
    // joined lets her in as a former sharer, and each call then has its own mild answer for her.
    const state = this.shares.stateOf(streamKey, userId) ?? refuse(403, 'streamKey of another account')
    return { userId, streamKey, isFormer: state !== 'joined' }
  }

  private list(userId: number) {
    const streamKeys = [...this.records.streamsOf(userId), ...this.shares.joinedBy(userId)]
    return {
      streamSyncTimes: streamKeys.map((streamKey) => ({ streamKey, lastSyncTime: this.records.timeOf(streamKey) })),
    }
  }

  private check({ streamKey, isFormer }: Caller) {
    const lastSyncTime = isFormer ? 0 : this.records.timeOf(streamKey)
    return { lastSyncTime, needPull: lastSyncTime > 0 }
  }

  private pull({ userId, streamKey, isFormer }: Caller, params: Params) {
    const since = readInteger(params, 'lastSyncTime', -1)
    if (isFormer) return this.bidFarewell(streamKey, userId, since)
    // One record more than a page is read to learn whether more are waiting. With a page size of 2
    // and 4 records, 3 are read and 2 sent, and the phone goes on from the time of the second.
    const waiting = this.records.newerThan(streamKey, since, this.pageSize + 1)
    const page = waiting.slice(0, this.pageSize)
    const needPull = waiting.length > page.length
    return {
      lastSyncTime: needPull ? page.at(-1)!.time : this.records.timeOf(streamKey),
      needPull,
      records: page.map((item) => toWire(streamKey, item)),
    }
  }

  /**
   * Tells a former sharer of the end, once on each of her phones. Her time moves to the gap behind the last record that
   * she has, so she misses nothing if she joins again.
   */
  private bidFarewell(streamKey: string, userId: number, since: number) {
    // Record times are even, so an odd time marks a phone that was told. A phone at 100 gets the
    // farewell and 101, and a later record has at least 102. A phone at 0 holds nothing and is
    // told nothing; one at -1 is sent the farewell and moves to 0, as -1 % 2 is -1 in JavaScript.
    const hasBeenTold = since === 0 || since % 2 === 1
    const farewell = hasBeenTold ? undefined : this.shares.farewellOf(streamKey, userId)
    return {
      lastSyncTime: hasBeenTold ? since : since + 1,
      needPull: false,
      records: farewell ? [toWire(streamKey, farewell)] : [],
    }
  }

  private push({ userId, streamKey, isFormer }: Caller, params: Params) {
    const since = readInteger(params, 'lastSyncTime', -1)
    const items = readItems(params)
    // Her push looks accepted but nothing is stored, and her time stays as it was. The items are
    // read before this, so malformed ones are refused even from her.
    if (isFormer) return { lastSyncTime: since, needPull: false }
    const time = this.records.timeOf(streamKey)
    // A phone that has not seen the latest records must pull first, or it could overwrite them
    // unseen. A first sync at -1 counts as 0, so it can push to a stream that is still empty.
    if (time > Math.max(since, 0)) return { lastSyncTime: time, needPull: true }

    // Taken before the loop stores anything, because endDropped below needs the member as it was
    // before this push.
    const memberBefore = this.shares.memberOf(streamKey)
    for (const item of items) {
      const taken = this.rights.take(streamKey, userId, item)
      if (taken) this.records.put(streamKey, taken)
    }
    if (memberBefore) this.shares.endDropped(memberBefore)
    return { lastSyncTime: this.records.timeOf(streamKey), needPull: false }
  }

  private audit({ userId, streamKey, isFormer }: Caller, params: Params) {
    const needed = readDigests(params).filter((digest) => {
      if (isFormer || !this.rights.mayWrite(streamKey, userId, digest)) return false
      const held = this.records.find(streamKey, digest)
      // Equal times are not asked for again. A stored record without a numeric updateTime counts
      // as 0, so a digest with a positive time replaces it.
      return !held || updateTimeOf(held.record) < digest.updateTime
    })
    return {
      needRecords: needed.map(({ module, recordType, recordKey, updateTime }) => ({
        mod: module,
        type: recordType,
        key: recordKey,
        time: updateTime,
      })),
    }
  }
}
