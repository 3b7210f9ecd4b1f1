/*
 * Marks each Latin piece with « and », then joins all the pieces, so a case also fails when text
 * is lost, repeated or reordered.
 */
import { expect, test } from 'vitest'

import { splitLatinRuns } from './latinRuns'

test.each([
  ['第 3 天', '第« 3 »天'],
  ['5月3日', '«5»月«3»日'],
  ['Hello!', '«Hello»!'],
  ['a!b', '«a!b»'],
  ['Let’s sync…', '«Let’s sync…»'],
  ['正在同步…', '正在同步…'],
  ['好!(2) ! 好', '好«!(2) »! 好'],
  ['体温：36.5℃ ↑', '体温：«36.5»℃« ↑»'],
  ['经期 - 结束', '经期 - 结束'],
  ['', ''],
])('%s', (text, marked) => {
  const pieces = splitLatinRuns(text).map((piece) => (piece.isLatin ? `«${piece.text}»` : piece.text))
  expect(pieces.join('')).toBe(marked)
})
