import { EventType } from '@/domain/events/EventType'
import type { PeriodRecord, PhaseRecord } from '@/domain/records'
import type { BaseRecord } from '@/framework/catalogue'
import { DefaultUserId, RecordStatus } from '@/framework/constants'
import type { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'

import { byCreation, CreationClock } from '../CreationClock'
import type { CycleHistory, EventLookup } from './CycleHistory'
import { dayOf, dayOfDate, startOf } from './days'
import { type CycleEntry, listGone, makeRoom, returnRoom } from './displacement'
import { listMeetings } from './meeting'
import { sum } from './numbers'
import { ForecastCache } from './prediction/ForecastCache'
import type { OwnRecords } from './status/backupAlert'
import { joinEntries, joinPeriods, joinPhases, joinTwins, listRecords } from './twins'

/** A member's record key; absent or empty, it stands for the current member. */
export type MemberKey = string | null | undefined

/** Selects from a list of the store once for each member, and again only when the store has replaced the list. */
function indexByMember<T extends { memberKey: string }, R>(select: (own: T[]) => R) {
  const indexes = new WeakMap<readonly T[], Map<string, R>>()
  return (records: readonly T[], memberKey: string): R => {
    const index = indexes.get(records) ?? new Map<string, R>()
    const selected = index.get(memberKey) ?? select(records.filter((record) => record.memberKey === memberKey))
    indexes.set(records, index.set(memberKey, selected))
    return selected
  }
}

const periodsOf = indexByMember((own: PeriodRecord[]) => joinTwins(own, joinPeriods))
const phasesOf = indexByMember((own: PhaseRecord[]) => {
  const { entries, twins } = joinTwins(own, joinPhases)
  return { entries: [...entries].sort(byCreation), twins }
})

/** The one place where the cycle's calculations meet the store, the clock and the other services. */
export class CycleRecords {
  readonly forecasts = new ForecastCache()
  private readonly creationClock = new CreationClock()

  constructor(private readonly service: BaseService) {}

  resolve(memberKey: MemberKey): string {
    return memberKey || this.service.getService('MemberService').getCurMemberKey()
  }

  getPeriods(member: MemberKey): readonly PeriodRecord[] {
    return periodsOf(this.service.getRecords('periods'), this.resolve(member)).entries
  }

  getHistory(member: MemberKey): CycleHistory {
    const { service, forecasts } = this
    const memberKey = this.resolve(member)
    const now = Date.now()
    const periods = periodsOf(service.getRecords('periods'), memberKey)
    const phases = phasesOf(service.getRecords('phases'), memberKey)
    const ovulations = service.getService('EventService').getLastEvents(EventType.Ovulation, Infinity, memberKey)
    return {
      memberKey,
      userId: service.isDrawable() ? service.getUserId() : DefaultUserId,
      now,
      today: dayOf(now),
      setting: service.getService('MemberService').getMemberSetting(memberKey),
      periods: periods.entries,
      phases: phases.entries,
      twins: new Map<string, readonly CycleEntry[]>([...periods.twins, ...phases.twins]),
      loggedOvulations: ovulations.map((event) => dayOfDate(event.eventDate)),
      forecasts,
    }
  }

  getEventLookup(member?: MemberKey): EventLookup {
    const events = this.service.getService('EventService')
    return ({ start, end }) => events.getEventsByRange(startOf(start), startOf(end), this.resolve(member), true, true)
  }

  /** What she has recorded for the members that are her own, as opposed to shared with her. Nothing until all is there. */
  getOwnRecords(): OwnRecords | undefined {
    if (!this.service.isDataLoaded()) return undefined
    const events = this.service.getService('EventService')
    const members = this.service.getService('MemberService').getLocalMembers()
    const keys = members.map((member) => member.recordKey)
    const counts = keys.flatMap((key) => events.countByDate(key))
    return {
      periods: keys.flatMap((key) => this.getPeriods(key)),
      eventDates: new Set(counts.map(([date]) => date)),
      eventCount: sum(counts.map(([, count]) => count)),
    }
  }

  isWritable(memberKey: string): boolean {
    const members = this.service.getService('MemberService')
    return !!members.getMember(memberKey) && !members.isMemberReadOnly(memberKey)
  }

  /** Runs a command on the records that the member has when its turn comes. */
  async command<T>(member: MemberKey, work: (change: Change, history: CycleHistory) => T): Promise<T> {
    const memberKey = this.resolve(member)
    return this.service.command((change) => work(change, this.getHistoryToChange(memberKey)))
  }

  /** Throws when either list could not be loaded: periods and phases cut each other short. */
  getHistoryToChange(member: MemberKey): CycleHistory {
    const unreadable = (['periods', 'phases'] as const).find((field) => this.service.hasLoadFailed(field))
    if (unreadable) throw new Error(`${unreadable} not loaded`)
    return this.getHistory(member)
  }

  putPeriod(change: Change, period: PeriodRecord): PeriodRecord {
    this.service.getService('MemberService').refuseIfReadOnly(period.memberKey)
    return change.save('periods', { ...period, ...this.stamp('periods', period) })
  }

  /** Each gets a later time than the one before it. */
  putPeriods(change: Change, periods: readonly PeriodRecord[]): PeriodRecord[] {
    let time = Date.now()
    const stamped = periods.map((period) => {
      this.service.getService('MemberService').refuseIfReadOnly(period.memberKey)
      const saved = { ...period, ...this.stamp('periods', period, time) }
      time = saved.updateTime + 1
      return saved
    })
    return change.saveAll('periods', stamped)
  }

  private putPhase(change: Change, phase: PhaseRecord): PhaseRecord {
    return change.save('phases', { ...phase, ...this.stamp('phases', phase) })
  }

  /** Call this when she has recorded or moved a start: what she is shown there makes room for it, with all its records. */
  putRoomMade(change: Change, start: CycleEntry): void {
    const isOther = ({ recordKey, status }: CycleEntry) =>
      recordKey !== start.recordKey && status === RecordStatus.Normal
    const others = joinTwins(this.listEntries(start).filter(isOther), joinEntries)
    this.putEntries(
      change,
      makeRoom(start, others.entries, Date.now(), (entry) => listRecords(others, entry)),
    )
  }

  /** For records that have been entered apart from each other: each counts by itself. */
  putRoomBetween(change: Change, start: CycleEntry, others: readonly CycleEntry[]): void {
    this.putEntries(change, makeRoom(start, others, Date.now()))
  }

  /** Call this when a start has been deleted or moved: other records get their days back. */
  putRoomReturned(change: Change, start: CycleEntry): void {
    this.putEntries(change, returnRoom(start, this.listEntries(start), Date.now()))
  }

  /** What has made room for an entry that is deleted gets its days back. */
  putRoomOfDeleted(change: Change, memberKey: string): void {
    for (const start of listGone(this.listEntries({ memberKey }))) this.putRoomReturned(change, start)
  }

  /** Lets entries that have been entered apart from each other make room. */
  putMeetings(change: Change, history: CycleHistory): void {
    for (const { start, others } of listMeetings([...history.periods, ...history.phases])) {
      const keys = others.flatMap((other) => listRecords(history, other)).map(({ recordKey }) => recordKey)
      // An earlier start may have changed them since.
      const present = this.listEntries(start).filter(({ recordKey }) => keys.includes(recordKey))
      this.putRoomBetween(change, start, present)
    }
  }

  /** Saves what a command has made of an entry, as its only record. `history` is from before the command. */
  putEdited<T extends CycleEntry>(change: Change, history: CycleHistory, entry: T): T {
    const records = listRecords(history, entry)
    // Each phone has to keep the same record: a deletion beats all edits, so otherwise none might be left.
    const [oldest = entry, ...younger] = records
    // An entry that was joined within the command which has stored its records lacks the id of their row.
    const record = this.putEntry(change, { ...entry, id: oldest.id })
    if (!younger.length) return record
    for (const other of younger) this.putEntry(change, { ...other, status: RecordStatus.Deleted })
    // What any of them had displaced now makes room for the one that stays.
    for (const former of records) this.putRoomReturned(change, former)
    if (record.status === RecordStatus.Normal) this.putRoomMade(change, record)
    return record
  }

  listEntries({ memberKey }: Pick<CycleEntry, 'memberKey'>): CycleEntry[] {
    const entries = [...this.service.getRecords('periods', true), ...this.service.getRecords('phases', true)]
    return entries.filter((entry) => entry.memberKey === memberKey)
  }

  private putEntries(change: Change, entries: readonly CycleEntry[]): void {
    for (const entry of entries) this.putEntry(change, entry)
  }

  private putEntry<T extends CycleEntry>(change: Change, entry: T): T {
    return ('phaseType' in entry ? this.putPhase(change, entry) : this.putPeriod(change, entry)) as T
  }

  /** A changed record gets the time of the change; a new one a creation time, and so a key, that no other has. */
  private stamp(field: 'periods' | 'phases', record: BaseRecord, wanted?: number): Partial<BaseRecord> {
    if (record.id) return { updateTime: wanted ?? Date.now() }
    const keyAt = (time: number) => record.recordKey.replace(`${record.createTime}@`, `${time}@`)
    const time = this.creationClock.take(
      wanted ?? record.createTime,
      (at) => !!this.service.getRecordByKey(field, keyAt(at)),
    )
    return { recordKey: keyAt(time), createTime: time, updateTime: time }
  }
}
