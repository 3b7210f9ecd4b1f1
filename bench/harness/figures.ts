import { appendFileSync } from 'node:fs'

export interface Figure {
  name: string
  value: number
  unit: 'ms' | 'MB' | 'kB' | '×' | '%'
  /** Left out for a figure that is only there to explain another. */
  atMost?: number
}

/** Hands a figure to `npm run bench`, which prints them all at the end. */
export function report(figure: Figure): void {
  const line = JSON.stringify(figure)
  if (process.env.BENCH_FIGURES) appendFileSync(process.env.BENCH_FIGURES, `${line}\n`)
  else console.log(line)
}

export function percentile(values: readonly number[], share: number): number {
  return values.toSorted((a, b) => a - b)[Math.min(values.length - 1, Math.floor(values.length * share))] ?? NaN
}

/**
 * The median time of each piece of work, in milliseconds. They take turns, so that other work of the machine slows all
 * of them alike and their ratios hold.
 */
export async function medianTimes<Name extends string>(
  works: Record<Name, () => unknown>,
  rounds = 15,
): Promise<Record<Name, number>> {
  const runs = Object.entries<() => unknown>(works).map(([name, work]) => ({ name, work, times: Array<number>() }))
  for (let round = 0; round < rounds; round++) {
    for (const { work, times } of runs) {
      // Otherwise each piece of work would pay for the garbage that the one before it left.
      globalThis.gc?.()
      const start = performance.now()
      await work()
      times.push(performance.now() - start)
    }
  }
  // The names are the keys of `works`.
  return Object.fromEntries(runs.map(({ name, times }) => [name, percentile(times, 0.5)])) as Record<Name, number>
}
