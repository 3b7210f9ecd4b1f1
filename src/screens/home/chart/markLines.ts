/*
 * Turns chart values into what is read beside them: the average and target lines with their
 * captions, and the text of a single value. Numbers stay in the stored unit for drawing, and are
 * converted only when a text is made.
 */
import { EventType } from '@/domain/events/EventType'
import { transEventValue } from '@/domain/events/eventUnits'
import { splitHours } from '@/framework/charts/dayAxis'
import type { Translate } from '@/framework/i18n/table'
import { getStatColor } from '@/resources/colors'
import type { TextKey } from '@/texts/AppI18n'

import type { ChartDayEntry } from './readChartDays'

/** What is measured, and the unit in which she reads it. */
export interface Measure {
  eventType: EventType
  /**
   * Undefined where no unit is chosen, as the tests do for sleep.
   */
  unitKey: string | undefined
}

export interface MarkLineData {
  /** In the stored unit. */
  value: number
  lineColor: string
  fontColor: string
  /** A caption over the value. */
  label: string
}

/** The average of all values, then her target where she has one. */
export function getMarkLines(
  t: Translate<TextKey>,
  days: readonly ChartDayEntry[],
  measure: Measure,
  target = 0,
): MarkLineData[] {
  const line = (value: number, caption: TextKey, hue: 'Blue' | 'Green'): MarkLineData => ({
    value,
    lineColor: getStatColor(`${hue}-30`),
    fontColor: getStatColor(`${hue}-50`),
    label: `${t(caption)}\n${getShortText(measure, value)}`,
  })
  // Each value counts, not each day: a day with two weights weighs twice in the average.
  const values = days.flatMap((day) => day.values)
  // Without values this is 0 / 0, NaN, which the length check below keeps off the chart.
  const average = values.reduce((sum, { value }) => sum + value, 0) / values.length
  return [
    ...(values.length > 0 ? [line(average, 'home.avgLabel', 'Blue')] : []),
    ...(target > 0 ? [line(target, 'home.targetLabel', 'Green')] : []),
  ]
}

/** "55.2", or "7h 30m". */
export function getValueText(t: Translate<TextKey>, { eventType, unitKey }: Measure, value: number): string {
  return eventType === EventType.Sleep
    ? t('home.sleepTimeFormat', splitHours(value))
    : `${transEventValue(eventType, value, unitKey)}`
}

/** "55.2", or "7:30" and "8". */
function getShortText({ eventType, unitKey }: Measure, value: number): string {
  const shown = transEventValue(eventType, value, unitKey)
  if (eventType !== EventType.Sleep) return `${shown}`
  const { hours, minutes } = splitHours(shown)
  // Minutes are padded, so 8 hours and 5 minutes read "8:05", not "8:5".
  return minutes ? `${hours}:${`${minutes}`.padStart(2, '0')}` : `${hours}`
}
