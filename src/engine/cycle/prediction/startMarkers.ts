import { PredictionMethod } from '@/domain/cycle/prediction'
import { PeriodMarker } from '@/domain/members/markers'
import { RecordMode } from '@/domain/members/RecordMode'

import type { CycleHistory } from '../CycleHistory'
import { dayOfDate, isWithin, type DaySpan } from '../days'
import { beginOf } from '../periods/periods'
import { isInPhase } from '../phases/phases'
import { predictPeriods } from './predictPeriods'

function formatChance(chance: number): string {
  if (chance < 0.001) return '<0.1%'
  return chance < 0.01 ? `${(chance * 100).toFixed(1)}%` : `${Math.round(chance * 100)}%`
}

/** The chance of the next start as a text by date, on the likeliest day and its neighbours. */
export function getStartMarkers(history: CycleHistory, span: DaySpan): Record<string, string> {
  const { recordMode, predictionMethod, periodMarker } = history.setting
  const last = history.periods.at(-1)
  const wanted =
    recordMode === RecordMode.Period &&
    predictionMethod === PredictionMethod.AI &&
    periodMarker === PeriodMarker.Probability
  if (!wanted || !last) return {}

  const markers: Record<string, string> = {}
  for (const [date, chance] of Object.entries(predictPeriods(history, 1)[0]?.startProbabilities ?? {})) {
    const day = dayOfDate(date)
    if (chance > 0 && day > beginOf(last) && isWithin(day, span) && !isInPhase(history, day)) {
      markers[date] = formatChance(chance)
    }
  }
  return markers
}
