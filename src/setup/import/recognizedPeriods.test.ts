import { expect, test } from 'vitest'

import { dayOfDate } from '@/engine/cycle/days'

import { type DateRange, normalizeDate, normalizeRecognizedPeriods } from './recognizedPeriods'

const normalize = (reply: unknown, existing: DateRange[] = []) =>
  normalizeRecognizedPeriods(reply, existing, { today: dayOfDate('2026-03-15'), maxDays: 14 })

test.for<[unknown, string | null]>([
  [' 2026-3-1\n', '2026-03-01'],
  ['2026/03.01', '2026-03-01'],
  ['2024年2月29日', '2024-02-29'],
  [new Date(2026, 2, 1, 0, 30).getTime(), '2026-03-01'],
  [new Date(1900, 0, 1, 12).getTime(), '1900-01-01'],
  ['1899-12-31', null],
  ['2026-02-29', null],
  ['2026-13-01', null],
  ['2026-03-00', null],
  ['2026-03-01T10:00', null],
  ['1772323200000', null],
  [8e15, null],
  [1e300, null],
  [NaN, null],
  [['2026-03-01'], null],
])('the date of %o is %s', ([value, date]) => {
  expect(normalizeDate(value)).toBe(date)
})

test.for<[string, unknown, string | undefined]>([
  ['two dates', { begin_date: '2026-02-27', stopDate: '2026-03-02', days: 9 }, '2026-02-27 2026-03-02 4'],
  ['a count', { start: '2026-01-01', durationDays: 0, periodDays: '5' }, '2026-01-01 2026-01-05 5'],
  ['a broken count', { start: '2026-01-01', days: 2.9 }, '2026-01-01 2026-01-02 2'],
  ['a huge count', { start: '2026-01-01', duration: 1e300 }, '2026-01-01 2026-01-14 14'],
  ['a long range', { start: '2026-01-01', end: '2026-02-01' }, '2026-01-01 2026-01-14 14'],
  ['an end to come', { start: '2026-03-15', end: '2026-03-19' }, '2026-03-15 2026-03-15 1'],
  ['a bad first name', { beginDate: '2026-02-30', startDate: '2026-02-03', days: 1 }, '2026-02-03 2026-02-03 1'],
  ['a begin to come', { start: '2026-03-16', days: 5 }, undefined],
  ['a reversed range', { start: '2026-01-05', end: '2026-01-04', days: 5 }, undefined],
  ['no begin', { end: '2026-01-04', days: 5 }, undefined],
  ['less than a day', { start: '2026-01-01', days: 0.5 }, undefined],
  ['a count that is no number', { start: '2026-01-01', days: 'five', duration: 5 }, undefined],
  ['a count that cannot be converted', { start: '2026-01-01', days: { valueOf: 1, toString: 1 } }, undefined],
  ['nothing', null, undefined],
  ['a bare text', '2026-01-01', undefined],
])('an item with %s', ([, item, expected]) => {
  const [found] = normalize([item]).map(({ beginDate, endDate, days }) => `${beginDate} ${endDate} ${days}`)
  expect(found).toBe(expected)
})

test('the items are the first list that the reply has, and nothing but a list', () => {
  const items = [{ start: '2026-01-01', days: 1 }]
  const replies = [{ periods: 0, records: items }, { data: { periods: items } }, { periods: [], records: items }, null]
  expect(replies.map((reply) => normalize(reply).length)).toEqual([1, 1, 0, 0])
  expect(() => normalize({ periods: 'many', records: items })).toThrow('get response error')
})

test('duplicates are marked in the order of the server, and the list is newest first', () => {
  const starts = ['2026-01-01', null, '2026-01-05', '2026-01-01', '2026-02-01', '2026-01-10']
  const items = starts.map((start) => ({ start, days: 5 }))
  expect(normalize(items, [{ beginDate: '2026-02-05', endDate: '2026-02-09' }])).toMatchObject([
    { id: '2026-02-01-2026-02-05-4', duplicate: true },
    { id: '2026-01-10-2026-01-14-5', duplicate: false },
    { id: '2026-01-05-2026-01-09-2', duplicate: true },
    { id: '2026-01-01-2026-01-05-0', duplicate: false },
    { id: '2026-01-01-2026-01-05-3', duplicate: true },
  ])
})
