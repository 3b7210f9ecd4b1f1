import type { EventValue } from '@/domain/records'
import type { FertilityCycle } from '@/engine/cycle/fertility/fertilityCycles'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

const UNPROTECTED = 1
const NO_INTIMACY = 7

const TRACK_PARTS = 173
const BAR_PARTS: Partial<Record<number, number>> = { 10: 38, 16: 68, 27: 108, 30: 126, 31: 128, 33: 148 }
const STUB_PARTS = 6

/** The year up to the day she came from, but not beyond today. */
export function getWindow(entryDay: number | undefined, today: number): [start: number, end: number] {
  const end = Math.min(entryDay ?? today, today)
  return [DateTimeUtil.addYears(end, -1), end]
}

/** The cycle that is open at first: that of the day she came from, a recorded one before an inferred one. */
export function findDefaultCycle<Cycle extends Pick<FertilityCycle, 'startTime' | 'endTime' | 'isInferred'>>(
  cycles: readonly Cycle[],
  entryDay: number | undefined,
): Cycle | undefined {
  const around = cycles.filter(({ startTime, endTime }) => entryDay && startTime <= entryDay && entryDay <= endTime)
  return around.find(({ isInferred }) => !isInferred) ?? around[0] ?? cycles[0]
}

/** From 0 to 1. */
export function getBarShare(probability: number): number {
  return (BAR_PARTS[Math.round(probability * 100)] ?? STUB_PARTS) / TRACK_PARTS
}

export function getIntimacyMark(values: readonly EventValue[]) {
  const codes = values.map(({ value }) => value).filter((code) => code !== NO_INTIMACY)
  if (codes.length === 0) return undefined
  return { count: codes.length, isUnprotected: codes.includes(UNPROTECTED), kinds: [...new Set(codes)] }
}

/** How much of a card must show for her to see which cycle it is. */
const HEADER_HEIGHT = 52

/** Whether a list that stands at its top has to scroll to show the open card. */
export function needsScroll(card: { y: number; height: number }, isFirst: boolean, listHeight: number): boolean {
  return isFirst ? card.y >= listHeight : card.y + Math.min(HEADER_HEIGHT, card.height) > listHeight
}
