export const TICK_MS = 200
const TICKS_A_RUN = 5

/** The figure on the progress page. Nothing tells how much is still to come, so it only shows that work goes on. */
export interface Climb {
  rate: number
  target: number
  step: number
  ticks: number
}

export const NOT_STARTED: Climb = { rate: 0, target: 0, step: 0, ticks: 0 }

/** Each second the figure goes half the way to 100. It reaches 100 only once the records are there. */
export function climb(before: Climb, isDone: boolean): Climb {
  const { rate, ticks } = before
  const aimsAnew = before.target < 100 && (isDone || ticks % TICKS_A_RUN === 0)
  const target = !aimsAnew ? before.target : isDone ? 100 : Math.min(99, Math.ceil((rate + 100) / 2))
  const step = aimsAnew ? Math.ceil((target - rate) / TICKS_A_RUN) : before.step
  return { rate: rate < target ? Math.min(isDone ? 100 : 99, rate + step) : rate, target, step, ticks: ticks + 1 }
}
