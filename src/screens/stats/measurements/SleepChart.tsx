/*
 * Shows sleep in one of two charts, chosen by the stat filter: bars for the duration of each day,
 * or spans between bedtime and waking. Both read the same event stats and share the bounds and the
 * panel. They differ in their averages: the durations use the one from the stats, the spans work
 * out two clock times from the records.
 */
import { getEventBounds } from '@/domain/events/eventLimits'
import { EventType } from '@/domain/events/EventType'
import { SleepChartType, ValueChartType } from '@/domain/StatFilter'
import { splitHours } from '@/framework/charts/dayAxis'
import { Utils } from '@/framework/util/Utils'
import { useTrans } from '@/texts/AppI18n'

import { BaseChart } from '../chart/BaseChart'
import { SleepSpanChart } from '../chart/SleepSpanChart'
import { getDurationLabel } from '../events/sleepDays'
import { useEventStats, useStatFilter } from '../statHooks'
import { getSleepClockAverages } from './measurementAverages'
import { LineColors, MeasurementPanel } from './MeasurementPanel'

/**
 * The steps and the boundary flag come after the spread and so override the event's own bounds.
 */
const WHOLE_DAY = { ...getEventBounds(EventType.Sleep), stepValues: [1, 2, 3, 4], needExpandBoundary: false }

/** How long she slept each day, or when. */
export function SleepChart() {
  // Two components rather than one with a branch, so that each runs only the hooks it needs.
  return useStatFilter().sleepChartType === SleepChartType.Span ? <SleepTimes /> : <SleepDurations />
}

function SleepDurations() {
  const { t } = useTrans()
  const { records, avgValue } = useEventStats()
  // Without records the legend shows a dash instead of a duration of zero.
  const value = records.length ? t('stat.sleepDurationFormat', splitHours(avgValue)) : '-'
  const legend = t('stat.avgSleepDurationLabel', { value })
  return (
    <MeasurementPanel
      lines={[{ ...LineColors.average, value: avgValue, label: t('stat.averageValue'), legend }]}
      hasValues={avgValue !== 0}
      renderChart={(size, markLines) => (
        <BaseChart
          {...{ size, records, markLines }}
          chartType={ValueChartType.Bar}
          bounds={WHOLE_DAY}
          getValueLabel={getDurationLabel}
        />
      )}
    />
  )
}

function SleepTimes() {
  const { t } = useTrans()
  // `avgValue` only decides here whether lines are drawn. The clock averages can't serve for that,
  // since a bedtime of 0 is midnight.
  const { records, avgValue } = useEventStats()
  // Bedtimes before 5 count as the next day if any lies after 20. So 23 and 1 become 23 and 25,
  // with a mean of 24, which wraps to 0 and not to noon.
  const { wakeTime, bedtime } = getSleepClockAverages(records)
  const wording = (hour: number) => ({ value: records.length ? t('stat.sleepDurationFormat', splitHours(hour)) : '-' })
  const wakeLegend = t('stat.avgWakeTimeLabel', wording(wakeTime))
  const bedLegend = t('stat.avgSleepTimeLabel', wording(bedtime))
  return (
    <MeasurementPanel
      lines={[
        { ...LineColors.pinkCurve, value: wakeTime, label: t('stat.avgWakeTime'), legend: wakeLegend },
        { ...LineColors.greenCurve, value: bedtime, label: t('stat.avgSleepTime'), legend: bedLegend },
      ]}
      hasValues={avgValue !== 0}
      renderChart={(size, markLines) => (
        <SleepSpanChart {...{ size, records, markLines }} bounds={WHOLE_DAY} getValueLabel={getClockLabel} />
      )}
    />
  )
}

/**
 * Only the minutes are padded; the hour keeps its own length.
 */
function getClockLabel(hour: number): string {
  const { hours, minutes } = splitHours(hour)
  return `${hours}:${Utils.paddingZero(minutes)}`
}
