import { createHash } from 'node:crypto'
import { existsSync, globSync, mkdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs'

import { inProject, run, step } from './project.ts'
import { loadSettings } from './settings.ts'

/**
 * "web" is the application as it is released. "journeys" can also open every route directly. "showroom" shows the
 * controls.
 */
export type WebBuild = 'web' | 'journeys' | 'showroom'

const SOURCES = ['{src,public}/**', 'app.config.ts', 'metro.config.cjs', 'package-lock.json', 'tsconfig.json']
const NEVER_BUNDLED = ['**/*.test.*', '**/testing/**']

export const buildFolder = (build: WebBuild): string => inProject('dist', build)

export const buildAssets = (): Promise<void> =>
  step('Preparing pictures and fonts', () => run('npm run --silent --if-present assets'))

/** Makes a browser build, unless the one in `dist/` was made from these very sources and settings. */
export async function buildWeb(build: WebBuild): Promise<void> {
  loadSettings()
  const env = {
    EXPO_PUBLIC_SHOWROOM: build === 'showroom' ? '1' : '',
    EXPO_PUBLIC_JOURNEYS: build === 'journeys' ? '1' : '',
  }
  await unlessBuilt(build, [], () =>
    step(`Building dist/${build} (up to a minute the first time)`, () =>
      run(`expo export --platform web --max-workers 2 --output-dir dist/${build}`, { env }),
    ),
  )
}

/**
 * Makes the folder of that name in `dist/`, unless the application's sources, `furtherSources` and the settings are the
 * same as last time.
 */
export async function unlessBuilt(name: string, furtherSources: string[], build: () => Promise<void>): Promise<void> {
  const stampFile = inProject('.cache', `${name}.stamp`)
  const stamp = fingerprint([...SOURCES, ...furtherSources])
  const isBuilt = existsSync(inProject('dist', name)) && existsSync(stampFile)
  if (isBuilt && readFileSync(stampFile, 'utf8') === stamp) return

  rmSync(stampFile, { force: true })
  await build()
  mkdirSync(inProject('.cache'), { recursive: true })
  writeFileSync(stampFile, stamp)
}

function fingerprint(sources: string[]): string {
  const hash = createHash('sha256')
  for (const file of globSync(sources, { cwd: inProject(), exclude: NEVER_BUNDLED }).sort()) {
    if (statSync(inProject(file)).isFile()) hash.update(file).update(readFileSync(inProject(file)))
  }
  const settings = Object.keys(process.env).filter((name) => name.startsWith('EXPO_PUBLIC_'))
  for (const name of settings.sort()) hash.update(`${name}=${process.env[name]}`)
  return hash.digest('hex')
}
