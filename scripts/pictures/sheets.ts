// Writes a contact sheet of every table to .cache/sheets/, to judge the pictures side by side.
import { mkdirSync } from 'node:fs'
import { join } from 'node:path'

import sharp from 'sharp'

import { appPictures } from './groups/logo.ts'
import { type Drawing, drawing, isDrawing, type PictureTree, toSvg } from './kit/drawing.ts'
import { lettering } from './kit/lettering.ts'
import { slate } from './kit/palette.ts'
import { box, move } from './kit/shapes.ts'
import { adTables, tables } from './tables.ts'

const WIDTH = 900
const GAP = 16
const LARGEST = 200

/**
 * Only the innermost key of a nested table is kept, so drawings from different branches can share
 * a label.
 */
const flatten = (tree: PictureTree): [string, Drawing][] =>
  Object.entries(tree).flatMap(([key, node]): [string, Drawing][] => (isDrawing(node) ? [[key, node]] : flatten(node)))

function sheetOf(tree: PictureTree) {
  const cells: string[] = []
  let [x, y, bottom] = [0, GAP, 0]
  for (const [key, picture] of flatten(tree)) {
    // Shrinks wide pictures and never enlarges: 400 by 300 gets scale 0.5 and becomes 200 by 150,
    // while one 24 wide stays as it is.
    const scale = Math.min(1, LARGEST / picture.width)
    const [width, height] = [picture.width * scale, picture.height * scale]
    // At least 40 wide, to leave a tiny picture room for its label.
    const cellWidth = Math.max(width, 40) + GAP
    // Cells 216 wide fit four to a row (864); a fifth would reach 1080, so it starts a new row
    // below the tallest cell so far.
    if (x + cellWidth > WIDTH) [x, y] = [0, bottom]
    // Without a slash, `lastIndexOf` gives -1 and the whole key is used.
    const name = key.slice(key.lastIndexOf('/') + 1).slice(0, 17)
    cells.push(
      move(x + (cellWidth - width) / 2, y, scale, toSvg(picture, 1)),
      lettering(name, x + cellWidth / 2, y + height + 6, 6, slate),
    )
    x += cellWidth
    bottom = Math.max(bottom, y + height + GAP)
  }
  // Not quite white, so that white pictures show.
  return drawing(WIDTH, Math.ceil(bottom), box(0, 0, WIDTH, bottom + 1, 0, '#FAFAFC'), ...cells)
}

const outDir = join(import.meta.dirname, '../../.cache/sheets')
mkdirSync(outDir, { recursive: true })
for (const [name, tree] of Object.entries({ ...tables, ...adTables, appPictures })) {
  await sharp(Buffer.from(toSvg(sheetOf(tree), 2))).toFile(join(outDir, `${name}.png`))
}
console.log(`The sheets are in ${outDir}`)
