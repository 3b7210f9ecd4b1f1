import { DefaultDurationDays, DefaultPeriodDays } from '@/domain/cycle/limits'
import type { MemberSetting } from '@/domain/members/MemberSetting'

/** Days from an ovulation to the next period. */
export const LUTEAL_DAYS = 14

export function getPeriodLength(setting: MemberSetting): number {
  return setting.durationDays || DefaultDurationDays
}

export function getLongestPeriod(setting: MemberSetting): number {
  return setting.maxDurationDays || 2 * getPeriodLength(setting)
}

export function getConfiguredCycleLength(setting: MemberSetting): number {
  return setting.periodDays || DefaultPeriodDays
}

/** Follows the configured length, never the predicted one, which is itself capped by this. */
export function getLongestCycle(setting: MemberSetting): number {
  return setting.maxPeriodDays || 2 * getConfiguredCycleLength(setting)
}
