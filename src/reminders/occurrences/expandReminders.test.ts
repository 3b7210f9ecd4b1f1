import { describe, expect, onTestFinished, test, vi } from 'vitest'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

import type { NotifyEventType, NotifyOffsetType } from '../catalogue/NotifyCatalog'
import type { Reminder } from '../catalogue/Reminder'
import { type CycleFacts, mergePeriods } from './anchors'
import { expandReminders, type Expansion } from './expandReminders'

const day = DateTimeUtil.parseDateStr
const period = (beginDate: string) => ({ beginDate, endDate: DateTimeUtil.addDaysStr(beginDate, 4) })

function cycles(recorded: string | undefined, ...beginDates: string[]): CycleFacts {
  const predicted = beginDates.map(period)
  return {
    periods: mergePeriods(recorded ? [period(recorded)] : [], predicted),
    predicted,
    ovulationDays: [],
    cycleDays: 28,
    longestCycleDays: 56,
    durationDays: 5,
    pregnancyStart: null,
    dueDate: null,
  }
}

function rule(eventType: NotifyEventType, offsetType: NotifyOffsetType, offsetDays: number): Reminder {
  return { key: 'r', on: true, eventType, offsetType, offsetDays, content: 'Day #C#' }
}

function expand(reminder: Reminder, facts: CycleFacts, change: Partial<Expansion> = {}) {
  return expandReminders([reminder], {
    memberKey: 'm',
    memberName: '',
    showMemberName: false,
    recordMode: facts.pregnancyStart ? 'pregnancy' : 'period',
    facts,
    now: DateTimeUtil.parseDateTimeStr('2026-03-03 10:00'),
    fold: false,
    ...change,
  })
}

const dates = (reminder: Reminder, facts: CycleFacts) =>
  expand(reminder, facts).map(({ fireDate }) => DateTimeUtil.getFormatDate(fireDate, false))

describe('on the third day of a period, with the next one predicted for 29 March', () => {
  const facts = cycles('2026-03-01', '2026-03-29')

  test.each([
    ['menstruation', 'before', 2, ['03-27']],
    ['menstruation', 'after', 1, ['03-06', '04-03']],
    ['menstruation', 'nth', 5, ['03-05', '04-02']],
    ['menstruation', 'nth', 6, []],
    ['menstruation', 'lastNth', 2, ['03-04', '04-01']],
    ['menstruation', 'lastNth', 6, []],
    ['menstruation', 'every', 2, ['03-05', '03-29', '03-31', '04-02']],
    ['ovulation', 'every', 9, ['03-10', '03-19']],
    ['fertile', 'every', 5, ['03-10', '03-15']],
    ['follicular', 'every', 8, ['03-06', '03-14']],
    ['luteal', 'every', 13, ['03-15', '03-28']],
    ['predictOvulation', 'on', 0, ['03-15']],
    ['predictOvulation', 'after', 3, ['03-18']],
    ['predictOvulation', 'every', 1, []],
    ['earlyPregnancy', 'before', 1, []],
  ] as const)('%s %s %i comes on %j', (eventType, offsetType, days, expected) => {
    expect(dates(rule(eventType, offsetType, days), facts)).toEqual(expected)
  })

  test('a recorded ovulation moves the phases, but not the predicted ovulation day', () => {
    const ovulationDays = [
      { time: day('2026-03-04'), isRecord: true },
      { time: day('2026-03-15'), isPredict: true },
      { time: day('2026-03-17'), isRecord: true },
    ]
    expect(dates(rule('luteal', 'nth', 1), { ...facts, ovulationDays })).toEqual(['03-17'])
    expect(dates(rule('predictOvulation', 'on', 0), { ...facts, ovulationDays })).toEqual(['03-15'])
  })

  test('a date of her own stays even when it is past; a rule that is off gives nothing', () => {
    const dated = { ...rule('none', 'date', 0), reminderDate: '2026-01-02' }
    expect(dates(dated, facts)).toEqual(['01-02'])
    expect(dates({ ...dated, on: false }, facts)).toEqual([])
  })
})

test('in a short cycle the phases are cut to the days between the periods', () => {
  const facts = cycles('2026-03-01', '2026-03-19')
  expect(dates(rule('ovulation', 'every', 1), facts)).toEqual(['03-06', '03-07', '03-08', '03-09'])
  expect(dates(rule('follicular', 'before', 1), facts)).toEqual([])
})

test.each([
  { last: 'no period', recorded: undefined },
  { last: 'one before a pregnancy', recorded: '2025-04-01' },
])('after $last the first cycle is taken to have the usual length', ({ recorded }) => {
  expect(dates(rule('follicular', 'nth', 1), cycles(recorded, '2026-03-29'))).toEqual(['03-06'])
})

test('a predicted ovulation day counts from tomorrow to 200 days ahead', () => {
  const facts = cycles(undefined, '2026-03-17', '2026-03-18', '2026-10-03', '2026-10-04')
  expect(dates(rule('predictOvulation', 'before', 3), facts)).toEqual(['03-01', '09-16'])
})

test.each([
  ['earlyPregnancy', 'lastNth', 1, null, '04-01'],
  ['midPregnancy', 'nth', 1, null, '04-02'],
  ['midPregnancy', 'after', 1, null, '07-16'],
  ['latePregnancy', 'before', 1, null, '07-15'],
  ['latePregnancy', 'after', 2, '2026-10-01', '10-03'],
  ['dueDate', 'on', 0, null, '10-08'],
] as const)('pregnant since 1 January: %s %s %i, due %s, comes on %s', (eventType, offsetType, days, due, date) => {
  const facts = { ...cycles(undefined), pregnancyStart: day('2026-01-01'), dueDate: due && day(due) }
  expect(dates(rule(eventType, offsetType, days), facts)).toEqual([date])
})

describe('folding', () => {
  const folded = (reminder: Reminder, facts: CycleFacts) =>
    expand(reminder, facts, { fold: true }).map(({ alertBody, fireDate, interval, finishTime }) => {
      const first = `${alertBody}: ${DateTimeUtil.getDateTimeStr(fireDate)}`
      return finishTime ? `${first}, every ${interval} until ${DateTimeUtil.getDateTimeStr(finishTime)}` : first
    })

  test('a run lasts as long as its spacing does', () => {
    const facts = cycles(undefined, '2026-04-01', '2026-04-29', '2026-05-28')
    expect(folded(rule('menstruation', 'nth', 1), facts)).toEqual([
      'Day 1: 2026-04-01 09:00:00, every 28 until 2026-04-29 09:00:00',
      'Day 1: 2026-05-28 09:00:00',
    ])
  })

  test('equal texts fold across cycles and across a change of the clocks, each time of day by itself', () => {
    vi.stubEnv('TZ', 'Europe/Berlin')
    onTestFinished(() => void vi.unstubAllEnvs())
    const facts = cycles(undefined, '2026-03-10', '2026-04-07', '2026-05-05')
    expect(folded({ ...rule('menstruation', 'every', 4), times: ['21:30', '', '7:05'] }, facts)).toEqual([
      'Day 1: 2026-03-10 21:30:00, every 28 until 2026-05-05 21:30:00',
      'Day 5: 2026-03-14 21:30:00, every 28 until 2026-05-09 21:30:00',
      'Day 1: 2026-03-10 07:05:00, every 28 until 2026-05-05 07:05:00',
      'Day 5: 2026-03-14 07:05:00, every 28 until 2026-05-09 07:05:00',
    ])
  })
})
