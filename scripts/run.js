// Installs what is missing, then runs a script of this folder on the project's own Node.
// It is the one file that must work on Node 20 with no package installed, hence plain JavaScript.
import { spawn } from 'node:child_process'
import { readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))
const readJson = (...path) => JSON.parse(readFileSync(join(root, ...path), 'utf8'))

function isInstalled() {
  try {
    return Object.entries(readJson('package-lock.json').packages)
      .filter(([folder, locked]) => folder && !locked.optional && !locked.devOptional)
      .every(([folder, locked]) => readJson(folder, 'package.json').version === locked.version)
  } catch {
    return false
  }
}

if (!isInstalled()) {
  // npm runs "prepare" at the end of an install. One that leaves out the tools has no use for what they make.
  if (process.env.npm_lifecycle_event === 'prepare') process.exit()
  process.stdout.write('Installing the packages. The first time, this takes some minutes.')
  const dots = setInterval(() => process.stdout.write('.'), 2000)
  // Some packages ask for a newer Node than the one that installs them; they will run on ours, so npm need not warn.
  const command = 'npm ci --include=dev --loglevel=error --no-progress'
  const installing = spawn(command, { cwd: root, shell: true, stdio: 'inherit' })
  const status = await new Promise((resolve) => installing.on('exit', resolve))
  clearInterval(dots)
  console.log()
  if (status !== 0) process.exit(status ?? 1)
}

const [script, ...args] = process.argv.slice(2)
const node = join(root, 'node_modules/node', readJson('node_modules/node/package.json').bin.node)
const child = spawn(node, [join(root, 'scripts', `${script}.ts`), ...args], {
  cwd: root,
  stdio: 'inherit',
  env: { ...process.env, PATH: join(root, 'node_modules/.bin') + delimiter + process.env.PATH },
})
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => child.kill(signal))
child.on('exit', (status) => process.exit(status ?? 1))
