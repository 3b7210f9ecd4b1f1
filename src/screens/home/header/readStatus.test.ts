/*
 * Runs `readStatus` against a test app with a fixed clock and a given history, and compares both
 * the label and the tone. The cases cover each record mode, early and late periods, and tabs that
 * show their own name.
 */
import { expect, test } from 'vitest'

import type { HomeTabKey } from '@/domain/home/homeTabs'
import type { History } from '@/shell/testing/History'
import { startTestApp } from '@/shell/testing/startTestApp'

import { readStatus } from './readStatus'

// Histories count in days from today, with 0 as today. A pregnancy begun at -87 is 12 * 7 + 3 days
// old, hence "12w + 3d"; a phase begun at -8 reads "Day 9", because its first day is day 1.
test.each<[label: string, tone: string, history: History, tab?: HomeTabKey]>([
  ['Period Record', 'green', {}],
  ['In 20 Days', 'green', { periods: [-8] }, 'circle'],
  ['Starts Today', 'green', { periods: [-28, 0] }],
  ['2 Days Early', 'pink', { periods: [-26, 0] }],
  ['Day 2', 'green', { periods: [-27, -1] }],
  ['3 Days Late', 'pink', { periods: [-31] }],
  ['Temperature', 'green', { periods: [-31] }, 'temp'],
  ['Health Record', 'green', { mode: 'health', periods: [-31] }, 'weight'],
  ['12w + 3d', 'pink', { mode: 'pregnancy', phases: [{ type: 'pregnancy', start: -87 }] }, 'weight'],
  ['Pregnancy', 'pink', { mode: 'pregnancy' }],
  ['No Period: Day 999+', 'blue', { mode: 'noPeriod', phases: [{ type: 'noPeriod', start: -1500 }] }],
  ['No Period: Day 9', 'blue', { mode: 'noPeriod', phases: [{ type: 'noPeriod', start: -8, end: 0 }] }],
  ['No Period', 'blue', { mode: 'noPeriod' }],
])('the status reads "%s" in %s', async (label, tone, history, tab = 'calendar') => {
  const app = await startTestApp({ now: '2026-03-15T10:00', history: { ...history, settings: { language: 'en' } } })
  expect(readStatus(app, tab)).toEqual({ label, tone })
})
