import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'

import { Blob, Face, Font } from 'harfbuzzjs'

import { isField, textOf } from './View'
import type { ShadowNode } from './ViewTree'

/** Answers how wide a text is, in units of the font's size. */
function openFont(name: string) {
  const file = createRequire(import.meta.url).resolve(`@expo-google-fonts/nunito/${name}.ttf`)
  const face = new Face(new Blob(readFileSync(file)))
  const font = new Font(face)
  const widths = new Map<string, number>()
  const measure = (sign: string) => font.glyphHAdvance(font.glyph(sign.codePointAt(0)!) ?? 0) / face.upem
  return (text: string): number => {
    let sum = 0
    for (const sign of text) {
      // A Chinese character is a square.
      const width = sign > '\u2e80' ? 1 : (widths.get(sign) ?? measure(sign))
      widths.set(sign, width)
      sum += width
    }
    return sum
  }
}

const regular = openFont('400Regular/Nunito_400Regular')
const medium = openFont('700Bold/Nunito_700Bold')

/**
 * Between these a line may end: at a space, beside a Chinese character, and between a hyphen and a letter. What is longer
 * than any word, such as an id, breaks anywhere.
 */
const WORDS = /[\u2e80-\uffff]|(-(?![a-z])|[^-\s\u2e80-\uffff]){0,16}-?\s*/gi

/** Breaks the text of a text view or field into lines no wider than `room`. */
export function setText(node: ShadowNode, room: number) {
  const { fontFamily, fontSize, lineHeight, numberOfLines, text, placeholder, multiline } = node.props
  const { adjustsFontSizeToFit, minimumFontScale } = node.props
  const content: string = isField(node) ? text || placeholder || ' ' : textOf(node)
  const widthOf = fontFamily?.endsWith('Medium') ? medium : regular
  const given: number = fontSize ?? 14
  const fitting = room / (widthOf(content) * given)
  const size = adjustsFontSizeToFit ? given * Math.min(1, Math.max(minimumFontScale, fitting)) : given
  const limit = isField(node) && !multiline ? 1 : numberOfLines || Infinity

  const lines: string[] = []
  for (const paragraph of content.split('\n')) {
    let line = ''
    for (const word of paragraph.match(WORDS) ?? []) {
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
    isWhole: lines.length <= limit && shown.every((line) => widthOf(line.trimEnd()) * size <= room + 1),
  }
}
