/**
 * For most settings it is enough that a stored value is of the same kind as the default: a number, a text, a list. The
 * settings below are checked more closely before anything relies on their type.
 */
import type { SettingKey, SettingValues } from '@/framework/catalogue'
import { GlobalFontSize, KnownLang, LangType } from '@/framework/constants'
import {
  between,
  either,
  isFlag,
  isList,
  isNumber,
  isObject,
  isText,
  listOf,
  mapOf,
  oneOf,
  optional,
  type Shape,
  withFields,
  withOptional,
} from '@/framework/util/shapes'

import { HeightUnits, TemperUnits, WeightUnits } from './events/eventUnits'
import { CalendarLang } from './languages'
import { EventChartType, PeriodChartTypes, SleepChartType, StatTopType, ValueChartType } from './StatFilter'
import { ThemeShape } from './theme/Theme'

/**
 * 1440, the bound for `dayStartMinutes` in both directions, as that offset may be negative.
 */
const MINUTES_OF_A_DAY = 24 * 60

/**
 * Takes the allowed keys from the option list itself, so a unit or chart type added to its list is
 * accepted here without a further change.
 */
const keyOf = <K>(options: readonly { key: K }[]) => oneOf(options.map(({ key }) => key))
/**
 * The setup stores each of these answers as an object around the number, not as the bare number.
 */
const answer = withOptional<{ value: number }>({ value: isNumber })
/**
 * Checks only that a colour is a text, not that it is one of `Theme`, so passing this check does
 * not prove that `ThemeColors` has an entry for it.
 */
const colors = mapOf(optional(isText))
/**
 * Shared by the calendar year and the event year of the statistics filter.
 */
const year = between(0, 9999)
/**
 * Also used for lists that hold no names, such as the sign-in digests and the member keys in
 * `untoldLeaves` and `openJoins`.
 */
const names = listOf(isText)

/**
 * `appSettingFields` looks up each setting here by its key and attaches the result as `isSound`; a
 * key without an entry, such as `backupTipOffset`, gets undefined. The shapes describe non-null
 * values only, although several of these settings start as null. An entry is needed where the kind
 * alone says too little: a `weekStart` of 7 is a number, but not one of the seven days from 0 to
 * 6.
 */
export const settingShapes: { readonly [K in SettingKey]?: Shape<NonNullable<SettingValues[K]>> } = {
  scAcceptState: withOptional({ privacyVersion: isText }),
  dbUpgradeState: withOptional({ v1v2: isObject }),
  userId: between(0, Number.MAX_SAFE_INTEGER),
  userUUID: isText,
  badgeStates: mapOf(isObject),
  newAppCheckState: isObject,
  initSetting: withOptional({
    periodDays: answer,
    durationDays: answer,
    lastStartTime: answer,
    eventTypes: isList,
    eventGroups: isList,
    guessedPeriod: isObject,
  }),
  weekStart: oneOf([0, 1, 2, 3, 4, 5, 6]),
  dayStartMinutes: between(-MINUTES_OF_A_DAY, MINUTES_OF_A_DAY),
  language: oneOf(LangType),
  runningLang: oneOf(KnownLang),
  avatarLocalUri: isText,
  avatarCopied: isText,
  globalFontSize: oneOf(GlobalFontSize),
  loginStatus: withOptional({ isLogin: isFlag, accessToken: isText, userId: isNumber }),
  accountEnd: oneOf(['new', 'told']),
  formerSignIns: names,
  userInfo: withOptional({ name: isText, avatarType: isText, avatarUrl: isText, avatarKey: isText }),
  syncState: withOptional({
    on: isFlag,
    lastSyncTime: isNumber,
    lastSyncTimes: mapOf(isNumber),
    firstPullTimes: mapOf(isNumber),
  }),
  syncGuard: withOptional({ retryState: isObject, auditStates: mapOf(isObject) }),
  statFilter: withOptional({
    topType: oneOf(StatTopType),
    calendarYear: year,
    eventType: either(isNumber, oneOf(['period'])),
    eventYear: year,
    valueChartType: oneOf(ValueChartType),
    sleepChartType: oneOf(SleepChartType),
    eventChartType: oneOf(EventChartType),
    periodChartType: keyOf(PeriodChartTypes),
    monthTime: isNumber,
  }),
  curMemberKey: isText,
  sharedMemberSorts: mapOf(isNumber),
  untoldLeaves: names,
  openJoins: names,
  theme: withOptional({
    homeIcon: isText,
    shape: oneOf(ThemeShape),
    icons: colors,
    modeIcons: withOptional({ pregnancy: colors, noPeriod: colors }),
  }),
  homeTabFilter: withOptional({ sorted: names }),
  oldHomeIconKey: isText,
  calendarLang: oneOf(CalendarLang),
  weightUnit: keyOf(WeightUnits),
  heightUnit: keyOf(HeightUnits),
  temperUnit: keyOf(TemperUnits),
  customStatus: names,
  customFood: names,
  customMedicine: names,
  customSymptom: names,
  customSport: names,
  widgetSetting: withFields({ style: isNumber }),
  fertilityPrincipleOpen: isFlag,
  fertilityNotesOpen: isFlag,
  noteDrafts: mapOf(either(isText, withFields({ text: isText, over: isText }))),
}
