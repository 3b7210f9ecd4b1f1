/*
 * Exercises the cycle service through a test app: noticing a new day, telling screens of a changed
 * forecast, recovering from failed writes, and counting days across clock changes. Most cases set
 * up a small history with startCycle, give commands, and compare the resulting spans of days. The
 * last one searches for broken rules with random commands given at the same time, so it checks
 * what must hold afterwards and not one expected result.
 */
import * as fc from 'fast-check'
import { afterEach, expect, test, vi } from 'vitest'

import { TrackedRead } from '@/framework/store/TrackedRead'

import type { PeriodService } from './PeriodService'
import { day, ovulation, spans, startCycle, startPregnancy, storedPhases } from './testing/startCycle'

type Command = (cycle: PeriodService) => Promise<unknown>

afterEach(() => {
  vi.restoreAllMocks()
  // The time zone is stubbed in some tests and would otherwise carry over into later ones.
  vi.unstubAllEnvs()
})

test('a new day is noticed within ten seconds, also exactly a month later, and at once when she comes back', async () => {
  // Timeouts and promises stay real, so code that awaits them can finish without the test moving
  // the clock.
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] })
  const { app, cycle } = await startCycle()
  vi.advanceTimersByTime(10_000)
  expect(cycle.getRunningState('crossDateCounter')).toBe(0)
  const tenSeconds = () => vi.advanceTimersByTime(10_000)
  // From 2 July to 2 August the day of the month is the same, so comparing that number alone would
  // miss the change. The last row moves no timer and relies on the return to the foreground.
  for (const [time, pass] of [
    ['2026-07-02T00:00', tenSeconds],
    ['2026-08-02T08:00', tenSeconds],
    ['2026-08-03T07:00', () => app.phone.comeToForeground()],
  ] as const) {
    // Setting the time fires no timers; the check has to come from the pass that follows.
    vi.setSystemTime(new Date(time))
    pass()
    expect(cycle.getRunningState('crossDateCounter')).toBe(Date.now())
  }
})

test('a screen hears of every change that moves the forecast, although that is cached', async () => {
  const { app, cycle, me } = await startCycle({ periods: [-40], setting: { predictionMethod: 'ai' } })
  const screen = new TrackedRead<string | undefined>(app.manager.store, app)
  const read = () => cycle.getPredictPeriods()[0]?.beginDate
  const changes = [
    () => cycle.startPeriod(day(-10)),
    () => app.MemberService.updateMemberSetting(me, 'periodDays', 35),
    () => app.EventService.addEventValue(ovulation(-1).event, day(-1), { time: day(-1), value: 1 }),
    () => cycle.startNoPeriod(day(0)),
  ]
  for (const change of changes) {
    // Fills the forecast cache first, so that the tracked read gets a cached answer and still has
    // to notice the change that follows.
    read()
    const before = screen.get(read)
    await change()
    expect(screen.get(read)).not.toBe(before)
  }
})

test('a debug upload carries her records', async () => {
  const { app, cycle } = await startCycle({ periods: [-10] })
  const send = vi.spyOn(app.ServerService, 'saveUserAction').mockResolvedValue('stored')
  expect(await cycle.uploadDebugInfo()).toBe('stored')
  expect(send.mock.calls).toMatchObject([['UploadDebugInfo', { records: { app: { periods: cycle.getPeriods() } } }]])
})

const firstPhase = (cycle: PeriodService) => cycle.getRecords('phases')[0]!.recordKey

test.each<{ name: string; writes: number; command: Command }>([
  { name: 'starting a period', writes: 2, command: (cycle) => cycle.startPeriod(day(0)) },
  { name: 'ending one', writes: 1, command: (cycle) => cycle.stopPeriod(day(-28)) },
  { name: 'starting a pregnancy', writes: 3, command: (cycle) => startPregnancy(cycle, day(-27)) },
  {
    name: 'adding an earlier phase',
    writes: 2,
    command: (cycle) => cycle.createHistoricalPhase(null, 'noPeriod', day(-58)),
  },
  {
    name: 'moving a phase',
    writes: 2,
    command: (cycle) => cycle.updatePhaseStartDate(null, firstPhase(cycle), day(-29)),
  },
])('$name reports a failed write at any step, and a repeat completes it', async ({ writes, command }) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // Nothing advances this clock, so both runs get the same times and no faked timeout goes off
  // between the failure and the repeat.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  const start = () => startCycle({ periods: [-60, -30], phases: [{ type: 'noPeriod', start: -28 }] })
  const records = (cycle: PeriodService) => [spans(cycle.getPeriods()), storedPhases(cycle)]
  const { cycle: undisturbed } = await start()
  await command(undisturbed)

  // With 3 writes the failure hits the first, second and third in turn. A number too high fails
  // the test, since nothing is then left to reject, but one too low leaves steps untried.
  for (let skip = 0; skip < writes; skip++) {
    const { app, cycle } = await start()
    // Fails once only, so the repeat below runs in the same app without the failure being lifted.
    app.phone.failStatements(/^(insert|update).* (periods_v2|phases)/, { skip, times: 1 })
    await expect(command(cycle)).rejects.toThrow()
    await command(cycle)
    // Read after a restart, so the comparison covers what was stored and not just what the app had
    // in memory.
    expect(records((await app.restart()).PeriodService)).toEqual(records(undisturbed))
  }
})

test('no window loses a day when the clocks go back within it', async () => {
  vi.stubEnv('TZ', 'Europe/Berlin')
  const { cycle } = await startCycle({ periods: [['2025-10-18', '2025-10-19'], '2025-11-08'] }, '2025-11-08')
  // The clocks go back on 26 October 2025, which makes that day 25 hours long. Windows measured in
  // steps of 24 hours would slip by an hour there.
  const noon = (date: string) => new Date(`${date}T12:00`).getTime()
  const marked = Object.entries(cycle.getMonthMarkedDates(noon('2025-10-26')))
    .filter(([date, { dayType }]) => date > '2025-10-19' && dayType === 'ovulation')
    .map(([date]) => date)
  // Indexes 0 and 9 are ten days apart when both ends are counted, 20 to 29 October, so no day
  // around the change is missing.
  expect([marked[0], marked[9]]).toEqual(['2025-10-20', '2025-10-29'])
  // The period began on 18 October: its end may still be set 11 days later, on the 29th, but not
  // on the 30th.
  expect([cycle.canStop(null, noon('2025-10-29')), cycle.canStop(null, noon('2025-10-30'))]).toEqual([true, false])
  const next = { ...cycle.getPeriods()[1]!, beginDate: '2025-10-28' }
  // From 23 to 28 October is five days, again with the long day in between.
  expect(cycle.inPreDuration(next, noon('2025-10-23'))).toBe(true)
})

test.each(['UTC', 'America/Santiago', 'Australia/Lord_Howe', 'America/Nuuk'])(
  'no flurry of commands makes periods overlap, or two phases open, in %s',
  async (zone) => {
    vi.stubEnv('TZ', zone)
    // Several look up a record that may not exist. Being async, they turn the resulting throw into
    // a rejection instead of breaking off the flurry.
    const commands: ((cycle: PeriodService, time: number) => Promise<unknown>)[] = [
      (cycle, time) => cycle.startPeriod(time),
      (cycle, time) => cycle.startPeriod(time, true),
      (cycle, time) => cycle.stopPeriod(time),
      (cycle, time) => cycle.cancelPeriod(time),
      async (cycle, time) => cycle.resetEndTime(cycle.getPeriodByDate(time)!),
      (cycle, time) => startPregnancy(cycle, time),
      (cycle, time) => cycle.startNoPeriod(time),
      async (cycle, time) =>
        cycle.updatePhaseEndDate(null, cycle.getActivePhaseRecord(null, 'noPeriod')!.recordKey, time),
      async (cycle, time) => cycle.updatePhaseStartDate(null, firstPhase(cycle), time),
      async (cycle) => cycle.reopenPhase(null, firstPhase(cycle)),
    ]
    // Counted from 1 July 2026, these offsets run from 13 March to 12 April, which takes in the
    // clock changes of the three zones that have them.
    const step = fc.tuple(fc.constantFrom(...commands), fc.integer({ min: -110, max: -80 }))
    const flurries = fc.array(fc.array(step, { minLength: 1, maxLength: 3 }), { minLength: 8, maxLength: 15 })
    const holds = fc.asyncProperty(flurries, async (sequence) => {
      const { cycle } = await startCycle()
      for (const flurry of sequence) {
        // Commands of a flurry start together and may be refused; what counts is the state they
        // leave behind.
        await Promise.allSettled(flurry.map(([command, offset]) => command(cycle, day(offset))))
        const periods = spans(cycle.getPeriods())
        const phases = cycle.getRecords('phases')
        // A period must begin after the last day of the one before, so sharing a day counts as an
        // overlap. The first has no predecessor and passes through -Infinity.
        expect(periods.filter(([begin], index) => begin <= (periods[index - 1]?.[1] ?? -Infinity))).toEqual([])
        expect([...periods, ...spans(phases)].filter(([first, last]) => last !== null && last < first)).toEqual([])
        // Phases of both types count together: an open pregnancy beside an open no-period phase is
        // a failure too.
        expect(phases.filter(({ endDate }) => !endDate).length).toBeLessThan(2)
      }
    })
    await fc.assert(holds, { numRuns: 25 })
  },
)
