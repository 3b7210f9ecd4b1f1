import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join } from 'node:path'

import { LATIN_CHARACTERS, mainFaceCharacters } from './characters.ts'

const require = createRequire(import.meta.url)
const subsetFont: (
  font: Buffer,
  text: string,
  options: { targetFormat: 'sfnt' },
) => Promise<Buffer> = require('subset-font')

/** Above and below the baseline, in ems: puts Chinese characters and digits in the middle of their line. */
const ASCENT = 1.05
const DESCENT = 0.3

export async function buildFonts(outDir: string) {
  const chinese = mainFaceCharacters()
  // The Latin face is light for its nominal weight; a step or two more matches the strokes of the Chinese one.
  const faces = [
    ['main-regular', 'noto-sans-sc/400Regular/NotoSansSC_400Regular', chinese],
    ['main-medium', 'noto-sans-sc/500Medium/NotoSansSC_500Medium', chinese],
    ['latin-regular', 'nunito/500Medium/Nunito_500Medium', LATIN_CHARACTERS],
    ['latin-medium', 'nunito/700Bold/Nunito_700Bold', LATIN_CHARACTERS],
  ] as const

  mkdirSync(join(outDir, 'fonts'), { recursive: true })
  for (const [name, source, characters] of faces) {
    const font = readFileSync(require.resolve(`@expo-google-fonts/${source}.ttf`))
    setLineMetrics(font)
    writeFileSync(join(outDir, `fonts/${name}.ttf`), await subsetFont(font, characters, { targetFormat: 'sfnt' }))
  }
}

/** Two faces with different ascents make a line taller when both occur in it. So all faces get the same. */
function setLineMetrics(font: Buffer) {
  const unitsPerEm = font.readUInt16BE(findTable(font, 'head') + 18)
  const ascent = Math.round(ASCENT * unitsPerEm)
  const descent = Math.round(DESCENT * unitsPerEm)
  const write = (at: number, values: number[]) =>
    values.forEach((value, index) => font.writeInt16BE(value, at + 2 * index))

  // Ascender, descender and line gap; OS/2 goes on with the pair that Windows reads.
  write(findTable(font, 'hhea') + 4, [ascent, -descent, 0])
  write(findTable(font, 'OS/2') + 68, [ascent, -descent, 0, ascent, descent])
}

function findTable(font: Buffer, tag: string): number {
  for (let index = 0; index < font.readUInt16BE(4); index++) {
    const record = 12 + 16 * index
    if (font.toString('latin1', record, record + 4) === tag) return font.readUInt32BE(record + 8)
  }
  throw new Error(`The font has no table ${tag}`)
}
