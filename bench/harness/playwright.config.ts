/*
 * Runs the browser benchmarks with the journeys' settings, but one at a time, so that none slows
 * another.
 */
import { defineConfig } from '@playwright/test'

import journeys from '../../playwright.config'

export default defineConfig({
  ...journeys,
  testDir: '..',
  testMatch: '*.browser.ts',
  projects: undefined,
  globalSetup: undefined,
  workers: 1,
  timeout: 300_000,
})
