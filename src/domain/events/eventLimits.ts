import type { AxisOptions } from '@/framework/charts/valueAxis'

import type { EventValue } from '../records'
import { getEventInfo } from './eventCatalogue'
import { EventType } from './EventType'
import type { MeasuredType } from './eventUnits'

/** In the stored unit. A chart shows `statMin` to `statMax`, and widens no further than `min` to `max`. */
interface Limits {
  initial: number
  min: number
  max: number
  statMin: number
  statMax: number
  /** Smaller steps on an axis would repeat its numbers: those of a height in metres have two decimals. */
  leastStep?: number
}

const CIRCUMFERENCE: Limits = { initial: 80, min: 0, max: 200, statMin: 40, statMax: 120 }

const LIMITS: Partial<Record<number, Limits>> = {
  [EventType.Weight]: { initial: 50, min: 0, max: 200, statMin: 30, statMax: 100 },
  [EventType.Sleep]: { initial: 8, min: 0, max: 24, statMin: 0, statMax: 24 },
  [EventType.Temper]: { initial: 36.5, min: 35, max: 50, statMin: 35, statMax: 40 },
  [EventType.Height]: { initial: 160, min: 40, max: 250, statMin: 40, statMax: 200, leastStep: 1 },
  [EventType.DrinkWater]: { initial: 0, min: 0, max: 10000, statMin: 0, statMax: 3000 },
  // The two pressures have fields of their own; the value only says that there is a reading.
  [EventType.BloodPressure]: { initial: 1, min: 0, max: 300, statMin: 80, statMax: 150 },
  [EventType.HeartRate]: { initial: 75, min: 0, max: 300, statMin: 50, statMax: 120 },
  [EventType.BloodSugar]: { initial: 5.5, min: 0, max: 1000, statMin: 0, statMax: 15 },
  [EventType.ChestCircum]: CIRCUMFERENCE,
  [EventType.WaistCircum]: CIRCUMFERENCE,
  [EventType.HipCircum]: CIRCUMFERENCE,
} satisfies Record<MeasuredType | typeof EventType.Sleep, Limits>

const CONDOM = 2

/** What a new entry starts at. */
export function getEventDefaultValue(type: EventType): number | string {
  if (getEventInfo(type)?.isCustomized) return ''
  return type === EventType.Sex ? CONDOM : (LIMITS[type]?.initial ?? 0)
}

/** 0 means "not entered", except for water and sleep. */
export function isMissingReading(type: EventType, { value, systolic, diastolic }: EventValue): boolean {
  if (type === EventType.BloodPressure) return !systolic && !diastolic
  return type in LIMITS && type !== EventType.DrinkWater && type !== EventType.Sleep && !Number(value)
}

/** 0 where there is no limit. */
export const getEventMaxValue = (type: EventType): number => LIMITS[type]?.max ?? 0

/** For the value axis of a chart. */
export function getEventBounds(type: EventType): AxisOptions {
  const { min = 0, max = 0, statMin = 0, statMax = 0, leastStep } = LIMITS[type] ?? {}
  return { minValue: min, maxValue: max, dftMinValue: statMin, dftMaxValue: statMax, leastStep }
}
