import {
  getDefaultSyncRunningState,
  type SyncMode,
  type SyncRetryState,
  type SyncRunningState,
} from '@/domain/account/syncState'
import { hasAnyRecords } from '@/engine/members/ownRecords'
import { BaseService, type ServiceContext } from '@/framework/modules/BaseService'
import { Utils } from '@/framework/util/Utils'

import type { SyncState } from '../engine/syncState'
import type { PendingState } from '../queue/SyncListDao'
import {
  describeFailure,
  getFirstFailureTime,
  getRestoredState,
  isRetryOnlyPendingState,
  shouldShowSyncFailure,
} from './progressRules'

declare module '@/framework/catalogue' {
  interface Services {
    SyncMonitorService: SyncMonitorService
  }
}

const NO_FAILURE = { retryCount: 0, error: null, failureStreamKey: '' }

/**
 * Tells the screens about the rounds, in the running values "syncProgress" and "syncRecovery". A session opens when
 * there is work and closes with the first complete round, so several rounds show as one. It is open while the progress
 * has a `mode`. Only the engine calls this service.
 */
export class SyncMonitorService extends BaseService {
  private enabled = false
  private sequence = 0
  /** Her own members that the open initial session did not bring. */
  private readonly ownMemberKeys = new Set<string>()

  constructor() {
    super('SyncMonitorService')
  }

  override init(context: ServiceContext): void {
    super.init(context)
    this.invalidate()
  }

  invalidate(): void {
    this.enabled = false
    this.update(getDefaultSyncRunningState())
    if (this.getRunningState('syncRecovery')) this.updateRunningState('syncRecovery', null)
  }

  restore(syncState: SyncState, retryState: SyncRetryState): void {
    this.enabled = syncState.on
    this.update(getRestoredState(syncState, retryState))
  }

  enable(): void {
    this.enabled = true
  }

  /** Call this when there is work. An open session may turn into an initial one, but never back. */
  begin(mode: Exclude<SyncMode, 'none'> = 'incremental'): void {
    const { state, isOpen } = this
    if (!this.enabled || (isOpen && (state.mode === 'initial' || mode === 'incremental'))) return

    const session = { sessionId: isOpen ? state.sessionId : ++this.sequence, mode, lastMode: mode }
    // A failure stays on the screen although there is new work.
    if (state.status === 'failed' && mode === 'incremental') return this.update(session)
    const startTime = isOpen ? state.startTime : Date.now()
    this.update({ ...getDefaultSyncRunningState(), ...session, status: 'syncing', startTime })
    if (mode === 'initial') this.beginRecovery(session.sessionId)
  }

  onPending(pending: PendingState): void {
    const { mode, status } = this.state
    if (mode === 'incremental' && status === 'syncing' && isRetryOnlyPendingState(pending)) {
      this.update({ status: 'retrying', endTime: pending.lastSendTime || Date.now() })
    }
  }

  onError(retryState: SyncRetryState): void {
    const { state, isOpen } = this
    const failed = shouldShowSyncFailure(state.mode, retryState)
    if (!this.enabled || (!failed && (!isOpen || state.status === 'retrying'))) return
    this.update({
      status: failed ? 'failed' : 'retrying',
      startTime: state.startTime || getFirstFailureTime(retryState),
      endTime: state.status === 'failed' ? state.endTime : Date.now(),
      ...describeFailure(retryState),
    })
  }

  /** A round was complete. */
  onSuccess(): void {
    const { state, isOpen } = this
    if (!isOpen && state.status !== 'failed') return
    this.update({ mode: 'none', status: 'success', endTime: Date.now(), ...NO_FAILURE })
    if (state.mode === 'initial') this.completeRecovery()
  }

  /** The member that is made after a failed round has not been restored. */
  onMemberCreated(memberKey: string): void {
    this.ownMemberKeys.add(memberKey)
  }

  /** A first pass has brought nobody, so the account has no history. That is told now: what this phone sends takes longer. */
  onNothingFound(): void {
    if (this.state.mode === 'initial') this.completeRecovery()
  }

  private get state(): SyncRunningState {
    return this.getRunningState('syncProgress')
  }

  private get isOpen(): boolean {
    return this.state.mode !== 'none'
  }

  private update(patch: Partial<SyncRunningState>): void {
    const next = { ...this.state, ...patch }
    if (!Utils.deepEqual(next, this.state)) this.updateRunningState('syncProgress', next)
  }

  private beginRecovery(sessionId: number): void {
    this.ownMemberKeys.clear()
    for (const key of this.getLocalMemberKeys()) this.ownMemberKeys.add(key)
    const hadLocalMembers = this.isSigningIn() ? hasAnyRecords(this.getModuleManager()) : this.ownMemberKeys.size > 0
    this.updateRunningState('syncRecovery', { sessionId, hadLocalMembers, restoredMemberKeys: [], completed: false })
  }

  /** She looks for her history then. A "me" that she has brought along without a record is none. */
  private isSigningIn(): boolean {
    return this.getSetting('loginStatus').opensSync === true
  }

  private completeRecovery(): void {
    const recovery = this.getRunningState('syncRecovery')
    const restoredMemberKeys = this.getLocalMemberKeys().filter((key) => !this.ownMemberKeys.has(key))
    if (recovery) this.updateRunningState('syncRecovery', { ...recovery, restoredMemberKeys, completed: true })
  }

  private getLocalMemberKeys(): string[] {
    return this.getService('MemberService')
      .getLocalMembers()
      .map(({ recordKey }) => recordKey)
  }
}
