import { v1 as uuidV1 } from 'uuid'

import { BaseService } from '@/framework/modules/BaseService'
import type { OperatingSystem } from '@/platform/device/types'
import { getRandomBytes } from '@/platform/random'

declare module '@/framework/catalogue' {
  interface Services {
    UUIDService: UUIDService
  }
}

/** Sees to it that the loaded user has the install identifier that every request to the server carries. */
export class UUIDService extends BaseService {
  private readonly prefix: string
  /** Outlives a change of user, so that the server sees one install sign in. */
  private generated: string | undefined

  constructor(os: OperatingSystem) {
    super('UUIDService')
    this.prefix = os === 'android' ? 'user-android-' : 'user-'
  }

  /** A failed save is tried again at the next load. */
  override async onDataLoaded(): Promise<void> {
    if (this.getUserUUID()?.startsWith(this.prefix)) return
    this.generated ??= this.prefix + uuidV1({ random: getRandomBytes(16) })
    await this.saveSetting('userUUID', this.generated)
  }
}
