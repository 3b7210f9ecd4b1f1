import { getCommIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import type { TextKey } from '@/texts/AppI18n'

export const RecordMode = {
  Period: 'period',
  Health: 'health',
  Friend: 'friend',
  Recovery: 'recovery',
  Pregnancy: 'pregnancy',
  NoPeriod: 'noPeriod',
} as const
export type RecordMode = (typeof RecordMode)[keyof typeof RecordMode]

/** The modes a member can be in; the other two are only answers of the first-run setup. */
export type MemberRecordMode = Exclude<RecordMode, typeof RecordMode.Friend | typeof RecordMode.Recovery>

export const DefaultRecordMode = RecordMode.Period

export interface RecordModeInfo {
  mode: MemberRecordMode
  nameKey: TextKey
  shortNameKey: TextKey
  mediumNameKey: TextKey
  descKey: TextKey
  icon: Picture
  iconSelected: Picture
}

function describeMode(
  mode: MemberRecordMode,
  descKey: TextKey,
  picture: 'feeling-sunny' | 'note' | 'period-stop-mode' | 'pregnancy-mode',
): RecordModeInfo {
  return {
    mode,
    nameKey: `types.record_mode_${mode}`,
    shortNameKey: `types.record_mode_${mode}_short`,
    mediumNameKey: `types.record_mode_${mode}_medium`,
    descKey,
    icon: getCommIcon(`${picture}-gray`),
    iconSelected: getCommIcon(`${picture}-pink`),
  }
}

/** In the order of every mode picker. */
export const RecordModes = [
  describeMode(RecordMode.Period, 'types.recordModePeriodDesc', 'feeling-sunny'),
  describeMode(RecordMode.Health, 'types.recordModeHealthDesc', 'note'),
  describeMode(RecordMode.NoPeriod, 'types.recordModeNoPeriodDesc', 'period-stop-mode'),
  describeMode(RecordMode.Pregnancy, 'types.recordModePregnancyDesc', 'pregnancy-mode'),
] as const

/** The period mode stands in for anything that is not a member's mode. */
export function getRecordMode(mode: string | undefined): RecordModeInfo {
  return RecordModes.find((row) => row.mode === mode) ?? RecordModes[0]
}
