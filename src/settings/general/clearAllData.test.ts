import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import {
  alarmsOf,
  calendarOf,
  dayBefore,
  notificationsOf,
  setSystemPermission,
  startRemindedPhone,
} from '@/reminders/testing/remindedPhone'
import { createTestServer, startTestApp } from '@/shell/testing/startTestApp'
import { isNoticeDue } from '@/sync/prompts/promptRules'

import { clearAllData } from './clearAllData'

async function startWithReminder(os: 'android' | 'ios') {
  const { app, me } = await startRemindedPhone(os, {
    events: [{ day: -1, event: EventType.Weight, value: 55 }],
    members: [{ name: 'Mia', current: true, phases: [{ type: 'noPeriod', start: -20 }] }],
  })
  await app.NotifyService.saveMemberReminder(me, 'soon', dayBefore)
  expect(alarmsOf(app)).not.toEqual([])
  return app
}

test.each(['android', 'ios'] as const)('%s: no record and no reminder is left, only a new own member', async (os) => {
  const app = await startWithReminder(os)
  expect(await clearAllData(app.manager)).toEqual({ calendarLeft: false })
  await app.phone.settle()

  expect(alarmsOf(app)).toEqual([])
  expect(['periods_v2', 'events_v2', 'phases'].flatMap((table) => app.phone.rows(table))).toEqual([])
  expect(app.phone.rows('members_v2')).toMatchObject([{ name: 'Me', record_key: app.MemberService.getCurMemberKey() }])
})

test.each([
  { os: 'ios', calendarLeft: false },
  { os: 'android', calendarLeft: true },
] as const)('$os: with the permission taken away, the answer says what is left', async ({ os, calendarLeft }) => {
  const app = await startWithReminder(os)
  setSystemPermission(app, 'denied')
  calendarOf(app).write({ answer: 'denied' })

  expect(await clearAllData(app.manager)).toEqual({ calendarLeft })
  expect(alarmsOf(app).length > 0).toBe(calendarLeft)
  expect(app.phone.rows('periods_v2')).toEqual([])
})

test('she is not asked to allow notifications that she never had', async () => {
  const app = await startTestApp({ os: 'ios', history: {} })
  await clearAllData(app.manager)
  expect(notificationsOf(app).read().permission).toBe('undetermined')
})

test('a table that could not be emptied is a failure', async () => {
  const app = await startTestApp({ history: { periods: [-10] } })
  app.phone.failStatements(/^delete.* periods_v2/i)
  await expect(clearAllData(app.manager)).rejects.toThrow('full')
})

test('the answers of the setup are forgotten, though it does not come again', async () => {
  const lastStartTime = { value: Date.parse('2026-02-20'), unknown: false }
  const initSetting = { lastStartTime, isMinor: true, finished: true }
  const app = await startTestApp({ history: { settings: { initSetting } } })
  await clearAllData(app.manager)

  const left = (await app.restart()).SettingService.getSetting('initSetting')
  expect(left).toMatchObject({ isMinor: false, finished: true })
  expect(left.lastStartTime?.value).not.toBe(lastStartTime.value)
})

test('after clearing her account she does not read that it holds no records', async () => {
  const app = await startTestApp({ server: createTestServer(), history: { periods: [-10], account: { sync: true } } })
  await clearAllData(app.manager)
  await app.SyncService.untilSynced()
  expect(isNoticeDue(app.SyncService.getRunningState('syncRecovery'))).toBe(false)
})

test('signed in, nothing goes before the server has agreed', async () => {
  const settings = { initSetting: { isMinor: true, finished: true } }
  const app = await startTestApp({ server: createTestServer(), history: { periods: [-10], settings, account: {} } })
  const left = () => [app.phone.rows('periods_v2').length, app.SettingService.getSetting('initSetting').isMinor]

  app.phone.network.refuse('renewAccount', 'not now', { times: 1 })
  await expect(clearAllData(app.manager)).rejects.toThrow('not now')
  expect(left()).toEqual([1, true])
  await clearAllData(app.manager)
  expect([left(), app.LoginService.isLogin()]).toEqual([[0, false], true])
})
