import { StyleSheet, View } from 'react-native'

import { getDateStr } from '@/framework/charts/dayAxis'
import { useToday } from '@/framework/store/hooks'
import { getStatColor } from '@/resources/colors'

import { AXIS_WIDTH, type ChartDay, type ChartLayout, PLOT_TOP } from './ChartLayout'
import { ChartPage, type ColumnContent } from './ChartPage'
import { ColumnList, type RenderOver } from './ColumnList'
import { type ChartMarkLine, MarkLabels } from './MarkLines'
import { YAxis } from './YAxis'

interface ChartFrameProps {
  days: readonly ChartDay[]
  layout: ChartLayout
  markLines: readonly ChartMarkLine[]
  getValueLabel?: (value: number) => string
  content: ColumnContent
  renderOver?: RenderOver
}

/** What all charts share: the fixed axes, the scrolling dated columns between them, and the mark lines on top. */
export function ChartFrame({ days, layout, getValueLabel, content, renderOver, ...props }: ChartFrameProps) {
  const today = useToday()
  const { chartWidth, chartHeight, listWidth, plotHeight, dayWidth } = layout
  // Without values the average is 0. That gets a line only if the axis shows 0.
  const markLines = props.markLines.filter(({ value }) => value > 0 || layout.minValue <= 0)
  const shown = days.length ? { days, content } : { days: [getEmptyDay(today)] }
  const daysKey = `${days.length}/${days[0]?.dateTime}`

  return (
    <View style={{ width: chartWidth, height: chartHeight }}>
      <YAxis layout={layout} getValueLabel={getValueLabel} />
      <ColumnList
        // With other columns the list is a new one. For other days it opens at today again.
        key={`${daysKey}/${dayWidth}/${listWidth}`}
        days={daysKey}
        layout={layout}
        renderPage={(page) => <ChartPage {...shown} page={page} layout={layout} markLines={markLines} />}
        renderOver={renderOver}
      />
      <View style={[styles.baseLine, { top: PLOT_TOP + plotHeight - 0.5, width: listWidth + 10 }]} />
      <MarkLabels markLines={markLines} layout={layout} />
    </View>
  )
}

function getEmptyDay(dateTime: number): ChartDay {
  return { dateTime, dateStr: getDateStr(dateTime), yearStr: `${new Date(dateTime).getFullYear()}` }
}

const styles = StyleSheet.create({
  baseLine: {
    position: 'absolute',
    left: AXIS_WIDTH,
    height: 1,
    backgroundColor: getStatColor('Gray-30'),
    pointerEvents: 'none',
  },
})
