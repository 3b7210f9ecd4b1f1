import { expect, test } from 'vitest'

import type { KnownLang } from '@/framework/constants'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { getFixedT } from '@/texts/AppI18n'

import { describeReminder } from '../list/describeReminder'
import type { Reminder, Wording } from './Reminder'
import { getDefaultNotifyName, renderReminderContent, type RenderOptions } from './wording'

function render(change: Partial<Wording>, options: RenderOptions = {}, language: KnownLang = 'en') {
  const reminder: Wording = { eventType: 'menstruation', offsetType: 'before', offsetDays: 1, ...change }
  return renderReminderContent(reminder, { translate: getFixedT(language), language, ...options })
}

test.each<[Partial<Wording>, string]>([
  [{}, 'Your period is expected to start tomorrow. Consider preparing period products.'],
  [{ offsetDays: 3 }, 'Your period is expected to start in 3 days. Consider preparing period products.'],
  [
    { eventType: 'luteal', offsetType: 'lastNth' },
    'It is the last day of your luteal phase. Notice any physical or mood changes.',
  ],
  [{ offsetType: 'on' }, 'Your reminder is due. Take a moment to review it.'],
  [{ eventType: 'none', offsetType: 'date', reminderDate: '2026-05-01' }, 'Your reminder for 2026-05-01 is due today.'],
  [{ template: { en: 'In #C#' } }, 'In 1'],
  [{ template: { zh: '明天' } }, 'Your period is expected to start tomorrow. Consider preparing period products.'],
  [{ content: '#a# | #B# | #c# | #D#', offsetDays: 2 }, 'Period 2 day(s) before | Period | 2 | #D#'],
  [{ content: '#B##C#', eventType: 'dueDate', offsetType: 'on', offsetDays: 0 }, 'Due Date0'],
  [{ content: '#A# in #C#', name: '#C# $& $1' }, '#C# $& $1 in 1'],
])('%o reads "%s"', (change, text) => {
  expect(render(change)).toBe(text)
})

test.each([
  [
    getDefaultNotifyName({ eventType: 'menstruation', offsetType: 'before', offsetDays: 1 }, getFixedT('en')),
    '「经期」前1天',
  ],
  [getFixedT('zh-TW')('notify.periodComing'), getFixedT('zh')('notify.periodComing')],
  ['Period', 'Period'],
])('a reminder stored as "%s" is called "%s" in Chinese, in the list and in its text', (name, called) => {
  expect(render({ name, content: '#A#' }, {}, 'zh')).toBe(called)
  const reminder: Reminder = {
    key: 'a',
    on: true,
    name,
    eventType: 'menstruation',
    offsetType: 'before',
    offsetDays: 1,
  }
  expect(describeReminder(reminder, getFixedT('zh')).title).toBe(called)
})

test('each language has its own texts', () => {
  expect(render({ offsetDays: 2 }, {}, 'zh')).toBe('距离经期开始还有2天，可以提前备好卫生用品。')
  expect(render({ offsetDays: 2 }, {}, 'zh-TW')).toBe('距離經期開始還有2天，可以提前備好衛生用品。')
})

test('a reminder that comes every few days counts the days of its range', () => {
  const every: Partial<Wording> = { offsetType: 'every', offsetDays: 2, content: 'Day #C#' }
  const rangeStart = DateTimeUtil.parseDateStr('2026-02-27')
  expect(render(every, { rangeStart, occurrenceDate: DateTimeUtil.parseDateStr('2026-03-01') })).toBe('Day 3')
  expect(render(every)).toBe('Day 1')
})
