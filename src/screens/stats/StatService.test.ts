/*
 * Checks the figures of the Stats tab through a started app whose clock stands at 10:00 on 15
 * March 2026, so expected averages, due dates and open cycles all count from that day. Small
 * helpers turn local dates and values into logged entries, and a filter into stored settings. Most
 * cases start an app of their own and look at the records, average or cycle rows that come back.
 * Those that change the filter afterwards, or read the year calendar, keep hold of the service
 * itself.
 */
import { describe, expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { transEventValue, transOriginEventValue } from '@/domain/events/eventUnits'
import { DftStatFilter, type StatFilter } from '@/domain/StatFilter'
import type { EventEntry, History } from '@/shell/testing/History'
import { startTestApp } from '@/shell/testing/startTestApp'

import { getPressureAverages, getSleepClockAverages } from './measurements/measurementAverages'

const { Weight, Sleep, DrinkWater, Ovulation, Flow, Sex } = EventType

/**
 * A bare date is given a midnight time, because `Date` reads a date alone as UTC but a date with a
 * time as local.
 */
const at = (local: string) => new Date(local.includes('T') ? local : `${local}T00:00`).getTime()
/**
 * Makes one entry for each value, so several values mean several entries on the same day.
 */
const on = (day: string, event: EventType, ...values: (number | string)[]): EventEntry[] =>
  values.map((value) => ({ day, event, value }))

/**
 * The filter is laid over the defaults and replaces any `statFilter` in the history. The history's
 * own `setting` wins over the cycle of 28 days, which the expected dates below rely on.
 */
function start(filter: Partial<StatFilter>, history: History = {}) {
  const settings = { ...history.settings, statFilter: { ...DftStatFilter, ...filter } }
  const setting = { periodDays: 28, predictionMethod: 'configured' as const, ...history.setting }
  return startTestApp({ now: '2026-03-15T10:00', history: { ...history, settings, setting } })
}

async function getStats(filter: Partial<StatFilter>, history: History) {
  return (await start(filter, history)).StatService.getEventsStat()
}

describe('what is under view', () => {
  const allTypes = Object.values(EventType)
  // Closes every type but the given ones, which leaves the service only those to fall back on.
  const allBut = (...open: EventType[]) => allTypes.filter((type) => !open.includes(type))

  // Each row gives a name, the chosen item, the history and the item shown instead. The minor has
  // intimacy open as well as flow, so only the age can rule it out.
  test.each<[string, StatFilter['eventType'], History, StatFilter['eventType']]>([
    ['the cycle', 'period', {}, 'period'],
    ['without periods, the first item', 'period', { mode: 'health', setting: { closedEvents: allBut(Sleep) } }, Sleep],
    ['without any item, the weight', 'period', { mode: 'health', setting: { closedEvents: allTypes } }, Weight],
    ['for a minor, never intimacy', Sex, { setting: { isMinor: true, closedEvents: allBut(Sex, Flow) } }, Flow],
  ])('%s', async (_name, eventType, history, shown) => {
    expect((await start({ eventType }, history)).StatService.getEventType()).toBe(shown)
  })

  test('the year calendar gives way for a member without periods', async () => {
    const { StatService } = await start({ topType: 'calendar' }, { mode: 'health' })
    expect(StatService.getEffectiveTopType()).toBe('events')
  })

  test('the water chart returns to the current month at every start', async () => {
    const app = await start({ eventType: DrinkWater })
    // The month is moved to January first, to show that it can be changed while the app runs. Only
    // the restart brings back March, the month of the clock.
    await app.StatService.updateSetting('statFilter', (filter) => ({ ...filter, monthTime: at('2026-01-10') }))
    expect(app.StatService.getEventsStat().records[0]?.dateTime).toBe(at('2026-01-01'))
    expect((await app.restart()).StatService.getEventsStat().records[0]?.dateTime).toBe(at('2026-03-01'))
  })
})

describe("a day's values", () => {
  const day = '2026-03-05'

  // A row without `values` expects no column at all. The moods 2, 3 and 5 average 3.33 and give 3.
  // Of the three intimacy entries the one with value 7 is not counted, which leaves 2, and on a
  // day of its own it makes no column.
  test.each<{ name: string; filter: Partial<StatFilter>; events: EventEntry[]; values?: object[] }>([
    {
      name: 'a curve has them all, at their times',
      filter: { eventType: Weight },
      events: on(day, Weight, 60, 61.2),
      values: [{ value: 60, time: at(`${day}T08:00`) }, { value: 61.2 }],
    },
    {
      name: 'a bar has the largest',
      filter: { eventType: Weight, valueChartType: 'bar' },
      events: on(day, Weight, 60, 61.2),
      values: [{ value: 61.2 }],
    },
    {
      name: 'moods are averaged',
      filter: { eventType: EventType.Feeling },
      events: on(day, EventType.Feeling, 2, 3, 5),
      values: [{ value: 3 }],
    },
    {
      name: 'intimacy is counted',
      filter: { eventType: Sex },
      events: on(day, Sex, 1, 2, 7),
      values: [{ value: 2, noProtect: true }],
    },
    { name: 'a day without intimacy has no column', filter: { eventType: Sex }, events: on(day, Sex, 7) },
    {
      name: 'symptoms come from the whole group',
      filter: { eventType: EventType.Head },
      events: [...on(day, EventType.Abdomen, 2), ...on(day, EventType.CustomSymptom, 'Cold feet')],
      values: [{ eventType: EventType.Abdomen }, { eventType: EventType.CustomSymptom }],
    },
    {
      name: 'a blank diary is no entry',
      filter: { eventType: EventType.Diary },
      events: on(day, EventType.Diary, ' '),
    },
    { name: 'another year is left out', filter: { eventType: Flow, eventYear: 2025 }, events: on(day, Flow, 2) },
  ])('$name', async ({ filter, events, values }) => {
    const { records } = await getStats(filter, { events })
    // Fields that are not named here are ignored, but the arrays must have exactly the expected
    // length, so a surplus column or value fails.
    expect(records).toMatchObject(values ? [{ dateTime: at(day), dateStr: '3.5', values }] : [])
  })
})

test('measurements span the years, and are labelled in her unit', async () => {
  const events = [...on('2025-12-31', Weight, 55), ...on('2026-01-01', Weight, 56), ...on('2026-01-09', Weight, 56)]
  const settings = { weightUnit: 'lb', language: 'en' } as const
  const { records } = await getStats({ eventType: Weight }, { events, settings })
  // The year is written only at the first column of each year, and a blank stands in the others.
  // The stored weights are in kilograms: 55 becomes 121.25 and 56 becomes 123.46.
  expect(records.map(({ yearStr, values }) => [yearStr, values[0]?.valueStr])).toEqual([
    ['2025', '121.25'],
    ['2026', '123.46'],
    [' ', '123.46'],
  ])
})

test.each([
  { settings: { weightUnit: 'kg' }, entered: [55, 56, 56], average: 55.67 },
  { settings: { weightUnit: 'jin', language: 'zh' }, entered: [110, 112, 112], average: 111.33 },
  { settings: { temperUnit: 'f' }, entered: [98.3, 98.3], average: 98.3 },
] as const)('the average of $entered is $average in her unit too', async ({ settings, entered, average }) => {
  const eventType = 'temperUnit' in settings ? EventType.Temper : Weight
  // Takes the first setting as the unit, so a row must name its unit before any other setting, as
  // the one with `language` does.
  const [unit] = Object.values(settings)
  const values = entered.map((value) => transOriginEventValue(eventType, value, unit))
  const { avgValue } = await getStats({ eventType }, { events: on('2026-03-01', eventType, ...values), settings })
  expect(transEventValue(eventType, avgValue, unit)).toBe(average)
})

test('a curve and bars have the same average', async () => {
  const events = [...on('2026-03-01', Weight, 60, 70), ...on('2026-03-02', Weight, 62)]
  const kinds = ['line', 'bar'] as const
  const stats = await Promise.all(
    kinds.map((valueChartType) => getStats({ eventType: Weight, valueChartType }, { events })),
  )
  // The average is taken over all entries: (60 + 70 + 62) / 3 = 64. The largest of each day, which
  // the bars draw, would give 66, and the mean of the daily means 63.5.
  expect(stats.map(({ avgValue }) => avgValue)).toEqual([64, 64])
})

test('a weight that was stored as 0 is no weight', async () => {
  const events = [...on('2026-03-01', Weight, 0), ...on('2026-03-02', Weight, 60)]
  // The zero must neither draw a column nor weigh on the average, which would otherwise be 30.
  expect(await getStats({ eventType: Weight }, { events })).toMatchObject({
    records: [{ dateStr: '3.2' }],
    avgValue: 60,
  })
})

test('water has a column for every day, and is averaged over the days that have come', async () => {
  const events = [...on('2026-02-03', DrinkWater, 1400), ...on('2026-03-02', DrinkWater, 1000, 500)]
  const { StatService } = await start({ eventType: DrinkWater }, { events })
  const march = StatService.getEventsStat()
  expect(march.records.slice(0, 2)).toMatchObject([
    { dateStr: '01', values: [{ value: 0 }] },
    { dateStr: '02', values: [{ value: 1500 }] },
  ])
  // March has all its 31 columns, but only 15 days have come: 1500 / 15 = 100.
  expect([march.records.length, march.avgValue]).toEqual([31, 100])

  // Any day selects its whole month. February lies wholly in the past, so its 1400 is divided by
  // all 28 days and gives 50.
  await StatService.updateSetting('statFilter', (filter) => ({ ...filter, monthTime: at('2026-02-20') }))
  const february = StatService.getEventsStat()
  expect([february.records.length, february.avgValue]).toEqual([28, 50])
})

// The second reading lacks the diastolic value. The systolic average is (120 + 130) / 2 = 125,
// while the diastolic one stays 80 and is not halved by the gap.
test('half a blood pressure reading counts for its own average alone', async () => {
  const reading = { day: '2026-03-05', event: EventType.BloodPressure, value: 1 }
  const events = [
    { ...reading, systolic: 120, diastolic: 80 },
    { ...reading, systolic: 130 },
  ]
  const { records } = await getStats({ eventType: EventType.BloodPressure }, { events })
  expect(getPressureAverages(records)).toEqual({ systolic: 125, diastolic: 80 })
})

describe('sleep, logged on 5 March', () => {
  const day = '2026-03-05'
  const hours = (value: number): EventEntry => ({ day, event: Sleep, value, type: 'hours' })
  // `from` and `to` begin with a one-digit day of March, as in `4T23:00`. The value of 1 is
  // overridden by the span: the night below lasts 8 hours, from its start and end. The entry
  // belongs to 5 March even where the span touches another day.
  const span = (from: string, to: string): EventEntry => ({
    ...hours(1),
    type: 'span',
    s: at(`2026-03-0${from}`),
    e: at(`2026-03-0${to}`),
  })
  const night = span('4T23:00', '5T07:00')

  // `times` lists the columns of the span chart, with clock hours as decimals: 14:15 is 14.25.
  // Entries of plain hours have no clock times and give none. The overlapping spans add up to 4 +
  // 5 = 9 hours, though only 8 pass between 22:00 and 06:00.
  test.each<{
    name: string
    events: EventEntry[]
    duration: string
    times: [date: string, ss: number[], ee: number[]][]
  }>([
    { name: 'the decimals are minutes', events: [hours(7.3)], duration: '7H30', times: [] },
    { name: 'no day has more than 72 hours', events: [hours(40), hours(40)], duration: '72H', times: [] },
    {
      name: 'a night is not broken at midnight',
      events: [night],
      duration: '8H',
      times: [
        ['3.4', [23], []],
        ['3.5', [], [7]],
      ],
    },
    {
      name: 'overlapping spans are one night, but count in full',
      events: [span('4T22:00', '5T02:00'), span('5T01:00', '5T06:00')],
      duration: '9H',
      times: [
        ['3.4', [22], []],
        ['3.5', [], [6]],
      ],
    },
    {
      name: 'a nap has its own start and end',
      events: [span('5T00:00', '5T06:00'), span('5T13:30', '5T14:15')],
      duration: '6H45',
      times: [['3.5', [0, 13.5], [6, 14.25]]],
    },
    {
      name: 'an evening runs into the next day',
      events: [span('5T22:00', '6T06:00')],
      duration: '8H',
      times: [
        ['3.5', [22], []],
        ['3.6', [], [6]],
      ],
    },
  ])('$name', async ({ events, duration, times }) => {
    const durations = await getStats({ eventType: Sleep }, { events })
    // The duration chart puts the whole sleep on the day it was logged, whichever days it touches.
    expect(durations.records).toMatchObject([{ dateStr: '3.5', values: [{ valueStr: duration }] }])

    // The same entries in the span chart: falling asleep and waking each go to the day on which
    // they happened, so one night may fill two columns.
    const spans = await getStats({ eventType: Sleep, sleepChartType: 'span' }, { events })
    expect(spans.records.map(({ dateStr, values }) => [dateStr, values[0]?.ss, values[0]?.ee])).toEqual(times)
  })

  test('a filter from before the two charts shows durations', async () => {
    const { StatService } = await start({ eventType: Sleep }, { events: [hours(7)] })
    // An earlier version stored fewer fields.
    await StatService.saveSetting('statFilter', { eventType: Sleep } as StatFilter)
    // The stored filter names no sleep chart, so the default must supply it for the 7 hours to be
    // averaged.
    expect(StatService.getEventsStat().avgValue).toBe(7)
  })

  test('bedtimes on both sides of midnight average to midnight', async () => {
    const events = [span('3T23:30', '4T07:00'), span('5T00:30', '5T08:00')]
    const { records } = await getStats({ eventType: Sleep, sleepChartType: 'span' }, { events })
    // A plain mean of 23.5 and 0.5 would be 12, which is noon. The bedtimes must be averaged
    // around midnight, while the wake times 7 and 8 simply give 7.5.
    expect(getSleepClockAverages(records)).toEqual({ bedtime: 0, wakeTime: 7.5 })
  })
})

// Each prediction lies 14 days before a period: 4 January, 1 February and, for the period due
// today, 1 March. The entry of 4 January falls on its prediction and shares one column with it,
// while that of 3 February misses by two days and stands apart.
test('ovulations are predicted from the periods, also from one that is due today', async () => {
  const events = [...on('2026-01-04', Ovulation, 0), ...on('2026-02-03', Ovulation, 0)]
  const { records } = await getStats({ eventType: Ovulation }, { periods: ['2026-01-18', '2026-02-15'], events })
  expect(records.map(({ dateStr, values }) => [dateStr, !!values[0]?.isRecord, !!values[0]?.isPredict])).toEqual([
    ['1.4', true, true],
    ['2.1', false, true],
    ['2.3', true, false],
    ['3.1', false, true],
  ])
})

// The cycle from 10 November ends on 7 December, so it has no row in 2026. The one from 8 December
// ends on 1 January and just reaches in. The next period after 2 January comes 58 days later, yet
// that row stops at 56. The newest runs its expected 28 days, past today.
test('the rows of the cycle view are all the cycles that reach into the year, newest first', async () => {
  const periods = ['2025-11-10', '2025-12-08', '2026-01-02', '2026-03-01']
  const stats = await getStats({ eventType: Flow, eventChartType: 'period' }, { periods })
  expect(stats.periods.map(({ beginStr, endStr, days }) => [beginStr, endStr, days])).toEqual([
    ['03.01', '03.28', 28],
    ['01.02', '02.26', 56],
    ['12.08', '01.01', 25],
  ])
})

// With 28 days the row would end on 12 March. As no new period was recorded, it grows to 15 March,
// its 31st day.
test('a cycle that runs longer than usual has a row up to today', async () => {
  const filter = { eventType: Flow, eventChartType: 'period' } as const
  const events = on('2026-03-08', Ovulation, 0)
  const { periods } = await getStats(filter, { periods: ['2026-02-13'], events })
  expect(periods).toMatchObject([{ beginStr: '02.13', endStr: '03.15', days: 31 }])
})

// By cycle, a year also takes in the days of cycles that cross its edges. The one from 20 December
// runs to 16 January, so both years show 20 December and 2 January. With the default chart the
// calendar year alone decides.
test.each([
  { eventYear: 2026, eventChartType: 'period', shown: ['12.20', '1.2'] },
  { eventYear: 2025, eventChartType: 'period', shown: ['11.22', '12.20', '1.2'] },
  { eventYear: 2026, eventChartType: DftStatFilter.eventChartType, shown: ['1.2'] },
] as const)('a cycle over New Year, in $eventYear by $eventChartType, shows $shown', async ({ shown, ...filter }) => {
  const events = ['2025-11-22', '2025-12-20', '2026-01-02'].flatMap((day) => on(day, Flow, 2))
  const periods = ['2025-11-22', '2025-12-20', '2026-01-17']
  const { records } = await getStats({ eventType: Flow, ...filter }, { periods, events })
  expect(records.map(({ dateStr }) => dateStr)).toEqual(shown)
})

test('the year calendar carries a period over New Year, and outlines the days still to come', async () => {
  const { StatService } = await start(
    {},
    { periods: ['2025-12-28', '2026-01-25', '2026-03-14'], setting: { ovulationType: 'ovulation' } },
  )
  const marks = StatService.getYearMarkedDates()
  const days = ['01-01', '01-02', '01-11', '03-15', '03-16', '04-11']
  // A day without a mark is missing from the map, hence `undefined`. The period of 28 December
  // still covers 1 January, and 11 January lies 14 days before the next one. Of the running period
  // 15 March counts as recorded and 16 March as predicted. The period after it, expected on 11
  // April, is not marked.
  expect(days.map((day) => marks.get(at(`2026-${day}`))?.dayType)).toEqual([
    'period',
    undefined,
    'ovulation',
    'period',
    'predictPeriod',
    undefined,
  ])
})

test('the year calendar marks no fertile days in a time without periods', async () => {
  const phases = [{ type: 'noPeriod' as const, start: '2026-02-03', end: '2026-02-20' }]
  const { StatService } = await start(
    {},
    { periods: ['2026-01-25', '2026-02-22'], phases, setting: { ovulationType: 'ovulation' } },
  )
  const marks = StatService.getYearMarkedDates()
  // Without the phase, 8 February would be the ovulation, 14 days before the period of 22
  // February. That period begins after the phase has ended and keeps its mark.
  expect(['02-08', '02-22'].map((day) => marks.get(at(`2026-${day}`))?.dayType)).toEqual([undefined, 'period'])
})
