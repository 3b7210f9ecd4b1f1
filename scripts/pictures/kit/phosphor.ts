// Drawings from Phosphor Icons. Its licence is in NOTICE.
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'

import { move } from './shapes.ts'

const file = createRequire(import.meta.url).resolve('@iconify-json/ph/icons.json')
const { icons }: { icons: Partial<Record<string, { body: string }>> } = JSON.parse(readFileSync(file, 'utf8'))

/** A drawing on its grid of 256, in `currentColor`. */
export function phosphor(name: string) {
  const body = icons[name]?.body
  if (!body) throw new Error(`Phosphor has no drawing "${name}"`)
  return body
}

/** A drawing in one colour, placed by its centre. */
export const glyph = (name: string, x: number, y: number, size: number, color: string) =>
  move(x - size / 2, y - size / 2, size / 256, phosphor(name).replaceAll('currentColor', color))
