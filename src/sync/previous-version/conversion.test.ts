import { describe, expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { getDefaultHomeTabFilter } from '@/domain/home/homeTabs'
import type { DayEventRecord } from '@/domain/records'
import { getDefaultTheme } from '@/domain/theme/ThemeConfig'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

import { convertEvents, convertPeriods } from './oldRecords'
import { convertSettings, udpateMemberSetting } from './oldSettings'
import { noon, oldData } from './testing/oldData'

const { Abdomen, BodySymptom, ExcrementState, Weight, Sleep, Temper, Height } = EventType
const heir = { userId: 7, memberKey: 'me' }

test('rows of one creation time get keys of their own, the same in any order and with or without the deleted', () => {
  const keys = (rows: typeof oldData.periods) =>
    convertPeriods(rows, heir).map(({ recordKey, beginDate, status }) => [recordKey, beginDate, status])
  const live = [
    ['1000@7', '2020-01-03', 1],
    ['1001@7', '2020-02-03', 1],
  ]
  expect(keys(oldData.periods)).toEqual([...live, ['1002@7', '2019-12-03', 0]])
  expect(keys(oldData.periods.slice(0, 2).reverse())).toEqual(live)
})

test('a period without an end runs until today, but neither for years nor beyond the next one', () => {
  const today = DateTimeUtil.getFormatDate()
  const daysAgo = (days: number) => DateTimeUtil.addDaysStr(today, -days)
  const begins = ['2020-01-03', daysAgo(30), daysAgo(2)]
  const spans = convertPeriods(
    begins.map((date) => ({ beginTime: noon(date), endTime: 0 })),
    heir,
  ).map(({ beginDate, endDate }) => [beginDate, endDate])
  expect(spans).toEqual([
    ['2020-01-03', '2020-01-07'],
    [daysAgo(30), daysAgo(26)],
    [daysAgo(2), today],
  ])
})

test.each([
  { begun: 9, ended: 0 },
  { begun: 10, ended: 6 },
])('her last one, begun $begun days ago, ends $ended days ago: it has at most twice the usual days', (days) => {
  const daysAgo = (count: number) => DateTimeUtil.addDaysStr(DateTimeUtil.getFormatDate(), -count)
  const [period] = convertPeriods([{ beginTime: noon(daysAgo(days.begun)), endTime: 0 }], heir)
  expect(period?.endDate).toBe(daysAgo(days.ended))
})

test('a period without a start is left out, and the others keep their keys', () => {
  const [first, ...others] = oldData.periods
  const converted = convertPeriods([{ ...first, beginTime: 0 }, ...others], heir)
  expect(converted.map(({ recordKey, beginDate }) => [recordKey, beginDate])).toEqual([
    ['1001@7', '2020-01-03'],
    ['1002@7', '2019-12-03'],
  ])
})

describe('body symptoms that have types of their own now', () => {
  const event = (eventType: number, createdTime: number, ...codes: number[]) => ({
    eventTime: noon('2020-01-04'),
    eventType,
    createdTime,
    detail: { values: codes.map((value) => ({ time: createdTime + value, value })) },
  })
  const summarise = (records: DayEventRecord[]) =>
    Object.fromEntries(
      records.map(({ recordKey, eventType, detail }) => [
        recordKey,
        [eventType, detail.values?.map(({ value }) => value)],
      ]),
    )

  test.each([
    {
      name: 'move out',
      rows: [event(BodySymptom, 100, 0, 1, 3)],
      gives: { '100@7': [BodySymptom, [1]], '101@7': [Abdomen, [9]], '102@7': [ExcrementState, [1]] },
    },
    {
      name: "join the day's record, once",
      rows: [event(BodySymptom, 100, 0, 0), event(Abdomen, 50, 2)],
      gives: { '50@7': [Abdomen, [2, 9]], '100@7': [BodySymptom, []] },
    },
    { name: 'give nothing without a value', rows: [event(BodySymptom, 100)], gives: {} },
  ])('$name', ({ rows, gives }) => expect(summarise(convertEvents(rows, heir, []))).toEqual(gives))

  test('join a record that the phone has, as its latest version, and not again at a second run', () => {
    const updateTime = Date.now() + 1000
    const stored = convertEvents([event(Abdomen, 50, 2)], heir, []).map((record) => ({ ...record, id: 1, updateTime }))
    const first = convertEvents([event(BodySymptom, 100, 0)], heir, stored)
    expect(first.find(({ id }) => id)?.updateTime).toBeGreaterThan(updateTime)
    expect(summarise(first)).toEqual({ '50@7': [Abdomen, [2, 9]], '100@7': [BodySymptom, []] })
    expect(summarise(convertEvents([event(BodySymptom, 100, 0)], heir, first))).toEqual({ '100@7': [BodySymptom, []] })
  })
})

test.each([
  [
    {
      themeKey: 'round-rect',
      unknown: 1,
      notify_settings: { predict: { on: false } },
      homeTabFilter: { weight: true },
    },
    {},
  ],
  [
    { themeKey: 'circle', homeIconKey: 'cat' },
    { theme: { shape: 'circle' }, oldHomeIconKey: 'cat' },
  ],
  [{ notify_settings: { predict: { on: true } } }, { notifySetting: { predict: { notifyTime: '9:00' }, version: 2 } }],
  [
    { notify_settings: { predict: { on: true, notifyTime: noon('2020-01-01') } } },
    { notifySetting: { predict: { notifyTime: '12:00' } } },
  ],
  [
    { homeTabFilter: { calendar: false, circle: false } },
    { homeTabFilter: { calendar: { on: false, sel: false }, weight: { on: true, sel: true }, temp: { on: true } } },
  ],
])('the old settings %j become %j', (old, settings) => {
  const converted = convertSettings(old, { homeTabFilter: getDefaultHomeTabFilter(), theme: getDefaultTheme() })
  expect(converted).toMatchObject(settings)
  expect(Object.keys(converted).sort()).toEqual(Object.keys(settings).sort())
})

test('her member takes the old answers and the order of the types, but keeps an order that she has', () => {
  const old = {
    init_settings: {
      periodDaysSet: false,
      periodDays: 40,
      durationDaysSet: true,
      durationDays: 7,
      userTypeSet: true,
      userType: 1,
    },
    hide_ovulatory_period: true,
    sorted_event_types: [
      { eventType: Weight, on: true, sort: 2 },
      { eventType: Height, on: false, sort: 3 },
      { eventType: Temper, on: true, sort: 1 },
    ],
  }
  const setting = udpateMemberSetting(old, { periodDays: 28 })
  expect(setting).toEqual({
    periodDays: 28,
    durationDays: 7,
    isMinor: true,
    ovulationType: 'none',
    sortedEvents: [Temper, Weight, Sleep],
    closedEvents: [Height],
  })
  const ordered = { ...setting, sortedEvents: [Sleep] }
  expect(udpateMemberSetting(old, ordered)).toBe(ordered)
})
