import type { LaunchOptions } from '@playwright/test'

import { loadSettings } from '../../scripts/tooling/settings'

/** Which browser plays the phone. The packaged one comes with `npm ci`, so nothing else is ever downloaded. */
export async function browserOptions(): Promise<LaunchOptions> {
  loadSettings()
  if (process.env.CHROMIUM_PATH) return { executablePath: process.env.CHROMIUM_PATH }
  if (process.platform !== 'linux' || process.arch !== 'x64') return { channel: 'chrome' }

  const { default: chromium } = await import('@sparticuz/chromium')
  return { executablePath: await chromium.executablePath(), args: ['--font-render-hinting=none', '--disable-gpu'] }
}
