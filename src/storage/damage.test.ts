import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { getDefaultTheme } from '@/domain/theme/ThemeConfig'
import { GlobalFontSize } from '@/framework/constants'
import { Refusal } from '@/framework/util/Refusal'
import { clearAllData } from '@/settings/general/clearAllData'
import { AppModule } from '@/shell/AppModule'
import type { History } from '@/shell/testing/History'
import { createTestServer, startTestApp, type TestApp } from '@/shell/testing/startTestApp'
import { historyToFile } from '@/shell/testing/storeHistory'
import { TestPhone } from '@/shell/testing/TestPhone'

import { UnusableFile } from './database/damage'

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))
afterEach(() => void vi.restoreAllMocks())

function makeFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'tessamoor-test-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  return folder
}

test.each([
  { key: 'initSetting', stored: '{"finished":tr', reads: {} },
  { key: 'language', stored: '"fr"', reads: 'system' },
  { key: 'weekStart', stored: '"0"', reads: 1 },
  { key: 'onlyMonthDay', stored: 'null', reads: true },
  { key: 'customFood', stored: '[null]', reads: [] },
  {
    key: 'notifySetting',
    stored: '{"members":{"a":{"remindTypes":5}}}',
    reads: { members: {}, updateTime: 0, version: 3 },
  },
  {
    key: 'notifySetting',
    stored: '{"members":{"a":{"remindTypes":[{"key":"b","offsetType":"constructor"}]}}}',
    reads: { members: {}, updateTime: 0, version: 3 },
  },
] as const)('$key stored as $stored reads as its default, and its row stays', async ({ key, stored, reads }) => {
  const first = await startTestApp()
  await first.SettingService.updateSetting(key, (value) => value)
  first.phone.database.prepare('update settings_v2 set value = ? where field_key = ?').run(stored, key)

  const { SettingService: settings, phone } = await first.restart()
  expect(settings.getSetting(key)).toEqual(reads)
  expect(phone.rows('settings_v2').find((row) => row.field_key === key)?.value).toBe(stored)
})

test('what a later version has added to a setting survives her change of it', async () => {
  const theme = { ...getDefaultTheme(), glitter: true }
  const app = await startTestApp({ history: { settings: { theme } } })
  await app.SettingService.updateSetting('theme', (stored) => ({ ...stored, shape: 'circle' }))
  expect((await app.restart()).SettingService.getSetting('theme')).toEqual({ ...theme, shape: 'circle' })
})

test.each([
  { list: 'members', damage: `members_v2 set members = '{}'` },
  { list: 'periods', damage: `periods_v2 set begin_date = ''` },
  { list: 'phases', damage: `phases set phase_type = 'holiday'` },
  { list: 'phases', damage: `phases set end_date = '2999-12-31'` },
  { list: 'events', damage: `events_v2 set detail = '{"values":[null]}'` },
] as const)('a record of the wrong shape stays out of the $list, alone', async ({ list, damage }) => {
  const first = await startTestApp({
    history: {
      periods: [-60, -30],
      phases: [
        { type: 'noPeriod', start: -200, end: -180 },
        { type: 'noPeriod', start: -10 },
      ],
      events: [-2, -1].map((day) => ({ day, event: EventType.Weight, value: 55 })),
      members: [{ name: 'Mia' }],
    },
  })
  first.phone.database.exec(`update ${damage} where id = 2`)
  expect((await first.restart()).SettingService.getRecords(list)).toMatchObject([{ id: 1 }])
})

test('a table with a zeroed page shows as unreadable and is not written to; the others work', async () => {
  const file = join(makeFolder(), 'main.db')
  await historyToFile({ periods: ['2026-02-17'] }, Date.now(), file)
  const bytes = readFileSync(file)
  const pageSize = bytes.readUInt16BE(16)
  const start = Math.floor(bytes.indexOf('2026-02-17') / pageSize) * pageSize
  writeFileSync(file, bytes.fill(0, start, start + pageSize))

  const { PeriodService: periods, EventService: events } = await startTestApp({ file })
  expect(periods.hasLoadFailed('periods')).toBe(true)
  await expect(periods.startPeriod(Date.now())).rejects.toThrow('periods not loaded')
  expect(await events.addEventValue(EventType.Weight, undefined, { time: 1, value: 55 })).toBeDefined()
})

/** Breaks the first page of a table or index, or only the rows at its end, and starts her phone again. */
async function restartWithout(
  name: string,
  part: 'page' | 'rows' = 'page',
  history: History = { account: {}, periods: ['2026-02-17'] },
): Promise<TestApp> {
  const file = join(makeFolder(), 'main.db')
  const app = await startTestApp({ file, server: createTestServer(), history })
  const { rootpage } = app.phone.database.prepare('select rootpage from sqlite_master where name = ?').get(name)!
  app.phone.database.close()
  const bytes = readFileSync(file)
  const pageSize = bytes.readUInt16BE(16)
  const end = Number(rootpage) * pageSize
  writeFileSync(file, bytes.fill(0, end - (part === 'page' ? pageSize : 4096), end))
  app.phone.database.open()
  return app.restart()
}

test('without her settings the account still opens on her records', async () => {
  const { PeriodService: periods } = await restartWithout('settings_v2')
  expect([periods.hasLoadFailed('settings'), periods.getPeriods().length]).toEqual([true, 1])
})

test.each([
  { table: 'periods_v2', periods: 0 },
  { table: 'settings_v2', periods: 1 },
])('what a broken block has emptied in $table is missed, and hides nothing else', async ({ table, periods }) => {
  const { PeriodService: cycle, SettingService: settings, manager } = await restartWithout(table, 'rows')
  expect(manager.store.getUnreadable()).toEqual([])
  expect(manager.store.countLeftOut()).toBeGreaterThan(0)
  expect([settings.isNewInstallation(), cycle.getPeriods().length]).toEqual([false, periods])
})

test('without the row of the member whom she records for, the records of that member still show', async () => {
  const { PeriodService: periods, MemberService: members } = await restartWithout('members_v2', 'rows')
  await members.checkAndCreateDefaultMember()
  expect(periods.getPeriods()).toHaveLength(1)
  await periods.startPeriod(Date.now())
  expect(periods.getPeriods()).toHaveLength(2)
})

test.each([
  { block: 'of rubbish', spoil: (byte: number, place: number) => byte ^ (place * 37) },
  { block: 'of zeros', spoil: () => 0 },
])('a block $block hides not all events, and none without a word', async ({ spoil }) => {
  const file = join(makeFolder(), 'main.db')
  const events = Array.from({ length: 600 }, (_, ago) => ({ day: -ago, event: EventType.Weight, value: 55 }))
  await historyToFile({ events }, Date.now(), file)
  const whole = readFileSync(file)
  const [first, last] = [whole.indexOf('"value":55'), whole.lastIndexOf('"value":55')]
  const shown: number[] = []

  for (let start = first - (first % 4096); start < last; start += 3 * 4096) {
    const isSpoilt = (place: number) => place >= start && place < start + 4096
    writeFileSync(
      file,
      whole.map((byte, place) => (isSpoilt(place) ? spoil(byte, place) : byte)),
    )
    const { manager, EventService: service, phone } = await startTestApp({ file })
    const isTold = manager.store.getUnreadable().length + manager.store.countLeftOut() > 0
    shown.push(service.getRecords('events').length)
    expect([start, shown.at(-1)! < events.length && !isTold]).toEqual([start, false])
    phone.database.close()
  }
  expect(Math.max(...shown)).toBeGreaterThan(400)
})

test('beside a file that can no longer be used she begins another, and both last', async () => {
  const file = join(makeFolder(), 'main.db')
  const content = 'not a database'.repeat(1000)
  writeFileSync(file, content)
  const phone = new TestPhone({ file })
  await expect(startTestApp({ phone })).rejects.toThrow(UnusableFile)

  await new AppModule(phone).database?.beginAnew()
  const app = await startTestApp({ phone })
  expect(app.SettingService.isNewInstallation()).toBe(true)
  await app.PeriodService.startPeriod(Date.now())
  const next = await app.restart()
  expect(next.PeriodService.getPeriods()).toHaveLength(1)
  expect(readFileSync(file, 'utf8')).toBe(content)

  await next.LoginService.renewAccount()
  expect(existsSync(file)).toBe(false)
  await next.PeriodService.startPeriod(Date.now())
  expect((await next.restart()).PeriodService.getPeriods()).toHaveLength(1)
})

/** Opening a file that has been removed gives an empty one. */
function expectFirstFileGone({ phone }: TestApp) {
  phone.database.open()
  expect(() => phone.rows('settings_v2')).toThrow('no such table')
}

test('a file that refuses a change of user can be left, for good, and goes when she clears all', async () => {
  const damaged = await restartWithout('settings_v2_idx')
  await expect(damaged.LoginService.logout()).rejects.toThrow(Refusal)
  expect(damaged.SettingService.getRunningState('isFileInTheWay')).toBe(true)

  await damaged.manager.getDatabase().beginAnew()
  const anew = await damaged.restart()
  expect([anew.SettingService.isNewInstallation(), anew.LoginService.isLogin()]).toEqual([true, false])
  await anew.PeriodService.startPeriod(Date.now())
  const app = await anew.restart()
  expect(app.PeriodService.getPeriods()).toHaveLength(1)
  await clearAllData(app.manager)
  expectFirstFileGone(app)
})

test('a file that refuses only a merge is not in the way: she can sign in without it', async () => {
  const { LoginService: login, SettingService: settings } = await restartWithout('periods_v2_idx', 'page', {
    periods: ['2026-02-17'],
  })
  login.setMergeQuestion(async () => true)
  await expect(login.loginByType('wechat')).rejects.toThrow(Refusal)
  expect(settings.getRunningState('isFileInTheWay')).toBeFalsy()
  login.setMergeQuestion(async () => false)
  await login.loginByType('wechat')
  expect(login.isLogin()).toBe(true)
})

test.each(['settings_v2', 'periods_v2', 'events_v2_idx', 'phases'])(
  'a damaged %s ends when she clears all',
  async (name) => {
    const damaged = await restartWithout(name)
    await clearAllData(damaged.manager)
    await damaged.SettingService.saveSetting('weekStart', 0)
    const app = await damaged.restart()
    expect([app.SettingService.isNewInstallation(), app.SettingService.getSetting('weekStart')]).toEqual([false, 0])
    expect([app.PeriodService.getPeriods(), app.manager.store.getUnreadable()]).toEqual([[], []])
    expectFirstFileGone(app)
  },
)

test('when she clears all, a damaged file goes first, and the phone keeps its own settings', async () => {
  const damaged = await restartWithout('periods_v2')
  await damaged.SettingService.saveSetting('globalFontSize', GlobalFontSize.L)
  const makeRoom = damaged.phone.failStatements(/^insert/)
  await expect(clearAllData(damaged.manager)).rejects.toThrow('full')
  expectFirstFileGone(damaged)

  makeRoom()
  await clearAllData(damaged.manager)
  const { SettingService: settings } = await damaged.restart()
  expect([settings.isNewInstallation(), settings.getSetting('globalFontSize')]).toEqual([false, GlobalFontSize.L])
})

test('a broken index hides nothing, and a save that it stops does not ask her to try again', async () => {
  const { PeriodService: periods } = await restartWithout('settings_v2_idx')
  expect([periods.isLogin(), periods.getPeriods().length]).toEqual([true, 1])
  await expect(periods.saveSetting('weekStart', 0)).rejects.toThrow(Refusal)
})

test('what is removed outright is gone from the file', async () => {
  const folder = makeFolder()
  const note = (day: number, value: string) => ({ day, event: EventType.Diary, value })
  const { EventService: events, manager } = await startTestApp({
    file: join(folder, 'main.db'),
    history: {
      events: [note(-1, 'first secret'), note(-2, 'second secret'.repeat(5000))],
      members: [{ name: 'Wilhelmina' }],
    },
  })
  const onDisk = () =>
    readdirSync(folder)
      .map((name) => readFileSync(join(folder, name), 'latin1'))
      .join()

  await events.removeRecords('events', [1])
  expect(onDisk().match(/first secret|Wilhelmina/g)).toEqual(['Wilhelmina'])
  await manager.services.LoginService.renewAccount()
  expect(onDisk().match(/secret|Wilhelmina/)).toBeNull()
})
