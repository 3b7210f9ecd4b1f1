import { getYearLabels } from '@/framework/charts/dayAxis'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { getStatColor } from '@/resources/colors'

import type { ChartRecord, ChartValue } from '../ChartRecord'
import type { ChartDay } from './ChartLayout'
import type { Series } from './curves'

type Measured = { time: number; value: number }[]
/** What one value gives to the pink curve and to the green one. */
type SplitValue = (value: ChartValue & { time: number }) => [Measured, Measured]

/** Waking and falling asleep, both in the middle of the column. */
export const splitSleep: SplitValue = ({ time, ee = [], ss = [] }) => {
  const atNoon = (value: number) => ({ time: DateTimeUtil.getNoonTime(time), value })
  return [ee.map(atNoon), ss.map(atNoon)]
}

/** A reading with only one of its two values is left out. */
export const splitPressure: SplitValue = ({ time, systolic, diastolic }) =>
  systolic && diastolic ? [[{ time, value: systolic }], [{ time, value: diastolic }]] : [[], []]

/** Two curves from one list of records. A day that gives neither a point gets no column. */
export function getPairedSeries(
  records: readonly ChartRecord[],
  split: SplitValue,
  getValueLabel: (value: number) => string,
): { days: ChartDay[]; series: Series[] } {
  const kept = records
    .map((record) => ({
      record,
      pairs: record.values.map((value) => split({ ...value, time: value.time ?? record.dateTime })),
    }))
    .filter(({ pairs }) => pairs.some(([pink, green]) => pink.length || green.length))

  const getColumns = (side: 0 | 1) =>
    kept.map(({ pairs }) =>
      pairs.flatMap((pair) => pair[side]).map(({ time, value }) => ({ time, value, valueStr: getValueLabel(value) })),
    )
  const years = getYearLabels(kept.map(({ record }) => record.dateTime))
  return {
    days: kept.map(({ record: { dateTime, dateStr } }, index) => ({ dateTime, dateStr, yearStr: years[index] ?? '' })),
    series: [
      { color: getStatColor('Pink-40'), columns: getColumns(0) },
      { color: getStatColor('Green-40'), columns: getColumns(1) },
    ],
  }
}
