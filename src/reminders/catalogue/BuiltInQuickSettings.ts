/*
 * Keeps the ready-made reminder presets of each record mode in one constant table. The lookup by
 * mode, the list of name keys and the key test all read that table, so a preset added there
 * reaches all three.
 */
import type { RecordMode } from '@/domain/members/RecordMode'
import type { TextKey } from '@/texts/AppI18n'

import type { NotifyEventType } from './NotifyCatalog'
import { DEFAULT_TIME, type QuickSetting } from './Reminder'

type BuiltIn = QuickSetting & { nameKey: TextKey }

/**
 * Gives one reminder on the day before the event, at DEFAULT_TIME unless a time is passed:
 * 'predictOvulation' passes '22:00' and gets times ['22:00'].
 */
function dayBefore(key: string, nameKey: TextKey, eventType: NotifyEventType, time = DEFAULT_TIME): BuiltIn {
  return { key, nameKey, eventType, offsetType: 'before', offsetDays: 1, times: [time] }
}

const PERIOD_PRESETS: readonly BuiltIn[] = [
  dayBefore('predictPeriod', 'notify.periodComing', 'menstruation'),
  {
    key: 'padChange',
    nameKey: 'notify.padChange',
    eventType: 'menstruation',
    offsetType: 'every',
    offsetDays: 1,
    times: ['09:00', '12:00', '15:00', '18:00', '21:00'],
    template: {
      zh: '今天是经期第#C#天，按需要更换卫生用品。',
      zh_TW: '今天是經期第#C#天，按需要更換衛生用品。',
      en: 'It is day #C# of your period. Change period products as needed.',
    },
  },
  // In spite of its key, this one announces the ovulation period and not the single predicted day.
  dayBefore('predictOvulation', 'notify.ovulationPeriod', 'ovulation', '22:00'),
  dayBefore('fertilePeriod', 'notify.easyPregnant', 'fertile'),
  dayBefore('follicularPhase', 'notify.follicularPhase', 'follicular'),
  dayBefore('lutealPhase', 'notify.lutealPhase', 'luteal'),
]

/**
 * An empty list means that the mode has no presets. A mode left out of the table falls back to the
 * period presets instead.
 */
const BuiltInQuickSettings: Partial<Record<RecordMode, readonly BuiltIn[]>> = {
  period: PERIOD_PRESETS,
  pregnancy: [
    dayBefore('earlyPregnancy', 'notify.earlyPregnancy', 'earlyPregnancy'),
    dayBefore('midPregnancy', 'notify.midPregnancy', 'midPregnancy'),
    dayBefore('latePregnancy', 'notify.latePregnancy', 'latePregnancy'),
    dayBefore('dueDate', 'notify.dueDate', 'dueDate'),
  ],
  health: [],
  noPeriod: [],
}

/**
 * Returns the shared list itself, not a copy, so callers must not change its presets. The objects
 * still carry nameKey, though the return type hides it.
 */
export function getBuiltInQuickSettings(recordMode: RecordMode): readonly QuickSetting[] {
  return BuiltInQuickSettings[recordMode] ?? PERIOD_PRESETS
}

/**
 * Built once, when the module loads: six keys from period, then four from pregnancy.
 */
export const BUILT_IN_NAME_KEYS = Object.values(BuiltInQuickSettings).flatMap((presets) =>
  presets.map(({ nameKey }) => nameKey),
)

/**
 * Looks through the presets of every mode, so 'dueDate' counts as built in whatever mode a member
 * is in.
 */
export function isBuiltInKey(key: string): boolean {
  return Object.values(BuiltInQuickSettings).some((presets) => presets.some((preset) => preset.key === key))
}
