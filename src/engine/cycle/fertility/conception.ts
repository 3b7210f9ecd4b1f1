/** The chance of conceiving from intercourse on a day. */
import { dateOf, isWithin, type Day, type DaySpan } from '../days'
import { isInPhase } from '../phases/phases'
import type { FertilityContext } from './FertilityContext'

/** By days from the ovulation. */
const FertilityProbabilityTable: ReadonlyMap<number, number> = new Map([
  [-5, 0.1],
  [-4, 0.16],
  [-3, 0.27],
  [-2, 0.31],
  [-1, 0.33],
  [0, 0.3],
])

function formatChance(chance: number, decimals: number): string {
  return chance < 0.01 ? '<1%' : `${(chance * 100).toFixed(decimals)}%`
}

export function getFertilityProbabilityText(chance: number | null | undefined, oneDecimal: boolean): string | null {
  return typeof chance === 'number' && Number.isFinite(chance) ? formatChance(chance, oneDecimal ? 1 : 0) : null
}

/** Only the fertile days outside any phase; where two ovulations reach one day, the higher chance holds. */
export function getConceptionChances({ history, ovulations }: FertilityContext, span: DaySpan): Map<Day, number> {
  const chances = new Map<Day, number>()
  for (const ovulation of ovulations) {
    for (const [offset, chance] of FertilityProbabilityTable) {
      const day = ovulation + offset
      if (isWithin(day, span) && !isInPhase(history, day)) chances.set(day, Math.max(chance, chances.get(day) ?? 0))
    }
  }
  return chances
}

/** The chance as a text by date, for the calendar. */
export function getFertilityMarkers(context: FertilityContext): Record<string, string> {
  const chances = [...getConceptionChances(context, context.span)]
  return Object.fromEntries(chances.map(([day, chance]) => [dateOf(day), formatChance(chance, 0)]))
}
