/*
 * Checks that two records of one period or phase are shown as a single entry, and that a command
 * on that entry leaves one record. Histories are seeded as day offsets from today and compared as
 * spans of such offsets. `getPeriods` gives the joined view, while `getRecords` and `storedPhases`
 * give the stored rows, so use the latter where a test must tell one row from two that are merely
 * shown as one.
 */
import { expect, test } from 'vitest'

import type { MemberHistory } from '@/shell/testing/History'

import type { PeriodService } from './PeriodService'
import { newPeriod } from './testing/newPeriod'
import { atHour, date, day, spans, startCycle, startPregnancy, storedPhases } from './testing/startCycle'

type Case = { what: string; then: (number | null)[][] }

// A start given alone lasts five days here: -9 stands for -9 to -5. A twin left behind would show
// again in the joined view, so the empty result after cancelling means that both are gone.
test.each<Case & { periods: MemberHistory['periods']; command: (cycle: PeriodService) => Promise<unknown> }>([
  { what: 'cancelling the start', periods: [-3, -3], command: (cycle) => cycle.cancelPeriod(day(-3)), then: [] },
  {
    what: 'an end on a day that only the later record has',
    periods: [-9, -7],
    // The older record ends on -5, and the later one runs from -7 to -3, so only the later one
    // holds -4.
    command: (cycle) => cycle.stopPeriod(day(-4)),
    then: [[-9, -4]],
  },
  {
    what: 'undoing an end',
    periods: [[-9, -7], -8],
    // The end is estimated anew from the joined start: five days from -9 give -5, which is neither
    // record's own end.
    command: (cycle) => cycle.resetEndTime(cycle.getPeriods()[0]!),
    then: [[-9, -5]],
  },
  {
    what: 'an end, also where its records share a single day',
    periods: [
      [-9, -7],
      [-7, -5],
    ],
    // One shared day, -7, is enough to join them, because `joinTwins` compares with `<=`.
    command: (cycle) => cycle.stopPeriod(day(-4)),
    then: [[-9, -4]],
  },
  { what: 'an earlier start', periods: [-9, -9], command: (cycle) => cycle.startPeriod(day(-11)), then: [[-11, -5]] },
  {
    what: 'a clock time',
    periods: [-9, -7, -2],
    // The first two join into -9 to -3. The third begins on -2, the very next day, and stays apart
    // because it shares no day with them.
    command: (cycle) => cycle.updatePeriodStartTime(day(-9), atHour(-9, 7)),
    then: [
      [-9, -3],
      [-2, 2],
    ],
  },
])('a period that was entered on two phones is one after $what', async ({ periods, command, then }) => {
  const { cycle } = await startCycle({ periods })
  await command(cycle)
  expect(spans(cycle.getPeriods())).toEqual(then)
})

test.each<Case & { command: (cycle: PeriodService, key: string) => Promise<unknown> }>([
  { what: 'deleting it', command: (cycle, key) => cycle.deletePhase(null, key), then: [] },
  { what: 'ending it', command: (cycle, key) => cycle.updatePhaseEndDate(null, key, day(-5)), then: [[-20, -5]] },
  {
    what: 'moving its start',
    command: (cycle, key) => cycle.updatePhaseStartDate(null, key, day(-25)),
    then: [[-25, null]],
  },
  {
    what: 'a refused end',
    // An end before the start changes nothing, so the twins are not made one either. The refusal
    // has to resolve, for the command is awaited without a catch.
    command: (cycle, key) => cycle.updatePhaseEndDate(null, key, day(-30)),
    then: [
      [-20, null],
      [-18, null],
    ],
  },
  {
    what: 'a clock time',
    command: (cycle, key) => cycle.updatePhaseBoundaryTime(null, key, 'start', atHour(-20, 7)),
    then: [[-20, null]],
  },
])('of two records of a phase, $what leaves $then', async ({ command, then }) => {
  const { cycle } = await startCycle({
    phases: [
      { type: 'noPeriod', start: -20 },
      { type: 'noPeriod', start: -18 },
    ],
  })
  await command(cycle, cycle.getRecords('phases')[0]!.recordKey)
  expect(storedPhases(cycle)).toEqual(then)
})

test('a screen can still name a record that has since been joined with an older one', async () => {
  const { cycle } = await startCycle({
    periods: [-9, [-9, -7]],
    phases: [
      { type: 'noPeriod', start: -40, end: -30 },
      { type: 'noPeriod', start: -38 },
    ],
  })
  // Index 1 is the newer record of each pair, whose key is not the one the joined entry is shown
  // under.
  const [period, phase] = [cycle.getRecords('periods')[1]!, cycle.getRecords('phases')[1]!]
  // The joined phase ends on -30 and the period begins on -9. Reopened, the phase can therefore
  // last until -10, and -25 is still free for its end.
  expect([cycle.getReopenedEnd(phase), cycle.canMovePhaseEnd(phase, day(-25))]).toEqual([date(-10), true])
  await cycle.resetEndTime(period)
  await cycle.deletePhase(null, phase.recordKey)
  expect([spans(cycle.getRecords('periods')), storedPhases(cycle)]).toEqual([[[-9, -5]], []])
})

test('what was read as one by the command that stored both records can be changed afterwards', async () => {
  const { cycle } = await startCycle()
  await cycle.command((change) => {
    const [older, newer] = [-8, -9].map((start) => newPeriod(cycle, day(start), day(-5)))
    // The -9 record gets its own key and a later `createTime`, so the -8 record is the older. The
    // later record then moves the joined start back to -9, which must already be visible inside
    // the command.
    change.saveAll('periods', [older!, { ...newer!, recordKey: 'period_2@0', createTime: Date.now() + 1 }])
    expect(spans(cycle.getPeriods())).toEqual([[-9, -5]])
  })
  await cycle.stopPeriod(day(-6))
  expect(spans(cycle.getRecords('periods'))).toEqual([[-9, -6]])
})

test('the older record stays, and what only the other had displaced makes room for it', async () => {
  const { cycle } = await startCycle({ periods: [-10] })
  await startPregnancy(cycle, day(-8))
  const newer = cycle.getRecords('phases')[0]!
  // The copy keeps the newer record's days but gets the earliest creation time, so it becomes the
  // one that survives the join.
  const older = { ...newer, id: 0, recordKey: 'pregnancy_1@0', createTime: 1 }
  await cycle.saveRecord('phases', older)
  await cycle.updatePhaseEndDate(null, newer.recordKey, day(-1))
  // The period would last until -6, but the phase from -8 cuts it to -9. It must stay cut when the
  // newer phase record is deleted, and regain its days only when the remaining one is.
  expect([spans(cycle.getPeriods()), storedPhases(cycle)]).toEqual([[[-10, -9]], [[-8, -1]]])
  await cycle.deletePhase(null, older.recordKey)
  expect(spans(cycle.getPeriods())).toEqual([[-10, -6]])
})

// With five days to a period, today is its first day, its second, its last (-4 to 0), or lies
// after its end (-9 to -5).
test.each([0, -1, -4, -9])(
  'a period that two phones have entered counts once, when it began on day %s',
  async (start) => {
    const read = async (periods: MemberHistory['periods']) => {
      const { app, cycle } = await startCycle({ periods })
      return {
        status: cycle.getTodayStatusInfo(day(0)),
        average: app.StatService.getAvgStatDays().avgPeriodDays,
        predicted: spans(cycle.getPredictPeriods(2)),
        marks: cycle.getMonthMarkedDates(day(0)),
        circle: cycle.getPeriodMarkedDates().days,
        alert: cycle.needAlertBackup().alertMsg,
      }
    }
    // Starts 30 days apart give a steady cycle. A twin counted separately would add a start zero
    // days after the one before it.
    const earlier = [start - 60, start - 30]
    expect(await read([...earlier, start, start])).toEqual(await read([...earlier, start]))
  },
)
