import { execFileSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { chmod } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

import type { LaunchOptions } from '@playwright/test'

import { loadSettings } from '../../scripts/tooling/settings'

/** Which browser plays the phone. The packaged one comes with `npm ci`, so nothing else is ever downloaded. */
export async function browserOptions(): Promise<LaunchOptions> {
  loadSettings()
  if (process.env.CHROMIUM_PATH) return { executablePath: process.env.CHROMIUM_PATH }
  if (process.platform !== 'linux' || process.arch !== 'x64') return { channel: 'chrome' }

  const { default: chromium, inflate } = await import('@sparticuz/chromium')
  const executablePath = await chromium.executablePath()
  // All users of the machine share this file, and only the first of them may change it.
  await chmod(executablePath, 0o755).catch(() => {})

  // A bare Linux has no font, and lacks libraries without which the browser does not start. The package brings both.
  const env = { ...process.env }
  if (!existsSync('/etc/fonts')) env.FONTCONFIG_PATH ??= join(tmpdir(), 'fonts')
  try {
    execFileSync(executablePath, ['--version'], { stdio: 'ignore' })
  } catch {
    const libraries = new URL('../bin/al2023.tar.br', import.meta.resolve('@sparticuz/chromium'))
    env.LD_LIBRARY_PATH = join(await inflate(fileURLToPath(libraries)), 'lib')
  }
  return { executablePath, args: ['--font-render-hinting=none', '--disable-gpu'], env }
}
