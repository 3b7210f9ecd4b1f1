import {
  between,
  isFlag,
  isList,
  isNumber,
  isText,
  listOf,
  oneOf,
  optional,
  type Shape,
  withFields,
} from '@/framework/util/shapes'

import { Gender } from '../account/profile'
import { DefaultDurationDays, DefaultPeriodDays } from '../cycle/limits'
import { DefaultOvulationType, OvulationType, PredictionMethod } from '../cycle/prediction'
import type { EventType } from '../events/EventType'
import { CalendarMarker, FertilityMarker, PeriodMarker } from './markers'
import { DefaultRecordMode, type MemberRecordMode, RecordMode } from './RecordMode'

/** An event type, or one value of it, whose icon is drawn on the calendar. */
export interface FocusEvent {
  eventType: EventType
  /** Null stands for the event type as a whole; 0 is a value like any other. */
  value?: number | string | null
  iconKey: string
}

export interface MemberSetting {
  gender: Gender
  recordMode: MemberRecordMode
  /** The cycle length. */
  periodDays: number
  predictionMethod: PredictionMethod
  /** The period length. */
  durationDays: number
  /** The longest cycle that still counts as one; 0 stands for twice `periodDays`. */
  maxPeriodDays: number
  /** The longest period; 0 stands for twice `durationDays`. */
  maxDurationDays: number
  isMinor: boolean
  ovulationType: OvulationType
  /** Calls the marked days "ovulation phase" and not "fertile window". */
  ovulationMinor: boolean
  sortedEvents: readonly EventType[]
  closedEvents: readonly EventType[]
  recordBeginTime: boolean
  recordEndTime: boolean
  calendarMarker: CalendarMarker
  fertilityMarker: FertilityMarker
  periodMarker: PeriodMarker
  /** By slot; an empty slot is null. */
  focusEvents: readonly (FocusEvent | null)[]
  /** In kilograms; 0 for none. */
  weightTarget: number
  /** When `sortedEvents` had its one-time clean-up; 0 before. */
  upgradeEventSortTime: number
}

/** A setting as it is stored: any key may be missing, and earlier versions wrote two more. */
export interface StoredMemberSetting extends Partial<MemberSetting> {
  /** When she chose the mode. It counts only for that one: earlier versions change `recordMode` alone. */
  modeChoice?: { mode: MemberRecordMode; time: number }
  showOvulation?: boolean
  calendarMarkersByMode?: unknown
}

export function getDefaultMemberSetting(): MemberSetting {
  return {
    gender: Gender.Female,
    recordMode: DefaultRecordMode,
    periodDays: DefaultPeriodDays,
    predictionMethod: PredictionMethod.Configured,
    durationDays: DefaultDurationDays,
    maxPeriodDays: 0,
    maxDurationDays: 0,
    isMinor: false,
    ovulationType: DefaultOvulationType,
    ovulationMinor: true,
    sortedEvents: [],
    closedEvents: [],
    recordBeginTime: false,
    recordEndTime: false,
    calendarMarker: CalendarMarker.None,
    fertilityMarker: FertilityMarker.None,
    periodMarker: PeriodMarker.None,
    focusEvents: [],
    weightTarget: 0,
    upgradeEventSortTime: 0,
  }
}

/** Far beyond any limit that a screen offers; it only keeps a damaged number out of the calculations. */
const MOST_DAYS = 1000

const SHAPES: Partial<Record<string, Shape>> = {
  gender: isText,
  recordMode: oneOf([RecordMode.Period, RecordMode.Health, RecordMode.Pregnancy, RecordMode.NoPeriod]),
  periodDays: between(0, MOST_DAYS),
  predictionMethod: oneOf(PredictionMethod),
  durationDays: between(0, MOST_DAYS),
  maxPeriodDays: between(0, MOST_DAYS),
  maxDurationDays: between(0, MOST_DAYS),
  isMinor: isFlag,
  ovulationType: oneOf(OvulationType),
  ovulationMinor: isFlag,
  sortedEvents: isList,
  closedEvents: isList,
  recordBeginTime: isFlag,
  recordEndTime: isFlag,
  calendarMarker: oneOf(CalendarMarker),
  fertilityMarker: oneOf(FertilityMarker),
  periodMarker: oneOf(PeriodMarker),
  focusEvents: listOf(optional(withFields<Pick<FocusEvent, 'eventType'>>({ eventType: isNumber }))),
  weightTarget: isNumber,
  upgradeEventSortTime: isNumber,
} satisfies { [K in keyof MemberSetting]: Shape<MemberSetting[K]> }

/** A key that another phone wrote may also be the name of something that every object has, such as "__proto__". */
const isUsable = (key: string, value: unknown) => !Object.hasOwn(SHAPES, key) || SHAPES[key]?.(value) === true

/**
 * Gives a stored setting the default for each value that is missing, or that this version cannot use. Only the two
 * ovulation keys get another one: a setting without them is older than they are, and must go on showing what it showed.
 */
export function resolveMemberSetting(stored: StoredMemberSetting | undefined): MemberSetting {
  if (!stored) return getDefaultMemberSetting()
  return {
    ...getDefaultMemberSetting(),
    ovulationType: stored.showOvulation ? OvulationType.Ovulation : OvulationType.None,
    ovulationMinor: false,
    ...Object.fromEntries(Object.entries(stored).filter(([key, value]) => isUsable(key, value))),
  }
}
