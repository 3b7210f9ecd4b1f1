/**
 * When a period or phase begins inside a record of another kind, that record makes room: it ends on the day before, or
 * is deleted when no day is left. It notes its own end in `extra.displaced`, and gets it back when the newcomer is
 * deleted or moves away. A pregnancy that is over makes no room for a period: she can have bled on the day it ended, and
 * the period may be the one that it is counted from.
 */
import { PhaseType } from '@/domain/cycle/phases'
import type { Displacement, PeriodRecord, PhaseRecord } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'

import { atClockOf, dateOf, dayOf, type Day } from './days'
import { beginOf, endOf, isEndRecorded, MERGE_DAYS } from './periods/periods'
import { firstDayOf, hasEnded, lastDayOf } from './phases/phases'

export type CycleEntry = PeriodRecord | PhaseRecord

export const kindOf = (entry: CycleEntry) => ('phaseType' in entry ? entry.phaseType : 'period')
export const firstOf = (entry: CycleEntry) => ('phaseType' in entry ? firstDayOf(entry) : beginOf(entry))
export const lastOf = (entry: CycleEntry) => ('phaseType' in entry ? lastDayOf(entry) : endOf(entry))
const isPregnancy = (entry: CycleEntry) => kindOf(entry) === PhaseType.Pregnancy
const isDeleted = (entry: CycleEntry) => entry.status === RecordStatus.Deleted

/** Whether `other` has to make room for `entry`. A pregnancy goes on during a no-period phase. */
function excludes(entry: CycleEntry, other: CycleEntry): boolean {
  return !isDeleted(entry) && !(kindOf(entry) === PhaseType.NoPeriod && isPregnancy(other))
}

/** A pregnancy is counted from her last period, so its first days are none of a pregnancy yet. */
const DAYS_BEFORE_CONCEPTION = 14

/** Whether a pregnancy may have been counted from a period that begins on its first days. */
export function isCountedFrom(entry: CycleEntry, period: CycleEntry): boolean {
  return isPregnancy(entry) && kindOf(period) === 'period' && firstOf(period) < firstOf(entry) + DAYS_BEFORE_CONCEPTION
}

/** Whether a pregnancy keeps its end though a period begins on one of its days. */
function outlastsPeriodOn(day: Day, entry: CycleEntry, today: Day): boolean {
  if (!('phaseType' in entry) || !isPregnancy(entry)) return false
  const conception = firstDayOf(entry) + DAYS_BEFORE_CONCEPTION
  const isCountedFromIt = day < conception && conception <= lastDayOf(entry)
  return hasEnded(entry, today) || (isCountedFromIt && lastDayOf(entry) < today)
}

/** She can be pregnant again before another period has come. The bleeding at the end of one then begins the next. */
function beginsNextPregnancy(start: CycleEntry, entry: CycleEntry): boolean {
  return isPregnancy(start) && isPregnancy(entry) && firstOf(entry) < firstOf(start)
}

/** The records of another kind that share days with `entry`. */
export function listBeside(entry: CycleEntry, entries: readonly CycleEntry[]): CycleEntry[] {
  if (isDeleted(entry)) return []
  return entries
    .filter((other) => !isDeleted(other) && kindOf(other) !== kindOf(entry))
    .filter((other) => sharesDays(entry, other))
}

const sharesDays = (a: CycleEntry, b: CycleEntry) => firstOf(a) <= lastOf(b) && firstOf(b) <= lastOf(a)

/**
 * Whether both are read as one when `entry` comes back: two phones may have entered it with other first days, or she has
 * entered a period again that she missed. One that has begun much later stays apart.
 */
function isTwin(entry: CycleEntry, other: CycleEntry): boolean {
  if (kindOf(entry) !== kindOf(other)) return false
  const isEnteredAgain = kindOf(entry) === 'period' && Math.abs(firstOf(other) - firstOf(entry)) <= MERGE_DAYS
  return isEnteredAgain || (!isDeleted(entry) && sharesDays(entry, other))
}

/**
 * The records of the entries that cover the first day of `start`, changed so that they make room for it. An entry is its
 * own record, unless `listRecords` tells of more.
 */
export function makeRoom(
  start: CycleEntry,
  entries: readonly CycleEntry[],
  now: number,
  listRecords: (entry: CycleEntry) => readonly CycleEntry[] = (entry) => [entry],
): CycleEntry[] {
  const day = firstOf(start)
  return entries
    .filter((entry) => !isDeleted(entry) && firstOf(entry) <= day && day <= lastOf(entry))
    .filter((entry) => kindOf(entry) !== kindOf(start) || beginsNextPregnancy(start, entry))
    .filter((entry) => excludes(start, entry))
    .filter((entry) => 'phaseType' in start || !outlastsPeriodOn(day, entry, dayOf(now)))
    .flatMap(listRecords)
    .filter((record) => day <= lastOf(record))
    .map((record) => giveWay(record, start, day, now))
}

/** The records that `start` had displaced, with the days that are free again. `entries` has `start` as it is now. */
export function returnRoom(start: CycleEntry, entries: readonly CycleEntry[], now: number): CycleEntry[] {
  const settled = [...entries]
  const isDisplaced = (entry: CycleEntry) => marksOf(entry).some(({ by }) => by === start.recordKey)
  entries.forEach((entry, place) => {
    if (!isDisplaced(entry)) return
    // Twins make no room for each other.
    const others = settled.filter(
      (other, at) => kindOf(other) !== kindOf(entry) || !(isDisplaced(entries[at]!) || isTwin(entry, other)),
    )
    const back = takeBack(entry, start, others, now)
    const enteredSince = entries.filter((other) => !isDisplaced(other))
    settled[place] = back === entry ? entry : withoutOlderEnd(back, enteredSince)
  })
  return settled.filter((entry, place) => entry !== entries[place])
}

/**
 * Periods that share days are read as one, with the end that she has recorded last. A period that comes back is saved now, but
 * its end is older than that of one that she has entered again since, which would lose the days after it.
 */
function withoutOlderEnd<T extends CycleEntry>(back: T, enteredSince: readonly CycleEntry[]): T {
  if (!('beginDate' in back) || isDeleted(back)) return back
  const isLonger = (other: CycleEntry) =>
    'beginDate' in other &&
    !isDeleted(other) &&
    sharesDays(back, other) &&
    other.endDate > back.endDate &&
    (isEndRecorded(other) || !!other.extra.importSource)
  return enteredSince.some(isLonger) ? { ...back, extra: { ...back.extra, formerEnd: undefined } } : back
}

const marksOf = (entry: CycleEntry): readonly Displacement<string | null>[] => entry.extra.displaced ?? []

/** Empty when she or another phone has changed the end since: that edit stands, and there is nothing to take back. */
function getValidMarks(entry: CycleEntry) {
  const marks = marksOf(entry)
  return marks.at(-1)?.movedTo === (isDeleted(entry) ? null : entry.endDate) ? marks : []
}

/** Whether its end was not meant as such: another entry has begun within this one. */
export const hasMadeRoom = (entry: CycleEntry): boolean => getValidMarks(entry).length > 0

/** The deleted entries for which others still make room. One that has only made room itself may come back. */
export function listGone(entries: readonly CycleEntry[]): CycleEntry[] {
  const displacers = new Set(entries.flatMap(getValidMarks).map(({ by }) => by))
  return entries.filter((entry) => isDeleted(entry) && !hasMadeRoom(entry) && displacers.has(entry.recordKey))
}

function giveWay<T extends CycleEntry>(
  entry: T,
  other: CycleEntry,
  day: Day,
  now: number,
  since = other.updateTime,
): T {
  const movedTo = firstOf(entry) < day ? dateOf(day - 1) : null
  const marks = getValidMarks(entry)
  const last = marks.at(-1)
  const own = { by: other.recordKey, since, date: entry.endDate, time: entry.extra.endTime }
  // `other` may have displaced this entry before, and only have moved further into it. The first mark has the real end.
  const mark = last?.by === other.recordKey ? last : own
  const displaced = [...marks.filter((earlier) => earlier !== mark), { ...mark, movedTo }]
  const extra = { ...entry.extra, displaced }
  if (!movedTo) return { ...entry, status: RecordStatus.Deleted, extra }
  return { ...entry, endDate: movedTo, extra: { ...extra, endTime: atClockOf(day - 1, now) } }
}

function takeBack<T extends CycleEntry>(entry: T, start: CycleEntry, entries: readonly CycleEntry[], now: number): T {
  const marks = getValidMarks(entry)
  const place = marks.findLastIndex(({ by }) => by === start.recordKey)
  const mark = marks[place]
  if (!mark) return entry
  const { date, time, since } = mark
  const displaced = marks.filter((other) => other !== mark)
  const above = displaced[place]
  if (above) {
    // A later record has displaced the entry too. Its mark takes over this end, and restores it when that record goes.
    const merged = displaced.map((other) => (other === above ? { ...above, date, time, since } : other))
    return { ...entry, extra: { ...entry.extra, displaced: merged } }
  }

  const restored = {
    ...entry,
    status: RecordStatus.Normal,
    endDate: date,
    extra: { ...entry.extra, endTime: time, displaced },
  }
  const from = mark.movedTo ? lastOf(entry) + 1 : firstOf(entry)
  // A pregnancy may overlap records that are older than the displacement: it did so before.
  const wasThere = (other: CycleEntry) =>
    other.createTime < since && kindOf(entry) !== kindOf(other) && [entry, other].some(isPregnancy)
  const [other] = entries
    .filter((other) => other.recordKey !== entry.recordKey && excludes(other, entry) && !wasThere(other))
    .filter((other) => firstOf(other) <= lastOf(restored) && lastOf(other) >= from)
    .sort((a, b) => firstOf(a) - firstOf(b))
  return other ? giveWay(restored, other, Math.max(from, firstOf(other)), now, since) : restored
}
