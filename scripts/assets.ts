// Builds what is out of date in src/resources/generated/.
import { createHash } from 'node:crypto'
import { copyFileSync, existsSync, globSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'

import { mainFaceCharacters } from './fonts/characters.ts'

type Step = {
  name: string
  /** Patterns, from the project's root, of the files whose content decides the result. */
  inputs: string[]
  /** Whatever else decides the result. */
  fingerprint?: () => string
  /** Imports its tools itself, so that a run with nothing to do loads none of them. */
  build: (outDir: string) => Promise<void>
}

const steps: Step[] = [
  {
    name: 'pictures',
    inputs: [
      'scripts/pictures/**/*.ts',
      'src/domain/theme/Theme.ts',
      'node_modules/{@iconify-json,@expo-google-fonts}/*/package.json',
    ],
    build: async (outDir) => (await import('./pictures/buildPictures.ts')).buildPictures(outDir),
  },
  {
    name: 'fonts',
    inputs: ['scripts/fonts/*.ts', 'node_modules/@expo-google-fonts/*/package.json'],
    fingerprint: mainFaceCharacters,
    build: async (outDir) => (await import('./fonts/buildFonts.ts')).buildFonts(outDir),
  },
]

const root = join(import.meta.dirname, '..')
const generated = join(root, 'src/resources/generated')

function hashFiles(patterns: string[]) {
  const hash = createHash('sha1')
  for (const file of globSync(patterns, { cwd: root }).sort()) hash.update(file).update(readFileSync(join(root, file)))
  return hash.digest('hex')
}

async function runIfStale({ name, inputs, fingerprint, build }: Step) {
  const stampFile = join(generated, `${name}.stamp`)
  const stamp = hashFiles(inputs) + (fingerprint?.() ?? '')
  if (existsSync(stampFile) && readFileSync(stampFile, 'utf8') === stamp) return

  const start = performance.now()
  rmSync(stampFile, { force: true })
  await build(generated)
  writeFileSync(stampFile, stamp)
  console.log(`Built the ${name} in ${((performance.now() - start) / 1000).toFixed(1)} s`)
}

mkdirSync(generated, { recursive: true })
await Promise.all(steps.map(runIfStale))
// The page shows the splash before any script has run, so this picture cannot go through the bundler.
copyFileSync(join(generated, 'app/splash.png'), join(root, 'public/splash.png'))
