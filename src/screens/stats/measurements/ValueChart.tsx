/*
 * Draws any measurement that is one number per reading, with its average and, for weight, a target
 * line. The filter chooses the chart type, except for water, which has bars of a fixed column
 * width. Texts are worded in her chosen unit, while the line values go to the chart as they come.
 */
import { getEventInfo } from '@/domain/events/eventCatalogue'
import { getEventBounds } from '@/domain/events/eventLimits'
import { EventType } from '@/domain/events/EventType'
import { transEventValue } from '@/domain/events/eventUnits'
import { getEventValueName } from '@/domain/events/eventValueNames'
import { ValueChartType } from '@/domain/StatFilter'
import { useEventUnitKey } from '@/engine/events/eventHooks'
import { useMemberSetting } from '@/engine/members/memberHooks'
import { useTrans } from '@/texts/AppI18n'

import { BaseChart } from '../chart/BaseChart'
import { useEventStats, useStatFilter } from '../statHooks'
import { LineColors, MeasurementPanel } from './MeasurementPanel'

const WATER_COLUMN = 26

/** Weight, temperature, water and the other measurements that are a single number. */
export function ValueChart({ eventType }: { eventType: EventType }) {
  const { t } = useTrans()
  const { valueChartType } = useStatFilter()
  const { records, avgValue } = useEventStats()
  const { weightTarget } = useMemberSetting()
  const unitKey = useEventUnitKey(eventType)
  const isWater = eventType === EventType.DrinkWater

  // An event type that the catalogue doesn't know still gets a name.
  const eventName = t(getEventInfo(eventType)?.nameKey ?? 'types.unknown')
  // Both legends take their parameters from here; `unit` holds the number's whole wording, made
  // from the value and the unit key.
  const wording = (value: number) => ({ eventName, unit: getEventValueName(t, eventType, value, unitKey) })
  // Becomes 0 for every type but weight, and for a weight without a target. Zero then means that
  // there is no target line.
  const target = (eventType === EventType.Weight && weightTarget) || 0
  // Built even when there is no target; the check for `target > 0` below keeps it out of both
  // chart and legend.
  const targetLine = {
    ...LineColors.target,
    value: target,
    label: t('stat.target'),
    legend: t('stat.targetValueLabel', wording(target)),
  }
  // The average stays in the legend even when it is 0, but the panel then draws no line.
  const averageLine = {
    ...LineColors.average,
    value: avgValue,
    label: t('stat.averageValue'),
    legend: t('stat.averageValueLabel', wording(avgValue)),
  }

  return (
    <MeasurementPanel
      lines={target > 0 ? [targetLine, averageLine] : [averageLine]}
      hasValues={avgValue !== 0}
      renderChart={(size, markLines) => (
        <BaseChart
          {...{ size, records, markLines }}
          chartType={isWater ? ValueChartType.Bar : valueChartType}
          dayWidth={isWater ? WATER_COLUMN : undefined}
          bounds={getEventBounds(eventType)}
          getValueLabel={(value) => `${transEventValue(eventType, value, unitKey)}`}
        />
      )}
    />
  )
}
