import { defineConfig } from '@playwright/test'

import type { BuildOption } from './e2e/phone'
import { browserOptions } from './e2e/phone/browser'

// Scratch files run only when the command names them, so a forgotten one cannot fail the suite.
process.env.WITH_SCRATCH ??= process.argv.some((argument) => argument.includes('scratch')) ? '1' : ''
const scratch = process.env.WITH_SCRATCH ? [] : ['**/scratch/**']
const SHOWROOM = '**/e2e/{,scratch/}controls/**/*.spec.ts'

export default defineConfig<object, BuildOption>({
  testDir: 'e2e',
  globalSetup: './e2e/phone/globalSetup.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  // A browser can stall on a shared machine. A journey that needed its second try is listed as flaky.
  retries: process.env.CI ? 1 : 0,
  reporter: 'list',
  // Generous, since only a failing journey ever waits this long.
  timeout: 90_000,
  expect: { timeout: 15_000 },
  use: { launchOptions: await browserOptions(), actionTimeout: 15_000, screenshot: 'only-on-failure' },
  projects: [
    { name: 'build app', testMatch: 'build.setup.ts' },
    { name: 'app', testMatch: '*.spec.ts', testIgnore: [SHOWROOM, ...scratch], dependencies: ['build app'] },
    { name: 'build showroom', testMatch: 'build.setup.ts', use: { build: 'showroom' } },
    {
      name: 'controls',
      testMatch: SHOWROOM,
      testIgnore: scratch,
      use: { build: 'showroom' },
      dependencies: ['build showroom'],
    },
  ],
})
