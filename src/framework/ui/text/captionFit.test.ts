import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'

import { Blob, Buffer, Face, Font, shape } from 'harfbuzzjs'
import { expect, test } from 'vitest'

import { fitCaption } from './captionFit'

const file = createRequire(import.meta.url).resolve('@expo-google-fonts/nunito/400Regular/Nunito_400Regular.ttf')
const face = new Face(new Blob(readFileSync(file)))
const font = new Font(face)

/** As the phone's own text engine does it, in letters of size 1. */
function measure(word: string): number {
  const buffer = new Buffer()
  buffer.addText(word)
  buffer.guessSegmentProperties()
  shape(font, buffer)
  return buffer.getGlyphPositions().reduce((width, { xAdvance }) => width + xAdvance, 0) / face.upem
}

const LONG_WORDS = [
  'Masturbation',
  'Progesterone',
  'Constipation',
  'Paracetamol',
  'Unprotected',
  'Suppository',
  'Housework',
]

test.each(LONG_WORDS)('"%s" is never broken in the middle', (word) => {
  for (const width of [54, 60, 62, 67, 77]) {
    for (const scale of [1, 1.15]) {
      for (const density of [2, 2.625, 3]) {
        const { fontSize, maxWidth } = fitCaption(word, width, scale)
        const drawn = Math.ceil(fontSize * scale * density) / density
        expect(measure(word) * drawn, `${width} × ${scale} × ${density}`).toBeLessThan(maxWidth)
        expect(drawn).toBeGreaterThan(7.9)
      }
    }
  }
})

test('the second of two lines has room for all that the first one leaves', () => {
  for (const scale of [1, 1.15]) {
    const { fontSize, maxWidth } = fitCaption('Other Pain Meds', 54, scale)
    const first = measure('Other Pain') * fontSize * scale < maxWidth ? 'Meds' : 'Pain Meds'
    expect(measure(first) * fontSize * scale).toBeLessThan(maxWidth)
  }
})

test.each([
  ['布洛芬', 3],
  ['对乙酰氨基酚', 4],
  ['左炔诺孕酮炔雌醇', 5],
])('under an item of 62, "%s" has %i characters in its first line', (text, first) => {
  const { fontSize, maxWidth } = fitCaption(text, 62, 1)
  expect(Math.min(text.length, Math.floor(maxWidth / fontSize))).toBe(first)
})

test('a short caption keeps its size, and air on both sides', () => {
  expect(fitCaption('Swollen Belly', 62, 1)).toEqual({ fontSize: 10, maxWidth: 58 })
})
