/** What she has entered apart from her other records, once it joins them. */
import { expect, test } from 'vitest'

import type { PhaseType } from '@/domain/cycle/phases'
import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import type { MemberRecordMode } from '@/domain/members/RecordMode'
import { spans } from '@/engine/cycle/testing/startCycle'
import { applyRecordMode } from '@/engine/members/settingRules'
import { DAY_MS, DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { TestApp } from '@/shell/testing/startTestApp'

import { keyOfMe, listRecords, startWorld, syncAll, syncedRows, tick, whileTimePasses } from './testing/phones'

type World = ReturnType<typeof startWorld>

const daysAgo = (count: number) => DateTimeUtil.addDays(Date.now(), -count)
const listPhases = ({ PeriodService: cycle }: TestApp, type: PhaseType) =>
  cycle.getPhaseRecords(null, type).map(({ startDate, endDate }) => [startDate, endDate])

const phases = {
  pregnancy: { type: 'pregnancy', start: -5, end: 274 },
  noPeriod: { type: 'noPeriod', start: -5 },
} as const
const inPhase = (type: PhaseType) => ({ periods: [-12], mode: type, phases: [phases[type]] })

async function enterThreePeriods({ PeriodService: cycle }: TestApp) {
  for (let month = 0; month < 3; month++) {
    tick(28 * DAY_MS)
    await cycle.startPeriod(Date.now())
  }
}

const joinings: Record<string, (world: World, type: PhaseType) => Promise<TestApp[]>> = {
  'on a new phone before her sign-in': async ({ addPhone, addAnonymousPhone }, type) => {
    const old = await addPhone(inPhase(type))
    await syncAll(old)
    const phone = await addAnonymousPhone()
    await enterThreePeriods(phone)
    await whileTimePasses(phone.LoginService.loginByType('wechat'))
    return [phone, old]
  },
  'while her sync was off': async ({ addPhone }, type) => {
    const [old, phone] = [await addPhone(inPhase(type)), await addPhone()]
    await phone.SyncService.shutdownSync()
    await syncAll(old)
    await enterThreePeriods(phone)
    await phone.SyncService.openSync()
    return [phone, old]
  },
  'after a backup': async ({ addPhone }, type) => {
    const records = JSON.stringify(listRecords(await addPhone(inPhase(type))))
    const phone = await addPhone()
    await enterThreePeriods(phone)
    phone.phone.network.answer('getBackupData', { backup: { appVer: '3.2.0', records } })
    await phone.BackupService.recoverFromServer(1)
    return [phone]
  },
}

test.each(
  Object.keys(joinings).flatMap((when) => (['noPeriod', 'pregnancy'] as const).map((type) => ({ when, type }))),
)('periods that she has entered $when end an older $type phase', async ({ when, type }) => {
  const apps = await joinings[when]!(startWorld(), type)
  await syncAll(...apps)
  for (const app of apps) {
    expect(listPhases(app, type)).toEqual([['2026-03-10', '2026-04-11']])
    expect(app.MemberService.getMemberSetting().recordMode).toBe('period')
    expect(app.PeriodService.getTodayStatusInfo(Date.now())).toMatchObject({ preDays: 0, isStart: true })
    expect(syncedRows(app)).toEqual(syncedRows(apps[0]!))
  }

  const cycle = apps[0]!.PeriodService
  await cycle.cancelPeriod(new Date('2026-04-12T10:00').getTime())
  expect(listPhases(apps[0]!, type)).toEqual([['2026-03-10', '2026-05-09']])
})

/** The birth came a few days before the planned one, which is all that her account knows. */
async function pauseSinceBirth({ MemberService: members, PeriodService: cycle }: TestApp) {
  await members.changeRecordMode(members.getMe(), 'noPeriod')
  await cycle.startNoPeriod(daysAgo(14))
}

const recorded = { deliveryType: 'birth' } as const

test.each([
  { end: 'a recorded birth', extra: recorded, what: 'later periods', enter: enterThreePeriods, mode: 'period' },
  { end: 'an unrecorded birth', extra: {}, what: 'later periods', enter: enterThreePeriods, mode: 'period' },
  { end: 'an unrecorded birth', extra: {}, what: 'a pause', enter: pauseSinceBirth, mode: 'noPeriod' },
])('after $end, a new phone with $what keeps its mode', async ({ extra, enter, mode }) => {
  const { addPhone, addAnonymousPhone } = startWorld()
  const old = await addPhone({ mode: 'pregnancy', phases: [{ type: 'pregnancy', start: -290, end: -11, extra }] })
  await syncAll(old)
  const phone = await addAnonymousPhone()
  await enter(phone)
  await whileTimePasses(phone.LoginService.loginByType('wechat'))
  await syncAll(phone, old)
  for (const app of [phone, old]) expect(app.MemberService.getMemberSetting().recordMode).toBe(mode)
})

const changeMode = ({ MemberService: members }: TestApp, mode: MemberRecordMode) =>
  members.changeRecordMode(members.getMe(), mode)
const modesOf = (...apps: TestApp[]) => apps.map((app) => app.MemberService.getMemberSetting().recordMode)

test.each(
  (['noPeriod', 'pregnancy'] as const).flatMap((type) => ['before', 'after'].map((order) => ({ type, order }))),
)('a $type phase that is sent $order a new phone has brought an older period keeps its mode', async (each) => {
  const { addPhone, addAnonymousPhone } = startWorld()
  const old = await addPhone()
  // She was in this mode before, and has not changed her member since.
  await changeMode(old, each.type)
  await syncAll(old)
  tick(60 * DAY_MS)
  await old.PeriodService.command((change) => old.PeriodService.putPhaseStart(change, null, each.type, daysAgo(10), {}))
  if (each.order === 'before') await syncAll(old)

  const phone = await addAnonymousPhone({ periods: [-20] })
  await whileTimePasses(phone.LoginService.loginByType('wechat'))
  await syncAll(phone, old)
  expect(modesOf(phone, old)).toEqual([each.type, each.type])
})

test.each(['new', 'offline'])(
  'a mode without a phase gives way to a period that a phone has begun since: %s',
  async (kind) => {
    const { addPhone, addAnonymousPhone } = startWorld()
    const old = await addPhone()
    await syncAll(old)
    const phone = await (kind === 'new' ? addAnonymousPhone() : addPhone())
    if (kind === 'offline') await syncAll(phone)
    const reconnect = phone.phone.network.drop('*')
    await changeMode(old, 'pregnancy')
    await syncAll(old)
    tick(20 * DAY_MS)
    await phone.PeriodService.startPeriod(Date.now())
    tick(DAY_MS)
    await phone.PeriodService.changeDurationDays(6)
    reconnect()
    if (kind === 'new') await whileTimePasses(phone.LoginService.loginByType('wechat'))
    await syncAll(phone, old)
    expect(modesOf(phone, old)).toEqual(['period', 'period'])
  },
)

test.each([
  { mode: 'noPeriod', what: 'a pause that is over', end: -16 },
  { mode: 'pregnancy', what: 'a pause that goes on', end: undefined },
] as const)(
  'a new phone that brings nothing newer leaves the $mode mode, chosen after $what',
  async ({ mode, end }) => {
    const { addPhone, addAnonymousPhone } = startWorld()
    const past = { type: 'pregnancy', start: -330, end: -50, extra: recorded } as const
    const old = await addPhone({ phases: [past, { type: 'noPeriod', start: -40, end }] })
    tick()
    await changeMode(old, mode)
    await syncAll(old)
    tick(5 * DAY_MS)
    const phone = await addAnonymousPhone({ periods: [-60] })
    await whileTimePasses(phone.LoginService.loginByType('wechat'))
    await syncAll(phone, old)
    expect(modesOf(phone, old)).toEqual([mode, mode])
  },
)

test('a mode that she has chosen anew on a new phone stays, although she has set that up with a later period', async () => {
  const { addPhone, addAnonymousPhone } = startWorld()
  const old = await addPhone({ periods: [-60] })
  await changeMode(old, 'noPeriod')
  await syncAll(old)
  tick(30 * DAY_MS)
  const phone = await addAnonymousPhone({ settings: { initSetting: {} } })
  const lastStartTime = { value: daysAgo(5), unknown: false }
  await phone.PeriodService.initSetting({ ...getDefaultInitSetting(), lastStartTime })
  tick()
  await changeMode(phone, 'noPeriod')
  tick()
  await whileTimePasses(phone.LoginService.loginByType('wechat'))
  await syncAll(phone, old)
  expect(modesOf(phone, old)).toEqual(['noPeriod', 'noPeriod'])
})

test('so does one that she has left and chosen again while her sync was off', async () => {
  const app = await startWorld().addPhone({ periods: [-60] })
  await changeMode(app, 'noPeriod')
  await syncAll(app)
  await app.SyncService.shutdownSync()
  tick(10 * DAY_MS)
  await changeMode(app, 'period')
  await app.PeriodService.startPeriod(Date.now())
  tick(20 * DAY_MS)
  await changeMode(app, 'noPeriod')
  tick(DAY_MS)
  await app.SyncService.openSync()
  await syncAll(app)
  expect(modesOf(app)).toEqual(['noPeriod'])
})

test.each<[string, (app: TestApp) => Promise<unknown>]>([
  ['changes her setting too', ({ PeriodService: periods }) => periods.changeDurationDays(6)],
  [
    'signs out and in again',
    async ({ LoginService: login }) => {
      await login.logout()
      tick()
      await whileTimePasses(login.loginByType('wechat'))
    },
  ],
])('a pause that an earlier version has begun ends with her period, also if she %s', async (_what, act) => {
  const { addPhone } = startWorld()
  const [old, phone] = [await addPhone({ periods: [-60] }), await addPhone()]
  await syncAll(old, phone)
  // It noted no time.
  await old.MemberService.updateMember(keyOfMe(old), (me) => ({
    ...me,
    setting: applyRecordMode(me.setting, 'noPeriod'),
  }))
  await old.PeriodService.startNoPeriod(Date.now())
  await syncAll(old)
  tick(40 * DAY_MS)
  await phone.PeriodService.startPeriod(Date.now())
  await act(phone)
  await syncAll(phone, old)
  expect(modesOf(phone, old)).toEqual(['period', 'period'])
})

test('a mode without a phase stays when she imports a period in it', async () => {
  const app = await startWorld().addPhone()
  await changeMode(app, 'pregnancy')
  await syncAll(app)
  tick(20 * DAY_MS)
  const [beginDate, endDate] = [9, 5].map((days) => DateTimeUtil.getFormatDate(daysAgo(days)))
  await app.PeriodService.importPeriods([{ beginDate: beginDate!, endDate: endDate! }])
  await syncAll(app)
  expect(modesOf(app)).toEqual(['pregnancy'])
})

test('the pause of a new phone stays beside an older one that has never ended', async () => {
  const { addPhone, addAnonymousPhone } = startWorld()
  const old = await addPhone(inPhase('noPeriod'))
  await syncAll(old)
  const phone = await addAnonymousPhone()
  await enterThreePeriods(phone)
  tick(10 * DAY_MS)
  await phone.PeriodService.startNoPeriod(Date.now())
  await whileTimePasses(phone.LoginService.loginByType('wechat'))
  await syncAll(phone, old)
  for (const app of [phone, old]) {
    expect(listPhases(app, 'noPeriod')).toEqual([
      ['2026-03-10', '2026-04-11'],
      ['2026-06-17', null],
    ])
  }
})

test('a pregnancy goes on when a new phone brings the period that it is counted from', async () => {
  const { addPhone, addAnonymousPhone } = startWorld()
  const old = await addPhone({ periods: [-70] })
  await old.MemberService.enterPregnancy(old.MemberService.getMe(), { startDate: daysAgo(42) })
  await syncAll(old)
  tick(DAY_MS)
  const phone = await addAnonymousPhone()
  await phone.PeriodService.startPeriod(daysAgo(41))
  await whileTimePasses(phone.LoginService.loginByType('wechat'))
  await syncAll(phone, old)
  for (const app of [phone, old]) {
    expect(app.PeriodService.getPregnancyWeekInfo()).toMatchObject({ days: 43 })
    expect(app.MemberService.getMemberSetting().recordMode).toBe('pregnancy')
  }
})

test.each<[string, (app: TestApp) => Promise<unknown>]>([
  [
    'a past pregnancy and the period that it was counted from',
    async ({ PeriodService: cycle, MemberService: members }) => {
      await members.enterPregnancy(members.getMe(), { startDate: daysAgo(100) })
      await cycle.updatePhaseEndDate(null, cycle.getRecords('phases')[0]!.recordKey, daysAgo(10))
      tick()
      await cycle.startPeriod(daysAgo(100))
    },
  ],
  [
    'a pregnancy that went on after a bleeding',
    async ({ PeriodService: cycle, MemberService: members }) => {
      await members.enterPregnancy(members.getMe(), { startDate: daysAgo(60) })
      tick()
      await cycle.startPeriod(daysAgo(20))
      tick()
      await cycle.reopenPhase(null, cycle.getRecords('phases')[0]!.recordKey)
    },
  ],
  [
    'a time without periods and a period that she has imported',
    async ({ PeriodService: cycle }) => {
      await cycle.startNoPeriod(daysAgo(60))
      tick()
      const [beginDate, endDate] = [30, 26].map((days) => DateTimeUtil.getFormatDate(daysAgo(days)))
      await cycle.importPeriods([{ beginDate: beginDate!, endDate: endDate! }])
    },
  ],
])('on a new phone both stay as they are: %s', async (_what, enter) => {
  const { addPhone } = startWorld()
  const old = await addPhone()
  await enter(old)
  const read = ({ PeriodService: cycle }: TestApp) => [
    spans(cycle.getPeriods()),
    spans(cycle.getPhaseRecords(null, 'pregnancy')),
    spans(cycle.getPhaseRecords(null, 'noPeriod')),
  ]
  const before = read(old)
  await syncAll(old)
  const phone = await addPhone()
  await syncAll(phone, old)
  expect([read(phone), read(old)]).toEqual([before, before])
})
