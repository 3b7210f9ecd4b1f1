import type { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'
import type { BoundUser } from '@/framework/modules/ModuleManager'
import type { ServerService } from '@/framework/server/ServerService'
import { log } from '@/framework/util/log'

import type { SyncMonitorService } from '../progress/SyncMonitorService'
import type { PendingRecordDao } from '../queue/PendingRecordDao'
import type { SyncListDao } from '../queue/SyncListDao'
import type { FailureReports } from './FailureReports'
import type { Streams } from './Streams'

/** What the steps of a round work with. */
export interface SyncParts {
  readonly app: BaseService
  readonly streams: Streams
  readonly queue: SyncListDao
  readonly parked: PendingRecordDao
  readonly monitor: SyncMonitorService
  readonly reports: FailureReports
}

/**
 * One round. It waits for the server and the database only through this object. When the round is abandoned, each wait
 * fails: a round from before a switch or a change of user writes and sends nothing more.
 */
export class Round {
  isAbandoned = false
  /** The stream whose pass is under way; empty between passes. */
  streamKey = ''
  private readonly user: BoundUser

  constructor(
    readonly parts: SyncParts,
    /** Records have arrived, left or been confirmed. */
    readonly onProgress: () => void,
  ) {
    this.user = parts.app.bindUser()
  }

  get userId(): number {
    return this.user.userId
  }

  async wait<T>(work: () => Promise<T>): Promise<T> {
    this.check()
    try {
      return await work()
    } finally {
      this.check()
    }
  }

  ask<T>(request: (server: ServerService) => Promise<T>): Promise<T> {
    return this.wait(() => request(this.parts.app.getService('ServerService')))
  }

  command<T>(work: (change: Change) => T): Promise<T> {
    return this.wait(() =>
      this.user.command((change) => {
        this.check()
        return work(change)
      }),
    )
  }

  /** Runs a step whose failure is logged and does not end the round. */
  async attempt(what: string, step: () => Promise<unknown>): Promise<void> {
    try {
      await step()
    } catch (error) {
      this.check()
      log.error(`${what} failed`, error)
    }
  }

  private check(): void {
    if (this.isAbandoned) throw new Error('round abandoned')
  }
}
