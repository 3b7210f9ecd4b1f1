/*
 * Checks the order in which the build queue hands out turns, with fake timers and a fake frame of
 * 16 ms.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

import { afterBuilding, takeTurn, Urgency } from './buildTurns'

const FRAME_MS = 16
const passFrames = (count: number) => vi.advanceTimersByTime(count * FRAME_MS)

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('requestAnimationFrame', (draw: () => void) => setTimeout(draw, FRAME_MS))
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('one part is built at a time: those in view, then the scroll that waits for them, then the rest', () => {
  const begun: string[] = []
  const endBeside = takeTurn(Urgency.OutOfSight, () => begun.push('beside'))
  // Joins the queue only when its timer fires, which is still before the first frame picks a turn.
  afterBuilding(() => begun.push('scroll'), 0)
  const endFirst = takeTurn(Urgency.InView, () => begun.push('first'))
  const endClosed = takeTurn(Urgency.InView, () => begun.push('of a screen that has closed'))
  passFrames(5)
  expect(begun).toEqual(['first'])

  endClosed()
  endFirst()
  // Joins before the frame that `endFirst` asked for, and so still overtakes the scroll.
  const endSecond = takeTurn(Urgency.InView, () => begun.push('second'))
  passFrames(5)
  endSecond()
  // One frame for the scroll, which ends its own turn, and one for `beside`.
  passFrames(2)
  endBeside()
  expect(begun).toEqual(['first', 'second', 'scroll', 'beside'])
})
