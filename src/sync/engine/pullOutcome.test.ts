import { expect, test } from 'vitest'

import type { BaseRecord } from '@/framework/catalogue'

import { choosePullOutcome, type Encounter, type PullOutcome } from './pullOutcome'

const version = (updateTime: number, more: object = {}): BaseRecord => ({
  id: 1,
  userId: 1,
  ownerId: 1,
  recordKey: 'mia@1',
  status: 1,
  createTime: 1,
  updateTime,
  ...{ memberKey: 'mia@1', members: [] },
  ...more,
})
const local = version(7)
const deleted = version(5, { status: 0 })

const known = { versions: [version(3)], isQueued: true }
const unqueued = { ...known, isQueued: false }
const later = { ...known, versions: [version(6), local] }

interface Case extends Partial<Omit<Encounter, 'pulled'>> {
  what: string
  pulled?: BaseRecord
  basedOn?: number
  outcome: PullOutcome
}

test.each<Case>([
  { what: 'event that both phones have changed', outcome: 'merged' },
  { what: 'event that is the same on both', pulled: { ...local, id: 9, userId: 2 }, outcome: 'settled' },
  { what: 'event that she may only read', mayOnlyRead: true, outcome: 'accepted' },
  { what: 'event that has moved to another member', pulled: version(5, { memberKey: 'eve@1' }), outcome: 'disputed' },
  { what: 'event that was deleted elsewhere', pulled: deleted, outcome: 'merged' },

  { what: 'event in the first pass', known: unqueued, isFirstPass: true, outcome: 'disputed' },
  { what: 'event in the first pass whose changes are queued', isFirstPass: true, outcome: 'merged' },
  { what: 'event that is older than all, in the first pass', known: later, isFirstPass: true, outcome: 'kept' },
  { what: 'event that is older than all and sent again', known: later, basedOn: 5, outcome: 'kept' },
  { what: 'event that was changed by a slow clock', known: later, basedOn: 4, outcome: 'merged' },

  { what: 'member whom she may only read', mayOnlyRead: true, outcome: 'merged' },
  { what: 'member who was deleted elsewhere', pulled: deleted, outcome: 'disputed' },
  { what: 'member on the private stream', streamKey: 'private@1', outcome: 'disputed' },
  {
    what: 'member on the private stream who is "me" on both',
    streamKey: 'private@1',
    known: { ...known, isForerunner: true },
    outcome: 'merged',
  },
])('a pulled $what is $outcome', ({ what, pulled = version(5), basedOn, outcome, ...given }) => {
  const [recordType = ''] = what.split(' ')
  const usual = { local, known, userId: 1, streamKey: 'mia@1', isFirstPass: false, mayOnlyRead: false }
  const item = { module: 'app', recordType, record: pulled, basedOn }
  expect(choosePullOutcome({ ...usual, ...given, pulled: item })).toBe(outcome)
})
