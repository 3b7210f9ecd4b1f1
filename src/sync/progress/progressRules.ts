import {
  getDefaultSyncRunningState,
  type SyncMode,
  type SyncRetryState,
  type SyncRunningState,
} from '@/domain/account/syncState'
import { HOUR_MS } from '@/framework/dates/DateTimeUtil'

import type { SyncState } from '../engine/syncState'
import type { PendingState } from '../queue/SyncListDao'

export function isRetryOnlyPendingState({ count, retryCount }: PendingState): boolean {
  return count > 0 && retryCount === count
}

/** She watches the sync that she has just switched on. Of any other she hears only after half a day of failures. */
export function shouldShowSyncFailure(mode: SyncMode, { count, totalPostTime }: SyncRetryState): boolean {
  return mode === 'initial' || (count > 5 && totalPostTime > 12 * HOUR_MS)
}

export function getFirstFailureTime({ lastTime, totalPostTime }: SyncRetryState): number {
  return Math.max(0, lastTime - totalPostTime)
}

export function describeFailure({ count, error, isExplained, streamKey }: SyncRetryState) {
  return { retryCount: count, error: error ?? null, isExplained, failureStreamKey: streamKey ?? '' }
}

/** What is shown after a start, before any round. */
export function getRestoredState({ on, lastSyncTime }: SyncState, retryState: SyncRetryState): SyncRunningState {
  const idle = getDefaultSyncRunningState()
  if (!on) return idle
  if (shouldShowSyncFailure('incremental', retryState)) {
    const times = { startTime: getFirstFailureTime(retryState), endTime: retryState.lastTime }
    return { ...idle, status: 'failed', ...times, ...describeFailure(retryState) }
  }
  return lastSyncTime ? { ...idle, status: 'success', endTime: lastSyncTime } : idle
}
