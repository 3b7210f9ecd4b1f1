// Words as outlines, so that a picture does not depend on the fonts of the machine that builds it.
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'

import * as harfbuzz from 'harfbuzzjs'

import { fill } from './shapes.ts'

function openFont(file: string) {
  const bytes = readFileSync(createRequire(import.meta.url).resolve(`@expo-google-fonts/${file}`))
  const face = new harfbuzz.Face(new harfbuzz.Blob(bytes))
  return { font: new harfbuzz.Font(face), unitsPerEm: face.upem }
}

const latin = openFont('nunito/800ExtraBold/Nunito_800ExtraBold.ttf')
const chinese = openFont('noto-sans-sc/700Bold/NotoSansSC_700Bold.ttf')

/** One line of text, with its middle at `x` and its capitals centred on `y`. */
export function lettering(text: string, x: number, y: number, size: number, color: string) {
  const { font, unitsPerEm } = /\p{Script=Han}/u.test(text) ? chinese : latin
  const buffer = new harfbuzz.Buffer()
  buffer.addText(text)
  buffer.guessSegmentProperties()
  harfbuzz.shape(font, buffer)

  const positions = buffer.getGlyphPositions()
  let width = 0
  let outlines = ''
  for (const [index, { codepoint: glyphId }] of buffer.getGlyphInfos().entries()) {
    if (glyphId === 0) throw new Error(`The font lacks a character of "${text}"`)
    outlines += `<g transform="translate(${width})">${fill(font.glyphToPath(glyphId), color)}</g>`
    width += positions[index]?.xAdvance ?? 0
  }
  const scale = size / unitsPerEm
  return `<g transform="translate(${x - (width * scale) / 2} ${y + size * 0.36}) scale(${scale} ${-scale})">${outlines}</g>`
}
