import { posix } from 'node:path'

const FEATURES = [
  'screens/home',
  'screens/events',
  'screens/stats',
  'reminders',
  'members',
  'account',
  'sync',
  'settings',
  'setup',
  'links',
  'badges',
  'updates',
  'app_modules/ad',
]

/** The folders of `src/`, from the top down. Imports run down this list. */
const LAYERS = [
  ['shell'],
  FEATURES,
  ['engine'],
  ['storage'],
  ['domain'],
  ['texts'],
  ['framework'],
  ['resources'],
  ['platform'],
]

/** Folders inside a feature with an index.ts of their own. A feature that their owner imports can import these. */
const SIDE_ENTRANCES = ['src/settings/choices']

/** It names the services by their files: it also runs under Node, where an index.ts would load every screen. */
const ASSEMBLY = 'src/shell/AppModule.ts'

const TEST_CODE = /\.test\.tsx?$|\/testing\//

function placeOf(path: string): { folder: string; depth: number } | undefined {
  for (const [depth, folders] of LAYERS.entries()) {
    const folder = folders.find((name) => `${path}/`.startsWith(`src/${name}/`))
    if (folder) return { folder, depth }
  }
  return undefined
}

/** Says what is wrong with an import, if anything. `file` is the importing file's path from the project's root. */
export function judgeImport(file: string, specifier: string): string | undefined {
  const isRelative = specifier.startsWith('.')
  if (!file.startsWith('src/') || TEST_CODE.test(file) || !(isRelative || specifier.startsWith('@/'))) return undefined

  const target = isRelative ? posix.join(posix.dirname(file), specifier) : posix.join('src', specifier.slice(2))
  const from = placeOf(file)
  const to = placeOf(target)
  if (!from || !to) return `${from ? target : file} is in none of the layers of scripts/lint/importOrder.ts.`
  if (TEST_CODE.test(`${target}/`)) return 'Test helpers must stay out of the application.'
  if (from.folder === to.folder) return undefined
  if (to.depth < from.depth) return `${from.folder} stands below ${to.folder} and must not import from it.`
  const isEntrance = target === `src/${to.folder}` || SIDE_ENTRANCES.includes(target)
  if (FEATURES.includes(to.folder) && !isEntrance && file !== ASSEMBLY) {
    return `A feature is used through a service, or through what '@/${to.folder}' offers in its index.ts.`
  }
  return isRelative ? `Import from another top folder with '@/${target.slice('src/'.length)}'.` : undefined
}
