import { EventType } from '@/domain/events/EventType'
import type { MemberRecord } from '@/domain/records'

import type { Values } from './eventValues'

/** The codes that earlier versions kept under Abdomen, each with the one it has under BodySymptom. */
const MOVED_CODES = new Map<unknown, number>([
  [4, 14],
  [6, 16],
  [7, 17],
  [8, 18],
  [9, 19],
])

export function splitAbdomenValues(values: Values): { kept: Values; moved: Values } {
  return {
    kept: values.filter(({ value }) => !MOVED_CODES.has(value)),
    moved: values.flatMap((each) => {
      const value = MOVED_CODES.get(each.value)
      return value ? [{ ...each, value }] : []
    }),
  }
}

/**
 * The values that another phone has not moved already. If the time of one was taken, it has got a slightly later time.
 */
export function notYetMoved(moved: Values, present: Values): Values {
  return moved.filter(
    ({ value, time }) =>
      !present.some((each) => each.value === value && each.time >= time && each.time < time + present.length),
  )
}

/** Removed from an order of an earlier version, so that they return to their places in the catalogue. */
const REGROUPED_TYPES: readonly EventType[] = [EventType.Temper, EventType.Weight, EventType.Height]

/** Answers nothing when the order has been upgraded before, or contains none of these types. */
export function withUpgradedOrder(member: MemberRecord, now: number): MemberRecord | undefined {
  const { upgradeEventSortTime, sortedEvents = [] } = member.setting
  const kept = sortedEvents.filter((type) => !REGROUPED_TYPES.includes(type))
  if (upgradeEventSortTime || kept.length === sortedEvents.length) return undefined
  return { ...member, setting: { ...member.setting, sortedEvents: kept, upgradeEventSortTime: now } }
}
