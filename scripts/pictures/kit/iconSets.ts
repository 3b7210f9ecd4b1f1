// Drawings from the icon packages. Their licences are in NOTICE.
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

import { move } from './shapes.ts'

type IconSet = { icons: Partial<Record<string, { body: string }>> }

function openSet(name: string) {
  const set: IconSet = JSON.parse(
    readFileSync(fileURLToPath(import.meta.resolve(`@iconify-json/${name}/icons.json`)), 'utf8'),
  )
  return (icon: string) => {
    const body = set.icons[icon]?.body
    if (!body) throw new Error(`There is no drawing "${icon}" in ${name}`)
    return body
  }
}

const centred = (body: string, grid: number, x: number, y: number, size: number) =>
  move(x - size / 2, y - size / 2, size / grid, body)

const fluentEmoji = openSet('fluent-emoji-flat')

/** A Phosphor drawing on its grid of 256, in `currentColor`. */
export const phosphor = openSet('ph')

/** A Phosphor drawing in one colour, placed by its centre. */
export const glyph = (name: string, x: number, y: number, size: number, color: string) =>
  centred(phosphor(name).replaceAll('currentColor', color), 256, x, y, size)

export const emoji = (name: string, x: number, y: number, size: number) => centred(fluentEmoji(name), 32, x, y, size)
