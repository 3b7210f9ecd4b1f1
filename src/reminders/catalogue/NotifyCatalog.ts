import type { RecordMode } from '@/domain/members/RecordMode'
import type { TextKey } from '@/texts/AppI18n'

/** What a reminder is anchored to. "none" is a date she picks; "custom" is reserved and offered nowhere. */
export const NotifyEventType = {
  None: 'none',
  Menstruation: 'menstruation',
  PredictOvulation: 'predictOvulation',
  Ovulation: 'ovulation',
  Fertile: 'fertile',
  Follicular: 'follicular',
  Luteal: 'luteal',
  EarlyPregnancy: 'earlyPregnancy',
  MidPregnancy: 'midPregnancy',
  LatePregnancy: 'latePregnancy',
  DueDate: 'dueDate',
  Custom: 'custom',
} as const
export type NotifyEventType = (typeof NotifyEventType)[keyof typeof NotifyEventType]

/** How the day of a reminder relates to its anchor. */
export const NotifyOffsetType = {
  Before: 'before',
  After: 'after',
  Nth: 'nth',
  LastNth: 'lastNth',
  Every: 'every',
  On: 'on',
  Date: 'date',
} as const
export type NotifyOffsetType = (typeof NotifyOffsetType)[keyof typeof NotifyOffsetType]

// The tables are partial because rules come from storage and from other devices, with values this version may not know.
// Of those that it knows, none may be left out.
type Offered = Exclude<NotifyEventType, 'custom'>

export const NotifyEventLabelKeys: Partial<Record<NotifyEventType, TextKey>> = {
  none: 'common.none',
  menstruation: 'notify.periodEvent',
  predictOvulation: 'notify.predictOvulationDay',
  ovulation: 'notify.ovulationPeriod',
  fertile: 'notify.easyPregnant',
  follicular: 'notify.follicularPhase',
  luteal: 'notify.lutealPhase',
  earlyPregnancy: 'notify.earlyPregnancy',
  midPregnancy: 'notify.midPregnancy',
  latePregnancy: 'notify.latePregnancy',
  dueDate: 'notify.dueDate',
} satisfies Record<Offered, TextKey>

/** In the order in which the editor lists them. */
export const EventByRecordMode: Partial<Record<RecordMode, readonly NotifyEventType[]>> = {
  period: ['none', 'menstruation', 'predictOvulation', 'ovulation', 'fertile', 'follicular', 'luteal'],
  pregnancy: ['none', 'earlyPregnancy', 'midPregnancy', 'latePregnancy', 'dueDate'],
  health: ['none'],
  noPeriod: ['none'],
}

export const RANGE_RELATIONS = ['before', 'after', 'nth', 'lastNth', 'every'] as const
const DAY_RELATIONS = ['before', 'after', 'on'] as const

export type RangeRelation = (typeof RANGE_RELATIONS)[number]

const OffsetTypesByNotifyEvent: Partial<Record<NotifyEventType, readonly NotifyOffsetType[]>> = {
  none: ['date'],
  menstruation: RANGE_RELATIONS,
  predictOvulation: DAY_RELATIONS,
  ovulation: RANGE_RELATIONS,
  fertile: RANGE_RELATIONS,
  follicular: RANGE_RELATIONS,
  luteal: RANGE_RELATIONS,
  earlyPregnancy: RANGE_RELATIONS,
  midPregnancy: RANGE_RELATIONS,
  latePregnancy: RANGE_RELATIONS,
  dueDate: DAY_RELATIONS,
} satisfies Record<Offered, readonly NotifyOffsetType[]>

export function isNotifyEventSupported(recordMode: RecordMode, eventType: NotifyEventType): boolean {
  return EventByRecordMode[recordMode]?.includes(eventType) ?? false
}

export function getNotifyOffsetTypes(eventType: NotifyEventType): readonly NotifyOffsetType[] {
  return OffsetTypesByNotifyEvent[eventType] ?? []
}

export function isNotifyOffsetTypeSupported(eventType: NotifyEventType, offsetType: NotifyOffsetType): boolean {
  return getNotifyOffsetTypes(eventType).includes(offsetType)
}

/** Whether the mode offers the rule's event, and that event allows its relation. */
export function fitsRecordMode(
  recordMode: RecordMode,
  { eventType, offsetType }: { eventType: NotifyEventType; offsetType: NotifyOffsetType },
): boolean {
  return isNotifyEventSupported(recordMode, eventType) && isNotifyOffsetTypeSupported(eventType, offsetType)
}

/** Whether the event is a span of days, such as a period or a stage of pregnancy, and not a single day. */
export function isRangeEvent(eventType: NotifyEventType): boolean {
  return isNotifyOffsetTypeSupported(eventType, 'every')
}
