import { isField, textOf } from './View'
import type { ShadowNode } from './ViewTree'

/** No font is read: a sign is as wide as its kind is on average, in units of the font's size. */
function widthOf(text: string): number {
  let width = 0
  for (const sign of text)
    width += sign > '\u2e80' ? 1 : /[ ijl.,:;'|!]/.test(sign) ? 0.26 : /[A-Z\dmw]/.test(sign) ? 0.62 : 0.52
  return width
}

/** Breaks the text of a text view or field into lines no wider than `room`. */
export function setText(node: ShadowNode, room: number) {
  const { fontSize, lineHeight, numberOfLines, text, placeholder, multiline } = node.props
  const size: number = fontSize ?? 14
  const content: string = isField(node) ? text || placeholder || ' ' : textOf(node)
  const limit = isField(node) && !multiline ? 1 : numberOfLines || Infinity

  const lines: string[] = []
  for (const paragraph of content.split('\n')) {
    let line = ''
    for (const word of paragraph.match(/[\u2e80-\uffff]|[^\s\u2e80-\uffff]*\s*/g) ?? []) {
      if (line && lines.length + 1 < limit && widthOf((line + word).trimEnd()) * size > room + 0.5) {
        lines.push(line.trimEnd())
        line = ''
      }
      line += word
    }
    lines.push(line)
  }
  const shown = lines.slice(0, limit)
  const step: number = lineHeight ?? size * 1.35
  const width = Math.min(room, Math.max(...shown.map(widthOf)) * size)
  return {
    lines: shown,
    size,
    step,
    width,
    height: shown.length * step,
    widthOf: (line: string) => widthOf(line) * size,
  }
}
