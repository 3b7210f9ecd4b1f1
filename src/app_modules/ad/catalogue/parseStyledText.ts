export interface TextSegment {
  text: string
  /** Absent for plain text. */
  style?: 'black' | 'red'
}

/** Splits a text at "[black]…[/black]" and "[red]…[/red]". Tags do not nest, and any other bracket is plain text. */
export function parseStyledText(text: string): TextSegment[] {
  const segments: TextSegment[] = []
  let rest = text
  for (let tag; (tag = /\[([^\]]*)\]/.exec(rest));) {
    const [opening, word] = tag
    if (tag.index > 0) segments.push({ text: rest.slice(0, tag.index) })
    rest = rest.slice(tag.index)
    if (word === 'black' || word === 'red') {
      const closing = `[/${word}]`
      const end = rest.indexOf(closing)
      if (end < 0) break
      segments.push({ text: rest.slice(opening.length, end), style: word })
      rest = rest.slice(end + closing.length)
    } else {
      segments.push({ text: opening })
      rest = rest.slice(opening.length)
    }
  }
  return rest ? [...segments, { text: rest }] : segments
}
