/*
 * Checks that a missing server address stops a release bundle for phones, but neither a
 * development bundle nor one for the web.
 */
import { createRequire } from 'node:module'

import { afterEach, expect, test, vi } from 'vitest'

// Metro reads it too, on whichever Node Gradle and Xcode find.
const { checkReleaseSettings } = createRequire(import.meta.url)('./releaseSettings.cjs')

// The check reads `process.env` at each call, so stubs work without loading it again, but would
// leak into later tests.
afterEach(() => vi.unstubAllEnvs())

test('a release for phones is not bundled without the address of its server', () => {
  vi.stubEnv('EXPO_PUBLIC_REQUEST_SIGN_KEY', '0'.repeat(32))
  vi.stubEnv('EXPO_PUBLIC_SERVER_BASE_URL', '')
  expect(() => checkReleaseSettings({ dev: false, platform: 'ios' })).toThrow('EXPO_PUBLIC_SERVER_BASE_URL')
  expect(() => checkReleaseSettings({ dev: true, platform: 'ios' })).not.toThrow()
  expect(() => checkReleaseSettings({ dev: false, platform: 'web' })).not.toThrow()

  vi.stubEnv('EXPO_PUBLIC_SERVER_BASE_URL', 'https://example.com/api/tessamoor/')
  expect(() => checkReleaseSettings({ dev: false, platform: 'ios' })).not.toThrow()
})
