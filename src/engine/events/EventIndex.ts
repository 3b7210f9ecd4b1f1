import type { EventType } from '@/domain/events/EventType'
import type { DayEventRecord } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'
import { Utils } from '@/framework/util/Utils'

import { byCreation } from '../CreationClock'

type Records = readonly DayEventRecord[]

const NONE: Records = []

/** Within a day the older record comes first: saving does not move it, and every phone has the same order. */
export const byDate = (a: DayEventRecord, b: DayEventRecord): number =>
  Utils.compareStr(a.eventDate, b.eventDate) || byCreation(a, b)

/** Records grouped by a key. A group is sorted when it is asked for, and stays the same array until it changes. */
class Groups<Key> {
  private readonly groups = new Map<Key, { records: DayEventRecord[]; sorted?: Records }>()

  keys(): Key[] {
    return [...this.groups.keys()]
  }

  counts(): [key: Key, count: number][] {
    return [...this.groups].map(([key, { records }]) => [key, records.length])
  }

  get(key: Key): Records {
    const group = this.groups.get(key)
    return group ? (group.sorted ??= [...group.records].sort(byDate)) : NONE
  }

  add(key: Key, record: DayEventRecord): void {
    const group = this.groups.get(key)
    if (!group) return void this.groups.set(key, { records: [record] })
    group.records.push(record)
    group.sorted = undefined
  }

  remove(key: Key, record: DayEventRecord): void {
    const group = this.groups.get(key)
    if (!group) return
    group.records.splice(group.records.lastIndexOf(record), 1)
    group.sorted = undefined
    if (!group.records.length) this.groups.delete(key)
  }
}

interface MemberEvents {
  readonly dates: Groups<string>
  readonly types: Groups<EventType>
}

/** Beyond so many removals, starting afresh is the cheaper way. */
const MAX_REMOVALS = 50

/**
 * The event records by member and date, and by member and type. A save changes one record of many thousands, so the
 * index applies only what has changed in the list, and only when it is asked something.
 */
export class EventIndex {
  private list: Records = NONE
  private readonly members = new Map<string, MemberEvents>()
  /** Built when a new record first needs them, so that the start does not take longer. */
  private recordKeys: Set<string> | undefined

  /** Takes the store's list, deleted records included. */
  follow(list: Records): this {
    if (list === this.list) return this

    // The store keeps the order of what stays and puts what is new at the end.
    const removed: DayEventRecord[] = []
    let kept = 0
    for (let place = 0; place < this.list.length; place++) {
      const record = this.list[place]!
      if (record === list[kept]) kept++
      else removed.push(record)
    }
    if (removed.length > MAX_REMOVALS) {
      this.members.clear()
      this.recordKeys = undefined
      kept = 0
    } else {
      removed.forEach((record) => this.remove(record))
    }
    this.addAll(list.slice(kept))
    this.list = list
    return this
  }

  hasRecordKey(recordKey: string): boolean {
    this.recordKeys ??= new Set(this.list.map((record) => record.recordKey))
    return this.recordKeys.has(recordKey)
  }

  /** What `pick` finds for the member, or for all members when none is named; by date. */
  select(memberKey: string | undefined, pick: (events: MemberEvents) => Records): Records {
    if (!memberKey) return [...this.members.values()].flatMap(pick).sort(byDate)
    const events = this.members.get(memberKey)
    return events ? pick(events) : NONE
  }

  /** How many records the member has on each date. */
  countByDate(memberKey: string): [date: string, count: number][] {
    return this.members.get(memberKey)?.dates.counts() ?? []
  }

  private addAll(records: Records): void {
    const { Normal } = RecordStatus
    let memberKey: string | undefined
    let events: MemberEvents | undefined
    for (const record of records) {
      this.recordKeys?.add(record.recordKey)
      if (record.status !== Normal) continue
      // Most records have the same member as the one before, and comparing two keys is cheaper than a lookup.
      if (!events || record.memberKey !== memberKey) events = this.getEventsOf((memberKey = record.memberKey))
      events.dates.add(record.eventDate, record)
      events.types.add(record.eventType, record)
    }
  }

  private getEventsOf(memberKey: string): MemberEvents {
    const events = this.members.get(memberKey) ?? { dates: new Groups(), types: new Groups() }
    this.members.set(memberKey, events)
    return events
  }

  private remove(record: DayEventRecord): void {
    this.recordKeys?.delete(record.recordKey)
    if (record.status !== RecordStatus.Normal) return
    const events = this.members.get(record.memberKey)
    events?.dates.remove(record.eventDate, record)
    events?.types.remove(record.eventType, record)
  }
}
