import type { MemberSetting } from '@/domain/members/MemberSetting'
import {
  getConfiguredCycleLength,
  getLongestCycle,
  getLongestPeriod,
  getPeriodLength,
} from '@/engine/cycle/periods/lengths'

/** A member's four lengths with the unset ones filled in, under the names of their settings. */
export function getCycleLengths(setting: MemberSetting) {
  return {
    periodDays: getConfiguredCycleLength(setting),
    durationDays: getPeriodLength(setting),
    maxPeriodDays: getLongestCycle(setting),
    maxDurationDays: getLongestPeriod(setting),
  }
}
