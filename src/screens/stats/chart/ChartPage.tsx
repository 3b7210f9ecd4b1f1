import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'
import Svg from 'react-native-svg'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { range } from '@/framework/ui/wheel/PickerOption'
import { getStatColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { type Box, roundedRect, type Shape } from '../shapes'
import { Numerals, Shapes } from '../SvgBatches'
import { type ChartDay, type ChartLayout, getColumnLeft, PLOT_BOTTOM, PLOT_TOP } from './ChartLayout'
import { type ChartMarkLine, MarkLines } from './MarkLines'
import { getPage } from './scrolling'

/** From the top of the date row to the middle of each of its lines. */
const DATE_LINE = 7
const YEAR_LINE = 21

/** What a chart puts into its columns. */
export interface ColumnContent {
  /** What a column shows, in words. */
  describe: (index: number) => string
  /** The SVG elements for some neighbouring columns, placed from the left end of the list. */
  draw: (indexes: readonly number[]) => ReactNode
  /** Where the figures and words of those columns stand. */
  getLabelBoxes: (indexes: readonly number[]) => Box[]
  /** Text views over a column, for what is more than figures. */
  renderWords?: (index: number) => ReactNode
}

interface ChartPageProps {
  page: number
  days: readonly ChartDay[]
  layout: ChartLayout
  markLines: readonly ChartMarkLine[]
  content?: ColumnContent
}

/**
 * A few columns as one drawing, with a view over each that names it. The column on either side is drawn too and cut
 * off by the surface, so curves and labels run on from page to page.
 */
export function ChartPage({ page, days, layout, markLines, content }: ChartPageProps) {
  const { dayWidth, chartHeight, plotHeight } = layout
  const { first, last, left, width } = getPage(layout, page)
  const drawn = range(Math.max(0, first - 1), Math.min(days.length - 1, last + 1))
  const own = days.slice(first, last + 1).map((day, place) => ({ day, index: first + place }))

  const getLine = (field: 'dateStr' | 'yearStr', line: number) =>
    own.map(({ day, index }) => ({
      value: day[field].trim(),
      x: getColumnLeft(layout, index + 0.5),
      y: PLOT_TOP + plotHeight + PLOT_BOTTOM + line,
    }))

  return (
    <>
      <Svg
        aria-hidden
        width={width}
        height={chartHeight}
        viewBox={`${left} 0 ${width} ${chartHeight}`}
        style={[styles.placed, { left }]}
      >
        <Shapes shapes={own.flatMap(({ day, index }) => getTint(day, index, layout) ?? [])} />
        {content?.draw(drawn)}
        <MarkLines {...{ markLines, layout, left }} right={left + width} labels={content?.getLabelBoxes(drawn) ?? []} />
        <Numerals
          numerals={getLine('dateStr', DATE_LINE)}
          font={{ ...getFont('Font-10N-Black20'), fontSize: layout.dateSize }}
        />
        <Numerals numerals={getLine('yearStr', YEAR_LINE)} font={getFont('Font-10N-Gray55')} />
      </Svg>
      {own.map(({ day, index }) =>
        day.dateStr ? (
          <View
            key={index}
            accessible
            role="img"
            aria-label={[DateTimeUtil.getFormatDate(day.dateTime), content?.describe(index)].filter(Boolean).join(', ')}
            style={[styles.placed, styles.column, { left: getColumnLeft(layout, index), width: dayWidth }]}
          >
            {content?.renderWords?.(index)}
          </View>
        ) : null,
      )}
    </>
  )
}

/** The columns of a phase make one block of its colour; of the others, every second is gray. */
function getTint({ chartBgColor }: ChartDay, index: number, layout: ChartLayout): Shape | undefined {
  if (!chartBgColor && index % 2 === 0) return undefined
  const path = roundedRect(
    getColumnLeft(layout, index),
    PLOT_TOP,
    layout.dayWidth,
    layout.plotHeight,
    chartBgColor ? 0 : 3,
  )
  return { path, fill: chartBgColor ?? getStatColor('Gray-08') }
}

const styles = StyleSheet.create({
  placed: { position: 'absolute', top: 0 },
  // Words may be wider than their column, and must not vanish under the next page.
  column: { bottom: 0, alignItems: 'center', zIndex: 1 },
})
