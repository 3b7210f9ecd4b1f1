import { EventType } from '@/domain/events/EventType'

import type { EventEntry, History } from './History'

const CYCLES_A_YEAR = 13
const VALUES_A_YEAR = 2000
/** Today is this day of her latest cycle. */
const CYCLE_DAY_TODAY = 9
const LUTEAL_DAYS = 14

const NOTES = [
  'Slept badly, too much coffee yesterday.',
  'Long walk by the river. Felt much lighter afterwards.',
  'A hot-water bottle helped more than the tablets did.',
  'Check-up today, all fine. Next one in a year; ask about iron then, and bring the list of the last few cycles.',
  '今天有点累，早点休息。',
]

type Random = ReturnType<typeof createRandom>
type Log = (event: EventType, value: EventEntry['value'], more?: Partial<EventEntry>) => void

interface CycleDay {
  /** Days from today. */
  day: number
  /** 0 on the first day of the period. */
  index: number
  cycleLength: number
  periodLength: number
}

/** A diligent woman's records up to today, the same for the same seed: 130 periods and 20,000 values in ten years. */
export function tenYears({ years = 10, seed = 1 } = {}): Required<Pick<History, 'periods' | 'events'>> {
  const random = createRandom(seed)
  const periods: [number, number][] = []
  const events: EventEntry[] = []

  let start = 1 - CYCLE_DAY_TODAY
  let cycleLength = 28
  while (periods.length < years * CYCLES_A_YEAR) {
    const periodLength = random.pick([4, 5, 5, 5, 6])
    periods.unshift([start, start + periodLength - 1])
    for (let index = Math.min(cycleLength - 1, -start); index >= 0; index--) {
      const day = start + index
      const log: Log = (event, value, more) => events.push({ day, event, value, ...more })
      logCycle({ day, index, cycleLength, periodLength }, random, log)
      logLife(day, random, log)
    }
    cycleLength = Math.round(random.around(28, 3)) + (random.chance(0.04) ? 7 : 0)
    start -= cycleLength
  }
  // She began with her periods alone, and took up logging a little later.
  return { periods, events: events.slice(0, years * VALUES_A_YEAR).reverse() }
}

function logCycle({ index, cycleLength, periodLength }: CycleDay, random: Random, log: Log): void {
  const fromOvulation = index - (cycleLength - LUTEAL_DAYS)
  if (random.chance(0.85))
    log(EventType.Temper, round(random.around(fromOvulation > 0 ? 36.8 : 36.4, 0.15), 2), { at: '06:45' })

  if (index < periodLength) {
    // Medium, heavy, medium, light, then very light; red, turning brown.
    log(EventType.Flow, [2, 3, 2, 1][index] ?? 4)
    log(EventType.FlowColor, index < 3 ? random.pick([2, 3]) : 4)
  }
  if (index < 2) {
    const pain = random.pick([1, 1, 2, 2, 3])
    log(EventType.Pain, pain)
    if (pain > 1) log(EventType.PainKiller, 0, { at: '09:30' })
  }
  if (fromOvulation >= -2 && fromOvulation <= 0) log(EventType.LeucorrheaShape, random.pick([3, 4, 4]))

  const isLow = index < 2 || index >= cycleLength - 3
  if (random.chance(0.6)) log(EventType.Feeling, random.pick(isLow ? [3, 4, 4, 5] : [1, 2, 2, 3, 3]))
  if (random.chance(isLow ? 0.4 : 0.04)) log(EventType.Head, random.pick([0, 1, 2]))
  if (random.chance(isLow ? 0.5 : 0.03)) log(EventType.Abdomen, random.pick([0, 1, 2]))
  if (index >= periodLength && random.chance(0.15))
    log(EventType.Sex, random.pick([2, 2, 2, 1]), { at: '22:30', type: 'none' })
}

function logLife(day: number, random: Random, log: Log): void {
  const weight = 56 + day / 1500 + Math.sin((day / 365) * 2 * Math.PI)
  if (random.chance(0.6)) log(EventType.Weight, round(random.around(weight, 0.5), 1), { at: '07:10' })
  if (random.chance(0.8)) {
    log(EventType.Sleep, round(random.pick([6, 7, 7, 7, 8]) + random.pick([0, 0.15, 0.3, 0.45]), 2), { type: 'hours' })
  }
  for (const at of ['07:30', '09:00'])
    if (random.chance(0.6)) log(EventType.DrinkWater, random.pick([250, 300, 500]), { at })
  if (random.chance(0.2)) log(EventType.IndoorSport, random.pick([1, 2, 3]))
  if (random.chance(0.15)) log(EventType.OutdoorSport, random.pick([1, 2]))
  if (random.chance(0.08)) log(EventType.Diary, random.pick(NOTES))
  if (day % 7 === 0) {
    const [systolic, diastolic] = [Math.round(random.around(114, 10)), Math.round(random.around(74, 7))]
    log(EventType.BloodPressure, 1, { systolic, diastolic })
    log(EventType.HeartRate, Math.round(random.around(70, 9)))
  }
  if (day % 180 === 0) log(EventType.Height, 165)
}

const round = (value: number, digits: number) => Number(value.toFixed(digits))

function createRandom(seed: number) {
  // A linear congruential generator: poor as dice, ample for this.
  let state = seed
  const next = () => (state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0) / 2 ** 32
  return {
    chance: (probability: number) => next() < probability,
    pick: <T>(choices: readonly T[]) => choices[Math.floor(next() * choices.length)]!,
    around: (middle: number, reach: number) => middle + (next() - next()) * reach,
  }
}
