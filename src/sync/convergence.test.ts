import { isDeepStrictEqual } from 'node:util'

import * as fc from 'fast-check'
import { expect, test } from 'vitest'

import { setRight, share } from '@/members/testing/sharing'
import { signInStandInContent } from '@/platform/sign-in/standIn'
import type { SqlRow } from '@/platform/sqlite/types'
import type { History } from '@/shell/testing/History'
import type { TestApp } from '@/shell/testing/startTestApp'

import { Ledger } from './testing/Ledger'
import { Owner, type SharedMember } from './testing/Owner'
import { BEA, passTime, slowDown, startWorld, syncAll, syncedRows, tick } from './testing/phones'
import { playLives, timeout } from './testing/playLives'
import { type Edit, type NetworkFault, type Step, step, type ValueOf, waits } from './testing/steps'

const scenario = fc.record({
  phones: fc.integer({ min: 2, max: 3 }),
  start: fc.constantFrom('inStep', 'inStep', 'neverSynced', 'anonymous'),
  pageSize: fc.constantFrom(2, 500),
  waits,
  steps: fc.array(fc.tuple(fc.nat(2), step), { minLength: 10, maxLength: 60, size: 'max' }),
})

async function play({ phones, start, pageSize, waits, steps }: ValueOf<typeof scenario>, owners: Owner[]) {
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

  for (const app of apps()) slowDown(app, waits)

  for (const [number, next] of steps) await owners[number % phones]!.take(next)
  for (const owner of owners) owner.endFaults()
  await passTime(46_000)
  for (const owner of owners) await owner.recover()
  tick(30_000)
  await syncAll(...apps(), ...apps())
  await expectRest(apps())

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

/** Phones that each take the other's version for news would send it to each other for ever. */
async function expectRest(apps: TestApp[]): Promise<void> {
  const listPushes = () => apps.flatMap(({ phone }) => phone.network.sent('pushSyncRecords'))
  const sent = listPushes().length
  await passTime(30_000)
  expect(listPushes().slice(sent)).toEqual([])
}

const sharing = fc.record({
  ownerPhones: fc.integer({ min: 1, max: 2 }),
  friendPhones: fc.integer({ min: 1, max: 2 }),
  pageSize: fc.constantFrom(2, 500),
  waits,
  steps: fc.array(
    fc.tuple(
      fc.constantFrom('owner', 'friend'),
      fc.nat(1),
      fc.oneof({ weight: 12, arbitrary: step }, { weight: 1, arbitrary: fc.constant({ kind: 'right' as const }) }),
    ),
    { minLength: 10, maxLength: 60, size: 'max' },
  ),
})

/** Ada shares Mia with Bea, who may write at first. */
async function playSharing(
  { ownerPhones, friendPhones, pageSize, waits, steps }: ValueOf<typeof sharing>,
  everybody: Owner[],
) {
  const { server, addPhone } = startWorld()
  const addFriendsPhone = async (history?: History) => {
    const app = await addPhone({ ...history, account: { name: 'bea' } })
    signInStandInContent(app.phone.keyValueStore).write({ account: 'bea' })
    return app
  }
  const ada = await addPhone({ periods: [-200], members: [{ name: 'Mia', periods: [-200] }] })
  const bea = await addFriendsPhone({ periods: [-200] })
  await syncAll(ada, bea)
  const mia: SharedMember = { key: ada.MemberService.getMembers()[1]!.recordKey, ledger: new Ledger() }
  await share(ada, bea, mia.key)
  await setRight(ada, bea, mia.key, true)
  const ledgers = { owner: new Ledger(), friend: new Ledger() }
  const phones = { owner: [new Owner(ada, ledgers.owner, mia)], friend: [new Owner(bea, ledgers.friend, mia)] }
  if (ownerPhones > 1) phones.owner.push(new Owner(await addPhone(), ledgers.owner, mia))
  if (friendPhones > 1) phones.friend.push(new Owner(await addFriendsPhone(), ledgers.friend, mia))
  everybody.push(...phones.owner, ...phones.friend)
  const apps = () => everybody.map(({ app }) => app)
  await syncAll(...apps(), ...apps())
  server.streams.pageSize = pageSize
  const refused = watchRefusals(server, mia.key)
  for (const app of apps()) slowDown(app, waits)

  let mayWrite = true
  for (const [who, number, next] of steps) {
    const owner = phones[who][number % phones[who].length]!
    if (next.kind !== 'right') await owner.take(next)
    else if (await phones.owner[0]!.allow(BEA, !mayWrite)) mayWrite = !mayWrite
    // When the friend's phone hears that the right has ended, what it has yet to send gives way.
    const isAllowed = JSON.stringify(server.streams['shares'].memberOf(mia.key)).includes('"writable":true')
    if (!mayWrite || !isAllowed)
      for (const { app } of phones.friend) listUnsent(app, mia.key).forEach((key) => refused.add(key))
  }
  for (const owner of everybody) owner.endFaults()
  await passTime(46_000)
  for (const owner of everybody) await owner.recover()
  tick(30_000)
  await syncAll(...apps(), ...apps(), ...apps())
  await expectRest(apps())

  const isKept = ({ record_key: key }: SqlRow) => !refused.has(String(key))
  const rowsOf = (app: TestApp) => Object.values(syncedRows(app)).map((rows) => rows.filter(isKept))
  const miasRows = (app: TestApp) =>
    rowsOf(app).map((rows) =>
      rows
        .filter(({ record_key, member_key }) => [record_key, member_key].includes(mia.key))
        .map((row) => ({ ...row, user_id: 0 })),
    )
  for (const { app } of phones.owner) expect(syncedRows(app)).toEqual(syncedRows(phones.owner[0]!.app))
  for (const { app } of phones.friend) expect(rowsOf(app)).toEqual(rowsOf(phones.friend[0]!.app))
  for (const app of apps()) {
    expect(app.phone.rows('sync_list')).toEqual([])
    expect(miasRows(app)).toEqual(miasRows(apps()[0]!))
    expect(app.MemberService.getMember(mia.key)?.members.map(({ userId, writable }) => [userId, writable])).toEqual([
      [BEA, mayWrite],
    ])
    expect(mia.ledger.findLosses(app, refused)).toEqual([])
  }
  expect(ledgers.owner.findLosses(phones.owner[0]!.app)).toEqual([])
  expect(ledgers.friend.findLosses(phones.friend[0]!.app)).toEqual([])
}

const listUnsent = ({ phone }: TestApp, streamKey: string): string[] =>
  phone.rows('sync_list').flatMap((row) => (String(row.stream_key).startsWith(streamKey) ? String(row.record_key) : []))

/** The records of which the server has dropped a version, since the friend had lost the right to write them. */
function watchRefusals(server: ReturnType<typeof startWorld>['server'], memberKey: string): Set<string> {
  const refused = new Set<string>()
  const rights = server.streams['rights']
  const take = rights.take.bind(rights)
  rights.take = (streamKey, userId, item) => {
    const held = server.records.find(streamKey, item)
    const taken = take(streamKey, userId, item)
    const contentOf = (version?: typeof item) =>
      item.recordKey === memberKey ? version?.record.setting : version?.record.updateTime
    const isLost = [held, taken].every((version) => !isDeepStrictEqual(contentOf(item), contentOf(version)))
    if (streamKey === memberKey && isLost) refused.add(item.recordKey)
    return taken
  }
  return refused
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
  waits: [20],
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

/** A "me" that has already made way for the account's own comes back from a backup, and takes her records along again. */
const restoredMe: ValueOf<typeof scenario> = {
  phones: 2,
  start: 'anonymous',
  pageSize: 2,
  waits: [20],
  steps: [
    [1, pushFault('drop')],
    [1, edit('log')],
    [0, { kind: 'wait', ms: 1000 }],
    [0, edit('log')],
    [1, edit('restore')],
    [1, edit('log')],
    [0, { kind: 'wait', ms: 1000 }],
    [1, { kind: 'round' }],
    [1, edit('restore')],
  ],
}

/** Both delete the same member, and one of them goes offline before that has reached the server. */
const deletedTwice: ValueOf<typeof scenario> = {
  phones: 2,
  start: 'inStep',
  pageSize: 500,
  waits: [20],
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

test(
  'whatever happens, all phones end equal, and an edit is lost only to one that was made beside it on another phone',
  { timeout },
  () => playLives(scenario, play, [echoThroughTable, deletedTwice, restoredMe]),
)

test('so it is with a member whom two accounts record for, and nobody writes without the right', { timeout }, () =>
  playLives(sharing, playSharing),
)
