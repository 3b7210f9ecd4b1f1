import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import { DAY_MS, MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import type { History } from '@/shell/testing/History'
import type { TestApp } from '@/shell/testing/startTestApp'

import { listRecords, startWorld, syncAll, syncedRows, tick, whileTimePasses } from '../testing/phones'

const TODAY = '2026-03-15'
const YEARS = ['2026-01-04', '2026-02-01', '2026-03-01']

const startsOn = ({ PeriodService: periods }: TestApp) => periods.getPeriods().map(({ beginDate }) => beginDate)
const signIn = ({ LoginService: login }: TestApp) => whileTimePasses(login.loginByType('wechat'))

/** A phone with the account's past, and a new one on which she only taps through the setup. */
async function changePhone(account: History = { periods: YEARS }, before = async (_app: TestApp) => {}) {
  const world = startWorld()
  const old = await world.addPhone(account)
  await syncAll(old)
  const app = await world.addAnonymousPhone({ settings: { initSetting: {} } })
  await before(app)
  await app.PeriodService.initSetting(getDefaultInitSetting())
  expect(startsOn(app)).toEqual([TODAY])
  return { ...world, old, app }
}

test.each<[string, History, Partial<Record<'periods' | 'pregnancies', unknown[]>>]>([
  ['periods', { periods: YEARS }, { periods: YEARS }],
  [
    'a pregnancy',
    { mode: 'pregnancy', phases: [{ type: 'pregnancy', start: -60 }] },
    { periods: [], pregnancies: [{ endDate: null }] },
  ],
  ['nothing', {}, { periods: [TODAY] }],
])('a last period that she has only tapped past gives way to %s in her account', async (_what, account, expected) => {
  const { old, app } = await changePhone({ ...account, setting: { periodDays: 33, durationDays: 7, isMinor: true } })
  const setting = old.MemberService.getMemberSetting()
  await signIn(app)
  await syncAll(app, old)
  for (const each of [app, old]) {
    const periods = startsOn(each)
    expect({ periods, pregnancies: each.PeriodService.getPhaseRecords(null, 'pregnancy') }).toMatchObject(expected)
  }
  expect(old.MemberService.getMemberSetting()).toEqual(setting)
  expect(syncedRows(app)).toEqual(syncedRows(old))
})

test('it does so too when the periods come one by one, and the application ends between them', async () => {
  const { old, app, server } = await changePhone()
  server.streams.pageSize = 1
  const reconnect = app.phone.network.drop('pullSyncRecords', { skip: 5 })
  await signIn(app)
  const next = await app.restart()
  reconnect()
  await syncAll(next, old)
  for (const each of [next, old]) expect(startsOn(each)).toEqual(YEARS)
})

test('it does so too when she has signed in first, and her account is slow to arrive', async () => {
  let reconnect = () => {}
  const { old, app } = await changePhone(undefined, async (phone) => {
    reconnect = phone.phone.network.drop('pullSyncRecords')
    await signIn(phone)
  })
  reconnect()
  await syncAll(app, old)
  for (const each of [app, old]) expect(startsOn(each)).toEqual(YEARS)
})

test.each<[string, (app: TestApp) => Promise<unknown>]>([
  ['has ended', ({ PeriodService: periods }) => periods.stopPeriod(Date.now())],
  [
    'has given another end time',
    ({ PeriodService: periods }) => periods.updatePeriodStopTime(Date.now() + 4 * DAY_MS, Date.now() + 90 * MINUTE_MS),
  ],
  [
    'has logged her bleeding in',
    ({ EventService: events }) => events.addEventValue(EventType.Flow, Date.now(), { time: Date.now(), value: 1 }),
  ],
])('one that she %s is hers, and stays', async (_what, act) => {
  const { old, app } = await changePhone()
  await act(app)
  await signIn(app)
  await syncAll(app, old)
  expect(startsOn(old)).toEqual([...YEARS, TODAY])
})

const pauseSince = async ({ MemberService: members, PeriodService: cycle }: TestApp, day: number) => {
  await members.changeRecordMode(members.getMe(), 'noPeriod')
  await cycle.startNoPeriod(day)
}

test.each<[string, (app: TestApp) => Promise<unknown>, { later?: string[]; pauses?: unknown[] }]>([
  [
    'recorded her next period',
    ({ PeriodService: cycle }) => {
      tick(14 * DAY_MS)
      return cycle.startPeriod(Date.now())
    },
    { later: ['2026-03-29'] },
  ],
  ['changed her period length', ({ PeriodService: cycle }) => cycle.changeDurationDays(6), {}],
  [
    'entered a pause within it',
    (app) => {
      tick(2 * DAY_MS)
      return pauseSince(app, Date.now())
    },
    { pauses: [{ startDate: '2026-03-17', endDate: null }] },
  ],
  [
    'entered a pause that began before it',
    (app) => pauseSince(app, Date.now() - 5 * DAY_MS),
    { pauses: [{ startDate: '2026-03-10', endDate: null }] },
  ],
])('it does so too when she has %s before she signs in', async (_what, act, { later = [], pauses = [] }) => {
  const { old, app } = await changePhone()
  await act(app)
  await signIn(app)
  await syncAll(app, old)
  for (const each of [app, old]) {
    expect(startsOn(each)).toEqual([...YEARS, ...later])
    expect(each.PeriodService.getPhaseRecords(null, 'noPeriod')).toMatchObject(pauses)
  }
})

test('one that her new account has taken in stays, whatever her next phone brings', async () => {
  const { app, addAnonymousPhone } = await changePhone({})
  await signIn(app)
  await syncAll(app)
  const next = await addAnonymousPhone({ periods: YEARS })
  await signIn(next)
  await syncAll(next, app)
  expect(startsOn(app)).toEqual([...YEARS, TODAY])
})

test('one that a new account has taken in gives way to a backup of her past', async () => {
  const { old, app } = await changePhone({})
  await signIn(app)
  await syncAll(app)
  const earlier = await startWorld().addPhone({ periods: YEARS })
  app.phone.network.answer('getBackupData', {
    backup: { appVer: '3.2.0', records: JSON.stringify(listRecords(earlier)) },
  })
  await app.BackupService.recoverFromServer(1)
  await syncAll(app, old)
  for (const each of [app, old]) expect(startsOn(each)).toEqual(YEARS)
})
