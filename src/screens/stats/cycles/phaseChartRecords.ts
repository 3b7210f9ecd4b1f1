import type { PhaseType } from '@/domain/cycle/phases'
import { clamp } from '@/engine/cycle/numbers'
import { getDateStr, getYearLabels } from '@/framework/charts/dayAxis'
import { getChartStepValue } from '@/framework/charts/valueAxis'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

import type { ChartRecord } from '../ChartRecord'
import type { CycleStats } from './cycleStats'
import type { PhaseSpan } from './phaseSpans'

export const CYCLE_STEP_COUNT = 6
const MOST_PHASE_COLUMNS = 10
/** Days of room above the longest cycle, for its label. */
const HEADROOM = 3

type CycleColumn = ChartRecord & { phaseType?: PhaseType }

export function getCycleChartMax({ records, avgPeriodDays, periodDays }: CycleStats): number {
  const longest = Math.max(0, ...records.map(({ values }) => values[0]?.value ?? 0))
  const top = Math.max(avgPeriodDays, periodDays, longest + HEADROOM)
  const step = getChartStepValue(top, CYCLE_STEP_COUNT)
  return Math.ceil(top / step) * step
}

/** The cycles with the phases between them. A phase gets a column for about every `maxValue` days. */
export function getPhaseChartRecords(
  cycles: readonly ChartRecord[],
  spans: readonly PhaseSpan[],
  maxValue: number,
): CycleColumn[] {
  // The sort is stable, so a cycle stays ahead of a phase that starts on the same day.
  const columns = [
    ...cycles.map((cycle) => ({ time: cycle.dateTime, columns: [cycle] })),
    ...spans.map((span) => ({ time: span.startTime, columns: getPhaseColumns(span, maxValue) })),
  ]
    .sort((a, b) => a.time - b.time)
    .flatMap((group) => group.columns)

  const years = getYearLabels(columns.filter(({ dateStr }) => dateStr).map(({ dateTime }) => dateTime))
  return columns.map((column) => ({ ...column, yearStr: (column.dateStr && years.shift()) ?? '' }))
}

function getPhaseColumns({ phaseType, startTime, endTime, durationDays }: PhaseSpan, maxValue: number): CycleColumn[] {
  const count = clamp(Math.round(durationDays / maxValue), 1, MOST_PHASE_COLUMNS)
  return Array.from({ length: count }, (_, spanIndex) => ({
    recordType: 'phaseSpan',
    phaseType,
    spanIndex,
    dateTime: DateTimeUtil.getTodayTime(startTime + ((endTime - startTime) * spanIndex) / Math.max(1, count - 1)),
    dateStr: spanIndex === 0 ? getDateStr(startTime) : '',
    yearStr: '',
    values: [],
  }))
}
