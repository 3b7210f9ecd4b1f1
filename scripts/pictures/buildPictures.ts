import { hash } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'

import sharp from 'sharp'

import { appPictures } from './groups/logo.ts'
import { type Drawing, isDrawing, type PictureTree, toSvg } from './kit/drawing.ts'
import { adTables, tables } from './tables.ts'

// One file a picture, fine enough for the densest phones. Its name has no "@3x": the browser build asks without it.
const DENSITY = 3

/** Writes the picture files and the tables through which the application reaches them. */
export async function buildPictures(outDir: string) {
  const paths = new Map<Drawing, string>()
  const sources = Object.entries({ tables, adTables }).map(([file, trees]) => ({
    file,
    declarations: Object.entries(trees).map(
      ([name, tree]) => `export const ${name} = ${describe(tree, name.replace(/Icons$/, ''), paths)} as const\n`,
    ),
  }))

  const files = new Map<string, string>()
  for (const [drawing, path] of paths) files.set(`pictures/${path}.png`, toSvg(drawing, DENSITY))
  for (const [name, drawing] of Object.entries(appPictures)) files.set(`app/${name}.png`, toSvg(drawing, 1))
  await renderChanged(files, outDir)

  const head = [
    '// Written by `npm run assets` from scripts/pictures/.',
    "import type { Picture } from '../../pictures/Picture'",
    'declare const require: (path: string) => Picture\n',
  ]
  for (const { file, declarations } of sources) {
    writeFileSync(join(outDir, `pictures/${file}.ts`), [...head, ...declarations].join('\n'))
  }
}

/** The source text of a table. Gives each drawing the path of the first key it stands under. */
function describe(node: Drawing | PictureTree, path: string, paths: Map<Drawing, string>): string {
  if (isDrawing(node)) {
    // The bundler reads "@" in a file name as the start of a density.
    if (!paths.has(node)) paths.set(node, path.replace('@', ''))
    return `require('./${paths.get(node)}.png')`
  }
  const rows = Object.entries(node).map(([key, child]) => `'${key}': ${describe(child, `${path}/${key}`, paths)},\n`)
  return `{\n${rows.join('')}}`
}

async function renderChanged(files: Map<string, string>, outDir: string) {
  const listFile = join(outDir, 'pictures.json')
  const before: Record<string, string> = existsSync(listFile) ? JSON.parse(readFileSync(listFile, 'utf8')) : {}
  const after = Object.fromEntries([...files].map(([file, svg]) => [file, hash('sha1', svg)]))
  // Without the list, a build that breaks off half way is done again in full.
  rmSync(listFile, { force: true })

  for (const file of Object.keys(before)) if (!files.has(file)) rmSync(join(outDir, file), { force: true })
  const changed = [...files].filter(([file]) => before[file] !== after[file] || !existsSync(join(outDir, file)))
  await Promise.all(changed.map(([file, svg]) => render(svg, join(outDir, file))))
  writeFileSync(listFile, JSON.stringify(after))
}

async function render(svg: string, file: string) {
  mkdirSync(dirname(file), { recursive: true })
  try {
    await sharp(Buffer.from(svg)).png({ compressionLevel: 9 }).toFile(file)
  } catch (cause) {
    throw new Error(`Cannot draw ${file}`, { cause })
  }
}
