const CORE = 'A-Za-z0-9←↑→↓'
const MARKS = '\\s:;/.%@&$#()<>[\\]=+\\-*,?\'’…"`_²³·×÷≈≤≥'

const STRETCH = new RegExp(`[${CORE}${MARKS}!]+`, 'g')
// An exclamation mark behind the last letter or digit ends the run: it is drawn in the main face.
const RUN = new RegExp(`^[^]*[${CORE}][${MARKS}]*`)

export interface TextPiece {
  text: string
  isLatin: boolean
}

/** Cuts a text into runs of Latin letters and digits, with the marks and blanks around them, and what lies between. */
export function splitLatinRuns(text: string): TextPiece[] {
  const pieces: TextPiece[] = []
  let done = 0
  for (const stretch of text.matchAll(STRETCH)) {
    const run = RUN.exec(stretch[0])?.[0]
    if (!run) continue
    if (stretch.index > done) pieces.push({ text: text.slice(done, stretch.index), isLatin: false })
    pieces.push({ text: run, isLatin: true })
    done = stretch.index + run.length
  }
  if (done < text.length) pieces.push({ text: text.slice(done), isLatin: false })
  return pieces
}
