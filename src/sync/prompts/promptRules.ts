import type { SyncRecovery, SyncRunningState } from '@/domain/account/syncState'

export type SyncTipKind = 'syncing' | 'done'

/** By session id; 0 for none. */
export interface TipMemory {
  /** The last first sync that was seen to finish. Its tip outlives the ordinary sessions that follow. */
  completed: number
  dismissed: Record<SyncTipKind, number>
}

export const NO_TIPS_YET: TipMemory = { completed: 0, dismissed: { syncing: 0, done: 0 } }

/** Answers the same object while there is nothing new to remember. */
export function rememberProgress(memory: TipMemory, progress: SyncRunningState, isOn: boolean): TipMemory {
  if (!isOn || !progress.sessionId) return NO_TIPS_YET
  const isDone = progress.lastMode === 'initial' && progress.status === 'success'
  return isDone && memory.completed !== progress.sessionId ? { ...memory, completed: progress.sessionId } : memory
}

export function chooseTip(
  { completed, dismissed }: TipMemory,
  { sessionId, mode, status }: SyncRunningState,
  recovery: SyncRecovery | null,
): { kind: SyncTipKind; sessionId: number } | undefined {
  const isOvertaken = mode === 'initial' && sessionId !== completed
  if (completed && !isOvertaken && dismissed.done !== completed) {
    // The notice would cover it after a moment.
    return isNoticeDue(recovery) ? undefined : { kind: 'done', sessionId: completed }
  }
  const isRestoring = mode === 'initial' && status === 'syncing' && recovery?.sessionId === sessionId
  return isRestoring && dismissed.syncing !== sessionId ? { kind: 'syncing', sessionId } : undefined
}

/** A first sync that brought nobody to a phone that had members of its own is no news. */
export function isNoticeDue(recovery: SyncRecovery | null): recovery is SyncRecovery {
  return !!recovery?.completed && (recovery.restoredMemberKeys.length > 0 || !recovery.hadLocalMembers)
}

/** The pill unfolds at a milestone, unless she has folded it today; between milestones it stays as she left it. */
export function needExpand(recorded: { days: number; records: number }, closeTime: number, today: number): boolean {
  const isMilestone = recorded.days === 1 ? recorded.records === 2 : recorded.days % 6 === 2
  return isMilestone ? closeTime < today : closeTime === 0
}
