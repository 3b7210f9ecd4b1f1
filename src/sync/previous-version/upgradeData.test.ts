import { afterEach, beforeEach, expect, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { createTestServer, startTestApp, type TestApp } from '@/shell/testing/startTestApp'
import { TestPhone } from '@/shell/testing/TestPhone'

import { openSession } from '../../../server/testing/testServer'
import { noon, oldData, storeOldData } from './testing/oldData'

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))
afterEach(() => void vi.restoreAllMocks())

function oldPhone(data = oldData): TestPhone {
  const phone = new TestPhone()
  storeOldData(phone, data)
  return phone
}

const summarise = ({ PeriodService: periods, MemberService: members, EventService: events }: TestApp) => ({
  members: members.getMembers().length,
  periodDays: members.getMemberSetting().periodDays,
  weightUnit: members.getSetting('weightUnit'),
  periods: periods.getPeriods().map(({ beginDate }) => beginDate),
  weights: events.getMemberEvents(undefined, [EventType.Weight]).map(({ detail }) => detail.values?.[0]?.value),
  state: members.getSetting('dbUpgradeState')?.v1v2?.done,
})
const takenOver = {
  members: 1,
  periodDays: 31,
  weightUnit: 'jin',
  periods: ['2020-01-03', '2020-02-03'],
  weights: [55],
  state: true,
}

test('a new installation is left to its setup', async () => {
  const { SettingService: settings } = await startTestApp()
  expect([settings.getSetting('dbUpgradeState'), settings.getSetting('initSetting')]).toEqual([
    { v1v2: { done: true } },
    {},
  ])
})

test('her old records and settings are there at the first start, once, without a setup', async () => {
  const app = await startTestApp({ phone: oldPhone() })
  expect(summarise(app)).toEqual(takenOver)
  expect(app.SettingService.getSetting('initSetting').finished).toBe(true)

  await app.PeriodService.cancelPeriod(noon('2020-01-03'))
  expect(summarise(await app.restart()).periods).toEqual(['2020-02-03'])
})

test('a period that she has not ended goes on as long as her old setting allows', async () => {
  const beginTime = DateTimeUtil.addDays(Date.now(), -10)
  const settings = { init_settings: { durationDaysSet: true, durationDays: 7 } }
  const app = await startTestApp({ phone: oldPhone({ ...oldData, settings, periods: [{ beginTime, endTime: 0 }] }) })
  expect(app.PeriodService.getPeriods()).toMatchObject([{ endDate: DateTimeUtil.getFormatDate() }])
})

test('whichever statement fails, the next start ends the same', async () => {
  for (let skip = 0; ; skip++) {
    const phone = oldPhone()
    const mend = phone.failStatements(/^(insert|update|commit)|from (setting|record|event)\b/, { skip, times: 1 })
    const first = await startTestApp({ phone })
    mend()
    const wasDone = summarise(first).state
    expect(summarise(await first.restart())).toEqual(takenOver)
    if (wasDone && skip > 20) return
  }
})

test('a later run keeps what she has chosen since', async () => {
  const phone = oldPhone()
  const mend = phone.failStatements(/^insert.* members_v2|^update members_v2/, { skip: 1, times: 1 })
  const first = await startTestApp({ phone })
  mend()
  expect(summarise(first)).toMatchObject({ weightUnit: 'kg', weights: [55], state: undefined })
  await first.SettingService.saveSetting('weightUnit', 'lb')
  expect(summarise(await first.restart())).toEqual({ ...takenOver, weightUnit: 'lb' })
})

test('she stays signed in, and deleting that account takes the old copy of her records too', async () => {
  const server = createTestServer()
  const { userId, accessToken } = openSession(server)
  const phone = new TestPhone({ server })
  const loginStatus = { isLogin: true, userId, accessToken }
  storeOldData(phone, { ...oldData, settings: { ...oldData.settings, loginStatus } })
  const app = await startTestApp({ phone })
  expect([summarise(app), app.LoginService.getUserId()]).toEqual([takenOver, userId])
  expect(JSON.stringify(phone.rows('settings_v2'))).not.toContain(accessToken)

  await app.LoginService.cancelAccount()
  expect([...phone.rows('record'), ...phone.rows('event')]).toEqual([])
})

test('a debug upload carries the old tables too, without their credentials', async () => {
  const credentials = { loginStatus: { accessToken: 'secret' }, loginTypeInfo: { a: 'secret' }, passLock: 'secret' }
  const app = await startTestApp({ phone: oldPhone({ ...oldData, settings: { ...oldData.settings, ...credentials } }) })
  const send = vi.spyOn(app.ServerService, 'saveUserAction')
  await app.PeriodService.uploadDebugInfo()

  const [, dump] = send.mock.calls.find(([action]) => action === 'UploadDebugInfo')!
  expect(dump).toMatchObject({ recordsV1: { settings: { weightUnit: 'jin' }, periods: { length: 2 } } })
  expect(JSON.stringify(dump)).not.toContain('secret')
})
