import type { OvulationType } from '@/domain/cycle/prediction'
import type { RecordMode } from '@/domain/members/RecordMode'
import { isTextKey } from '@/texts/AppI18n'

import { EventByRecordMode, isNotifyOffsetTypeSupported, type NotifyEventType } from '../catalogue/NotifyCatalog'
import type { QuickSetting, Schedule } from '../catalogue/Reminder'
import { getReminderName, type T } from '../catalogue/wording'

export type Relation = Pick<Schedule, 'offsetType' | 'offsetDays'>

/** The numbers of days that a relation can be given. */
export const OFFSET_DAYS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10] as const

/** For a single-day event: from ten days before it to ten days after it. */
export const DAY_RELATION_OPTIONS: readonly Relation[] = [
  ...[...OFFSET_DAYS].reverse().map((offsetDays): Relation => ({ offsetType: 'before', offsetDays })),
  { offsetType: 'on', offsetDays: 0 },
  ...OFFSET_DAYS.map((offsetDays): Relation => ({ offsetType: 'after', offsetDays })),
]

/** The phases of the cycle are offered only to a member whose calendar shows them. */
const DISPLAY_NEEDED: Partial<Record<NotifyEventType, OvulationType>> = {
  ovulation: 'ovulation',
  fertile: 'ovulation',
  follicular: 'luteal',
  luteal: 'luteal',
}

export function getEventTypeOptions(mode: RecordMode, display: OvulationType, keep?: NotifyEventType) {
  return (EventByRecordMode[mode] ?? []).filter(
    (eventType) => eventType === keep || (DISPLAY_NEEDED[eventType] ?? display) === display,
  )
}

export function getDefaultDateRelation(eventType: NotifyEventType): Relation {
  if (eventType === 'none') return { offsetType: 'date', offsetDays: 0 }
  if (isNotifyOffsetTypeSupported(eventType, 'on')) return { offsetType: 'on', offsetDays: 0 }
  return { offsetType: 'before', offsetDays: 1 }
}

export function getPresetName(preset: QuickSetting, t: T): string {
  const { name, nameKey } = preset
  return name ? getReminderName(preset, t) : nameKey && isTextKey(nameKey) ? t(nameKey) : ''
}
