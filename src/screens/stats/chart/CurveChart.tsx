import type { ValueAxis } from '@/framework/charts/valueAxis'
import { useToday } from '@/framework/store/hooks'

import { ChartFrame } from './ChartFrame'
import { type ChartDay, type ChartSize, getLayout } from './ChartLayout'
import { layOutCurves, type Series } from './curves'
import { CurveSlice } from './CurveSlice'
import type { ChartMarkLine } from './MarkLines'

interface CurveChartProps {
  size: ChartSize
  days: readonly ChartDay[]
  /** Later ones lie on top. */
  series: readonly Series[]
  axis: ValueAxis
  inverted?: boolean
  markLines: readonly ChartMarkLine[]
  getValueLabel: (value: number) => string
}

/** One or more smooth curves over the same days. */
export function CurveChart({ size, days, series, axis, inverted, markLines, getValueLabel }: CurveChartProps) {
  const today = useToday()
  const layout = getLayout(days, axis, { ...size, today, inverted })
  const curves = layOutCurves(series, layout)
  return (
    <ChartFrame
      days={days}
      layout={layout}
      markLines={markLines}
      getValueLabel={getValueLabel}
      describe={(index) =>
        series
          .flatMap(({ columns }) => columns[index] ?? [])
          .map(({ valueStr }) => valueStr)
          .join(', ')
      }
      renderMarks={(index) =>
        curves.map((curve) => <CurveSlice key={curve.color} curve={curve} index={index} layout={layout} />)
      }
    />
  )
}
