/*
 * Checks imports through the whole cycle, from the call down to the rows in the table. Days are
 * offsets from today, with negative ones in the past, and spans include both their first and last
 * day. Some tests reload the app or make statements fail, to compare what is stored with what is
 * held in memory.
 */
import { afterEach, expect, test, vi } from 'vitest'

import { RecordStatus } from '@/framework/constants'
import { log } from '@/framework/util/log'
import { Refusal } from '@/framework/util/Refusal'

import { newPeriod } from '../testing/newPeriod'
import { atHour, date, day, spans, startCycle, storedPhases } from '../testing/startCycle'

type Span = [first: number, last: number]

const ranges = (...list: Span[]) => list.map(([first, last]) => ({ beginDate: date(first), endDate: date(last) }))

// Undoes spies such as the silenced `log.error` below, so that later tests report errors again.
afterEach(() => vi.restoreAllMocks())

// Her longest period is ten days.
// oxfmt-ignore
test.for<[string, had: Span[], imported: Span[], has: Span[], count: number]>([
  ['overlapping ones become one', [], [[-20, -16], [-16, -14], [-50, -46]], [[-50, -46], [-20, -14]], 2],
  ['one that only follows stays apart', [[-20, -16]], [[-15, -13]], [[-20, -16], [-15, -13]], 1],
  ['each is cut, but not what they make together', [[-32, -29]], [[-30, -5]], [[-32, -21]], 1],
  ['none reaches beyond today', [], [[0, 4], [1, 3]], [[0, 0]], 1],
  ['a running period keeps its estimated end', [[-1, 3]], [[-2, 2]], [[-2, 3]], 1],
  ['one that two phones have entered takes it as one', [[-60, -56], [-57, -53]], [[-61, -60]], [[-61, -53]], 1],
  ['nor is anything to come imported', [[-60, -56]], [[1, 3]], [[-60, -56]], 0],
])('%s', async ([, had, imported, has, count]) => {
  // The limit of ten days applies to each imported span before merging: -30 to -5 is cut to -30 to
  // -21, and joined with -32 to -29 it makes twelve days.
  const { cycle } = await startCycle({ periods: had, setting: { maxDurationDays: 10 } })
  // Counts the periods that contain an imported span, not all that she has: a span wholly in the
  // future is dropped and counts 0.
  expect(await cycle.importPeriods(ranges(...imported))).toHaveLength(count)
  expect(spans(cycle.getPeriods())).toEqual(has)
})

test('the period recorded first takes in those it is bridged to, and a second import adds nothing', async () => {
  const { app, cycle } = await startCycle()
  const first = await cycle.startPeriod(day(-20))
  // Gives the first period a time of day of its own, which must survive when its start moves to
  // day -30.
  await cycle.updatePeriodStartTime(day(-20), atHour(-20, 6))
  const second = await cycle.startPeriod(day(-30))
  const now = atHour(0, 11)
  vi.setSystemTime(now)
  // The first span shares days with both stored periods, -30 to -26 and -20 to -16, so all three
  // become -30 to -16. The second meets none and becomes a new period.
  const found = ranges([-27, -19], [-60, -57])

  await cycle.importPeriods(found)
  await app.reload()
  const stored = () => cycle.getRecords('periods', true).toSorted((a, b) => a.id - b.id)
  const importSource = 'imageRecognition'
  // The update times show the order of saving, oldest span first: the new period gets `now`, the
  // extended one `now + 1` and the deleted one `now + 2`.
  expect(stored()).toMatchObject([
    {
      ...first,
      beginDate: date(-30),
      extra: { beginTime: atHour(-30, 6), endTime: first.extra.endTime, importSource },
      updateTime: now + 1,
    },
    { ...second, status: RecordStatus.Deleted, updateTime: now + 2 },
    { recordKey: `${now}@${first.userId}`, createTime: now, updateTime: now, extra: { importSource } },
  ])

  // Both spans now lie within stored periods, so both are reported again but no record is added.
  expect(await cycle.importPeriods(found)).toHaveLength(2)
  expect(stored()).toHaveLength(3)
})

test('a new period takes no key that is in use, leaves other members alone and ends no phase', async () => {
  const { app, cycle } = await startCycle({
    phases: [{ type: 'noPeriod', start: -100 }],
    members: [{ name: 'Mia' }],
  })
  const mia = app.MemberService.getLocalMembers().find(({ name }) => name === 'Mia')?.recordKey
  // Mia's period shares days with the import below, but must not be merged with it.
  await cycle.saveRecord('periods', newPeriod(cycle, day(-20), day(-16), mia))

  // Three new periods come from two imports given at once, so a key made from the time alone would
  // repeat. With Mia's there are four keys.
  await Promise.all([cycle.importPeriods(ranges([-20, -18], [-50, -48])), cycle.importPeriods(ranges([-80, -78]))])
  expect(new Set(app.phone.rows('periods_v2').map((row) => row.record_key)).size).toBe(4)
  expect(spans(cycle.getPeriods(mia))).toEqual([[-20, -16]])
  // The null end shows that the phase is still open.
  expect(storedPhases(cycle)).toEqual([[-100, null]])
})

test('on a full disk nothing is imported', async () => {
  const { app, cycle } = await startCycle({ periods: [-20, -30] })
  const before = [app.phone.rows('periods_v2'), cycle.getPeriods()]
  // The import fails only at the commit, after its changes were worked out, so neither the table
  // nor the memory may keep them.
  app.phone.failStatements(/^commit/i)
  await expect(cycle.importPeriods(ranges([-27, -19], [-60, -57]))).rejects.toThrow('disk is full')
  expect([app.phone.rows('periods_v2'), cycle.getPeriods()]).toEqual(before)
})

test('a member whom she may only read takes no import', async () => {
  const sharedBy = { userName: 'Bea', writable: false }
  const { app, cycle } = await startCycle({ members: [{ name: 'Bea', current: true, sharedBy }] })
  await expect(cycle.importPeriods(ranges([-20, -18]))).rejects.toThrow(Refusal)
  expect(app.phone.rows('periods_v2')).toEqual([])
})

test('a table that could not be read takes no import', async () => {
  const { app, cycle } = await startCycle({ periods: [-20] })
  vi.spyOn(log, 'error').mockReturnValue()
  // The reload below then fails to read the periods. An import that took them for an empty list
  // would lay a second period over the stored one.
  app.phone.failStatements(/^select .* periods_v2/)
  await app.reload()
  await expect(cycle.importPeriods(ranges([-20, -18]))).rejects.toThrow('periods not loaded')
})
