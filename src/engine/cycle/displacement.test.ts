import { describe, expect, test, vi } from 'vitest'

import type { PhaseType } from '@/domain/cycle/phases'
import type { History } from '@/shell/testing/History'
import type { TestApp } from '@/shell/testing/startTestApp'
import { keyOfMe, startWorld, syncAll, tick } from '@/sync/testing/phones'

import type { PeriodService } from './PeriodService'
import { day, spans, startCycle, startPregnancy, storedPhases } from './testing/startCycle'

const keyOfPhase = (cycle: PeriodService) => cycle.getRecords('phases')[0]!.recordKey

const changes: [
  string,
  start: number,
  cut: number[][],
  change: (cycle: PeriodService) => Promise<unknown>,
  then: number[][],
][] = [
  ['deleting the phase', -8, [[-10, -9]], (cycle) => cycle.deletePhase(null, keyOfPhase(cycle)), [[-10, -6]]],
  ['deleting one on its first day', -10, [], (cycle) => cycle.deletePhase(null, keyOfPhase(cycle)), [[-10, -6]]],
  [
    'moving it out',
    -8,
    [[-10, -9]],
    (cycle) => cycle.updatePhaseStartDate(null, keyOfPhase(cycle), day(-5)),
    [[-10, -6]],
  ],
  ['moving it on', -10, [], (cycle) => cycle.updatePhaseStartDate(null, keyOfPhase(cycle), day(-7)), [[-10, -8]]],
]
describe.each<[string, History]>([
  ['a period', { periods: [-10] }],
  ['a period that two phones have entered', { periods: [-10, [-9, -6]] }],
])('%s makes room for a pregnancy', (_, history) => {
  test.each(changes)('and %s gives it back', async (_, start, cut, change, then) => {
    const { app, cycle } = await startCycle(history)
    await startPregnancy(cycle, day(start))
    expect(spans(cycle.getPeriods())).toEqual(cut)
    const restarted = (await app.restart()).PeriodService
    await change(restarted)
    expect(spans(restarted.getPeriods())).toEqual(then)
  })
})

const birth = { deliveryType: 'birth' }
test.each<[string, end: number, extra: object, on: number, then: number[][]]>([
  ['on the first day of one that has ended', -20, birth, -300, [[-300, -20]]],
  ['within it', -20, birth, -200, [[-300, -20]]],
  ['on the day of the birth itself', 0, birth, 0, [[-300, 0]]],
  ['before one whose end she has never recorded', -21, {}, -288, [[-300, -21]]],
  ['within that one, which must have ended by then', -21, {}, -200, [[-300, -201]]],
  ['within one that goes on', 5, {}, -200, [[-300, -201]]],
  ['within one whose birth is only planned', 5, birth, -200, [[-300, -201]]],
])('a period %s, and undoing it: the pregnancy stays as she knows it', async (_, end, extra, on, then) => {
  const { cycle } = await startCycle({ phases: [{ type: 'pregnancy', start: -300, end, extra }] })
  await cycle.startPeriod(day(on))
  expect([spans(cycle.getPeriods())[0]?.[0], storedPhases(cycle)]).toEqual([on, then])
  await cycle.cancelPeriod(day(on))
  expect(storedPhases(cycle)).toEqual([[-300, end]])
})

test('a pregnancy can be counted from the bleeding of a loss, and gives that day back when it is deleted', async () => {
  const loss = { type: 'pregnancy', start: -90, end: -40, extra: birth } as const
  const { cycle } = await startCycle({ phases: [loss], periods: [-41] })
  expect((await startPregnancy(cycle, day(-42))).code).toBe('alreadyActive')
  await startPregnancy(cycle, day(-41))
  expect(storedPhases(cycle)).toEqual([
    [-90, -42],
    [-41, 238],
  ])
  await cycle.deletePhase(null, cycle.getActivePhaseRecord(null, 'pregnancy')!.recordKey)
  expect([spans(cycle.getPeriods()), storedPhases(cycle)]).toEqual([[[-41, -37]], [[-90, -40]]])
})

test.each([
  { what: 'is one with the start that she has recorded soon after', period: -10, pregnancy: -10, then: [[-10, -6]] },
  {
    what: 'leaves her days to one that has begun much later',
    period: [-12, -2] as [number, number],
    pregnancy: -7,
    again: -2,
    then: [
      [-12, -3],
      [-2, 2],
    ],
  },
])('a period that comes back $what', async ({ period, pregnancy, again = -8, then }) => {
  const { cycle } = await startCycle({ periods: [period] })
  await startPregnancy(cycle, day(pregnancy))
  await cycle.startPeriod(day(again))
  await cycle.deletePhase(null, keyOfPhase(cycle))
  expect(spans(cycle.getPeriods())).toEqual(then)
})

test('a period that comes back does not shorten the one that she has entered again', async () => {
  const { cycle } = await startCycle({ periods: [-14] })
  await cycle.stopPeriod(day(-11))
  await startPregnancy(cycle, day(-14))
  await cycle.startPeriod(day(-13))
  await cycle.stopPeriod(day(-6))
  tick()
  await cycle.deletePhase(null, keyOfPhase(cycle))
  expect(spans(cycle.getPeriods())).toEqual([[-14, -6]])
})

test('what she has changed since then stays as it is', async () => {
  const { cycle } = await startCycle({ periods: [-40, -10] })
  await cycle.startNoPeriod(day(-37))
  await cycle.stopPeriod(day(-39))
  await cycle.deletePhase(null, keyOfPhase(cycle))
  expect(spans(cycle.getPeriods())).toEqual([
    [-40, -39],
    [-10, -6],
  ])

  await startPregnancy(cycle, day(-8))
  await cycle.cancelPeriod(day(-10))
  await cycle.deletePhase(null, keyOfPhase(cycle))
  expect(spans(cycle.getPeriods())).toEqual([[-40, -39]])
})

test.each([
  { first: 'phase', commands: ['startNoPeriod', 'startPeriod'], days: [-90, -50] },
  { first: 'period', commands: ['startPeriod', 'startNoPeriod'], days: [-50, -90] },
] as const)('an undone period gives the phase back, but not the days of a later one: $first first', async (each) => {
  const { cycle } = await startCycle()
  for (const [place, command] of each.commands.entries()) await cycle[command](day(each.days[place]!))
  await cycle.startPeriod(day(-20))
  await cycle.cancelPeriod(day(-50))
  expect(storedPhases(cycle)).toEqual([[-90, -21]])
  await cycle.cancelPeriod(day(-20))
  expect(storedPhases(cycle)).toEqual([[-90, null]])
})

test('nor the days of a pregnancy that she had entered before both', async () => {
  const { cycle } = await startCycle()
  await startPregnancy(cycle, day(-30))
  for (const command of [() => cycle.startPeriod(day(-50)), () => cycle.startNoPeriod(day(-90))]) {
    vi.setSystemTime(Date.now() + 1000)
    await command()
  }
  await cycle.cancelPeriod(day(-50))
  expect(spans(cycle.getPhaseRecords(null, 'noPeriod'))).toEqual([[-90, -31]])
})

test('nor does a pregnancy get back the days of a period whose start was moved there and back', async () => {
  const { cycle } = await startCycle()
  await startPregnancy(cycle, day(-9))
  for (const [start, force] of [
    [-5, true],
    [-9, true],
    [-6, false],
  ] as const) {
    vi.setSystemTime(Date.now() + 1000)
    await cycle.startPeriod(day(start), force)
  }
  await cycle.cancelPeriod(day(-6))
  await cycle.cancelPeriod(day(-9))
  expect(storedPhases(cycle)).toEqual([[-9, -6]])
})

test.each<[start: number, end?: number]>([[-10], [-10, -10], [-39]])(
  'a period on day %s, and undoing it: so does what two phones have entered',
  async (start, end) => {
    const phases = [-40, -38].map((first) => ({ type: 'noPeriod', start: first, end }) as const)
    const { cycle } = await startCycle({ phases })
    await cycle.startPeriod(day(start))
    expect(spans(cycle.getPhaseRecords(null, 'noPeriod'))).toEqual([[-40, start - 1]])
    await cycle.cancelPeriod(day(start))
    expect(spans(cycle.getPhaseRecords(null, 'noPeriod'))).toEqual([[-40, end ?? null]])
  },
)

test('so it does where only one of two records had made room', async () => {
  const phases = [-40, -37].map((start) => ({ type: 'pregnancy', start, end: start + 279 }) as const)
  const { cycle } = await startCycle({ phases })
  for (const start of [0, -25]) {
    vi.setSystemTime(Date.now() + 1000)
    await cycle.startPeriod(day(start))
  }
  await cycle.cancelPeriod(day(-25))
  expect(spans(cycle.getPhaseRecords(null, 'pregnancy'))).toEqual([[-40, -1]])
})

test('a time without periods does not come back while the pregnancy that displaced it moves', async () => {
  const { cycle } = await startCycle({ phases: [{ type: 'noPeriod', start: -9 }] })
  await startPregnancy(cycle, day(-9))
  const { recordKey } = cycle.getActivePhaseRecord(null, 'pregnancy')!
  for (const start of [-12, -14]) {
    vi.setSystemTime(Date.now() + 1000)
    await cycle.updatePhaseStartDate(null, recordKey, day(start))
  }
  expect(storedPhases(cycle)).toEqual([[-14, 265]])
})

test('her other phone can give the period back too', async () => {
  const world = startWorld()
  const first = await world.addPhone({ periods: ['2026-03-01'] })
  await startPregnancy(first.PeriodService, new Date('2026-03-01T10:00').getTime())
  const second = await world.addPhone({})
  await syncAll(first, second)
  expect(second.PeriodService.getPeriods(keyOfMe(first))).toEqual([])
  tick()
  await second.PeriodService.deletePhase(keyOfMe(first), keyOfPhase(second.PeriodService))
  await syncAll(second, first)
  expect(first.PeriodService.getPeriods()).toMatchObject([{ beginDate: '2026-03-01', endDate: '2026-03-05' }])
})

describe('on two phones', () => {
  const PERIOD = { beginDate: '2026-03-01', endDate: '2026-03-05' }
  const timeOf = (date: string) => new Date(`${date}T10:00`).getTime()
  const startPhase = ({ PeriodService: cycle }: TestApp, type: PhaseType, date: string) =>
    cycle.command((change) => cycle.putPhaseStart(change, null, type, timeOf(date), {}))
  const deletePhase = ({ PeriodService: cycle }: TestApp) => cycle.deletePhase(null, keyOfPhase(cycle))

  async function startPair() {
    const { addPhone } = startWorld()
    const pair = [await addPhone({ periods: [PERIOD.beginDate] }), await addPhone()] as const
    await syncAll(...pair)
    return pair
  }

  async function expectPeriod(...pair: TestApp[]) {
    await syncAll(...pair)
    for (const app of pair) expect(app.PeriodService.getPeriods()).toMatchObject([PERIOD])
  }

  test.each<[PhaseType, first: string, second: string]>([
    ['pregnancy', '2026-03-01', '2026-03-03'],
    ['pregnancy', '2026-03-03', '2026-03-01'],
    ['noPeriod', '2026-03-03', '2026-03-01'],
  ])('a %s that they have entered from %s and %s on gives the period back', async (type, ...dates) => {
    const [first, second] = await startPair()
    await startPhase(first, type, dates[0])
    tick()
    await startPhase(second, type, dates[1])
    await syncAll(first, second)
    tick()
    await deletePhase(second)
    await expectPeriod(first, second)
  })

  test.each([0, 1])('so does one that phone %s deletes while the other moves it', async (deleting) => {
    const pair = await startPair()
    await startPhase(pair[0], 'pregnancy', '2026-03-01')
    await syncAll(...pair)
    expect(pair[1].PeriodService.getPeriods()).toEqual([])
    tick()
    await deletePhase(pair[deleting]!)
    const { PeriodService: cycle } = pair[1 - deleting]!
    await cycle.updatePhaseStartDate(null, keyOfPhase(cycle), timeOf('2026-03-03'))
    await expectPeriod(...pair)
  })

  test('a pause that made room for a pregnancy comes back with the end that it had given the period', async () => {
    const pair = await startPair()
    for (const type of ['noPeriod', 'pregnancy'] as const) {
      tick()
      await startPhase(pair[0], type, '2026-03-03')
    }
    await syncAll(...pair)
    tick()
    await pair[1].PeriodService.deletePhase(
      null,
      pair[1].PeriodService.getActivePhaseRecord(null, 'pregnancy')!.recordKey,
    )
    await syncAll(...pair)
    for (const { PeriodService: cycle } of pair) {
      expect(cycle.getPeriods()).toMatchObject([{ ...PERIOD, endDate: '2026-03-02' }])
      expect(cycle.getPhaseRecords(null, 'noPeriod')).toMatchObject([{ startDate: '2026-03-03', endDate: null }])
    }
  })
})
