/** Two phones that sync only now and then, beside one phone on which the same has been entered. */
import * as fc from 'fast-check'
import { expect, test } from 'vitest'

import { DAY_MS, DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { startTestApp, type TestApp } from '@/shell/testing/startTestApp'
import { startWorld, syncAll, tick } from '@/sync/testing/phones'

import { spans } from './testing/startCycle'

/**
 * Takes the application as an argument, so that the same entry can run on one of the pair and
 * again on the single phone. It rejects when the entry is refused.
 */
type Entry = (app: TestApp) => Promise<unknown>

/**
 * The known starts lie 56 and 28 days back, so the next period is expected on the day the
 * simulation begins.
 */
const CYCLE_DAYS = 28
const periods = [-2 * CYCLE_DAYS, -CYCLE_DAYS]

/**
 * Only the first phone is given the history, and the second gets it by the sync. The single phone
 * never syncs and serves as the expected result.
 */
async function startThree() {
  const { addPhone } = startWorld()
  const pair = [await addPhone({ periods }), await addPhone()] as const
  await syncAll(...pair)
  const alone = await startTestApp({ history: { periods } })

  /** She enters on the single phone what one of the two has accepted. */
  async function enter(phone: number, entry: Entry) {
    tick()
    // Random months contain entries that a phone refuses. Those are skipped on the single phone
    // too, instead of failing the test.
    const isAccepted = await entry(pair[phone]!).then(
      () => true,
      () => false,
    )
    // The single phone already knows what the other of the pair has entered, so it may refuse what
    // an unsynced phone accepted. That refusal is expected.
    if (isAccepted) await entry(alone).catch(() => undefined)
  }

  async function compare(read: (app: TestApp) => unknown) {
    tick(31_000)
    await syncAll(...pair)
    for (const app of pair) expect(read(app)).toEqual(read(alone))
  }
  return { enter, compare, apps: [...pair, alone] }
}

const phone = fc.nat(1)
/**
 * A start falls between two days before the month and its third day: `on` 1 with `daysAgo` 2 means
 * the day before it begins. `syncsOn` may be empty, and then unsynced twins are carried into the
 * next month.
 */
const month = fc.record({
  starts: fc.array(fc.record({ phone, on: fc.nat(2), daysAgo: fc.nat(2) }), { minLength: 1, maxLength: 4 }),
  ends: fc.array(fc.record({ phone, on: fc.integer({ min: 2, max: 8 }), daysAgo: fc.nat(1) }), { maxLength: 2 }),
  syncsOn: fc.uniqueArray(fc.nat(10)),
})

test('months that two phones record together read like those on one', { timeout: 300_000 }, () =>
  fc.assert(
    fc.asyncProperty(fc.array(month, { minLength: 1, maxLength: 3 }), async (months) => {
      const { enter, compare, apps } = await startThree()
      for (const { starts, ends, syncsOn } of months) {
        for (let day = 0; day < CYCLE_DAYS; day++) {
          // The clock moves with each entry and each day, so the time is worked out at the moment
          // of the call.
          const ago = (days: number) => DateTimeUtil.addDays(Date.now(), -days)
          for (const { phone, daysAgo } of starts.filter(({ on }) => on === day)) {
            await enter(phone, ({ PeriodService }) => PeriodService.startPeriod(ago(daysAgo)))
          }
          for (const { phone, daysAgo } of ends.filter(({ on }) => on === day)) {
            await enter(phone, ({ PeriodService }) => PeriodService.stopPeriod(ago(daysAgo)))
          }
          // The sync follows the day's entries, so both phones may have entered the same period
          // before either hears of the other's.
          if (syncsOn.includes(day)) {
            await compare(({ PeriodService, StatService }) => [
              spans(PeriodService.getPeriods()),
              PeriodService.getTodayStatusInfo(Date.now()),
              StatService.getAvgStatDays().avgPeriodDays,
            ])
          }
          tick(DAY_MS)
        }
      }
      for (const { manager } of apps) manager.destroy()
    }),
    // Without `RUNS`, the months are always the same, so that a failure is the change's own.
    { numRuns: Number(process.env.RUNS ?? 15), seed: process.env.RUNS ? Date.now() : 1 },
  ),
)

/**
 * The date is computed when the entry runs, not when the table below is built, because the test's
 * clock is set up only later.
 */
const enterPregnancy =
  (daysAgo: number): Entry =>
  ({ MemberService: members }) =>
    members.enterPregnancy(members.getMe(), { startDate: DateTimeUtil.addDays(Date.now(), -daysAgo) })

const importPeriod =
  (...daysAgo: [first: number, last: number]): Entry =>
  ({ PeriodService: cycle }) => {
    const [beginDate, endDate] = daysAgo.map((days) =>
      DateTimeUtil.getFormatDate(DateTimeUtil.addDays(Date.now(), -days)),
    )
    return cycle.importPeriods([{ beginDate: beginDate!, endDate: endDate! }])
  }

/**
 * Each application has its own key for the pregnancy, so it is looked up in the one at hand.
 * Without an active pregnancy this rejects, and `enter` would silently skip it: the start must
 * come first in the table.
 */
const endPregnancy: Entry = async ({ PeriodService: cycle }) => {
  const { recordKey } = cycle.getActivePhaseRecord(null, 'pregnancy')!
  await cycle.updatePhaseEndDate(null, recordKey, Date.now())
}

// No sync happens between the entries of a case. With starts 20 and 23 days ago, `joinPhases`
// keeps the record created first, so the pregnancy begins 20 days ago.
test.each<[string, [phone: number, entry: Entry][]]>([
  [
    'a pregnancy, entered on different days',
    [
      [0, enterPregnancy(20)],
      [1, enterPregnancy(23)],
    ],
  ],
  [
    'one that a phone has ended',
    [
      [0, enterPregnancy(20)],
      [1, enterPregnancy(20)],
      [1, endPregnancy],
    ],
  ],
  [
    'a pregnancy in which the other phone imports a period',
    [
      [0, enterPregnancy(20)],
      [1, importPeriod(9, 5)],
    ],
  ],
  [
    'a time without periods',
    [
      [1, ({ PeriodService }) => PeriodService.startNoPeriod(DateTimeUtil.addDays(Date.now(), -9))],
      [0, ({ PeriodService }) => PeriodService.startNoPeriod(DateTimeUtil.addDays(Date.now(), -4))],
    ],
  ],
])('so does %s', async (_what, entries) => {
  const { enter, compare } = await startThree()
  for (const [phone, entry] of entries) await enter(phone, entry)
  await compare(({ PeriodService: cycle }) => [
    spans([...cycle.getPhaseRecords(null, 'pregnancy'), ...cycle.getPhaseRecords(null, 'noPeriod')]),
    spans(cycle.getPeriods()),
    cycle.getPregnancyWeekInfo(),
    cycle.getNoPeriodDays(),
  ])
})
