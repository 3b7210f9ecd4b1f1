import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import type { History } from '@/shell/testing/History'
import { t, type TextKey } from '@/texts/AppI18n'

import { date, day, startCycle } from '../testing/startCycle'

const born = (end: number) => ({ type: 'pregnancy', start: -300, end }) as const

test.each<History & { key?: TextKey; values?: Record<string, number>; preDays: number }>([
  { periods: [], preDays: 0 },
  { periods: [-26, 0], key: 'home.periodStatusEarly', values: { count: 2 }, preDays: 2 },
  { periods: [-31, 0], key: 'home.periodStatusLate', values: { count: 3 }, preDays: -3 },
  { periods: [-28, 0], key: 'home.periodStatusToday', preDays: 0 },
  { periods: [0], key: 'home.periodStatusToday', preDays: 28 },
  { periods: [-28], key: 'home.periodStatusToday', preDays: 0 },
  { periods: [-2], key: 'home.periodStatusDayNumber', values: { day: 3 }, preDays: 26 },
  { periods: [-4], key: 'home.periodStatusEndToday', preDays: 24 },
  { periods: [-10], key: 'home.periodStatusDaysRemaining', values: { count: 18 }, preDays: 18 },
  { periods: [-30], key: 'home.periodStatusAlreadyLate', values: { count: 2 }, preDays: -2 },
  { periods: [-29], setting: { predictionMethod: 'ai' }, key: 'home.periodStatusToday', preDays: 0 },
  // Both pregnancies began when a period was overdue.
  { periods: [-340], phases: [born(-10)], key: 'home.periodStatusDaysRemaining', values: { count: 18 }, preDays: 18 },
  { periods: [-340, 0], phases: [born(-1)], key: 'home.periodStatusToday', preDays: 0 },
  { periods: [-340, 0], phases: [born(-30)], key: 'home.periodStatusLate', values: { count: 2 }, preDays: -2 },
])('after periods on $periods the status is $key', async ({ key, values, preDays, ...history }) => {
  const { cycle } = await startCycle(history)
  const isStart = history.periods?.includes(0)
  expect(cycle.getTodayStatusInfo(Date.now())).toEqual({ msg: key ? t(key, values) : '', preDays, isStart })
})

const eventDays = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ day: -index, event: EventType.Weight, value: 55 }))

test('each count of periods asks for a backup once, but not the one she entered today', async () => {
  const { cycle } = await startCycle()
  await cycle.startPeriod(day(-30))
  expect(cycle.needAlertBackup().needAlert).toBe(false)
  await cycle.startPeriod(day(0))
  const alert = cycle.needAlertBackup()
  expect(alert).toMatchObject({ needAlert: true, alertMsg: t('home.recordPeriodCount', { count: 2 }) })
  await cycle.saveSetting('backupAlertTimes', alert.alertTimes)
  expect(cycle.needAlertBackup().needAlert).toBe(false)
})

test.each<History & { name: string; needAlert: boolean }>([
  { name: 'two days with events', events: eventDays(2), needAlert: true },
  { name: 'seven', events: eventDays(7), needAlert: false },
  { name: 'eight, of another member', members: [{ name: 'Mia', events: eventDays(8) }], needAlert: true },
  {
    name: 'with sync on',
    events: eventDays(2),
    account: { sync: true },
    needAlert: false,
  },
  {
    name: 'after three alerts today',
    events: eventDays(2),
    settings: { backupAlertTimes: { 'daily-cons-date': date(0), 'daily-cons-count': 3 } },
    needAlert: false,
  },
  {
    name: 'after three yesterday',
    events: eventDays(2),
    settings: { backupAlertTimes: { 'daily-cons-date': date(-1), 'daily-cons-count': 3 } },
    needAlert: true,
  },
])('a backup alert for $name: $needAlert', async ({ needAlert, ...history }) => {
  expect((await startCycle(history)).cycle.needAlertBackup().needAlert).toBe(needAlert)
})

test('only the last ten milestones are remembered', async () => {
  const { cycle } = await startCycle({
    periods: Array.from({ length: 21 }, (_, index) => -30 * index),
    events: eventDays(68),
    settings: { backupAlertTimes: { periodCount11: 1, periodCount12: 1, eventDay8: 1, eventDay14: 1 } },
  })
  const milestones = Object.keys(cycle.needAlertBackup().alertTimes).filter((key) => !key.startsWith('daily'))
  expect(milestones).toEqual(['periodCount12', 'eventDay14', 'periodCount21'])
})
