import { globSync, readFileSync } from 'node:fs'
import { join } from 'node:path'

const root = join(import.meta.dirname, '../..')

const range = (first: number, last: number) =>
  String.fromCodePoint(...Array.from({ length: last - first + 1 }, (_, index) => first + index))

export const LATIN_CHARACTERS = `${range(0x20, 0x7e)}${range(0xa0, 0xff)}←↑→↓≈≤≥’…`

/** Marks that a Chinese keyboard offers, whether or not a text uses them. */
const CHINESE_MARKS = '，。、；：？！（）《》「」『』【】～—'

/** The Chinese face draws these a whole square wide, which tears English words apart; the phone's face does better. */
const LEFT_TO_THE_PHONE = '‘’“”…'

/** Every character that the main face must hold, in a fixed order. */
export function mainFaceCharacters(): string {
  const characters = new Set(LATIN_CHARACTERS + CHINESE_MARKS)
  const sources = globSync('src/**/*.{ts,tsx}', { cwd: root, exclude: ['**/*.test.*', 'src/resources/generated'] })
  for (const file of sources) {
    for (const character of readFileSync(join(root, file), 'utf8').match(/\P{ASCII}/gu) ?? []) characters.add(character)
  }
  for (const character of LEFT_TO_THE_PHONE) characters.delete(character)
  return [...characters].sort().join('')
}
