import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import type { History } from '@/shell/testing/History'

import { date, day, offsetOf, ovulation, startCycle } from '../testing/startCycle'
import { getFertilityProbabilityText } from './conception'

const WINDOW = ['10%', '16%', '27%', '31%', '33%', '30%']
const periods = [-28, 0]

test.each<History & { name: string; from?: number; texts: string[] }>([
  { name: 'lead up to the expected ovulation', periods, from: -19, texts: WINDOW },
  { name: 'follow a recorded one instead', periods, events: [ovulation(-10)], from: -15, texts: WINDOW },
  {
    name: 'take the higher of two',
    periods,
    events: [ovulation(-13), ovulation(-10)],
    from: -18,
    texts: ['10%', '16%', '27%', '31%', '33%', '30%', '31%', '33%', '30%'],
  },
  {
    name: 'leave out a phase',
    periods,
    phases: [{ type: 'noPeriod', start: -22, end: -17 }],
    from: -16,
    texts: WINDOW.slice(3),
  },
  { name: 'need a recorded period', events: [ovulation(-10)], texts: [] },
  { name: 'are not for a minor', periods, setting: { isMinor: true }, texts: [] },
  { name: 'nor with intimacy switched off', periods, setting: { closedEvents: [EventType.Sex] }, texts: [] },
])('the chances on the calendar $name', async ({ from = 0, texts, ...history }) => {
  const { cycle } = await startCycle(history)
  expect(cycle.getFertilityDayMarkers(day(-28), day(0))).toEqual(
    Object.fromEntries(texts.map((text, index) => [date(from + index), text])),
  )
})

test.each<History & { name: string; rows: string[] }>([
  {
    name: 'a usual cycle is inferred before her first',
    periods,
    rows: ['0..27 estimate', '-28..-1', '-56..-29 inferred'],
  },
  {
    name: 'a long gap is cut at her longest cycle',
    periods: [-90, 0],
    rows: ['0..27 estimate', '-28..-1 inferred', '-90..-35', '-118..-91 inferred'],
  },
  {
    name: 'a long delay gets a cycle before today',
    periods: [-90],
    rows: ['-28..-1 inferred', '-90..-35 estimate', '-118..-91 inferred'],
  },
  {
    name: 'an open phase cuts the cycle',
    periods: [-28],
    phases: [{ type: 'noPeriod', start: -5 }],
    rows: ['-28..-6', '-56..-29 inferred'],
  },
  {
    name: 'an ovulation before an open phase has its own',
    periods: [-100],
    events: [ovulation(-20)],
    phases: [{ type: 'noPeriod', start: -5 }],
    rows: ['-34..-7 inferred', '-100..-73', '-128..-101 inferred'],
  },
])('the rows of the page: $name', async ({ rows, ...history }) => {
  const { cycle, me } = await startCycle(history)
  const listed = cycle.getFertilityListCycles(me, day(-365), day(0)).map(({ key, startTime, endTime, isInferred }) => {
    const kind = key.startsWith('inferred_') ? ' inferred' : isInferred ? ' estimate' : ''
    return `${offsetOf(startTime)}..${offsetOf(endTime)}${kind}`
  })
  expect(listed).toEqual(rows)
})

test('a row shows what she logged, and no chance in a cycle without an ovulation', async () => {
  const { cycle, me } = await startCycle({
    periods: [-44, -28, 0],
    events: [ovulation(-10), { day: -11, event: EventType.Sex, value: 1 }],
  })
  const [, ovulatory, short] = cycle.getFertilityListCycles(me, day(-44), day(0))
  expect(ovulatory).toMatchObject({ ovulateTimes: [day(-10)], isRecordedOvulation: true })
  expect(ovulatory?.days.slice(17, 20)).toMatchObject([
    { probability: 0.33, sexValues: [{ value: 1 }] },
    { probability: 0.3, sexValues: [] },
    { probability: 0 },
  ])
  expect(short?.days.map(({ probability }) => probability)).toEqual(Array(16).fill(null))
})

test('the text of a chance', () => {
  expect([0.27, 0, NaN].map((chance) => getFertilityProbabilityText(chance, true))).toEqual(['27.0%', '<1%', null])
})
