/*
 * Plays an owner and two friends against a fresh server for each test, with one member, one period
 * and an invite code in place. The tests follow a share through its life: the code, the join, what
 * a push may change, and the end. The helpers read the variables that `beforeEach` sets, so they
 * work only inside a running test or hook; tables of cases hold functions for the same reason.
 * Nested `beforeEach` hooks build on the outer one and run after it.
 */
import { beforeEach, describe, expect, test } from 'vitest'

import type { Backend } from '../../backend.ts'
import { DAY_MS } from '../../Clock.ts'
import type { JsonObject } from '../../params.ts'
import { Caller, row, type Row } from '../../testing/Caller.ts'
import { call, createTestServer } from '../../testing/testServer.ts'

let server: Backend
let owner: Caller
let friend: Caller
let third: Caller
let memberKey: string
let inviteCode: string

/**
 * A push sends the whole record. With the default empty `members`, a push by the owner therefore
 * also drops the relations of those who had one.
 */
const member = (fields: JsonObject = {}) =>
  row('member', memberKey, { ownerId: owner.userId, status: 1, name: 'Mia', setting: {}, members: [], ...fields })
/**
 * `initKey` "me" marks a person's own member, the one record of hers that a sharer may put on the
 * stream.
 */
const me = (who: Caller, fields: JsonObject = {}) =>
  row('member', who.key(1), { ownerId: who.userId, extra: { initKey: 'me' }, ...fields })
const relation = (who: Caller, writable = false) => ({ recordKey: who.key(1), userId: who.userId, writable })
const period = (recordKey: string, fields: JsonObject = {}) => row('period', recordKey, { memberKey, ...fields })

async function fetchCode() {
  type Answer = { inviteCode: { inviteCode: string; validTime: number } }
  return (await owner.call<Answer>('fetchInviteCode', { memberKey })).inviteCode
}

const search = async (code: string) =>
  (await call<JsonObject>(server, 'searchMemberInvite', { inviteCode: code })).memberKey

/** As a phone does it: pull, then push. */
async function sync(who: Caller, ...rows: Row[]) {
  await who.pull(memberKey)
  // The pull before keeps the phone up to date, and a push that is dropped must look the same to
  // it as one that is taken.
  expect(await who.push(memberKey, ...rows)).toMatchObject({ needPull: false })
}

/**
 * The order counts: the endpoint creates the share, and only then does a push of her relation and
 * her own member have any effect.
 */
async function join(who: Caller) {
  await who.call('joinMemberInvite', { inviteCode })
  await sync(who, member({ members: [relation(who)] }), me(who))
}

/**
 * Reads the store past the endpoints, so that a check does not depend on what a caller may see or
 * has already pulled.
 */
const stored = () => server.records.newerThan(memberKey, -1, 100)
const storedMember = () => server.shares.memberOf(memberKey)?.record

beforeEach(async () => {
  server = createTestServer()
  owner = new Caller(server, 'ann')
  friend = new Caller(server, 'bea')
  third = new Caller(server, 'cy')
  // Number 1 is the key of her "me" in these tests, so the shared member takes another.
  memberKey = owner.key(2)
  await owner.push(memberKey, member(), period(owner.key(3)))
  inviteCode = (await fetchCode()).inviteCode
})

describe('a code', () => {
  test('is the same for a day, and needs no token to be looked up', async () => {
    expect(inviteCode).toMatch(/^[A-Z2-9]{8}$/)
    const { validTime } = await fetchCode()
    expect(Math.round((validTime - server.clock.now()) / DAY_MS)).toBe(1)
    // A minute before its end the code is still handed out, and `validTime` has not moved: asking
    // again does not prolong it.
    server.clock.set(validTime - 60_000)
    expect(await fetchCode()).toEqual({ inviteCode, validTime })
    expect(await search(inviteCode)).toBe(memberKey)

    // The end itself no longer counts as valid. The lookup wants a `validTime` later than now, and
    // `issue` deletes those up to now.
    server.clock.set(validTime)
    expect(await friend.call('joinMemberInvite', { inviteCode })).toEqual({ memberKey: '' })
    expect((await fetchCode()).inviteCode).not.toBe(inviteCode)
  })

  test('is only for a member of her own who still exists', async () => {
    await expect(friend.call('fetchInviteCode', { memberKey })).rejects.toThrow('memberKey of another account')
    const privateStream = { memberKey: `private@${owner.userId}` }
    await expect(owner.call('fetchInviteCode', privateStream)).rejects.toThrow('invalid memberKey')
    // The code's row is untouched by this push. `findInvited` sees the status 0 and answers with
    // an empty key.
    await sync(owner, member({ status: 0 }))
    expect(await search(inviteCode)).toBe('')
  })

  test('cannot be found by trying', async () => {
    // The "-" is in no real code, so these ten cannot hit by chance. After them even the right
    // code is refused.
    for (let attempt = 0; attempt < 10; attempt++) expect(await search(`AB-${attempt}`)).toBe('')
    await expect(search(inviteCode)).rejects.toThrow('too many wrong codes')
    // A signed-in caller is counted by her account, so strangers without a token cannot use up her
    // attempts.
    expect(await friend.call('joinMemberInvite', { inviteCode })).toEqual({ memberKey })
    server.clock.set(server.clock.now() + 10 * 60_000)
    expect(await search(inviteCode)).toBe(memberKey)
  })
})

test('a join lets her read, and no record does', async () => {
  // The record names a third account as a writer, but there is no row in `shares`, and only the
  // row gives access.
  await sync(owner, member({ members: [relation(third, true)] }))
  await expect(third.pull(memberKey)).rejects.toThrow('streamKey of another account')
  await expect(third.call('quitMemberInvite', { memberKey })).rejects.toThrow('never joined')

  const before = stored()
  // The friend's second join and the owner's join of her own member do nothing. Even the first one
  // leaves the stream as it was.
  for (const who of [friend, friend, owner]) await who.call('joinMemberInvite', { inviteCode })
  expect(stored()).toEqual(before)
  expect([await friend.streams(), await owner.streams()]).toEqual([[memberKey], [memberKey]])
  // The owner knows nothing of her yet, so a record without her relation removes nobody.
  await sync(owner, member({ name: 'Mimi' }))
  // The member was pushed again after the period, so it comes last.
  expect((await friend.pull(memberKey)).keys).toEqual([owner.key(3), memberKey])
  await expect(friend.pull(`private@${owner.userId}`)).rejects.toThrow('streamKey of another account')
})

describe('a push', () => {
  beforeEach(async () => {
    await join(friend)
    await join(third)
  })

  // Both friends must be listed each time. Leaving `third` out would end her share.
  const grant = (writable: boolean) => sync(owner, member({ members: [relation(friend, writable), relation(third)] }))

  test('of a reader gives her relation and her own member, and nothing else', async () => {
    // She claims the right to write, another account's id and a picture that is a number. The
    // first is ignored, the second replaced by her own id, and the third left out.
    const face = { userId: third.userId, userName: 'Bea', avatarUri: 5 }
    const members = [{ ...relation(friend, true), networkInfo: face }]
    const rows = [member({ name: 'Mine', status: 0, setting: { a: 1 }, members }), period(friend.key(5))]
    await sync(friend, ...rows, me(friend, { name: 'Bea' }))

    const ownRelation = { ...relation(friend), networkInfo: { userId: friend.userId, userName: 'Bea' } }
    expect(storedMember()).toEqual(member({ members: [ownRelation, relation(third)] }).record)
    // The period under her key is missing, because a reader gives no health records. The member
    // and her "me" changed last, so they have moved behind the other two.
    expect(stored().map(({ recordKey }) => recordKey)).toEqual([owner.key(3), third.key(1), memberKey, friend.key(1)])
  })

  test('of a friend cannot make the record too large for the owner to send', async () => {
    const before = storedMember()
    // `Rights` measures the merged record against half of `MAX_RECORD_LENGTH` and drops the change
    // as a whole, so her earlier relation stays.
    const networkInfo = { userId: friend.userId, userName: 'x'.repeat(1024 * 1024 - 500) }
    await sync(friend, member({ members: [{ ...relation(friend), networkInfo }] }))
    expect(storedMember()).toEqual(before)
  })

  test('of a writer also gives health records and the setting, until the owner takes the right back', async () => {
    await grant(true)
    // A writer may also change a period that the owner made, here to status 0, and add a record
    // whose key names no account.
    const rows = [period(friend.key(5)), period(owner.key(3), { status: 0 }), row('event', 'e', { memberKey })]
    await sync(friend, member({ name: 'Mine', setting: { a: 1 }, updateTime: 9 }), ...rows)
    const members = [relation(friend, true), relation(third)]
    // The name "Mine" is lost while the setting and the time 9 arrive: 9 is later than the stored
    // time and not in the future.
    expect((await owner.pull(memberKey)).rows).toEqual([member({ setting: { a: 1 }, updateTime: 9, members }), ...rows])

    await grant(false)
    await sync(friend, period(friend.key(6)))
    expect((await owner.pull(memberKey)).rows).toEqual([])
  })

  // Each row breaks a single rule for a friend who does have the right to write, so the right
  // itself cannot be the reason for the drop.
  test.each<[string, () => Row]>([
    ['a setting', () => row('setting', 'app_passLock', { memberKey })],
    ['a period of another member', () => period(friend.key(5), { memberKey: owner.key(8) })],
    ['a period under the key of another member’s', () => period(owner.key(9))],
    ['a third account’s member', () => me(third, { name: 'Forged' })],
    ['another member of the owner', () => me(owner)],
    ['a member of hers that is not "me"', () => row('member', friend.key(7), { ownerId: friend.userId })],
    ['a "me" that claims to be the owner’s', () => me(friend, { ownerId: owner.userId })],
    ['a "me" with another’s face', () => me(friend, { networkInfo: { userId: third.userId } })],
    ['a relation under another’s key', () => member({ members: [{ ...relation(friend), recordKey: third.key(1) }] })],
  ])('of a writer drops %s without a refusal', async (_, hostile) => {
    // Gives the owner a second member with a period, so that one of the cases has a foreign key to
    // collide with.
    await owner.push(owner.key(8), period(owner.key(9), { memberKey: owner.key(8) }))
    await grant(true)
    const before = stored()
    await sync(friend, hostile())
    expect(stored()).toEqual(before)
  })

  test('cannot list the owner as a sharer of a member that she never joined', async () => {
    // The owner never joined the friend's member. The record is still taken, but `withRealSharers`
    // strikes the relation out.
    await sync(friend, me(friend, { members: [relation(owner)] }))
    expect(stored().at(-1)?.record).toMatchObject({ recordKey: friend.key(1), members: [] })
  })

  test('that sends back all that was pulled is no news, and the owner cannot rewrite a friend', async () => {
    await grant(true)
    const before = stored()
    // Pulls from the very start, so that each phone sends back the whole stream.
    for (const who of [owner, friend, third]) await sync(who, ...(await who.pull(memberKey, -1)).rows)
    // The key of a member record names its account, so even the owner of the stream cannot write
    // it for somebody else.
    await sync(owner, me(friend, { name: 'Forged' }))
    expect(stored()).toEqual(before)
  })

  test('is asked for by an audit only as far as it would be taken', async () => {
    await grant(true)
    const later = { updateTime: 2 }
    const rows = [member(later), period('p'), me(friend, later), me(third, later)]
    expect(await owner.audit(memberKey, ...rows)).toEqual([memberKey, 'p'])
    expect(await friend.audit(memberKey, ...rows)).toEqual([memberKey, 'p', friend.key(1)])
    // The audit judges by names alone, and by name a reader may not write the shared member. Her
    // relation in it is taken only when she pushes it herself.
    expect(await third.audit(memberKey, ...rows)).toEqual([third.key(1)])
  })
})

describe('the end of a share', () => {
  const quit = () => friend.call('quitMemberInvite', { memberKey })
  const remove = () => owner.call('removeMemberInvite', { memberKey, memberId: friend.userId })
  // Sends the record with no relations at all, which `endDropped` takes as the end of the share.
  const drop = () => sync(owner, member())

  beforeEach(async () => {
    await join(friend)
    // Makes her a writer, so that what is dropped later is dropped because of the end and not
    // because she could only read.
    await sync(owner, member({ members: [relation(friend, true)] }))
    await friend.pull(memberKey)
  })

  describe.each([
    ['her quit', quit],
    ['a removal', remove],
    ['a push without her relation', drop],
  ])('by %s', (_, end) => {
    test('tells her once, shows her nothing later, and takes nothing from her', async () => {
      await end()
      await sync(owner, member({ name: 'Later' }), period(owner.key(4)))
      // Whichever way the share ended, the other requests follow. They must neither fail nor
      // replace the farewell.
      await quit()
      await remove()

      const before = stored()
      // Her phone may not know of the end yet, so its push is dropped quietly instead of being
      // refused.
      expect(await friend.push(memberKey, period(friend.key(5)), me(friend))).toMatchObject({ needPull: false })
      expect(await friend.audit(memberKey, period(friend.key(5)), me(friend))).toEqual([])
      expect(stored()).toEqual(before)
      expect(await friend.streams()).toEqual([])
      // The farewell has the old name "Mia" and no relation of hers. The name "Later" and the new
      // period came after the end.
      expect((await friend.pull(memberKey)).rows).toEqual([member()])
      expect((await friend.pull(memberKey)).rows).toEqual([])
      // A phone that starts over from -1 gets the farewell again, and still nothing else.
      expect((await friend.pull(memberKey, -1)).rows).toEqual([member()])
    })

    test('lets her join again as a reader who has missed nothing', async () => {
      await sync(owner, period(owner.key(4)))
      await end()
      await sync(owner, period(owner.key(5)))
      // Pulling the farewell must not move her past the periods that she has not seen: one came
      // before the end, the other after it.
      await friend.pull(memberKey)

      // Needs a newly fetched code, since a removal or a dropped relation withdraws the old one.
      await friend.call('joinMemberInvite', await fetchCode())
      expect((await friend.pull(memberKey)).keys).toEqual([owner.key(4), owner.key(5), memberKey])
      // She was a writer before and claims it again. Her old relation is gone from the stored
      // record, so she comes back as a reader.
      await sync(friend, member({ members: [relation(friend, true)] }))
      expect(storedMember()?.members).toEqual([relation(friend)])
    })
  })

  test.each([
    ['her quit', quit],
    ['the end of her account', () => friend.call('cancelAccount')],
  ])('by %s reaches the owner, and takes her own member off the stream', async (_, end) => {
    await end()
    expect((await owner.pull(memberKey)).rows).toEqual([member()])
    expect((await owner.pull(memberKey, -1)).keys).not.toContain(friend.key(1))
    // Leaving of her own accord does not end the code, so others can still use it.
    expect(await search(inviteCode)).toBe(memberKey)
  })

  test.each([remove, drop])('by the owner ends the old code too (%#)', async (end) => {
    await end()
    expect(await search(inviteCode)).toBe('')
    const fresh = await fetchCode()
    // A repeated removal finds the state "removed" and leaves the fresh code alone.
    await remove()
    expect(await search(fresh.inviteCode)).toBe(memberKey)
  })

  test('by a removal is the owner’s alone, and is news to all of her phones', async () => {
    const params = { memberKey, memberId: friend.userId }
    await expect(friend.call('removeMemberInvite', params)).rejects.toThrow('memberKey of another account')
    // A second phone of the same account, with its own place in the stream.
    const tablet = new Caller(server, 'ann')
    await tablet.pull(memberKey)

    await remove()
    // The removal happens on the server, so even the phone that asked for it has to pull the
    // changed record.
    for (const phone of [owner, tablet]) expect((await phone.pull(memberKey)).rows).toEqual([member()])
  })

  test.each(['cancelAccount', 'renewAccount'])('by the owner’s %s is told, not refused', async (endpoint) => {
    await owner.call(endpoint)
    expect(await friend.push(memberKey, period(friend.key(5)))).toMatchObject({ needPull: false })
    // The member has gone with the owner's records, so this can only come from the farewell kept
    // in the share's row.
    expect((await friend.pull(memberKey)).rows).toEqual([member()])
    // Works without a member record: the row is enough to show that she had joined.
    await quit()
    expect(stored()).toEqual([])
    expect(await search(inviteCode)).toBe('')
  })
})
