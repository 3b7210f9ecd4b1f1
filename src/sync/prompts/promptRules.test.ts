import { expect, test } from 'vitest'

import { getDefaultSyncRunningState, type SyncRunningState } from '@/domain/account/syncState'

import { chooseTip, needExpand, NO_TIPS_YET, rememberProgress } from './promptRules'

test('the tip of a finished first sync outlives ordinary sessions, and gives way to the next first sync', () => {
  let memory = NO_TIPS_YET
  const tipAt = (state: Partial<SyncRunningState>, isOn = true) => {
    const progress = { ...getDefaultSyncRunningState(), ...state }
    const recovery = { sessionId: progress.sessionId, hadLocalMembers: true, restoredMemberKeys: [], completed: false }
    memory = rememberProgress(memory, progress, isOn)
    return chooseTip(memory, progress, recovery)
  }
  expect(tipAt({ sessionId: 1, mode: 'initial', status: 'syncing' })).toEqual({ kind: 'syncing', sessionId: 1 })
  expect(tipAt({ sessionId: 1, mode: 'initial', status: 'retrying' })).toBeUndefined()
  expect(tipAt({ sessionId: 1, lastMode: 'initial', status: 'success' })).toEqual({ kind: 'done', sessionId: 1 })
  expect(tipAt({ sessionId: 2, lastMode: 'incremental', status: 'success' })).toEqual({ kind: 'done', sessionId: 1 })
  expect(tipAt({ sessionId: 3, mode: 'initial', status: 'syncing' })).toEqual({ kind: 'syncing', sessionId: 3 })
  expect(tipAt({ sessionId: 3, lastMode: 'initial', status: 'success' }, false)).toBeUndefined()
})

test('while a notice is due, the tip of a first sync waits once that is done, and stays until then', () => {
  const recovery = { sessionId: 1, hadLocalMembers: false, restoredMemberKeys: [], completed: true }
  const tipAt = (state: Partial<SyncRunningState>) => {
    const progress = { ...getDefaultSyncRunningState(), sessionId: 1, ...state }
    return chooseTip(rememberProgress(NO_TIPS_YET, progress, true), progress, recovery)?.kind
  }
  expect(tipAt({ mode: 'initial', status: 'syncing' })).toBe('syncing')
  expect(tipAt({ lastMode: 'initial', status: 'success' })).toBeUndefined()
})

const TODAY = 1000

test.each([
  { days: 1, records: 1, closeTime: -1, expands: false },
  { days: 1, records: 2, closeTime: -1, expands: true },
  { days: 8, records: 9, closeTime: TODAY - 1, expands: true },
  { days: 8, records: 9, closeTime: TODAY + 1, expands: false },
  { days: 9, records: 9, closeTime: TODAY - 1, expands: false },
  { days: 9, records: 9, closeTime: 0, expands: true },
])('the pill with $records records on $days days, folded at $closeTime', ({ closeTime, expands, ...recorded }) => {
  expect(needExpand(recorded, closeTime, TODAY)).toBe(expands)
})
