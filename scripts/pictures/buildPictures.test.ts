/*
 * Builds the pictures once into a temporary folder, then inspects the files there. The tests share
 * that folder: the second one deletes a picture and relies on the next build to put it back. The
 * last one needs no files, since it calls the drawing helpers directly.
 */
import { mkdtempSync, rmSync, statSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

import sharp from 'sharp'
import { afterAll, beforeAll, expect, test } from 'vitest'

import { ThemeColors } from '@/domain/theme/Theme'

import { buildPictures } from './buildPictures.ts'
import { lettering } from './kit/lettering.ts'
import { line } from './kit/lineIcon.ts'

const outDir = mkdtempSync(join(tmpdir(), 'pictures-'))
const file = (path: string) => join(outDir, 'pictures', `${path}.png`)

// The new folder holds no list of earlier hashes, so this build renders every picture and needs
// the longer limit.
beforeAll(() => buildPictures(outDir), 60_000)
afterAll(() => rmSync(outDir, { recursive: true }))

test.each(Object.entries(ThemeColors))(
  'a %s day is filled to its edge with the colour of its texts',
  async (name, color) => {
    const leftEdge = { left: 0, top: 48, width: 1, height: 1 }
    const pixel = await sharp(file(`theme/${name}/rect`))
      .extract(leftEdge)
      .raw()
      .toBuffer()
    // Four channels give eight hex digits, so the final ff demands an opaque pixel at the very
    // edge.
    expect(`#${pixel.toString('hex')}`).toBe(`${color.toLowerCase()}ff`)
  },
)

test('a second build restores a missing file and leaves the others alone', async () => {
  // Rendering the logo again would change this time, even with the same content.
  const written = statSync(file('common/logo')).mtimeMs
  rmSync(file('tab/home-selected'))
  await buildPictures(outDir)
  expect(statSync(file('tab/home-selected')).size).toBeGreaterThan(0)
  expect(statSync(file('common/logo')).mtimeMs).toBe(written)
})

test('a drawing or a character that is missing stops the build by name', () => {
  expect(() => line('calender')).toThrow('"calender"')
  expect(() => lettering('Hello 🌙', 0, 0, 12, '#000000')).toThrow('"Hello 🌙"')
})
