import { estimateWidestWord, estimateWidth } from './textWidth'

export const CAPTION_LINE = 13
const SIZE = 10
/** Smaller letters are hard to read, so a word that needs them is broken. */
const LEAST_SIZE = 8
/** Between the captions of neighbours. */
const GAP = 4
/** The width of a word is estimated, and Android draws letters in whole pixels, rounded up. */
const SPARE = 2

const isChinese = (text: string) => /^[\u4e00-\u9fff]+$/.test(text)

/** The narrowest width in which a caption takes two lines, in letters of size 1. Chinese can break anywhere. */
function estimateTwoLines(text: string): number {
  if (/[\u4e00-\u9fff]/.test(text)) return estimateWidestWord(text)
  const words = text.split(' ')
  const longerLine = (at: number) =>
    Math.max(estimateWidth(words.slice(0, at).join(' ')), estimateWidth(words.slice(at).join(' ')))
  return Math.min(...words.map((_, at) => longerLine(at)))
}

/**
 * How a caption is set under an item of that width, when her letters are enlarged by `scale`. A caption that is too
 * long for two lines gets smaller letters, and takes up the gap. No Chinese character stands alone in the second line.
 */
export function fitCaption(text: string, width: number, scale: number): { fontSize: number; maxWidth: number } {
  const room = width - GAP
  const widest = estimateTwoLines(text)
  if (widest * SIZE * scale > room - SPARE) {
    const size = Math.max(LEAST_SIZE, Math.min(SIZE * scale, (width - SPARE) / widest))
    return { fontSize: (Math.floor(2 * size) / 2 - 0.05) / scale, maxWidth: width }
  }
  const perLine = Math.floor(room / (SIZE * scale))
  const isOneOver = isChinese(text) && text.length === perLine + 1
  return { fontSize: SIZE, maxWidth: isOneOver ? (perLine - 0.5) * SIZE * scale : room }
}
