import { LockAction, type LockHistoryEntry, type PassLock } from '@/domain/account/lock'
import type { LoginType } from '@/framework/constants'
import { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'
import { log } from '@/framework/util/log'

import { digestOf, MaxErrorCount, opensLock, readLock, withActions } from './lockRules'

declare module '@/framework/catalogue' {
  interface Services {
    LockService: LockService
  }
}

export interface Attempt {
  pass: boolean
  remain: number
}

/** Who has got in by signing in again. */
export interface LetIn {
  /** Whether the records behind the lock are hers. */
  isOwner: boolean
}

const cleared = (lock: PassLock): PassLock => ({ ...lock, on: false, password: '' })

/** Her pattern, her tries and the log of both. Whoever has the digest has the pattern: it is never logged or reported. */
export class LockService extends BaseService {
  private waitingSteps: (() => void)[] = []

  constructor() {
    super('LockService')
  }

  override onFirstScreen(): void {
    if (this.getLock().on) this.showLock()
  }

  getLock(): PassLock {
    return readLock(this.getSetting('passLock'))
  }

  getLockActions(): readonly LockHistoryEntry[] {
    return this.getSetting('lockActions')
  }

  getRemainCount(): number {
    return this.getLock().on ? Math.max(0, MaxErrorCount - this.getErrorCount()) : MaxErrorCount
  }

  /** Decides before it first waits, so that neither a slow nor a full disk gives anybody another try. */
  async checkPasssword(pattern: string): Promise<Attempt> {
    const lock = this.getLock()
    if (this.getRemainCount() === 0) return { pass: false, remain: 0 }
    if (lock.on && !opensLock(pattern, lock)) return { pass: false, remain: await this.countError() }
    // Saves only if needed. A needless save would be the newest at the next sync, and undo her change on another phone.
    if (lock.on && this.getErrorCount() > 0) this.resetErrorCount()
    const steps = this.waitingSteps
    this.hideLock()
    for (const step of steps) log.guard('the step after the lock', step)
    return { pass: true, remain: MaxErrorCount }
  }

  setPassword(pattern: string): Promise<void> {
    return this.command((change) => {
      const lock = this.getLock()
      this.putLock(change, { ...lock, on: true, password: digestOf(pattern), errorCount: 0 })
      this.putActions(change, lock.on ? [LockAction.Change] : [LockAction.On, LockAction.Change])
    })
  }

  turnOffPassword(): Promise<void> {
    return this.command((change) => {
      this.putLock(change, { ...cleared(this.getLock()), errorCount: 0 })
      this.putActions(change, [LockAction.Off])
    })
  }

  async forgetPassword(): Promise<void> {
    await this.command((change) => this.putActions(change, [LockAction.Forget]))
    void this.getService('ServerService').saveUserAction('ForgetPassword')
  }

  /** What the server grants lasts until the data is next loaded: the stored lock stays as it is. */
  async checkForceUnlock(): Promise<boolean> {
    const user = this.bindUser()
    const server = this.getService('ServerService')
    if (!(await server.shouldForceUnlock()) || !user.isCurrent()) return false
    this.hideLock()
    await user.command((change) => this.putActions(change, [LockAction.ForceUnlock])).catch(logUnsaved)
    void server.saveUserAction('ForceUnlock')
    return true
  }

  async relogin(type: LoginType): Promise<LetIn> {
    return this.letIn(await this.getService('LoginService').reloginByType(type))
  }

  async reloginByEmail(email: string, password: string): Promise<LetIn> {
    return this.letIn(await this.getService('LoginService').reloginByEmail(email, password))
  }

  /** A stranger gets into his own account, but past no lock that others would find open when he has signed out. */
  private async letIn({ isOwner, unlocks }: LetIn & { unlocks: number | undefined }): Promise<LetIn> {
    if (unlocks === undefined) this.hideLock()
    else await this.reloginClearPassword(unlocks)
    return { isOwner }
  }

  /** After a sign-in that the server has confirmed. `userId` is whose records the lock guards. */
  async reloginClearPassword(userId = this.getUserId()): Promise<void> {
    if (userId === this.getUserId()) {
      await this.command((change) => {
        this.putLock(change, cleared(this.getLock()))
        this.putActions(change, [LockAction.Relogin])
      })
    } else {
      await this.clearInTable(userId)
    }
    this.hideLock()
    void this.getService('ServerService').saveUserAction('ReloginClearPassword')
  }

  /**
   * Runs `step` at once, or when her pattern has opened the lock. Any other way in may be a stranger's, and drops it.
   */
  whenOpen(step: () => void): void {
    if (this.getRunningState('lockState').locked) this.waitingSteps.push(step)
    else step()
  }

  showLock(pending = false): void {
    this.updateRunningState('lockState', { locked: true, pending })
  }

  hideLock(): void {
    this.waitingSteps = []
    this.updateRunningState('lockState', { locked: false, pending: false })
  }

  private getErrorCount(): number {
    return Math.max(this.getLock().errorCount, this.getUnsavedCount(this.getSetting('userId')))
  }

  /** Answers the tries that remain. Only the last one waits for its save. */
  private async countError(): Promise<number> {
    const userId = this.getUserId()
    const count = this.getErrorCount() + 1
    const remain = MaxErrorCount - count
    this.setUnsavedCount(userId, count)
    const saved = this.command((change) => {
      const lock = this.getLock()
      change.saveSetting('passLock', { ...lock, errorCount: Math.max(count, lock.errorCount + 1) })
      if (remain === 0) this.putActions(change, [LockAction.Lock])
      change.afterCommit(() => this.getUnsavedCount(userId) === count && this.setUnsavedCount(userId, 0))
    }).catch(logUnsaved)
    if (remain === 0) await saved
    return remain
  }

  private resetErrorCount(): void {
    this.setUnsavedCount(this.getUserId(), 0)
    this.updateSetting('passLock', (lock) => ({ ...lock, errorCount: 0 })).catch(logUnsaved)
  }

  private getUnsavedCount(userId: number): number {
    return this.getRunningState('unsavedErrorCounts')[userId] ?? 0
  }

  private setUnsavedCount(userId: number, count: number): void {
    this.updateRunningState('unsavedErrorCounts', { ...this.getRunningState('unsavedErrorCounts'), [userId]: count })
  }

  private putLock(change: Change, lock: PassLock): void {
    change.saveSetting('passLock', lock)
    change.afterCommit(() => this.setUnsavedCount(change.userId, 0))
  }

  private putActions(change: Change, actions: readonly LockAction[]): void {
    change.saveSetting('lockActions', withActions(this.getLockActions(), actions, Date.now()))
  }

  /** Writes to the table only, without sync: the sign-in may be a stranger's, so her other phones keep their lock. */
  private clearInTable(userId: number): Promise<void> {
    const settings = this.getService('SettingService')
    return this.getModuleManager().writeTables(async (connection) => {
      const lock = await settings.fetchSettingValue(userId, 'passLock', connection)
      const earlier = await settings.fetchSettingValue(userId, 'lockActions', connection)
      const actions = withActions(earlier ?? [], [LockAction.Relogin], Date.now())
      await settings.writeSettingRow(connection, userId, 'passLock', cleared(readLock(lock)))
      await settings.writeSettingRow(connection, userId, 'lockActions', actions)
      // With her wrong drawings still in the queue, her next sign-in would take this for a change of hers, too.
      await this.getService('SyncService').forgetSettingWithin(connection, userId, 'passLock')
    })
  }
}

const logUnsaved = (error: unknown) => log.error('could not save the state of the lock', error)
