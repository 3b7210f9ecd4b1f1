/** Makes today's records of the periods and events from before 3.0.0. The same rows always get the same keys. */
import { EventType } from '@/domain/events/EventType'
import { resolveMemberSetting, type StoredMemberSetting } from '@/domain/members/MemberSetting'
import type { DayEventRecord, EventValue, PeriodRecord } from '@/domain/records'
import { toRecordKey } from '@/engine/CreationClock'
import { getLongestPeriod, getPeriodLength } from '@/engine/cycle/periods/lengths'
import { inTimeOrder, valuesOf } from '@/engine/events/eventValues'
import { RecordStatus } from '@/framework/constants'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { timeAfter } from '@/framework/dates/endOfTime'
import { isNumber, isObject, listOf, toObject } from '@/framework/util/shapes'
import type { OldEvent, OldPeriod } from '@/storage/previousTables'

/** Whose the records become: the previous version knew neither accounts' rows nor members. */
export interface Heir {
  userId: number
  memberKey: string
  /** Tells how long her periods are. */
  setting?: StoredMemberSetting
}

/** The body symptoms that have had types of their own since. */
const SPLIT_SYMPTOMS = new Map<unknown, { eventType: EventType; value: number }>([
  [0, { eventType: EventType.Abdomen, value: 9 }],
  [2, { eventType: EventType.LeucorrheaState, value: 1 }],
  [3, { eventType: EventType.ExcrementState, value: 1 }],
])

const toTime = (time: unknown) => (isNumber(time) && time > 0 ? time : undefined)
const toDate = (time: unknown) => DateTimeUtil.getFormatDate(toTime(time))
const toStatus = ({ del }: OldPeriod | OldEvent) => (del ? RecordStatus.Deleted : RecordStatus.Normal)
const hasTimes = listOf((entry) => isObject(entry) && isNumber(entry.time))
const slotOf = ({ memberKey, eventDate, eventType }: DayEventRecord) => `${memberKey}/${eventDate}/${eventType}`

/** A row without a start is left out: no day is right for it. */
export function convertPeriods(rows: readonly OldPeriod[], heir: Heir): PeriodRecord[] {
  const { userId, memberKey } = heir
  // All rows take part in this, so that no key depends on which of them are left out.
  const { assigned } = new CreationTimes(rows, (row) => row.beginTime)
  const begun = assigned.filter(({ row }) => toTime(row.beginTime))
  const last = Math.max(0, ...begun.map(({ row }) => (row.del ? 0 : Number(row.beginTime))))
  return begun.map(({ row, createTime }) => ({
    id: 0,
    userId,
    ownerId: userId,
    recordKey: toRecordKey(createTime, userId),
    status: toStatus(row),
    memberKey,
    beginDate: toDate(row.beginTime),
    endDate: toTime(row.endTime) ? toDate(row.endTime) : endOfOpen(row, last, heir),
    extra: toObject(row.extra),
    createTime,
    updateTime: toTime(row.updatedTime) ?? createTime,
  }))
}

/**
 * Only her last period can still be running, and no longer than her longest ones. Of all others she has forgotten to enter
 * the end: they would take the days of the next.
 */
function endOfOpen({ beginTime }: OldPeriod, lastBegin: number, { setting }: Heir): string {
  const lengths = resolveMemberSetting(setting)
  const begin = toDate(beginTime)
  const lastOf = (days: number) => DateTimeUtil.addDaysStr(begin, days - 1)
  const today = DateTimeUtil.getFormatDate()
  const isRunning = beginTime === lastBegin && begin <= today && today <= lastOf(getLongestPeriod(lengths))
  return isRunning ? today : lastOf(getPeriodLength(lengths))
}

/** Beside the new records, the answer holds those of `stored` that have gained a value; only these have an id. */
export function convertEvents(
  rows: readonly OldEvent[],
  heir: Heir,
  stored: readonly DayEventRecord[],
): DayEventRecord[] {
  const times = new CreationTimes(rows, (row) => row.eventTime)
  const { BodySymptom } = EventType
  const converted = times.assigned.map(({ row, createTime }) => toEventRecord(row, createTime, heir))
  const symptoms = converted.filter((record) => record.eventType === BodySymptom && valuesOf(record).length > 0)

  const targets = new Set([...SPLIT_SYMPTOMS.values()].map(({ eventType }) => eventType))
  const isTarget = ({ status, eventType }: DayEventRecord) => targets.has(eventType) && status === RecordStatus.Normal
  const convertedKeys = new Set(stored.length ? converted.map(({ recordKey }) => recordKey) : [])
  const untouched = stored.filter((record) => isTarget(record) && !convertedKeys.has(record.recordKey))
  const homes = converted.filter(isTarget)
  const bySlot = new Map([...untouched, ...homes].map((record) => [slotOf(record), record]))
  const answer = new Map(homes.map((record) => [record.recordKey, record]))

  for (const symptom of symptoms) {
    const kept = valuesOf(symptom).filter(({ value }) => !SPLIT_SYMPTOMS.has(value))
    answer.set(symptom.recordKey, withValues(symptom, kept))
    for (const entry of valuesOf(symptom)) {
      const split = SPLIT_SYMPTOMS.get(entry.value)
      if (!split) continue
      // Taken also when the value joins another record, so that no later key depends on what this phone holds.
      const createTime = times.take(symptom.createTime)
      const recordKey = toRecordKey(createTime, heir.userId)
      const own = { ...symptom, recordKey, createTime, eventType: split.eventType, detail: {} }
      const isLive = own.status === RecordStatus.Normal
      const home = (isLive && bySlot.get(slotOf(own))) || own
      if (valuesOf(home).some(({ value }) => value === split.value)) continue
      const joined = withValues(home, inTimeOrder([...valuesOf(home), { ...entry, value: split.value }]))
      // Also if the phone's clock is slow: an earlier version would not replace the stored one.
      if (joined.id) joined.updateTime = Math.max(Date.now(), timeAfter(home.updateTime))
      if (isLive) bySlot.set(slotOf(joined), joined)
      answer.set(joined.recordKey, joined)
    }
  }
  const others = converted.filter((record) => record.eventType !== BodySymptom && !isTarget(record))
  return others.concat([...answer.values()])
}

/** A key is made of the creation time, which several old rows may share and some lack. */
class CreationTimes<Row extends OldPeriod | OldEvent> {
  readonly assigned: { row: Row; createTime: number }[]
  /** The rows' own times, rising. Few searches go through them, which is cheaper than a set of thousands. */
  private readonly wantedTimes: number[]
  private readonly taken = new Set<number>()
  /** Where the search from each wanted time has got to, or thousands of rows with one time would each start anew. */
  private readonly reached = new Map<number, number>()

  /** A row's day and type tell it from every other, in whatever order the rows come. */
  constructor(rows: readonly Row[], getDay: (row: Row) => unknown) {
    const typeOf = (row: Row) => ('eventType' in row ? row.eventType : 0)
    const ranked = rows
      .filter(isObject)
      .map((row) => {
        const day = toTime(getDay(row)) ?? 1
        return { row, day, createTime: toTime(row.createdTime) ?? day }
      })
      // The old tables are read without their deleted rows, and a backup has them.
      .sort(
        (a, b) =>
          a.createTime - b.createTime ||
          Number(!!a.row.del) - Number(!!b.row.del) ||
          a.day - b.day ||
          typeOf(a.row) - typeOf(b.row),
      )
    this.wantedTimes = ranked.map(({ createTime }) => createTime)
    this.wantedTimes.forEach((wanted, place, all) => {
      if (wanted === all[place - 1]) ranked[place]!.createTime = this.take(wanted)
    })
    this.assigned = ranked
  }

  take(wanted: number): number {
    let time = this.reached.get(wanted) ?? wanted
    while (this.taken.has(time) || isAmong(this.wantedTimes, time)) time++
    this.taken.add(time)
    this.reached.set(wanted, time)
    return time
  }
}

function isAmong(rising: readonly number[], value: number): boolean {
  let from = 0
  let to = rising.length
  while (from < to) {
    const middle = (from + to) >> 1
    if (rising[middle]! < value) from = middle + 1
    else to = middle
  }
  return rising[from] === value
}

/** Runs for every day of many years while she waits at the splash, so it copies no more than it must. */
function toEventRecord(row: OldEvent, createTime: number, heir: Heir): DayEventRecord {
  const detail = toObject(row.detail)
  const isSound = detail.values === undefined || hasTimes(detail.values)
  return {
    id: 0,
    userId: heir.userId,
    ownerId: heir.userId,
    recordKey: toRecordKey(createTime, heir.userId),
    status: toStatus(row),
    memberKey: heir.memberKey,
    extra: toObject(row.extra),
    createTime,
    updateTime: toTime(row.updatedTime) ?? createTime,
    eventDate: toDate(row.eventTime),
    // The codes of the types have never changed.
    eventType: row.eventType as EventType,
    detail: isSound ? detail : { ...detail, values: withTimes(detail.values, toTime(row.eventTime) ?? createTime) },
  }
}

/** A value is known by its time, so one without gets the day's. */
function withTimes(values: unknown, dayTime: number): EventValue[] {
  return (
    (Array.isArray(values) ? values : [])
      .filter(isObject)
      // Beyond the time, values have always had today's form.
      .map((entry, place) => ({ ...entry, time: isNumber(entry.time) ? entry.time : dayTime + place }) as EventValue)
  )
}

function withValues(record: DayEventRecord, values: readonly EventValue[]): DayEventRecord {
  return { ...record, detail: { ...record.detail, values } }
}
