import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import { DAY_MS, HOUR_MS } from '@/framework/dates/DateTimeUtil'
import { share } from '@/members/testing/sharing'
import type { History } from '@/shell/testing/History'
import type { TestApp } from '@/shell/testing/startTestApp'

import { isNoticeDue } from './prompts/promptRules'
import { keyOfMe, passTime, startWorld, syncAll, tick, whileTimePasses } from './testing/phones'

const namesOn = ({ MemberService: members }: TestApp) =>
  members
    .getMembers()
    .map(({ name }) => name)
    .sort()

/** Her account has a past on another phone. */
async function startWithPast(past: History = {}) {
  const world = startWorld()
  const old = await world.addPhone({ ...past, account: { provider: 'apple' } })
  tick()
  return { ...world, old }
}

test.each([0, 2000, 8000])(
  'a sign-in ends once the account is known, and before years of records are here (%i ms an answer)',
  async (latency) => {
    const { old, server, addPhone, addAnonymousPhone } = await startWithPast({
      periods: Array.from({ length: 40 }, (_, i) => -30 * (i + 1)),
      members: [{ name: 'Lea' }],
    })
    await old.LockService.setPassword('7415963')
    const bea = await addPhone({ account: { name: 'bea' } })
    await bea.MemberService.updateMember(keyOfMe(bea), (me) => ({ ...me, name: 'Bea' }))
    await syncAll(old, bea)
    await share(bea, old, keyOfMe(bea))
    server.streams.pageSize = 8

    const app = await addAnonymousPhone()
    const mend = app.phone.network.delay('*', latency)
    await whileTimePasses(app.LoginService.loginByType('apple'))
    expect(keyOfMe(app)).toBe(keyOfMe(old))
    expect(namesOn(app)).toEqual(namesOn(old))
    expect(app.LockService.getLock()).toEqual(old.LockService.getLock())
    if (latency) expect(app.PeriodService.getPeriods().length).toBeLessThan(40)
    mend()
    await syncAll(app)
    expect(app.PeriodService.getPeriods()).toHaveLength(40)
  },
)

test('a friend with years of records does not hold up the sign-in, and stays whom she has chosen', async () => {
  const { old, server, addPhone, addAnonymousPhone } = await startWithPast()
  const bea = await addPhone({ account: { name: 'bea' }, periods: Array.from({ length: 40 }, (_, i) => -30 * (i + 1)) })
  await syncAll(old, bea)
  await share(bea, old, keyOfMe(bea))
  await old.MemberService.makeCurrent(keyOfMe(bea))
  await syncAll(old)
  server.streams.pageSize = 8

  const app = await addAnonymousPhone()
  app.phone.network.delay('*', 300)
  await whileTimePasses(app.LoginService.loginByType('apple'))
  expect(app.MemberService.getMember(keyOfMe(bea))).toBeUndefined()
  await syncAll(app, old)
  for (const phone of [app, old]) expect((await phone.restart()).MemberService.getCurMemberKey()).toBe(keyOfMe(bea))
})

test('a new account has her own member when the sign-in ends, and she is told that it held nothing', async () => {
  const { addAnonymousPhone } = startWorld()
  const app = await addAnonymousPhone()
  const mend = app.phone.network.hold('pushSyncRecords')
  await whileTimePasses(app.LoginService.loginByType('apple'))
  expect(namesOn(app)).toEqual(['Me'])
  expect(isNoticeDue(app.SyncService.getRunningState('syncRecovery'))).toBe(true)
  mend()
  await syncAll(app)
  expect(namesOn(app)).toEqual(['Me'])
})

/** Her provider has told who she is, and the server answers nothing more. */
async function signInToSilence(provider: 'apple' | 'google') {
  const { addAnonymousPhone } = startWorld()
  const app = await addAnonymousPhone({ periods: [-5] })
  const mend = app.phone.network.hold('pullSyncRecords')
  const signedIn = app.LoginService.loginByType(provider)
  await passTime(5000)
  return { app, mend, signedIn }
}

test('she need not wait for the account to sign out or to clear her data', async () => {
  const { app, signedIn } = await signInToSilence('apple')
  const begun = Date.now()
  const [outcome] = await Promise.allSettled([
    signedIn,
    whileTimePasses(app.LoginService.renewAccount().then(() => app.LoginService.logout())),
  ])
  expect([outcome.status, app.LoginService.isLogin()]).toEqual(['fulfilled', false])
  expect(Date.now() - begun).toBeLessThan(5000)
})

test('a sign-in ends when the account does', async () => {
  const { app, signedIn } = await signInToSilence('apple')
  app.LoginService.onUnknownToken(app.LoginService.getUserAccessToken()!)
  await whileTimePasses(signedIn)
  expect([app.LoginService.isLogin(), app.SyncService.knowsAccount()]).toEqual([false, false])
})

test('her name is taken from her provider also if the application ends while she waits', async () => {
  const { app, mend } = await signInToSilence('google')
  mend()
  const next = await app.restart()
  await syncAll(next)
  expect([next.LoginService.getUserName(), next.MemberService.getMe().networkInfo.userName]).toEqual(['ada', 'ada'])
})

test('a sign-in stands although the account cannot come yet, and the phone knows that it does not know it', async () => {
  const { old, addAnonymousPhone } = await startWithPast({ members: [{ name: 'Lea', current: true }] })
  await syncAll(old)
  const app = await addAnonymousPhone()
  app.phone.network.delay('*', 300)
  const reconnect = app.phone.network.drop('pullSyncRecords')
  await whileTimePasses(app.LoginService.loginByType('apple'))
  expect([app.LoginService.isLogin(), app.SyncService.knowsAccount()]).toEqual([true, false])
  await expect(whileTimePasses(app.LoginService.untilAccountIsKnown())).rejects.toThrow()

  reconnect()
  await whileTimePasses(app.LoginService.untilAccountIsKnown())
  expect([app.SyncService.knowsAccount(), keyOfMe(app)]).toEqual([true, keyOfMe(old)])
  // Until then, the application itself had chosen her own member.
  expect((await app.restart()).MemberService.getCurMember()?.name).toBe('Lea')
})

test.each([
  { phone: 'a new one', wasHere: false },
  { phone: 'one that had the account before', wasHere: true },
])('what she sets after a sign-in outlasts a download that comes hours later: $phone', async ({ wasHere }) => {
  const { old, addAnonymousPhone } = await startWithPast()
  await syncAll(old)
  const app = await addAnonymousPhone()
  if (wasHere) {
    await whileTimePasses(app.LoginService.loginByType('apple'))
    await syncAll(app)
    await app.LoginService.logout()
  }
  tick()
  await old.LockService.setPassword('7415963')
  await old.LockService.turnOffPassword()
  await old.SettingService.saveSetting('weightUnit', 'lb')
  await old.MemberService.updateMember(keyOfMe(old), (me) => ({ ...me, name: 'Ada' }))
  await old.MemberService.updateMemberSettings(keyOfMe(old), { periodDays: 31, durationDays: 4 })
  await old.LoginService.updateUserName('Ada L.')
  await old.LoginService.updateUserInfoReviewStatus()
  await syncAll(old)

  tick(DAY_MS)
  await app.PeriodService.startPeriod(Date.now())
  // An answer from before the sign-in gives way, as ever.
  if (!wasHere) await app.MemberService.updateMemberSettings(null, { periodDays: 25 })
  tick()
  app.phone.network.delay('*', 300)
  const reconnect = app.phone.network.drop('pullSyncRecords')
  await whileTimePasses(app.LoginService.loginByType('apple'))
  tick()
  await app.LockService.setPassword('1478')
  await app.MemberService.updateMemberSettings(keyOfMe(app), { durationDays: 7 })
  tick(3 * HOUR_MS)
  reconnect()
  await syncAll(app, old)

  for (const phone of [await app.restart(), await old.restart()]) {
    expect(await phone.LockService.checkPasssword('1478')).toMatchObject({ pass: true })
    expect(phone.SettingService.getSetting('weightUnit')).toBe('lb')
    const { name, setting, networkInfo } = phone.MemberService.getMe()
    expect([name, setting.periodDays, setting.durationDays]).toEqual(['Ada', 31, 7])
    // The application itself gave her another public name until it knew this one.
    expect(networkInfo.userName).toBe('Ada L.')
  }
})

test.each(['with sync off', 'offline'])(
  'what she had set %s before her sign-out gives way to what she has set since on her other phone',
  async (how) => {
    const { addPhone } = startWorld()
    const [old, app] = [await addPhone(), await addPhone()]
    await old.LoginService.updateUserName('Ada L.')
    await old.LoginService.updateUserInfoReviewStatus()
    await syncAll(old, app)
    const reconnect = how === 'offline' ? app.phone.network.drop('*') : () => {}
    if (how !== 'offline') await app.SyncService.shutdownSync()
    await app.MemberService.changeRecordMode(app.MemberService.getMe(), 'health')
    tick()
    await app.MemberService.updateMemberSettings(keyOfMe(app), { periodDays: 25 })
    await app.LoginService.logout()
    reconnect()

    tick(20 * DAY_MS)
    await old.MemberService.updateMemberSettings(keyOfMe(old), { periodDays: 31 })
    await old.MemberService.enterPregnancy(old.MemberService.getMe(), { startDate: Date.now() - 10 * DAY_MS })
    await syncAll(old)
    tick(DAY_MS)
    app.phone.network.delay('*', 300)
    await whileTimePasses(app.LoginService.loginByType('wechat'))
    await syncAll(app, old)
    for (const phone of [app, old]) {
      expect(phone.MemberService.getMe().setting).toMatchObject({ periodDays: 31, recordMode: 'pregnancy' })
    }
  },
)

test('what she had written offline before her sign-out never stands alone on her other phone', async () => {
  const { addPhone } = startWorld()
  const [old, app] = [await addPhone(), await addPhone()]
  const day = Date.now()
  const note = ({ EventService: events }: TestApp, value: string) =>
    events.addEventValue(EventType.Diary, day, { time: Date.now(), value })
  await note(old, 'first')
  await syncAll(old, app)
  tick()
  await note(app, 'unsent')
  await app.LoginService.logout()
  tick()
  await note(old, 'later')
  await syncAll(old)
  tick()
  await whileTimePasses(app.LoginService.loginByType('wechat'))
  await syncAll(app, old)
  const pushed = app.phone.network.sent('pushSyncRecords').flatMap(({ records }) => JSON.parse(String(records)))
  const notes = pushed.map((row) => JSON.stringify(row)).filter((row) => row.includes('unsent'))
  expect(notes.length).toBeGreaterThan(0)
  expect(notes.filter((row) => !row.includes('later'))).toEqual([])
})

test.each<[string, (app: TestApp) => Promise<unknown>]>([
  [
    'set up for her health',
    ({ PeriodService: periods }) => periods.initSetting({ ...getDefaultInitSetting(), mode: 'health' }),
  ],
  ['put into a pause', ({ MemberService: members }) => members.changeRecordMode(members.getMe(), 'noPeriod')],
])('a pregnancy keeps its mode and marks when a new phone is %s before it knows her account', async (_what, choose) => {
  const { old, addAnonymousPhone } = await startWithPast()
  await old.MemberService.enterPregnancy(old.MemberService.getMe(), { startDate: Date.now() - 60 * DAY_MS })
  await syncAll(old)
  const { setting } = old.MemberService.getMe()
  tick(DAY_MS)
  const app = await addAnonymousPhone({ settings: { initSetting: {} } })
  const reconnect = app.phone.network.drop('pullSyncRecords')
  await whileTimePasses(app.LoginService.loginByType('apple'))
  tick()
  await choose(app)
  reconnect()
  await syncAll(app, old)
  expect([app, old].map((phone) => phone.MemberService.getMe().setting)).toEqual([setting, setting])
})
