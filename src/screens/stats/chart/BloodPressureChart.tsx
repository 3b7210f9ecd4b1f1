/*
 * Splits the records into paired series and draws them as curves over one common axis.
 */
import { getValueAxis } from '@/framework/charts/valueAxis'

import type { ChartProps } from './BaseChart'
import { CurveChart } from './CurveChart'
import { getPairedSeries, splitPressure } from './pairedSeries'

/** Every systolic and diastolic reading at its time of day. */
export function BloodPressureChart({ records, bounds, ...props }: ChartProps) {
  const { days, series } = getPairedSeries(records, splitPressure, props.getValueLabel)
  // Values of both series are pooled, so that one axis is worked out for the two curves.
  const pressures = series.flatMap(({ columns }) => columns.flat().map(({ value }) => value))
  return <CurveChart {...props} days={days} series={series} axis={getValueAxis(pressures, bounds)} />
}
