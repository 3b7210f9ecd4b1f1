/*
 * Runs only the phone tests, on the shared settings, after one global setup.
 */
import { defineConfig } from 'vitest/config'

import base from '../vitest.config.mts'

export default defineConfig({
  ...base,
  test: {
    ...base.test,
    include: ['phone/**/*.test.ts'],
    globalSetup: 'phone/bundle/build.ts',
    testTimeout: 180_000,
  },
})
