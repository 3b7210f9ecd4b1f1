import { expect, test } from 'vitest'

import { startTestApp } from '@/shell/testing/startTestApp'

const VERSION_1 = '[0-9a-f]{8}-[0-9a-f]{4}-1[0-9a-f]{3}-[0-9a-f]{4}-[0-9a-f]{12}'

test.each([
  { os: 'android', prefix: 'user-android-' },
  { os: 'ios', prefix: 'user-' },
] as const)('an install on $os gets one identifier and keeps it', async ({ os, prefix }) => {
  const app = await startTestApp({ os })
  const identifier = app.UUIDService.getUserUUID()
  expect(identifier).toMatch(new RegExp(`^${prefix}${VERSION_1}$`))
  expect((await app.restart()).UUIDService.getUserUUID()).toBe(identifier)
})

test('Android replaces an identifier of the other system', async () => {
  const app = await startTestApp({ os: 'android' })
  await app.UUIDService.saveSetting('userUUID', 'user-from-ios')
  expect((await app.restart()).UUIDService.getUserUUID()).toMatch(/^user-android-/)
})
