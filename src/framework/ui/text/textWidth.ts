/** The average letter of each kind in the companion face. All else, such as a Chinese character, is a square. */
const LETTER_WIDTHS: [kind: RegExp, width: number][] = [
  [/[ fijlrtIJ.,:;'!/]/, 0.31],
  [/[mwMW%]/, 0.88],
  [/[A-Z]/, 0.7],
  [/\d/, 0.6],
  [/[!-\u024f]/, 0.56],
]

/** The width of a line in letters of size 1. For a few words it is right to some hundredths. */
export function estimateWidth(text: string): number {
  let width = 0
  for (const letter of text) width += LETTER_WIDTHS.find(([kind]) => kind.test(letter))?.[1] ?? 1
  return width
}

/** The same for the widest of the words that only a break in the middle could divide. Chinese has none. */
export function estimateWidestWord(text: string): number {
  return Math.max(...text.split(/[^!-\u024f]+/).map(estimateWidth))
}
