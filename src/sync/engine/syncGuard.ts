/** The steps of the setting "syncGuard": the account of failed rounds, and each stream's audits. */
import type { SyncAuditState, SyncGuard, SyncRetryState } from '@/domain/account/syncState'
import { DAY_MS, HOUR_MS } from '@/framework/dates/DateTimeUtil'
import { Explanation } from '@/framework/util/Explanation'
import { Utils } from '@/framework/util/Utils'

const AUDIT_EVERY_MS = 3 * DAY_MS
const LASTING_FAILURE = { count: 10, ms: 3 * DAY_MS }

export function getRetryState(guard: SyncGuard | null): SyncRetryState {
  return { count: 0, lastTime: 0, totalPostTime: 0, lastReportTime: 0, ...guard?.retryState }
}

export function withRetryState(guard: SyncGuard | null, retryState: SyncRetryState): SyncGuard {
  return { auditStates: {}, ...guard, retryState }
}

/** `streamKey` is empty for a failure outside a stream's pass. */
export function afterFailure(state: SyncRetryState, streamKey: string, error: unknown, now: number): SyncRetryState {
  const totalPostTime = state.totalPostTime + (state.lastTime ? now - state.lastTime : 0)
  // A refusal without a word explains nothing.
  const isExplained = error instanceof Explanation && !!error.message
  const reason = { error: Utils.getErrorMsg(error), isExplained }
  return { ...state, count: state.count + 1, lastTime: now, totalPostTime, ...reason, streamKey }
}

export function afterQuietRound(state: SyncRetryState): SyncRetryState {
  return { ...state, count: 0, lastTime: 0, totalPostTime: 0, error: null, streamKey: '' }
}

export function isReportDue({ count, totalPostTime, lastReportTime }: SyncRetryState, now: number): boolean {
  return count >= LASTING_FAILURE.count && totalPostTime >= LASTING_FAILURE.ms && lastReportTime + HOUR_MS < now
}

export function getAuditState(guard: SyncGuard | null, streamKey: string): SyncAuditState {
  return { pushCount: 0, lastTime: 0, startTime: 0, ...guard?.auditStates?.[streamKey] }
}

export function withAuditState(guard: SyncGuard | null, streamKey: string, patch: Partial<SyncAuditState>): SyncGuard {
  const auditStates = { ...guard?.auditStates, [streamKey]: { ...getAuditState(guard, streamKey), ...patch } }
  return { ...guard, retryState: getRetryState(guard), auditStates }
}

/** One that did not finish is tried again after an hour. */
export function isAuditDue({ lastTime, startTime }: SyncAuditState, now: number): boolean {
  return lastTime + AUDIT_EVERY_MS <= now && startTime + HOUR_MS <= now
}
