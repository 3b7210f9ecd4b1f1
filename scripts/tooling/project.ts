import { spawn } from 'node:child_process'
import { delimiter, join } from 'node:path'

export const projectRoot = join(import.meta.dirname, '../..')

export const inProject = (...path: string[]): string => join(projectRoot, ...path)

interface RunOptions {
  env?: Record<string, string>
  /** Shows the output as it comes. Otherwise it is kept, and is the error's message if the command fails. */
  live?: boolean
}

/** Runs a shell command in the project's root, with the project's own Node and tools first on the path. */
export function run(command: string, { env, live = false }: RunOptions = {}): Promise<void> {
  const child = spawn(command, {
    cwd: projectRoot,
    shell: true,
    stdio: live ? 'inherit' : ['ignore', 'pipe', 'pipe'],
    env: {
      ...process.env,
      PATH: inProject('node_modules/.bin') + delimiter + process.env.PATH,
      EXPO_OFFLINE: '1',
      EXPO_NO_TELEMETRY: '1',
      ...env,
    },
  })
  let output = ''
  for (const stream of [child.stdout, child.stderr]) stream?.setEncoding('utf8').on('data', (text) => (output += text))
  return new Promise((resolve, reject) => {
    child.on('error', reject)
    child.on('close', (status) => (status === 0 ? resolve() : reject(new Error(`${output}\nFailed: ${command}`))))
  })
}

export const secondsSince = (start: number): string => `${((performance.now() - start) / 1000).toFixed(1)} s`

/** Says what is being done, shows by dots that it goes on, and then says how long it took. */
export async function step(title: string, work: () => Promise<unknown>): Promise<void> {
  const start = performance.now()
  process.stdout.write(title)
  const dots = setInterval(() => process.stdout.write('.'), 2000)
  try {
    await work()
  } finally {
    clearInterval(dots)
    console.log()
  }
  console.log(`  done in ${secondsSince(start)}`)
}

/** Ends a script with the failure's message alone: a stack trace would hide what the tool says. */
export function exitWith(error: unknown): never {
  console.error(error instanceof Error ? error.message : error)
  process.exit(1)
}
