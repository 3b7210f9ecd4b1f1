/*
 * Joins a chart with its legend for the measurement screens and holds the line colours they share.
 * The chart panel supplies the size, and this code passes it on to the caller's `renderChart`
 * together with the lines to draw.
 */
import type { ReactNode } from 'react'

import { getStatColor } from '@/resources/colors'

import type { ChartSize } from '../chart/ChartLayout'
import { ChartPanel, LegendRow, LineLegend } from '../chart/ChartPanel'
import type { ChartMarkLine } from '../chart/MarkLines'

export const LineColors = {
  average: { lineColor: getStatColor('Blue-30'), fontColor: getStatColor('Blue-50') },
  target: { lineColor: getStatColor('Green-30'), fontColor: getStatColor('Green-50') },
  pinkCurve: { lineColor: getStatColor('Pink-20'), fontColor: getStatColor('Pink-40') },
  greenCurve: { lineColor: '#5BD2BC', fontColor: '#41ACB0' },
}

interface MeasurementPanelProps {
  /**
   * The labels must differ within one panel, because each is also the React key of its legend
   * entry.
   */
  lines: readonly (ChartMarkLine & { legend: string })[]
  /** Without values the legend stays, but no line is drawn. */
  hasValues: boolean
  renderChart: (size: ChartSize, markLines: readonly ChartMarkLine[]) => ReactNode
}

/** A chart of measurements, with a legend entry for each of its mark lines. */
export function MeasurementPanel({ lines, hasValues, renderChart }: MeasurementPanelProps) {
  // The legend reads `lines` directly, while the chart gets an empty list when `hasValues` is
  // false.
  return (
    <ChartPanel
      renderChart={(size) => renderChart(size, hasValues ? lines : [])}
      legend={
        <LegendRow>
          {lines.map(({ label, lineColor, legend }) => (
            <LineLegend key={label} color={lineColor} text={legend} />
          ))}
        </LegendRow>
      }
    />
  )
}
