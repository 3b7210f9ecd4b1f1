import type { Services } from '@/framework/catalogue'
import { describeFailure } from '@/framework/i18n/describeFailure'
import type { BackupInfo, Restored } from '@/sync'
import { t } from '@/texts/AppI18n'

const PATIENCE_MS = 120_000

export type Stage =
  /** Without `backups` the server has not answered yet. */
  | { name: 'backupList'; backups?: readonly BackupInfo[] }
  /** `restored` is known of a backup only, not of records that come by sync. */
  | { name: 'recoverProgress'; isDone: boolean; restored?: Restored }
  | { name: 'recoverResult'; restored?: Restored }
  | { name: 'recoverError'; error: string }

/** Brings her account's records onto the phone, by sync or else from a backup, and tells each stage of that. */
export class Restore {
  private patience: ReturnType<typeof setTimeout> | undefined
  private isRestoringBackup = false
  private isAbandoned = false

  constructor(
    private readonly app: Pick<Services, 'SyncService' | 'BackupService'>,
    private readonly tell: (stage: Stage) => void,
  ) {}

  /** Records that still arrive are stored, but no further stage is reported. */
  abandon(): void {
    this.isAbandoned = true
    clearTimeout(this.patience)
  }

  async checkBackupData(): Promise<void> {
    const { SyncService: sync, BackupService: service } = this.app
    try {
      // The sign-in has sent this phone's settings, so an account may have a stream and still nothing in it.
      if (await sync.checkHasRemoteStream(sync.getPrivateStreamKey() ?? '')) {
        if (!(await this.follow(() => this.awaitSync()))) return
        const hasRecords = (['periods', 'events', 'phases'] as const).some((list) => sync.getRecords(list).length > 0)
        if (hasRecords) return this.enter({ name: 'recoverProgress', isDone: true })
      }
      const backups = await service.getBackupInfos()
      if (backups.length) this.enter({ name: 'backupList', backups })
      else this.fail(t('setup.noBackupDataServer'))
    } catch (error) {
      this.fail(t('setup.fetchDataListErr', { errMsg: describeFailure(error) }))
    }
  }

  async startRecoverBackup(backup: BackupInfo): Promise<void> {
    if (this.isRestoringBackup) return
    this.isRestoringBackup = true
    await this.follow(async () => {
      const restored = await this.app.BackupService.recoverFromServer(backup.id)
      this.enter({ name: 'recoverProgress', isDone: true, restored })
    })
  }

  /** Answers whether `work` succeeded. The progress page cannot be left, so a long silence ends it too. */
  private async follow(work: () => Promise<void>): Promise<boolean> {
    this.enter({ name: 'recoverProgress', isDone: false })
    this.renewPatience()
    try {
      await work()
      return true
    } catch (error) {
      this.fail(describeFailure(error))
      return false
    } finally {
      clearTimeout(this.patience)
    }
  }

  private async awaitSync(): Promise<void> {
    const sync = this.app.SyncService
    // Sync is off when the application was ended between her sign-in and its first round.
    await sync.openSync()
    await sync.untilSynced({ pullOnly: true, onProgress: () => this.renewPatience() })
  }

  private renewPatience(): void {
    clearTimeout(this.patience)
    this.patience = setTimeout(() => this.fail(t('sync.networkFailed')), PATIENCE_MS)
  }

  private enter(stage: Stage): void {
    if (!this.isAbandoned) this.tell(stage)
  }

  private fail(error: string): void {
    this.enter({ name: 'recoverError', error })
  }
}
