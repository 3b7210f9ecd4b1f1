/*
 * Draws the blood pressure chart with two average lines, systolic and diastolic. The records come
 * from the shared event stats, the averages are worked out here from those records, and the panel
 * hands size and lines back to the chart.
 */
import { getEventBounds } from '@/domain/events/eventLimits'
import { EventType } from '@/domain/events/EventType'
import { getEventValueName } from '@/domain/events/eventValueNames'
import { useTrans } from '@/texts/AppI18n'

import { roundTo } from '../averages'
import { BloodPressureChart } from '../chart/BloodPressureChart'
import { useEventStats } from '../statHooks'
import { getPressureAverages } from './measurementAverages'
import { LineColors, MeasurementPanel } from './MeasurementPanel'

/**
 * The steps are written after the spread, so they replace any that the event's own bounds bring.
 */
const BOUNDS = { ...getEventBounds(EventType.BloodPressure), stepValues: [1, 5, 10, 20, 50] }

const getPressureLabel = (value: number) => `${roundTo(value, 1)}`

export function BloodChart() {
  const { t } = useTrans()
  const { records, avgValue } = useEventStats()
  // Each average skips readings where its own number is missing or 0, so a half-filled reading
  // doesn't pull the other down.
  const { systolic, diastolic } = getPressureAverages(records)
  // One value feeds both the line and its legend text, so the two can't disagree.
  const average = (label: string, value: number) => ({
    label,
    value,
    legend: `${label}(${getEventValueName(t, EventType.BloodPressure, value)})`,
  })
  return (
    <MeasurementPanel
      lines={[
        { ...LineColors.pinkCurve, ...average(t('stat.avgSystolic'), systolic) },
        { ...LineColors.greenCurve, ...average(t('stat.avgDiastolic'), diastolic) },
      ]}
      hasValues={avgValue !== 0}
      renderChart={(size, markLines) => (
        <BloodPressureChart {...{ size, records, markLines }} bounds={BOUNDS} getValueLabel={getPressureLabel} />
      )}
    />
  )
}
