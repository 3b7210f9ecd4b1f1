/*
 * Draws the cycle records as columns, with value bars, badges, captions and mark lines. The
 * records and the axis give one layout, and the helpers here turn a column's index into its bar,
 * badge, caption and spoken description. ChartFrame receives these helpers and calls for the
 * columns by index, so an index has to mean the same record everywhere. Drawing and label boxes
 * share the same bar and caption functions, which keeps the reserved space and the visible text
 * together.
 */
import { StyleSheet } from 'react-native'

import { getValueAxis } from '@/framework/charts/valueAxis'
import { useSetting, useToday } from '@/framework/store/hooks'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { ChartFrame } from '../chart/ChartFrame'
import { type ChartSize, getColumnLeft, getLayout, scaleY } from '../chart/ChartLayout'
import { type DataBar, DataBars, getBarLabelBoxes, getLabelTop } from '../chart/DataBars'
import type { ChartMarkLine } from '../chart/MarkLines'
import type { ChartRecord } from '../ChartRecord'
import { getBoxAround } from '../shapes'
import { CYCLE_STEP_COUNT } from './phaseChartRecords'
import { PhaseNames } from './PhaseNames'

/**
 * Serves as the line height of the badge and as the limit for the caption, so both change
 * together.
 */
const BADGE_HEIGHT = 13
/** Of a label with "Current" above it. */
const TWO_LINES = 30
const CAPTION_HEIGHT = 14
const CAPTION_WIDTH = 34

interface CycleChartProps {
  size: ChartSize
  records: readonly ChartRecord[]
  maxValue: number
  markLines: readonly ChartMarkLine[]
  dayWidth?: number
}

/** A bar for each cycle, with its bleeding days inside it and its punctuality above it. */
export function CycleChart({ size, records, maxValue, markLines, dayWidth }: CycleChartProps) {
  const { t } = useTrans()
  const today = useToday()
  const showPeriodOnTime = useSetting('showPeriodOnTime')
  // No values are passed in; the scale comes from maxValue and the fixed number of steps alone.
  const axis = getValueAxis([], { maxValue, stepCount: CYCLE_STEP_COUNT })
  const layout = getLayout(records, axis, { ...size, today, dayWidth })
  // The first period record in the order of the list, which need not be the first column, as other
  // records may precede it. It is -1 if there is none.
  const firstCycle = records.findIndex(({ recordType }) => recordType === 'period')

  // The first cycle gets its own word whatever its preDays. After that, 0 or a missing preDays
  // counts as on time, a positive number as early and a negative one as late: -3 becomes "late"
  // with a count of 3. Only the on-time badge takes the green colour.
  function getBadge(index: number) {
    const { preDays, hidePeriodOnTime, recordType } = records[index] ?? {}
    if (!showPeriodOnTime || hidePeriodOnTime || recordType !== 'period') return undefined
    if (index === firstCycle) return { text: t('stat.first'), isOnTime: false }
    if (!preDays) return { text: t('stat.onTime'), isOnTime: true }
    // The Chinese word for days does not fit into a column.
    const text = t(preDays > 0 ? 'stat.early' : 'stat.late', { count: Math.abs(preDays) }).replace(/天$/, '')
    return { text, isOnTime: false }
  }

  // Builds the words for a column as a whole. A record without values has just the label of its
  // span. In the others, parts that do not apply are false or undefined and drop out before
  // joining, so no stray commas remain.
  function describe(index: number) {
    const { values, spanLabel = '', isCurrent } = records[index] ?? {}
    const [cycle] = values ?? []
    if (!cycle) return spanLabel
    const words = [
      isCurrent && t('stat.current'),
      `${t('stat.cycleLabel')} ${t('stat.periodDays', { count: cycle.value })}`,
      `${t('stat.periodLabel')} ${t('stat.periodDays', { count: cycle.value2 ?? 0 })}`,
      getBadge(index)?.text,
    ]
    return words.filter(Boolean).join(', ')
  }

  // A record without values gives no bar. The bleeding days become the inner value, 0 if unknown,
  // and the current cycle is set apart by its white colour.
  function getBar(index: number): DataBar | undefined {
    const { values, isCurrent } = records[index] ?? {}
    const [cycle] = values ?? []
    const color = isCurrent ? getColor('White') : undefined
    return cycle && { index, value: cycle.value, valueStr: `${cycle.value}`, innerValue: cycle.value2 ?? 0, color }
  }

  // Columns without a bar drop out, so a position in the result is not a column; each bar carries
  // its own index for that.
  const getBars = (indexes: readonly number[]) => indexes.flatMap((index) => getBar(index) ?? [])

  /** Of the word "Current", where there is room for it. */
  function getCaptionTop(bar: DataBar): number | undefined {
    // Only a badge can crowd the caption. With the top of the bar at 40, two lines would begin at
    // 10, inside the badge's 13, and the caption is left out; at 43 they begin at 13 and it fits.
    const isCrowded = getBadge(bar.index) && scaleY(layout, bar.value) - TWO_LINES < BADGE_HEIGHT
    return records[bar.index]?.isCurrent && !isCrowded ? getLabelTop(bar, layout) - CAPTION_HEIGHT : undefined
  }

  // The boxes taken up by the numbers of the bars and by the captions. Adding 0.5 to the index
  // gives the middle of the column, and half the caption's height turns its top into a centre.
  function getLabelBoxes(indexes: readonly number[]) {
    const bars = getBars(indexes)
    const captions = bars.flatMap((bar) => {
      const top = getCaptionTop(bar)
      if (top === undefined) return []
      const centre = { x: getColumnLeft(layout, bar.index + 0.5), y: top + CAPTION_HEIGHT / 2 }
      return getBoxAround(centre, CAPTION_WIDTH, CAPTION_HEIGHT)
    })
    return [...getBarLabelBoxes({ bars, layout }), ...captions]
  }

  // Badge and caption are independent: either can be missing. Font scaling is off because their
  // places are calculated from fixed heights, which larger text would outgrow.
  function renderWords(index: number) {
    const bar = getBar(index)
    const badge = getBadge(index)
    const top = bar && getCaptionTop(bar)
    return (
      <>
        {badge && (
          <VeltoText allowFontScaling={false} style={[styles.badge, badge.isOnTime && styles.onTime]}>
            {badge.text}
          </VeltoText>
        )}
        {top !== undefined && (
          <VeltoText allowFontScaling={false} style={[styles.caption, { top }]}>
            {t('stat.current')}
          </VeltoText>
        )}
      </>
    )
  }

  // Draws just the columns asked for, while the layout stays that of the whole chart.
  const draw = (indexes: readonly number[]) => <DataBars bars={getBars(indexes)} layout={layout} />
  return (
    <ChartFrame
      days={records}
      layout={layout}
      markLines={markLines}
      content={{ describe, draw, getLabelBoxes, renderWords }}
      renderOver={(offset) => <PhaseNames {...{ records, layout, offset }} />}
    />
  )
}

/**
 * The negative margins let badge and caption reach beyond a narrow column.
 */
const styles = StyleSheet.create({
  badge: {
    ...getFont('Font-8B-White'),
    lineHeight: BADGE_HEIGHT,
    marginTop: 0.5,
    marginHorizontal: -10,
    paddingHorizontal: 2,
    borderRadius: 2,
    backgroundColor: getColor('Yellow-50'),
  },
  onTime: { backgroundColor: getColor('Green-40') },
  caption: { ...getFont('Font-10B-Gray60'), position: 'absolute', insetInline: -20, lineHeight: CAPTION_HEIGHT },
})
