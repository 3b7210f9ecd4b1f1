import { ValueChartType } from '@/domain/StatFilter'
import { type AxisOptions, getValueAxis, type ValueAxis } from '@/framework/charts/valueAxis'
import { useToday } from '@/framework/store/hooks'
import { getStatColor } from '@/resources/colors'

import type { ChartRecord, ChartValue } from '../ChartRecord'
import { ChartFrame } from './ChartFrame'
import { type ChartSize, getLayout } from './ChartLayout'
import { CurveChart } from './CurveChart'
import type { Reading } from './curves'
import { BAR_LABEL_SIZE, DataBars, getBarLabelBoxes } from './DataBars'
import { fitFontSize } from './labels'
import type { ChartMarkLine } from './MarkLines'

export interface ChartProps {
  size: ChartSize
  /** One for each column, oldest first. */
  records: readonly ChartRecord[]
  bounds: AxisOptions
  markLines: readonly ChartMarkLine[]
  /** For the axis, and for the two values of a sleep or a blood pressure. */
  getValueLabel: (value: number) => string
}

interface BaseChartProps extends ChartProps {
  chartType: ValueChartType
  /** For bars; without it the columns share the width. */
  dayWidth?: number
}

/** One value a day or several, as bars or as a curve. */
export function BaseChart({ size, records, bounds, markLines, getValueLabel, chartType, dayWidth }: BaseChartProps) {
  const isCurve = chartType === ValueChartType.Line
  const amounts = records.flatMap(({ values }) => values.map(({ value }) => value))
  const axis = getValueAxis(amounts, { ...bounds, fromZero: !isCurve })
  const shared = { size, axis, markLines, getValueLabel, days: records }
  const columns = records.map(({ values }) => values.filter(isReading))

  return isCurve ? (
    <CurveChart {...shared} series={[{ color: getStatColor('Pink-40'), columns }]} />
  ) : (
    <BarChart {...shared} bars={columns.map(([first]) => first)} dayWidth={dayWidth} />
  )
}

/** A day on which no water was logged has a value, but nothing to draw. */
const isReading = (value: ChartValue): value is Reading => value.time !== undefined && value.valueStr !== undefined

interface BarChartProps extends Pick<BaseChartProps, 'size' | 'markLines' | 'getValueLabel' | 'dayWidth'> {
  days: readonly ChartRecord[]
  bars: readonly (Reading | undefined)[]
  axis: ValueAxis
}

function BarChart({ size, days, bars, axis, markLines, getValueLabel, dayWidth }: BarChartProps) {
  const today = useToday()
  const layout = getLayout(days, axis, { ...size, today, dayWidth })
  const labels = bars.map((bar) => bar?.valueStr ?? '')
  const fontSize = fitFontSize(labels, layout.dayWidth, BAR_LABEL_SIZE)

  function getBar(index: number) {
    const bar = bars[index]
    return bar ? { ...bar, index } : []
  }

  return (
    <ChartFrame
      days={days}
      layout={layout}
      markLines={markLines}
      getValueLabel={getValueLabel}
      content={{
        describe: (index) => labels[index] ?? '',
        draw: (indexes) => <DataBars bars={indexes.flatMap(getBar)} layout={layout} fontSize={fontSize} />,
        getLabelBoxes: (indexes) => getBarLabelBoxes({ bars: indexes.flatMap(getBar), layout, fontSize }),
      }}
    />
  )
}
