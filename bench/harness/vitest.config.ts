/*
 * Runs the Node benchmarks with the tests' settings, file after file, and exposes `gc`, which
 * `medianTimes` calls before each run.
 */
import { defineConfig } from 'vitest/config'

import tests from '../../vitest.config.mts'

export default defineConfig({
  ...tests,
  test: {
    ...tests.test,
    include: ['bench/**/*.node.ts'],
    silent: false,
    fileParallelism: false,
    execArgv: ['--expose-gc'],
    testTimeout: 300_000,
  },
})
