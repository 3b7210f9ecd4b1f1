/** Lives that are drawn at random, each on phones of its own. */
import * as fc from 'fast-check'
import { vi } from 'vitest'

import type { TestApp } from '@/shell/testing/startTestApp'

// SYNC_RUNS=2000 npm run test:node -- convergence slowSignIn
const numRuns = Number(process.env.SYNC_RUNS ?? 20)
// Only such a run searches anew. Otherwise the lives are always the same, so that a failure is the change's own.
const seed = process.env.SYNC_RUNS ? Date.now() : 1

export const timeout = numRuns * 10_000

/** `play` notes whose phones it has started: they end with that life. */
export function playLives<Life, Somebody extends { app: TestApp }>(
  life: fc.Arbitrary<Life>,
  play: (chosen: Life, everybody: Somebody[]) => Promise<void>,
  examples: readonly Life[] = [],
): Promise<void> {
  const property = fc.asyncProperty(life, async (chosen) => {
    const everybody: Somebody[] = []
    try {
      await play(chosen, everybody)
    } finally {
      for (const { app } of everybody) app.manager.destroy()
      vi.useRealTimers()
    }
  })
  return fc.assert(property, { numRuns, seed, examples: examples.map((chosen): [Life] => [chosen]) })
}
