import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { calendarStandInContent } from '@/platform/calendar/standIn'
import type { OperatingSystem } from '@/platform/device/types'
import { notificationsStandInContent } from '@/platform/notifications/standIn'
import type { History } from '@/shell/testing/History'
import { startTestApp, type TestApp } from '@/shell/testing/startTestApp'
import { TestPhone } from '@/shell/testing/TestPhone'

import type { Reminder } from '../catalogue/Reminder'

export const dayBefore = {
  on: true,
  eventType: 'menstruation',
  offsetType: 'before',
  offsetDays: 1,
  times: ['09:00'],
} satisfies Partial<Reminder>

export const calendarOf = ({ phone }: Pick<TestApp, 'phone'>) => calendarStandInContent(phone.keyValueStore)
export const notificationsOf = ({ phone }: Pick<TestApp, 'phone'>) => notificationsStandInContent(phone.keyValueStore)

/** What the system says from now on, as after a visit to its settings. */
export function setSystemPermission(app: Pick<TestApp, 'phone'>, permission: 'authorized' | 'denied'): void {
  calendarOf(app).write({ permission })
  notificationsOf(app).write({ permission })
}

/** 10 March 2026 on a phone that may remind. Her last period began on 1 March; the next is due on the 29th. */
export async function startRemindedPhone(os: OperatingSystem, history: History = {}, phone = new TestPhone({ os })) {
  setSystemPermission({ phone }, 'authorized')
  const settings = { notifyPermission: { hasPermission: true }, language: 'en' as const, ...history.settings }
  const app = await startTestApp({
    phone,
    now: '2026-03-10T10:00',
    history: { periods: ['2026-03-01'], ...history, settings },
  })
  const [me = '', other = ''] = app.MemberService.getMembers().map(({ recordKey }) => recordKey)
  return { app, notify: app.NotifyService, me, other }
}

function describeAlarm(time: number, text: string): string {
  return `${DateTimeUtil.getDateTimeStr(time).slice(0, -':00'.length)} ${text}`
}

/** Every alarm that the phone holds, repetitions written out, in time order. */
export function alarmsOf(app: TestApp): string[] {
  const alarms = notificationsOf(app)
    .read()
    .scheduled.map(({ fireDate, alertBody }) => describeAlarm(fireDate, alertBody))
  for (const { startDate, recurrenceRule, title } of calendarOf(app).read().events) {
    const last = Date.parse(recurrenceRule?.endDate ?? startDate)
    const interval = recurrenceRule?.interval ?? 1
    for (let time = Date.parse(startDate); time <= last; time = DateTimeUtil.addDays(time, interval)) {
      alarms.push(describeAlarm(time, title))
    }
  }
  return alarms.sort()
}
