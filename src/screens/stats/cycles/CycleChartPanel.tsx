/*
 * Prepares the cycle statistics for the chart and puts a legend with it. The statistics are read
 * from StatService, turned into records scaled to a common maximum, and given a background and a
 * label where a phase calls for them. The mark lines are built once and feed both the chart and
 * the legend, so the two agree on which lines exist. ChartPanel supplies the size with which the
 * chart is rendered.
 */
import { PhaseType } from '@/domain/cycle/phases'
import { useRead } from '@/framework/store/hooks'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { getStatColor } from '@/resources/colors'
import { useTrans } from '@/texts/AppI18n'

import { BarLegend, ChartPanel, LegendRow, LineLegend } from '../chart/ChartPanel'
import { useStatFilter } from '../statHooks'
import { CycleChart } from './CycleChart'
import { getCycleChartMax, getPhaseChartRecords } from './phaseChartRecords'

const NARROW_COLUMN = 26
/** What the legend's three lines need to stand in one row. */
const LEGEND_ROW_WIDTH = 360

/**
 * Phases without an entry here keep their records unchanged.
 */
const PHASE_LOOKS = {
  [PhaseType.Pregnancy]: { color: getStatColor('Pink-10'), nameKey: 'types.record_mode_pregnancy_short' },
  [PhaseType.NoPeriod]: { color: getStatColor('Blue-10'), nameKey: 'types.record_mode_noPeriod_short' },
} as const

const PERIOD_LINE = { lineColor: getStatColor('Pink-20'), fontColor: getStatColor('Pink-40') }
const IDEAL_LINE = { lineColor: getStatColor('Green-30'), fontColor: getStatColor('Green-40') }
const CYCLE_LINE = { lineColor: getStatColor('Blue-30'), fontColor: getStatColor('Blue-50') }

export function CycleChartPanel() {
  const { t } = useTrans()
  const stats = useRead((app) => app.StatService.getAvgStatDays())
  const isNarrow = useLayout().screenWidth < LEGEND_ROW_WIDTH
  // For any other chart type the width stays undefined, and the layout is left to settle it.
  const dayWidth = useStatFilter().periodChartType === 'narrow' ? NARROW_COLUMN : undefined

  // The same maximum goes into the records and into the chart's axis; different ones would put
  // them on different scales.
  const maxValue = getCycleChartMax(stats)
  const records = getPhaseChartRecords(stats.records, stats.phaseSpans, maxValue).map((record) => {
    const look = record.phaseType && PHASE_LOOKS[record.phaseType]
    return look ? { ...record, chartBgColor: look.color, spanLabel: t(look.nameKey) } : record
  })

  // The label is the short text for the chart, while the key names the longer legend text with its
  // count and also identifies the line for React. A value of 0 draws no line and takes its legend
  // away too.
  const markLines = [
    { ...PERIOD_LINE, value: stats.avgDurationDays, label: t('stat.avgPeriod'), key: 'stat.avgPeriodDays' as const },
    { ...IDEAL_LINE, value: stats.periodDays, label: t('stat.idealCycle'), key: 'stat.idealCycleDays' as const },
    { ...CYCLE_LINE, value: stats.avgPeriodDays, label: t('stat.avgCycle'), key: 'stat.avgCycleDays' as const },
  ].filter(({ value }) => value > 0)

  const bars = (
    <>
      <BarLegend color={getStatColor('Pink-40')} text={t('stat.periodLabel')} />
      <BarLegend color={getStatColor('Blue-10')} borderColor={getStatColor('Blue-40')} text={t('stat.cycleLabel')} />
    </>
  )
  const lines = markLines.map(({ key, value, lineColor }) => (
    <LineLegend key={key} color={lineColor} text={t(key, { count: value })} />
  ))
  // Where the lines need two rows anyway, the bars share the first.
  const legend = isNarrow ? (
    <LegendRow>
      {bars}
      {lines}
    </LegendRow>
  ) : (
    <>
      <LegendRow>{bars}</LegendRow>
      <LegendRow>{lines}</LegendRow>
    </>
  )

  return (
    <ChartPanel
      renderChart={(size) => <CycleChart {...{ size, records, maxValue, markLines, dayWidth }} />}
      legend={legend}
    />
  )
}
