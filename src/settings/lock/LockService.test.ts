import { describe, expect, test } from 'vitest'

import type { LockHistoryEntry, PassLock } from '@/domain/account/lock'
import { LoginType } from '@/framework/constants'
import { signInStandInContent } from '@/platform/sign-in/standIn'
import { createTestServer, startTestApp, type TestApp } from '@/shell/testing/startTestApp'

import { readHistory } from './lockRules'

const PATTERN = '12369'
const DIGEST = 'c86038fe04bc7097e218b4fd6b767f4b'
const NOW = '2026-03-15T10:00:00.250'
const SECONDS = Math.floor(Date.parse(NOW) / 1000)
const SETTINGS = /^(insert|update|replace).* settings_v2/

const isLocked = (app: TestApp) => app.LockService.getRunningState('lockState').locked
const logged = (app: TestApp) => app.LockService.getLockActions().map(({ key }) => key)
const miss = (app: TestApp, times: number) =>
  Promise.all(Array.from({ length: times }, () => app.LockService.checkPasssword('1234')))

/** The casts let in what a file or another phone may hold. */
const startWith = (lock: object, log: unknown = []) =>
  startTestApp({
    now: NOW,
    history: {
      settings: {
        passLock: { on: true, password: DIGEST, errorCount: 0, ...lock } as PassLock,
        lockActions: log as LockHistoryEntry[],
      },
    },
  })

async function startSignedIn(server = createTestServer()) {
  const app = await startTestApp({ server, history: {} })
  await app.LoginService.loginByType(LoginType.WeChat)
  await app.LockService.setPassword(PATTERN)
  return app.restart()
}

test('the lock is set, changed and turned off, and rises only when the data is loaded', async () => {
  let app = await startTestApp({ now: NOW, history: {} })
  await app.LockService.setPassword('1478')
  await app.LockService.setPassword(PATTERN)
  expect(isLocked(app)).toBe(false)

  app = await app.restart()
  expect(app.LockService.getLock()).toEqual({ on: true, password: DIGEST, errorCount: 0 })
  expect(isLocked(app)).toBe(true)
  await miss(app, 2)
  expect(await app.LockService.checkPasssword(PATTERN)).toEqual({ pass: true, remain: 5 })
  expect(isLocked(app)).toBe(false)
  await app.reload()
  expect([isLocked(app), app.LockService.getRemainCount()]).toEqual([true, 5])

  await app.LockService.turnOffPassword()
  app = await app.restart()
  expect(isLocked(app)).toBe(false)
  expect(app.LockService.getLock()).toEqual({ on: false, password: '', errorCount: 0 })
  expect(app.LockService.getLockActions()).toEqual(
    ['on', 'change', 'change', 'off'].map((key) => ({ key, time: SECONDS })),
  )
})

test('a step waits for her pattern, and for no other way in', async () => {
  const app = await startWith({})
  const steps: string[] = []
  app.LockService.whenOpen(() => steps.push('hers'))
  await miss(app, 1)
  expect(steps).toEqual([])
  await app.LockService.checkPasssword(PATTERN)
  app.LockService.whenOpen(() => steps.push('at once'))

  app.LockService.showLock()
  app.LockService.whenOpen(() => steps.push('dropped'))
  await app.LockService.reloginClearPassword()
  await app.LockService.checkPasssword(PATTERN)
  expect(steps).toEqual(['hers', 'at once'])
})

describe('five tries', () => {
  test('drawings that overtake their saves count each, and the last is logged once', async () => {
    let app = await startWith({})
    expect((await miss(app, 7)).map(({ remain }) => remain)).toEqual([4, 3, 2, 1, 0, 0, 0])

    app = await app.restart()
    expect(await app.LockService.checkPasssword(PATTERN)).toEqual({ pass: false, remain: 0 })
    expect(app.LockService.getLock().errorCount).toBe(5)
    expect(app.LockService.getLockActions()).toEqual([{ key: 'lock', time: SECONDS + 0.25 }])
  })

  test('on a full disk they count until the application ends, through a reload too', async () => {
    const app = await startWith({ errorCount: 1 })
    app.phone.failStatements(SETTINGS)
    await miss(app, 2)
    await app.reload()
    expect((await miss(app, 2)).map(({ remain }) => remain)).toEqual([1, 0])
    expect(await app.LockService.checkPasssword(PATTERN)).toEqual({ pass: false, remain: 0 })
    expect(isLocked(app)).toBe(true)
  })

  test('the next save that succeeds stores those that failed', async () => {
    const app = await startWith({})
    app.phone.failStatements(SETTINGS, { times: 2 })
    await miss(app, 3)
    expect((await app.restart()).LockService.getRemainCount()).toBe(2)
  })
})

test.each([
  ['a digest in capitals', { password: DIGEST.toUpperCase() }, { pass: true, remain: 5 }],
  ['a lock that is no longer on', { on: false, password: '', errorCount: 5 }, { pass: true, remain: 5 }],
  ['no digest', { password: null }, { pass: false, remain: 4 }],
  ['a count that is no number', { password: 7, errorCount: '3' }, { pass: false, remain: 4 }],
  ['a count below zero', { password: '', errorCount: -9 }, { pass: false, remain: 4 }],
])('her pattern against %s', async (_, lock, attempt) => {
  const app = await startWith(lock)
  await app.phone.settle()
  const rows = app.phone.rows('settings_v2')
  app.LockService.showLock()
  expect(await app.LockService.checkPasssword(PATTERN)).toEqual(attempt)
  expect(isLocked(app)).toBe(!attempt.pass)
  await app.phone.settle()
  if (attempt.pass) expect(app.phone.rows('settings_v2')).toEqual(rows)
})

test('only forgetting shortens the log, and one that is no list starts afresh', async () => {
  const app = await startWith(
    {},
    Array.from({ length: 250 }, (_, time) => ({ key: 'change', time })),
  )
  await app.LockService.setPassword(PATTERN)
  expect(logged(app)).toHaveLength(251)
  await app.LockService.forgetPassword()
  expect(app.LockService.getLockActions()).toMatchObject({ length: 201, 0: { time: 51 }, 200: { key: 'forget' } })

  const damaged = await startWith({}, { key: 'on' })
  await damaged.LockService.forgetPassword()
  expect(logged(damaged)).toEqual(['forget'])
})

test('the log shows newest first, with the kinds of earlier versions and without unknown ones', () => {
  const log = [{ type: 'on', time: 1 }, null, { key: 'faceScan', time: 2 }, { key: 'off' }, { key: 'off', time: 3 }]
  expect(readHistory(log)).toEqual([
    { key: 'off', time: 3 },
    { key: 'on', time: 1 },
  ])
})

describe('the re-login', () => {
  test('to her account clears the lock, and keeps the count', async () => {
    const app = await startSignedIn()
    await miss(app, 5)
    await app.LockService.relogin(LoginType.WeChat)
    expect(isLocked(app)).toBe(false)
    expect(app.LockService.getLock()).toEqual({ on: false, password: '', errorCount: 5 })
    expect(logged(app)).toEqual(['on', 'change', 'lock', 'relogin'])
  })

  test("with a stranger's provider leads into the stranger's account, and binds nothing to hers", async () => {
    const app = await startSignedIn()
    const her = app.LockService.getUserId()
    await app.PeriodService.startPeriod(Date.now())
    signInStandInContent(app.phone.keyValueStore).write({ account: 'mallory' })
    await app.LockService.relogin(LoginType.Google)

    expect(app.phone.network.sent('updateLoginInfo').at(-1)).not.toHaveProperty('accessToken')
    expect(app.LockService.getUserId()).not.toBe(her)
    expect([isLocked(app), app.LockService.getRecords('periods'), logged(app)]).toEqual([false, [], []])
    expect(await app.SettingService.fetchSettingValue(her, 'passLock')).toMatchObject({ on: false, password: '' })
    expect(await app.SettingService.fetchSettingValue(her, 'lockActions')).toMatchObject({ 2: { key: 'relogin' } })
  })

  test.each<[string, (app: TestApp) => unknown]>([
    ['she cancels', ({ phone }) => signInStandInContent(phone.keyValueStore).write({ outcome: 'cancel' })],
    ['the network is down', ({ phone }) => phone.network.drop('*')],
    ['the answer names no account', ({ phone }) => phone.network.answer('updateLoginInfo', {})],
    ['the disk is full', ({ phone }) => phone.failStatements(SETTINGS)],
  ])('leaves the lock up when %s, though she is still signed in', async (_, breakIt) => {
    const app = await startSignedIn()
    breakIt(app)
    await expect(app.LockService.relogin(LoginType.WeChat)).rejects.toThrow()
    expect([isLocked(app), app.LockService.getLock().on, app.LoginService.isLogin()]).toEqual([true, true, true])
  })
})

describe('a force unlock', () => {
  test('needs the word of the server, and lasts until the next start', async () => {
    const server = createTestServer()
    const app = await startSignedIn(server)
    await miss(app, 5)
    app.phone.network.answer('shouldForceUnlock', { unlock: 'false' }, { times: 1 })
    expect([await app.LockService.checkForceUnlock(), await app.LockService.checkForceUnlock()]).toEqual([false, false])
    expect(isLocked(app)).toBe(true)

    server.unlocks.grant(app.LockService.getUserId())
    expect([await app.LockService.checkForceUnlock(), isLocked(app)]).toEqual([true, false])
    const next = await app.restart()
    expect([isLocked(next), next.LockService.getRemainCount(), logged(next).at(-1)]).toEqual([true, 0, 'forceUnlock'])
  })

  test("that comes late opens no other user's lock", async () => {
    const server = createTestServer()
    const app = await startSignedIn(server)
    server.unlocks.grant(app.LockService.getUserId())
    const release = app.phone.network.holdAnswer('shouldForceUnlock')
    const answer = app.LockService.checkForceUnlock()
    await app.LoginService.logout()
    release()
    expect([await answer, isLocked(app)]).toEqual([false, true])
  })
})
