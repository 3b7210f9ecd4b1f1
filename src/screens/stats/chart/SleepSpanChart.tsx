import { getValueAxis } from '@/framework/charts/valueAxis'

import type { ChartProps } from './BaseChart'
import { CurveChart } from './CurveChart'
import { getPairedSeries, splitSleep } from './pairedSeries'

/** When she woke and when she fell asleep, on an axis of hours that runs downward like a diary page. */
export function SleepSpanChart({ records, bounds, ...props }: ChartProps) {
  const { days, series } = getPairedSeries(records, splitSleep, props.getValueLabel)
  return <CurveChart {...props} days={days} series={series} axis={getValueAxis([], bounds)} inverted />
}
