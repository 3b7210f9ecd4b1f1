import { describe, expect, test } from 'vitest'

import type { MemberRecord } from '@/domain/records'
import type { BaseRecord } from '@/framework/catalogue'
import { HOUR_MS } from '@/framework/dates/DateTimeUtil'

import { type PullSituation, resolveConflict } from './conflictRule'
import { listRoundStreams, needFollowStream, type Outlook } from './following'
import { getRecordStreamKeys } from './streamKeys'

const NOW = 100 * HOUR_MS
const sharer = (userId: number) => ({ recordKey: `me@${userId}`, userId, writable: false })

/** She is user 1. A record belongs to the user that ends its key. */
function record<T extends BaseRecord = MemberRecord>(recordKey: string, fields: object = {}): T {
  const ownerId = Number(recordKey.split('@')[1] ?? 1)
  return { recordKey, ownerId, status: 1, updateTime: 5, members: [], ...fields } as unknown as T
}

const members = [
  record('me@1'),
  record('deleted-today@1', { status: 0, updateTime: NOW - 23 * HOUR_MS }),
  record('deleted-before@1', { status: 0, updateTime: NOW - 25 * HOUR_MS }),
  record('anonymous@0', { members: [sharer(1)] }),
  record('shared@2', { members: [sharer(1)] }),
  record('shared-deleted@2', { members: [sharer(1)], status: 0 }),
  record('left@2'),
  record('leaving@2'),
]

const outlook = (more: Partial<Outlook>): Outlook => ({
  userId: 1,
  now: NOW,
  isAllowed: true,
  members,
  mayRead: (member) => member.members.length > 0,
  untoldLeaves: ['leaving@2'],
  serverStreams: [],
  invitedStreamKeys: [],
  getLastSyncTime: () => 10,
  ...more,
})

describe('following', () => {
  test.each([
    // stream, with sync on: as a local one, from the server's list; with sync off: the same
    ['private@1', true, true, false, false],
    ['me@1', true, true, false, false],
    ['deleted-today@1', true, true, false, false],
    ['deleted-before@1', false, false, false, false],
    ['anonymous@0', false, false, false, false],
    ['shared@2', true, true, true, true],
    ['shared-deleted@2', true, false, true, false],
    ['left@2', false, true, false, false],
    ['leaving@2', false, false, false, false],
    ['unknown@2', false, true, false, false],
    ['invited@2', false, true, false, true],
  ])('%s: %s %s, %s %s', (streamKey, ...expected) => {
    const answers = [true, false].flatMap((isAllowed) =>
      [false, true].map((fromServer) =>
        needFollowStream(outlook({ isAllowed, invitedStreamKeys: ['invited@2'] }), streamKey, fromServer),
      ),
    )
    expect(answers).toEqual(expected)
  })

  test.each([
    { news: 'private@1', local: ['me@1', 'deleted-today@1', 'shared-deleted@2'] },
    { news: 'leaving@2', local: ['me@1', 'deleted-today@1', 'shared-deleted@2'] },
    { news: 'shared@2', local: [] },
  ])('with news on $news a round passes the invited, private and listed streams, then $local', ({ news, local }) => {
    const listed = ['shared@2', 'leaving@2', 'invited@2', 'private@1']
    const serverStreams = listed.map((streamKey) => ({ streamKey, lastSyncTime: streamKey === news ? 11 : 10 }))
    const streams = listRoundStreams(outlook({ serverStreams, invitedStreamKeys: ['invited@2'] }))
    expect(streams).toEqual(['invited@2', 'private@1', 'shared@2', ...local])
  })
})

test.each([
  ['setting', record('app_theme'), ['private@1']],
  ['period', record('p@1', { memberKey: 'shared@2' }), ['shared@2']],
  ['member', record('me@1'), ['me@1', 'shared@2', 'private@1']],
  ['member', record('shared@2'), ['shared@2']],
])('a %s like %o travels on %o', (recordType, given, streams) => {
  const item = { module: 'app', recordType, record: given }
  expect(getRecordStreamKeys(item, 1, [members[0]!, members[4]!])).toEqual(streams)
})

describe('of two versions', () => {
  const ordinary = { userId: 1, streamKey: 'me@1', isFirstPass: false, trustsOwnTimes: true, hasBeenPulled: () => true }
  const first = { isFirstPass: true }
  const signedIn = { isFirstPass: true, trustsOwnTimes: false }
  const elsewhere = { streamKey: 'private@1' }
  const unpulled = { hasBeenPulled: () => false }
  const [later, deleted, friends] = [{ updateTime: 9 }, { status: 0 }, { ownerId: 2 }]

  function resolve(recordType: string, local: object, pulled: object, situation: Partial<PullSituation>, key = 'me@1') {
    const item = { module: 'app', recordType, record: record(key, { memberKey: 'me@1', ...pulled }) }
    return resolveConflict(item, record(key, { memberKey: 'me@1', ...local }), { ...ordinary, ...situation })
  }

  test.each<[string, string, object, object, Partial<PullSituation>, 'local' | 'pulled']>([
    ['period', 'edited later, as a rule', later, {}, {}, 'pulled'],
    ['period', 'edited later, in any first pass', later, {}, signedIn, 'local'],
    ['period', 'of the same time, in a first pass', {}, {}, first, 'pulled'],
    [
      'period',
      "of hers, on a friend's stream",
      {},
      { ...later, memberKey: 'shared@2' },
      { streamKey: 'shared@2' },
      'local',
    ],
    ['period', "with the key of a friend's, on her own stream", { ...later, memberKey: 'shared@2' }, {}, {}, 'pulled'],
    ['period', 'that has moved to a new "me" here', { ...later, memberKey: 'new@1' }, {}, {}, 'local'],
    ['period', 'that has moved to a new "me" there', { memberKey: 'old@1' }, later, {}, 'pulled'],
    ['setting', 'edited later, when she switches on again', later, {}, first, 'local'],
    ['setting', 'edited later, after a sign-in', later, {}, signedIn, 'pulled'],
    ['member', 'edited later, as a rule', later, {}, {}, 'pulled'],
    ['member', 'edited later, when she switches on again', later, {}, first, 'local'],
    ['member', 'edited later, after a sign-in', later, {}, signedIn, 'pulled'],
    ['member', 'on another stream', {}, later, elsewhere, 'local'],
    ['member', 'of hers on another stream, before her own', {}, later, { ...elsewhere, ...unpulled }, 'local'],
    ['member', 'of a friend on another stream, before her own', friends, {}, { ...elsewhere, ...unpulled }, 'pulled'],
    ['member', 'deleted on another stream', later, deleted, elsewhere, 'pulled'],
    ['member', 'deleted here', deleted, later, {}, 'local'],
    ['member', 'deleted here and later there', deleted, { ...deleted, ...later }, elsewhere, 'pulled'],
    ['member', 'deleted there and later here', { ...deleted, ...later }, deleted, {}, 'local'],
  ])('a %s %s', (recordType, _when, local, pulled, situation, winner) => {
    expect(resolve(recordType, local, pulled, situation) ? 'pulled' : 'local').toBe(winner)
  })

  test.each([
    { key: 'mia@1', relations: [sharer(3), sharer(4)] },
    { key: 'shared@2', relations: [sharer(4)] },
  ])('a kept member $key has the relations $relations', ({ key, relations }) => {
    const kept = resolve(
      'member',
      { ...later, members: [sharer(3)] },
      { members: [sharer(4)] },
      { ...first, streamKey: key },
      key,
    )
    expect(kept).toMatchObject({ ...later, members: relations })
  })
})
