import { expect, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { type HomeTabKey, withDefaultTab } from '@/domain/home/homeTabs'
import { MemberType } from '@/domain/records'
import { DAY_MS, DateTimeUtil, MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import { setRight, share } from '@/members/testing/sharing'
import type { TestApp } from '@/shell/testing/startTestApp'

import { keyOfMe, listRecords, rename, startWorld, syncAll, syncedRows, tick, whileTimePasses } from './testing/phones'

const day = new Date('2026-03-10T10:00').getTime()

const personOn = ({ MemberService: members, PeriodService: periods }: TestApp, memberKey: string) => {
  const { name, setting } = members.getMember(memberKey)!
  const { recordMode, periodDays, calendarMarker } = setting
  const isPregnant = periods.getActivePhaseRecord(memberKey, 'pregnancy') !== undefined
  return { name, periodDays, recordMode, calendarMarker, isPregnant }
}

async function startTwo() {
  const world = startWorld()
  const a = await world.addPhone({ periods: ['2026-01-01', '2026-02-01'], members: [{ name: 'Mia' }] })
  const b = await world.addPhone()
  await syncAll(a, b)
  return { ...world, a, b, me: keyOfMe(a) }
}

test.each<[string, (world: Awaited<ReturnType<typeof startTwo>>) => Promise<TestApp>]>([
  [
    'she signs in on a new one',
    async ({ addAnonymousPhone }) => {
      const c = await addAnonymousPhone()
      await whileTimePasses(c.LoginService.loginByType('wechat'))
      return c
    },
  ],
  ['she starts the application on the other', ({ b }) => b.restart()],
  [
    'she renames herself on the other',
    async ({ b, me }) => {
      await rename(b, me, 'Ada')
      return b
    },
  ],
])('what she has entered on a phone without a network stays when %s', async (_what, act) => {
  const world = await startTwo()
  const { a, me } = world
  const { recordKey: mia } = await a.MemberService.saveMember(a.MemberService.newMember(MemberType.Local, 'Mia'))
  await syncAll(a, world.b)
  const reconnect = a.phone.network.drop('*')
  tick(60_000)
  await rename(a, mia, 'Mina')
  await a.MemberService.updateMemberSetting(me, 'periodDays', 33)
  await a.MemberService.enterPregnancy(a.MemberService.getMe(), { startDate: day })

  tick(60_000)
  const other = await act(world)
  await syncAll(other)
  reconnect()
  await syncAll(a, other)
  expect(personOn(a, mia).name).toBe('Mina')
  const expected = { periodDays: 33, recordMode: 'pregnancy', calendarMarker: 'pregnancyWeekDay', isPregnant: true }
  expect(personOn(a, me)).toMatchObject(expected)
  expect(syncedRows(other)).toEqual(syncedRows(a))
})

test.each([
  ['period', 'health'],
  ['health', 'period'],
] as const)('a pregnancy keeps its mode although another phone has gone from "%s" to "%s"', async (before, chosen) => {
  const { a, b, me } = await startTwo()
  await a.MemberService.changeRecordMode(a.MemberService.getMe(), before)
  await syncAll(a, b)
  await b.MemberService.changeRecordMode(b.MemberService.getMe(), chosen)
  await a.MemberService.enterPregnancy(a.MemberService.getMe(), { startDate: day })
  await syncAll(b, a, b)
  for (const app of [a, b]) {
    const expected = { recordMode: 'pregnancy', calendarMarker: 'pregnancyWeekDay', isPregnant: true }
    expect(personOn(app, me)).toMatchObject(expected)
    expect(app.MemberService.getMemberSetting(me).closedEvents).toContain(EventType.Flow)
  }
})

test('a pregnancy that she has entered before her sign-in keeps its mode although the account has another', async () => {
  const { a, me, addAnonymousPhone } = await startTwo()
  await a.MemberService.changeRecordMode(a.MemberService.getMe(), 'health')
  await syncAll(a)
  const c = await addAnonymousPhone()
  await c.MemberService.enterPregnancy(c.MemberService.getMe(), { startDate: day })
  await whileTimePasses(c.LoginService.loginByType('wechat'))
  await syncAll(c, a)
  for (const app of [c, a]) expect(personOn(app, me)).toMatchObject({ recordMode: 'pregnancy', isPregnant: true })
})

const beginPregnancy = ({ MemberService: members }: TestApp) =>
  members.enterPregnancy(members.getMe(), { startDate: day })

test.each<[string, 'first' | 'last', (app: TestApp) => Promise<unknown>, string]>([
  ['pregnancy', 'last', beginPregnancy, '2026-03-09'],
  ['pregnancy', 'first', beginPregnancy, '2026-03-09'],
  ['period', 'last', ({ PeriodService: periods }) => periods.startPeriod(Date.now()), '2026-03-14'],
])(
  'a %s, sent %s, ends the no-period phase that another phone has begun in the same hour',
  async (...[, order, begin, end]) => {
    const { a, b, me } = await startTwo()
    await b.MemberService.changeRecordMode(b.MemberService.getMe(), 'noPeriod')
    await b.PeriodService.startNoPeriod(DateTimeUtil.addDays(day, -5))
    await begin(a)
    await syncAll(...(order === 'last' ? [b, a, b] : [a, b, a]))
    for (const { PeriodService: periods } of [a, b]) {
      expect(periods.getPhaseRecords(me, 'noPeriod')).toMatchObject([{ endDate: end }])
    }
    expect(syncedRows(a)).toEqual(syncedRows(b))
  },
)

test.each(['first', 'last'])(
  'of two periods that end a phase, the earlier one counts, also when it is sent %s',
  async (order) => {
    const { a, b, me } = await startTwo()
    await a.PeriodService.startNoPeriod(DateTimeUtil.addDays(day, -5))
    await syncAll(a, b)
    await a.PeriodService.startPeriod(day)
    tick(28 * DAY_MS)
    await b.PeriodService.startPeriod(Date.now())
    await syncAll(...(order === 'first' ? [a, b, a] : [b, a, b]))
    for (const { PeriodService: periods } of [a, b]) {
      expect(periods.getPhaseRecords(me, 'noPeriod')).toMatchObject([{ endDate: '2026-03-09' }])
    }
    await b.PeriodService.cancelPeriod(day)
    expect(b.PeriodService.getPhaseRecords(me, 'noPeriod')).toMatchObject([{ endDate: '2026-04-11' }])
  },
)

test('a pregnancy goes on when an older period within it is corrected on another phone', async () => {
  const { a, b, me } = await startTwo()
  await a.MemberService.enterPregnancy(a.MemberService.getMe(), { startDate: new Date('2026-01-20T10:00').getTime() })
  await b.PeriodService.stopPeriod(new Date('2026-02-03T10:00').getTime())
  await syncAll(a, b)
  for (const app of [a, b]) expect(personOn(app, me)).toMatchObject({ isPregnant: true })
})

test.each<[string, (app: TestApp) => Promise<unknown>, (app: TestApp) => Promise<unknown>]>([
  ['her sync is off', ({ SyncService: sync }) => sync.shutdownSync(), ({ SyncService: sync }) => sync.openSync()],
  [
    'she signs out and in again',
    ({ LoginService: login }) => login.logout(),
    ({ LoginService: login }) => whileTimePasses(login.loginByType('wechat')),
  ],
])('what she has changed on two phones stays although %s', async (_what, leave, comeBack) => {
  const { a, b, me } = await startTwo()
  const reconnect = a.phone.network.drop('*')
  await a.SettingService.saveSetting('customFood', ['soup'])
  await a.MemberService.updateMemberSetting(me, 'periodDays', 33)
  await a.MemberService.enterPregnancy(a.MemberService.getMe(), { startDate: day })
  await leave(a)
  if (a.LoginService.isLogin()) await rename(a, me, 'Ada')

  tick(60_000)
  await b.SettingService.saveSetting('customFood', ['rice'])
  await b.MemberService.updateMemberSetting(me, 'durationDays', 7)
  await syncAll(b)
  reconnect()
  await comeBack(a)
  await syncAll(a, b)
  expect(a.SettingService.getSetting('customFood')).toEqual(['rice', 'soup'])
  expect(a.MemberService.getMe().setting).toMatchObject({ periodDays: 33, durationDays: 7 })
  expect(personOn(b, me)).toMatchObject({ recordMode: 'pregnancy', isPregnant: true })
  expect(syncedRows(b)).toEqual(syncedRows(a))
})

test('what she takes back on her other phone stays away, although this one never heard that its change had arrived', async () => {
  const { a, b } = await startTwo()
  const foodOn = ({ SettingService: settings }: TestApp) => settings.getSetting('customFood')
  a.phone.network.loseAnswer('pushSyncRecords', { times: 1 })
  await a.SettingService.saveSetting('customFood', ['soup', 'rice'])
  await a.SyncService.startSync().catch(() => undefined)
  await syncAll(b)
  expect(foodOn(b)).toEqual(['soup', 'rice'])
  tick()
  await b.SettingService.saveSetting('customFood', ['soup', 'tea'])
  await syncAll(b, a)
  for (const app of [a, b]) expect(foodOn(app)).toEqual(['soup', 'tea'])
})

test.each([
  { what: 'each choose another tab', before: 'circle', choices: ['calendar', 'weight'] },
  { what: 'choose another tab and confirm the default one', before: 'calendar', choices: ['calendar', 'circle'] },
] as const)('Home still opens on one tab when two phones $what', async ({ before, choices }) => {
  const { a, b } = await startTwo()
  const choose = ({ SettingService: settings }: TestApp, key: HomeTabKey) =>
    settings.updateSetting('homeTabFilter', (filter) => withDefaultTab(filter, key))
  if (before !== 'calendar') await choose(a, before)
  await syncAll(a, b)
  await choose(a, choices[0])
  await choose(b, choices[1])
  await syncAll(a, b)
  for (const { SettingService: settings } of [a, b]) {
    const { sorted: _sorted, ...tabs } = settings.getSetting('homeTabFilter')
    expect(Object.values(tabs).filter(({ sel }) => sel)).toEqual([{ on: true, sel: true }])
  }
})

test('records made without an account join those of one that has been used, and nothing of either is lost', async () => {
  const { addPhone, addAnonymousPhone } = startWorld()
  const rules = { on: true, times: [{ preDays: 2, time: '8:00' }] }
  const remind = ({ SettingService: settings }: TestApp, memberKey: string) =>
    settings.updateSetting('notifySetting', (stored) => ({
      ...stored,
      members: { ...stored.members, [memberKey]: rules },
    }))

  const a = await addPhone({ name: 'Ada', members: [{ name: 'Eve' }], setting: { periodDays: 33 } })
  await a.SettingService.saveSetting('customFood', ['soup'])
  const eve = a.MemberService.getMembers()[1]!.recordKey
  await remind(a, eve)
  await syncAll(a)

  tick(60_000)
  const b = await addAnonymousPhone({ periods: ['2026-01-01'], members: [{ name: 'Mia' }] })
  await b.SettingService.saveSetting('customFood', ['rice'])
  await b.MemberService.enterPregnancy(b.MemberService.getMe(), { startDate: day })
  for (const { recordKey } of b.MemberService.getMembers()) await remind(b, recordKey)
  await whileTimePasses(b.LoginService.loginByType('wechat'))
  await syncAll(b, a)

  const me = keyOfMe(a)
  expect(personOn(a, me)).toMatchObject({ name: 'Ada', periodDays: 33, recordMode: 'pregnancy', isPregnant: true })
  const mia = a.MemberService.getMembers().find(({ name }) => name === 'Mia')!.recordKey
  expect(Object.keys(a.SettingService.getSetting('notifySetting').members!).sort()).toEqual([me, eve, mia].sort())
  expect(a.SettingService.getSetting('customFood')).toEqual(['soup', 'rice'])
  expect(syncedRows(b)).toEqual(syncedRows(a))
})

test('a pattern that a phone has drawn by lot does not replace the one that she has chosen in her account', async () => {
  const app = await startWorld().addAnonymousPhone({ periods: [-30] })
  const lot = vi.spyOn(Math, 'random')
  await whileTimePasses(app.LoginService.loginByType('wechat'))
  await app.SettingService.updateSetting('theme', (theme) => ({ ...theme, homeIcon: 'bunny' }))
  lot.mockReturnValue(0.9)
  await whileTimePasses(app.LoginService.logout())
  await app.SettingService.updateSetting('theme', (theme) => ({ ...theme, icons: { ...theme.icons, period: 'blue' } }))
  await app.EventService.addEventValue(EventType.Weight, day, { time: day, value: 60 })
  lot.mockReturnValue(0.1)
  await whileTimePasses(app.LoginService.loginByType('wechat'))
  lot.mockRestore()
  expect(app.SettingService.getSetting('theme')).toMatchObject({ homeIcon: 'bunny', icons: { period: 'blue' } })
})

test('nor does it replace the one that she has chosen on her other phone, when she changes a colour there', async () => {
  const lot = vi.spyOn(Math, 'random')
  const { addPhone } = startWorld()
  const startDrawing = (number: number) => {
    lot.mockReturnValue(number)
    return addPhone()
  }
  const [a, b] = [await startDrawing(0.1), await startDrawing(0.9)]
  lot.mockRestore()
  await syncAll(a, b)
  await a.SettingService.updateSetting('theme', (theme) => ({ ...theme, homeIcon: 'cat' }))
  tick()
  await b.SettingService.updateSetting('theme', (theme) => ({ ...theme, icons: { ...theme.icons, period: 'blue' } }))
  await syncAll(b, a, b)
  for (const { SettingService: settings } of [a, b]) {
    expect(settings.getSetting('theme')).toMatchObject({ homeIcon: 'cat', icons: { period: 'blue' } })
  }
})

test('a name that has given way does not come back with a new phone, on which she has set something else', async () => {
  const { addPhone, addAnonymousPhone } = startWorld()
  const [a, b] = [await addAnonymousPhone({ periods: ['2026-01-01'] }), await addAnonymousPhone()]
  for (const app of [a, b]) {
    await whileTimePasses(app.LoginService.loginByType('wechat'))
    await syncAll(app)
  }
  const me = keyOfMe(a)
  await rename(b, me, 'Adele')
  await rename(a, me, 'Ada')
  await syncAll(b, a)
  const c = await addPhone()
  await c.MemberService.updateMemberSetting(keyOfMe(c), 'periodDays', 33)
  await syncAll(c, a, b)
  for (const app of [a, b, c]) expect(personOn(app, me)).toMatchObject({ name: 'Adele', periodDays: 33 })
})

test('what a friend enters after her right has ended gives way on her own phone too', async () => {
  const { a, b, me, addPhone } = await startTwo()
  const friend = await addPhone({ account: { name: 'bea' } })
  await share(a, friend, me)
  await setRight(a, friend, me, true)
  await syncAll(a, friend)
  await setRight(a, friend, me, false)
  await syncAll(a)
  // Her phone has not heard of it yet.
  await friend.EventService.addEventValue(EventType.Weight, day, { time: day, value: 60 }, me)
  await friend.PeriodService.cancelPeriod(new Date('2026-02-01T10:00').getTime(), me)
  await friend.MemberService.enterPregnancy(friend.MemberService.getMember(me), { startDate: day })
  await syncAll(friend, a, b, friend)
  expect(personOn(friend, me)).toEqual(personOn(a, me))
  for (const { EventService: events, PeriodService: periods } of [friend, a, b]) {
    expect(events.getMemberEvents(me)).toEqual([])
    expect(periods.getPeriods(me)).toHaveLength(2)
  }
})

test.each(['before', 'after'])('the end that she records stays when an estimate goes out %s it', async (order) => {
  const { addPhone } = startWorld()
  const [a, b] = [await addPhone({ periods: [-2] }), await addPhone()]
  await syncAll(a, b)
  const today = Date.now()
  // This moves the end that the application expects.
  await b.PeriodService.changeDurationDays(8)
  tick()
  await a.PeriodService.stopPeriod(today)
  await (order === 'before' ? syncAll(b, a, b) : syncAll(a, b))
  for (const { PeriodService: periods } of [a, b])
    expect(periods.getPeriods()).toMatchObject([{ endDate: '2026-03-15' }])
})

test('of a note that was changed on two phones, the text stays that was written last', async () => {
  const { a, b } = await startTwo()
  const write = ({ EventService: events }: TestApp, value: string) => {
    tick()
    return events.updateEventValues(EventType.Diary, day, [{ time: Date.now(), value }])
  }
  await write(a, 'Tired')
  await syncAll(a, b)
  await write(b, 'Tired, with a headache')
  await write(a, 'Tired since noon')
  await syncAll(b, a)
  for (const { EventService: events } of [a, b]) {
    expect(events.getEventValues(EventType.Diary, day)).toMatchObject([{ value: 'Tired since noon' }])
  }
})

test('a server that was put back to an earlier state gets from her phones what it has lost', async () => {
  const { a, b, addPhone, me, keepStreams } = await startTwo()
  const putBack = keepStreams()
  await rename(a, me, 'Ada')
  await a.SettingService.saveSetting('customFood', ['soup'])
  await syncAll(a, b)

  putBack()
  await rename(b, me, 'Adele')
  await syncAll(b, a)
  const c = await addPhone()
  await syncAll(c)
  expect(personOn(c, me).name).toBe('Adele')
  expect(c.SettingService.getSetting('customFood')).toEqual(['soup'])
  expect(syncedRows(a)).toEqual(syncedRows(b))
})

test('of a server that was put back, no phone learns an older version than it has', async () => {
  const { a, b, keepStreams } = await startTwo()
  const putBack = keepStreams()
  const start = new Date('2026-02-01T10:00').getTime()
  await a.PeriodService.stopPeriod(DateTimeUtil.addDays(start, 2))
  await syncAll(a, b)
  tick()
  await b.PeriodService.cancelPeriod(start)
  await syncAll(b)
  putBack()
  // This one has not heard of it yet, and is the first to send again what the server has lost.
  await syncAll(a, b)
  for (const { PeriodService: periods } of [a, b]) {
    expect(periods.getPeriods().map(({ beginDate }) => beginDate)).toEqual(['2026-01-01'])
  }
  expect(syncedRows(a)).toEqual(syncedRows(b))
})

test('a restored backup brings back what is missing, and undoes nothing that is newer', async () => {
  const { addPhone } = startWorld()
  const diary = { day: '2026-03-10', event: EventType.Diary, value: 'short' } as const
  const a = await addPhone({ periods: ['2026-02-01', '2026-03-01'], events: [diary] })
  const b = await addPhone()
  await a.LockService.setPassword('12369')
  await syncAll(a, b)
  const held = listRecords(a)
  const lost = {
    ...a.PeriodService.getPeriods()[0]!,
    id: 0,
    recordKey: '5@1001',
    beginDate: '2020-01-01',
    endDate: '2020-01-05',
  }
  const records = JSON.stringify([...held, { module: 'app', recordType: 'period', record: lost }])

  tick(60_000)
  const [entry] = a.EventService.getEventValues(EventType.Diary, day)
  await a.EventService.updateEventValues(EventType.Diary, day, [{ ...entry!, value: 'long' }])
  await a.MemberService.updateMemberSetting(undefined, 'periodDays', 31)
  await a.PeriodService.cancelPeriod(new Date('2026-03-01T10:00').getTime())
  await a.LockService.turnOffPassword()
  a.phone.network.answer('getBackupData', { backup: { appVer: '3.2.0', records } })
  await a.BackupService.recoverFromServer(1)
  await syncAll(a, b)

  expect(b.PeriodService.getPeriods().map(({ beginDate }) => beginDate)).toEqual(['2020-01-01', '2026-02-01'])
  expect(b.EventService.getEventValues(EventType.Diary, day)).toMatchObject([{ value: 'long' }])
  expect([b.MemberService.getMemberSetting().periodDays, b.LockService.getLock().on]).toEqual([31, false])
  expect(syncedRows(a)).toEqual(syncedRows(b))
})

test('an old page that is repeated, a time in the far future and a record without a bottom leave her phones equal', async () => {
  const { a, b, me, plant } = await startTwo()
  const { network } = a.phone
  const old = await a.ServerService.pullSyncRecords(me, -1)
  await rename(a, me, 'Ada')
  await syncAll(a, b)
  network.answer('pullSyncRecords', old, { times: 3 })
  await syncAll(a)
  for (const lastSyncTime of [9e15, 9e13]) {
    network.answer('pullSyncRecords', { lastSyncTime, records: [] }, { times: 3 })
    await syncAll(a)
    tick(11 * MINUTE_MS)
  }

  const nested = JSON.parse('{"a":'.repeat(3000) + '1' + '}'.repeat(3000))
  const member = b.MemberService.getMember(me)!
  plant(me, 'member', { ...member, setting: { ...member.setting, nested }, updateTime: Date.now() })
  await b.MemberService.updateMemberSetting(me, 'periodDays', 33)
  await syncAll(b, a)
  for (const app of [a, b]) expect(personOn(app, me)).toMatchObject({ name: 'Ada', periodDays: 33 })
  expect(syncedRows(a)).toEqual(syncedRows(b))
})

test.each([{ network: 'with' }, { network: 'without' }])(
  'members whom a damaged block has taken come back from the server, though she starts $network a network',
  async ({ network }) => {
    const { a, b, me } = await startTwo()
    await rename(b, me, 'Ada')
    await syncAll(b, a)
    await a.MemberService.makeCurrent(me)
    await a.EventService.addEventValue(EventType.Weight, day, { time: day, value: 55 })
    // The last one stands for the rows that the block has emptied.
    a.phone.database.exec(`delete from members_v2; update events_v2 set detail = '{"values":[null]}'`)

    const again = await a.restart()
    const reconnect = network === 'without' ? again.phone.network.drop('*') : () => {}
    await whileTimePasses(again.SyncService.startSync().catch(() => 0))
    await again.MemberService.updateMemberSetting(me, 'periodDays', 7)
    reconnect()
    await syncAll(again, b)
    for (const app of [again, b]) {
      expect(personOn(app, me)).toMatchObject({ name: 'Ada', periodDays: 7 })
      expect(app.MemberService.getMembers()).toHaveLength(2)
    }
  },
)
