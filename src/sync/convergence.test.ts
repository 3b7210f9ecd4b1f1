import * as fc from 'fast-check'
import { expect, test, vi } from 'vitest'

import { Ledger } from './testing/Ledger'
import { Owner } from './testing/Owner'
import { passTime, startWorld, syncAll, syncedRows, tick } from './testing/phones'
import { type Edit, type NetworkFault, type Step, step, type ValueOf } from './testing/steps'

const scenario = fc.record({
  phones: fc.integer({ min: 2, max: 3 }),
  start: fc.constantFrom('inStep', 'inStep', 'neverSynced', 'anonymous'),
  pageSize: fc.constantFrom(2, 500),
  steps: fc.array(fc.tuple(fc.nat(2), step), { minLength: 10, maxLength: 60, size: 'max' }),
})

async function play({ phones, start, pageSize, steps }: ValueOf<typeof scenario>, owners: Owner[]) {
  const { server, addPhone, addAnonymousPhone } = startWorld()
  server.streams.pageSize = pageSize
  const ledger = new Ledger()
  for (let number = 0; number < phones; number++) {
    const history = { periods: [-200 - 30 * number] }
    owners.push(new Owner(await (start === 'anonymous' ? addAnonymousPhone(history) : addPhone(history)), ledger))
    tick()
  }
  const apps = () => owners.map(({ app }) => app)
  if (start === 'inStep') await syncAll(...apps())

  for (const [number, next] of steps) await owners[number % phones]!.take(next)
  for (const owner of owners) owner.endFaults()
  await passTime(46_000)
  for (const owner of owners) await owner.recover()
  tick(30_000)
  await syncAll(...apps(), ...apps())

  const [first, ...others] = apps().map(syncedRows)
  for (const other of others) expect(other).toEqual(first)
  for (const owner of owners) expect(owner.listShownPhases()).toEqual(owners[0]!.listShownPhases())
  for (const { phone, MemberService: members, PeriodService: periods } of apps()) {
    expect(phone.rows('sync_list')).toEqual([])
    expect(members.getMembers().filter((member) => members.isMe(member))).toHaveLength(1)
    expect(periods.getPeriods(members.getMe().recordKey).length).toBeGreaterThanOrEqual(phones)
  }

  expect(ledger.findLosses(apps()[0]!)).toEqual([])
}

const edit = (what: Edit['what'], member = 0): Step => ({ kind: 'edit', what, member, day: 0 })
const pushFault = (fault: NetworkFault['fault']): Step => ({
  kind: 'network',
  fault,
  endpoint: 'pushSyncRecords',
  skip: 0,
  ms: 31_000,
})

/** A new member comes back to the phone that made and renamed her, from one that has read her from its table meanwhile. */
const echoThroughTable: ValueOf<typeof scenario> = {
  phones: 2,
  start: 'inStep',
  pageSize: 2,
  steps: [
    [1, pushFault('lateAnswer')],
    [1, edit('addMember')],
    [0, { kind: 'round' }],
    [0, { kind: 'wait', ms: 1000 }],
    [0, { kind: 'round' }],
    [0, edit('log')],
    [0, pushFault('drop')],
    [0, edit('log')],
    [0, { kind: 'wait', ms: 1000 }],
    [0, { kind: 'kill', skip: 0 }],
    [1, edit('rename', 1)],
  ],
}

/** Both delete the same member, and one of them goes offline before that has reached the server. */
const deletedTwice: ValueOf<typeof scenario> = {
  phones: 2,
  start: 'inStep',
  pageSize: 500,
  steps: [
    [0, edit('addMember')],
    [0, { kind: 'wait', ms: 21_000 }],
    [1, { kind: 'switch' }],
    [0, edit('deleteMember', 1)],
    [1, edit('deleteMember', 1)],
    [0, pushFault('drop')],
    [0, { kind: 'wait', ms: 1000 }],
    [0, edit('log')],
    [0, { kind: 'switch' }],
    [0, edit('log')],
  ],
}

// SYNC_RUNS=2000 npm run test:node -- convergence
const numRuns = Number(process.env.SYNC_RUNS ?? 25)
// Only such a run searches anew. Otherwise the cases are always the same, so that a failure is the change's own.
const seed = process.env.SYNC_RUNS ? Date.now() : 1

test(
  'whatever happens, all phones end equal, and an edit is lost only to one that was made beside it on another phone',
  { timeout: numRuns * 10_000 },
  () =>
    fc.assert(
      fc.asyncProperty(scenario, async (chosen) => {
        const owners: Owner[] = []
        try {
          await play(chosen, owners)
        } finally {
          for (const { app } of owners) app.manager.destroy()
          vi.useRealTimers()
        }
      }),
      { numRuns, seed, examples: [[echoThroughTable], [deletedTwice]] },
    ),
)
