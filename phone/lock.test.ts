import { expect, test, vi } from 'vitest'

import { MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import { digestOf } from '@/settings/lock/lockRules'

import { SYSTEMS } from './bundle/build'
import { recentPicture } from './modules/links'
import { startPhone } from './NativePhone'
import { PHONES } from './phones'

test.for(PHONES)('$os, $size: the lock screen, the re-login, and the prompt after the last try', async (options) => {
  const passLock = { on: true, password: null, errorCount: 4 }
  const phone = await startPhone({ ...options, history: { settings: { passLock, formerSignIns: ['email:'] } } })
  await phone.check('Lock screen')

  void phone.services.LockService.checkPasssword('1234')
  await phone.settle()
  await phone.check('Lock used up')
  await phone.tap('Login to Unlock')
  await phone.check('Re-login')
  vi.setSystemTime(Date.now() + 10 * MINUTE_MS)
  await phone.settle(1000)
  await phone.tap('Sign in with Email')
  await phone.check('Re-login by e-mail')
})

test.for(SYSTEMS)('%s: with her lock on, the list of recent applications shows no screen of hers', async (os) => {
  const passLock = { on: true, password: digestOf('12369'), errorCount: 0 }
  const phone = await startPhone({ os, history: { settings: { passLock } } })
  void phone.services.LockService.checkPasssword('12369')
  await phone.settle()
  const isEmpty = () => (os === 'ios' ? phone.texts().length === 0 : phone.kept(recentPicture).isHidden)

  await phone.emit('appStateDidChange', { app_state: os === 'ios' ? 'inactive' : 'background' })
  expect(isEmpty()).toBe(true)
  await phone.emit('appStateDidChange', { app_state: 'active' })
  expect(phone.texts()).not.toEqual([])

  void phone.services.LockService.turnOffPassword()
  await phone.emit('appStateDidChange', { app_state: os === 'ios' ? 'inactive' : 'background' })
  expect(isEmpty()).toBe(false)
})

test('what she has not read when Android ends her window is not for somebody else who signs in past her lock', async () => {
  const phone = await startPhone({ history: { account: { name: 'backup' } } })
  await phone.services.LoginService.loginByEmail('ada@example.com', 'hers')
  await phone.services.LockService.setPassword('12369')
  await phone.open('BackupList')
  phone.kit.network.delay('getBackupData', 1000)
  for (const button of ['Restore Selected Data', 'OK', 'Restore later']) await phone.tap(button)
  await phone.settle(1000)
  expect(phone.texts()).toContainEqual(expect.stringContaining('6 Period'))

  await phone.remakeWindow('old first')
  await phone.tap('Forgot?')
  vi.setSystemTime(Date.now() + 10 * MINUTE_MS)
  await phone.settle(1000)
  await phone.tap('Sign in with Email')
  await phone.type('Email Address', 'mallory@example.com')
  await phone.type('Password', 'his')
  await phone.tap('Sign in with Email')
  await phone.settle(3000)
  await phone.tap('Ignore')
  await phone.tap('OK')
  expect([phone.route, phone.all('dialog').length]).toEqual(['Index', 0])
})
