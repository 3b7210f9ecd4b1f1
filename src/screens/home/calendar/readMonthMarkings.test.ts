/*
 * Tests the month's markings from recorded history to what a day shows. Each case starts a test
 * app with its own history, reads the markings of March 2026 and resolves single days with
 * resolveDayPresentation, so reading and drawing are checked together. The clock is fixed at 15
 * March, which keeps the predictions the same on every run.
 */
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { History } from '@/shell/testing/History'
import { startTestApp } from '@/shell/testing/startTestApp'

import { resolveDayPresentation } from '../day/DayPresentation'
import { readMonthMarkings } from './readMonthMarkings'

/** How the days of March 2026 are drawn on the 15th. */
async function drawMarch(history: History) {
  // The history must be in place before the markings are read, since they are read once and the
  // returned function only looks days up in them.
  const app = await startTestApp({ now: '2026-03-15T10:00', history })
  const markings = readMonthMarkings(app, DateTimeUtil.parseDateStr('2026-03-01'))
  // Day 1 is 1 March, and lower numbers run back into February: -5 stands for 23 February.
  return (day: number) => resolveDayPresentation(markings[DateTimeUtil.addDaysStr('2026-03-01', day - 1)])
}

// oxfmt-ignore
test.each<[name: string, history: History, numbers: Record<number, number>]>([
  ['run on from the month before, and start again at a predicted period',
    { periods: ['2026-02-26'], setting: { calendarMarker: 'durationDay' } }, { 1: 4, 25: 28, 26: 1, 31: 6 }],
  ['count from the day after a period',
    { periods: ['2026-03-01'], setting: { calendarMarker: 'postDay' } }, { 1: 0, 5: 0, 6: 1, 28: 23, 29: 0 }],
  ['begin with her first period',
    { periods: ['2026-03-10'], setting: { calendarMarker: 'durationDay' } }, { 9: 0, 10: 1 }],
  ['end with the longest cycle',
    { periods: ['2026-02-01', '2026-03-14'], setting: { calendarMarker: 'durationDay', maxPeriodDays: 30 } }, { 2: 30, 3: 0, 14: 1 }],
  ['reach a leading day from a period beyond the marks of the month',
    { periods: [['2026-01-26', '2026-01-27'], '2026-03-14'], setting: { calendarMarker: 'durationDay', maxPeriodDays: 30 } }, { [-5]: 29, [-4]: 30, [-3]: 0 }],
  ['are absent without a period', { setting: { calendarMarker: 'postDay' } }, { 1: 0, 15: 0 }],
])('day numbers %s', async (_name, history, numbers) => {
  const draw = await drawMarch(history)
  // Object keys are strings, so each is turned into a number for the lookup and then serves as a
  // key again. In the first case the period starts on 26 February, so 1 March is day 4 and 25
  // March day 28; the period predicted for the 26th starts again at 1.
  const drawn = Object.keys(numbers).map((day) => [day, draw(Number(day)).marker.dayText])
  expect(Object.fromEntries(drawn)).toEqual(numbers)
})

/**
 * Shared by the tests of the three modes. The weight on the 2nd gives a logged event that falls
 * within the period. All the markers are switched on, so where a mode shows none, it is the mode
 * that removes them.
 */
const cycle = {
  periods: ['2026-03-01'],
  events: [{ day: '2026-03-02', event: EventType.Weight, value: 55 }],
  setting: { calendarMarker: 'durationDay', fertilityMarker: 'fertileProb', periodMarker: 'periodProb' },
} satisfies History

// One period from 1 March puts the next on the 29th, 28 days later, and ovulation on the 15th, 14
// days before that.
test('period mode shows the period, the fertile days with their chance, and the prediction', async () => {
  const draw = await drawMarch(cycle)
  expect([2, 7, 15, 29].map((day) => draw(day).compact.semanticKey)).toEqual([
    'period',
    'normal',
    'ovulation',
    'predictPeriod',
  ])
  expect(draw(15)).toMatchObject({
    ovulation: { predict: true },
    marker: { probabilityText: expect.stringMatching(/^\d+%$/) },
  })
  // No chance is given here although periodMarker asks for one. The next test, with another
  // prediction method and a longer history, does get it.
  expect(draw(29).marker.probabilityText).toBeNull()
})

test('the forecast puts the chance of a start around the predicted day', async () => {
  // Four starts exactly 28 days apart, so the next is again due on 29 March.
  const periods = ['2025-12-07', '2026-01-04', '2026-02-01', '2026-03-01']
  const draw = await drawMarch({ periods, setting: { predictionMethod: 'ai', periodMarker: 'periodProb' } })
  expect(draw(29).marker.probabilityText).toMatch(/^\d+%$/)
})

test('health mode shows only that something is logged', async () => {
  const draw = await drawMarch({
    ...cycle,
    mode: 'health',
    phases: [{ type: 'noPeriod', start: '2026-03-07', end: '2026-03-09' }],
  })
  // Every day is checked, so that neither the period, the prediction nor the noPeriod phase from
  // the 7th to the 9th leaves a mark. Only the 2nd has its indicator, from the weight.
  for (let day = 1; day <= 31; day++) {
    expect(draw(day)).toMatchObject({
      frame: { kind: 'none' },
      eventIndicator: { visible: day === 2 },
      ovulation: { predict: false },
      marker: { dayText: null, probabilityText: null },
    })
  }
})

test('pregnancy mode keeps the recorded period, and counts the pregnancy in place of any prediction', async () => {
  // The later setting replaces that of the cycle as a whole, so the cycle's settings are spread in
  // again. Without them the fertility and period markers would not be asked for, and their absence
  // would prove little.
  const draw = await drawMarch({
    ...cycle,
    mode: 'pregnancy',
    phases: [{ type: 'pregnancy', start: '2026-03-08' }],
    setting: { ...cycle.setting, calendarMarker: 'pregnancyDay' },
  })
  // The 2nd lies before the pregnancy, so it keeps its period frame but gets no number.
  expect(draw(2)).toMatchObject({ frame: { iconKey: '@rect' }, marker: { dayText: null } })
  expect(draw(8)).toMatchObject({ primary: { iconKey: '@pregnant-start' }, pregnancyWeek: { text: '0' } })
  // The pregnancy starts on the 8th as day 1 in week 0; seven days later it is day 8, with one
  // full week behind it.
  expect(draw(15)).toMatchObject({
    frame: { iconKey: '@rect-edge', theme: 'cyan' },
    ovulation: { predict: false },
    pregnancyWeek: { text: '1' },
    marker: { dayText: '8', probabilityText: null },
  })
})
