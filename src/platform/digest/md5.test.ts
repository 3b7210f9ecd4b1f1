/*
 * Checks the digest made in pieces against Node's own, and that timers run between the pieces.
 */
import { createHash } from 'node:crypto'

import { expect, test } from 'vitest'

import { md5InPieces } from './md5'

test.each([0, 2 ** 16, 200_000])(
  '%i signs have the digest of the whole, and others their turn meanwhile',
  async (length) => {
    // Each sign takes two bytes, so 2 ** 16 of them fill exactly two pieces.
    const text = 'é'.repeat(length)
    let turns = 0
    const counter = setInterval(() => turns++, 0)
    expect(await md5InPieces(text)).toBe(createHash('md5').update(text).digest('hex'))
    clearInterval(counter)
    // An empty text has no second piece to wait for, so the timer gets no turn.
    expect(turns > 0).toBe(length > 0)
  },
)
