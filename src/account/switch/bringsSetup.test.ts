import { expect, test, vi } from 'vitest'

import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import type { TestApp } from '@/shell/testing/startTestApp'
import { startWorld, syncAll, whileTimePasses } from '@/sync/testing/phones'

const signIn = (app: TestApp) => whileTimePasses(app.LoginService.loginByType('wechat'))

async function startUnused() {
  const world = startWorld()
  const app = await world.addAnonymousPhone()
  const ask = vi.fn(async () => true)
  app.LoginService.setMergeQuestion(ask)
  return { ...world, app, ask }
}

/** She goes through the setup and the settings, and records nothing yet. */
async function setUp({ PeriodService, SettingService, LockService }: TestApp) {
  const lastStartTime = { value: 0, unknown: true }
  const periodDays = { value: 35, unknown: false }
  await PeriodService.initSetting({ ...getDefaultInitSetting(), periodDays, lastStartTime, isMinor: true })
  await SettingService.saveSetting('weekStart', 0)
  await LockService.setPassword('0124')
}

const hers = { periodDays: 35, isMinor: true, weekStart: 0, isLocked: true }
const defaults = { periodDays: 28, isMinor: false, weekStart: 1, isLocked: false }

function lookAt({ MemberService, SettingService, LockService }: TestApp) {
  const { periodDays, isMinor } = MemberService.getMemberSetting()
  return { periodDays, isMinor, weekStart: SettingService.getSetting('weekStart'), isLocked: LockService.getLock().on }
}

test.each<[string, (world: Awaited<ReturnType<typeof startUnused>>) => unknown]>([
  ['a new account', () => undefined],
  ['an account that was only ever signed in to', async ({ addPhone }) => syncAll(await addPhone())],
])('what she has set up before her first record goes along into %s', async (_account, prepare) => {
  const world = await startUnused()
  const { app, ask } = world
  await setUp(app)
  await prepare(world)
  await signIn(app)
  expect([lookAt(app), ask.mock.calls.length]).toEqual([hers, 0])
  const other = await world.addPhone()
  await syncAll(app, other)
  expect([lookAt(app), lookAt(other)]).toEqual([hers, hers])
})

test.each<[string, (world: Awaited<ReturnType<typeof startUnused>>) => unknown]>([
  [
    'on the server',
    async ({ addPhone }) => {
      const other = await addPhone({ periods: [-30] })
      await syncAll(other)
      // The latest record of her stream is then herself.
      await other.MemberService.updateMemberSetting(undefined, 'durationDays', 6)
      await syncAll(other)
    },
  ],
  [
    'on this phone alone',
    async ({ app }) => {
      const reconnect = app.phone.network.drop('pushSyncRecords')
      await signIn(app)
      await app.PeriodService.startPeriod(Date.now())
      await app.LoginService.logout()
      reconnect()
    },
  ],
])('an account with records %s stays as it is', async (_place, prepare) => {
  const world = await startUnused()
  const { app, ask } = world
  await prepare(world)
  await setUp(app)
  await signIn(app)
  await syncAll(app)
  expect([lookAt(app), ask.mock.calls.length]).toEqual([defaults, 0])
  await app.LoginService.logout()
  expect(lookAt(app)).toEqual(hers)
})

test('what she records while the server is asked whether an account has records is not left behind', async () => {
  const { app, ask, addPhone } = await startUnused()
  await syncAll(await addPhone({ periods: [-30] }))
  await setUp(app)
  const release = app.phone.network.hold('querySyncStreams')
  const signedIn = app.LoginService.loginByType('wechat')
  await vi.waitUntil(() => app.phone.network.sent('querySyncStreams').length > 0)
  await app.PeriodService.startPeriod(Date.now())
  release()
  await whileTimePasses(signedIn)
  await syncAll(app)
  expect([ask.mock.calls.length, app.PeriodService.getPeriods()]).toMatchObject([1, { length: 2 }])
})

test('while the server cannot tell whether an account has records, the sign-in fails and she can try again', async () => {
  const { app } = await startUnused()
  await setUp(app)
  app.phone.network.drop('querySyncStreams', { times: 1 })
  await expect(signIn(app)).rejects.toThrow()
  expect([app.LoginService.isLogin(), lookAt(app)]).toEqual([false, hers])
  await signIn(app)
  expect([app.LoginService.isLogin(), lookAt(app)]).toEqual([true, hers])
})

test('she who has set up nothing signs in all the same', async () => {
  const { app } = await startUnused()
  await app.PeriodService.initSetting({ ...getDefaultInitSetting(), lastStartTime: { value: 0, unknown: true } })
  app.phone.network.drop('querySyncStreams')
  await signIn(app)
  expect([app.LoginService.isLogin(), lookAt(app)]).toEqual([true, defaults])
})

test('what one woman has set up in her account does not go along into that of the next', async () => {
  const { app } = await startUnused()
  await signIn(app)
  await setUp(app)
  await app.LoginService.logout()
  await whileTimePasses(app.LoginService.loginByEmail('bea@example.com', 'pw'))
  expect(lookAt(app)).toEqual(defaults)
})
