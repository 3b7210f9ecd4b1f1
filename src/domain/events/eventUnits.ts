import { KnownLang } from '@/framework/constants'
import type { Translate } from '@/framework/i18n/table'
import type { TextKey } from '@/texts/AppI18n'

import { EventType } from './EventType'
import { transWeight } from './UnitUtil'

export interface EventUnitInfo {
  key: string
  nameKey: TextKey
  /** The name spelt out in Chinese, where the usual one is a symbol. */
  cnName?: string
}

/** The first unit is the one in which values are stored. */
type UnitList = readonly [EventUnitInfo, ...EventUnitInfo[]]

export const WeightUnits = [
  { key: 'kg', nameKey: 'types.unit_kg' },
  { key: 'jin', nameKey: 'types.unit_jin' },
  { key: 'lb', nameKey: 'types.unit_lb' },
] as const satisfies UnitList

export const TemperUnits = [
  { key: 'c', nameKey: 'types.unit_c', cnName: '摄氏度' },
  { key: 'f', nameKey: 'types.unit_f', cnName: '华氏度' },
] as const satisfies UnitList

export const HeightUnits = [
  { key: 'cm', nameKey: 'types.unit_cm' },
  { key: 'm', nameKey: 'types.unit_m' },
] as const satisfies UnitList

export type WeightUnitKey = (typeof WeightUnits)[number]['key']
export type TemperUnitKey = (typeof TemperUnits)[number]['key']
export type HeightUnitKey = (typeof HeightUnits)[number]['key']

/** Jin are offered only in Chinese, and pounds only in English. */
export const getOfferedWeightUnits = (language: KnownLang) =>
  WeightUnits.filter(({ key }) => key !== (language === KnownLang.en ? 'jin' : 'lb'))

// She cannot choose among the units below, so only the first of each has values.
const DrinkUnits: UnitList = [{ key: 'ml', nameKey: 'types.unit_ml' }]
const CircumUnits: UnitList = [
  { key: 'cm', nameKey: 'types.unit_cm' },
  { key: 'inch', nameKey: 'types.unit_inch' },
]
const HeartRateUnits: UnitList = [
  { key: 'bpm', nameKey: 'types.unit_bpm' },
  { key: 'bph', nameKey: 'types.unit_bph' },
]
const BloodPressureUnits: UnitList = [
  { key: 'mmHg', nameKey: 'types.unit_mmhg', cnName: '毫米汞柱' },
  { key: 'kPa', nameKey: 'types.unit_kpa' },
]
const BloodSugarUnits: UnitList = [
  { key: 'mmol', nameKey: 'types.unit_mmol', cnName: '毫摩尔/升' },
  { key: 'mg', nameKey: 'types.unit_mgdl', cnName: '毫克/分升' },
]

const UNITS = {
  [EventType.Weight]: WeightUnits,
  [EventType.Temper]: TemperUnits,
  [EventType.Height]: HeightUnits,
  [EventType.DrinkWater]: DrinkUnits,
  [EventType.ChestCircum]: CircumUnits,
  [EventType.WaistCircum]: CircumUnits,
  [EventType.HipCircum]: CircumUnits,
  [EventType.HeartRate]: HeartRateUnits,
  [EventType.BloodPressure]: BloodPressureUnits,
  [EventType.BloodSugar]: BloodSugarUnits,
} satisfies Partial<Record<EventType, UnitList>>

/** The types whose values are amounts in a unit. The statistics chart them as numbers. */
export type MeasuredType = keyof typeof UNITS
export const isMeasured = (type: EventType): type is MeasuredType => type in UNITS

/** The unit with that key, else the stored one; nothing for a type that is not measured. */
export function getEventUnit(type: EventType, unitKey?: string): EventUnitInfo | undefined {
  const units: UnitList | undefined = isMeasured(type) ? UNITS[type] : undefined
  return units?.find(({ key }) => key === unitKey) ?? units?.[0]
}

export function getEventUnitName(t: Translate<TextKey>, type: EventType, unitKey?: string): string {
  if (type === EventType.Sleep) return t('types.hourUnit')
  const unit = getEventUnit(type, unitKey)
  return unit ? t(unit.nameKey) : ''
}

const roundToHundredths = (value: number) => Math.round(value * 100) / 100
const isOtherThan = (storedKey: string, unitKey: string | undefined) => !!unitKey && unitKey !== storedKey

/** From the stored unit to the shown one, rounded to two decimals. */
export function transEventValue(type: EventType, value: number, unitKey?: string): number {
  if (type === EventType.Weight) return roundToHundredths(transWeight(value, 'kg', unitKey))
  if (type === EventType.Temper && isOtherThan('c', unitKey)) return roundToHundredths(value * 1.8 + 32)
  if (type === EventType.Height && isOtherThan('cm', unitKey)) return Math.round(value) / 100
  return roundToHundredths(value)
}

/** From the shown unit to the stored one. Unrounded, so that she sees again exactly what she entered. */
export function transOriginEventValue(type: EventType, value: number, unitKey?: string): number {
  if (type === EventType.Weight) return transWeight(value, unitKey, 'kg')
  if (type === EventType.Temper && isOtherThan('c', unitKey)) return (value - 32) / 1.8
  if (type === EventType.Height && isOtherThan('cm', unitKey)) return value * 100
  return value
}
