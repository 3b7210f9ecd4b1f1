import type { SettingValues } from '@/framework/catalogue'
import { AppManifest, Configure } from '@/framework/config'
import { LoginType } from '@/framework/constants'
import { getLanguage } from '@/framework/i18n/I18nCore'
import { BaseService } from '@/framework/modules/BaseService'
import type { ClientVersion } from '@/framework/server/wire'
import { log } from '@/framework/util/log'
import { Utils } from '@/framework/util/Utils'
import { withPatience } from '@/framework/util/withDeadline'
import { type StoreApp, URLUtil } from '@/links'
import type { Device } from '@/platform/device/types'

import type { MoveStep } from './newAppMove'
import { getUpdateKey, isUpdateRequired, readNewApp, readUpdateOffer, type UpdateOffer } from './offers'

declare module '@/framework/catalogue' {
  interface Services {
    AppUpdateService: AppUpdateService
  }
}

/** How long it may go without any progress. In all, a first upload of ten years takes longer. */
const SYNC_PATIENCE_MS = 120_000
/** She cannot leave the waiting step. So it must also end if every round makes some progress and then fails. */
const SYNC_TRIES = 40
const SYNC_RETRY_MS = 3000

/** What the server offers at the start: a newer version, or the move to a new application. */
export class AppUpdateService extends BaseService {
  constructor(private readonly device: Device) {
    super('AppUpdateService')
  }

  /** The update that she is to be offered, if there is one. Fails when the server cannot be asked. */
  async checkAppUpdate(): Promise<UpdateOffer | undefined> {
    const client = await this.getClientVersionInfo()
    const offer = readUpdateOffer(await this.getService('ServerService').checkAppUpdate(client), client.language)
    if (!offer || !isUpdateRequired(client, offer)) return undefined
    const isSkipped = this.getSetting('newAppCheckState')?.skippedUpdateKey === getUpdateKey(offer)
    return offer.isForced || !isSkipped ? offer : undefined
  }

  skipUpdate(offer: UpdateOffer): Promise<void> {
    return this.updateCheckState({ skippedUpdateKey: getUpdateKey(offer) })
  }

  openUpdateStore({ storePackages, updateUrl }: UpdateOffer): Promise<void> {
    const ownPage = this.device.os === 'ios' ? Configure.URL_STORE_APP : Configure.URL_ANDROID_MARKET
    return URLUtil.openAppStore(storePackages, updateUrl || ownPage)
  }

  async checkNewAppInfo(): Promise<StoreApp | undefined> {
    if (this.getSetting('newAppCheckState')?.ignore) return undefined
    return readNewApp(await this.getService('ServerService').checkNewAppInfo())
  }

  ignoreNewApp(): Promise<void> {
    return this.updateCheckState({ ignore: true })
  }

  showMoveStep(app: StoreApp, step: MoveStep): void {
    this.updateRunningState('newAppMove', { app, step, isOpen: true })
  }

  closeMove(): void {
    const move = this.getRunningState('newAppMove')
    this.updateRunningState('newAppMove', move && { ...move, isOpen: false })
  }

  isMoveOpen(): boolean {
    return this.getRunningState('newAppMove')?.isOpen ?? false
  }

  /** Shows the step that waits, and then how it went. */
  async moveData(app: StoreApp): Promise<void> {
    this.showMoveStep(app, 'syncing')
    try {
      await this.syncBeforeNewApp()
      this.showMoveStep(app, 'synced')
    } catch (error) {
      log.error('the records did not reach the server', error)
      this.showMoveStep(app, 'failed')
    }
  }

  /** Resolves only when the server holds every record, because she may then delete this application. */
  async syncBeforeNewApp(): Promise<void> {
    if (!this.isLogin()) await this.getService('LoginService').loginByType(LoginType.WeChat)
    let isWanted = true
    try {
      await withPatience(
        (onProgress) => this.sendEverything(onProgress, () => isWanted),
        SYNC_PATIENCE_MS,
        new Error('sync timeout'),
      )
    } finally {
      isWanted = false
    }
  }

  private async sendEverything(onProgress: () => void, isWanted: () => boolean): Promise<void> {
    const user = this.bindUser()
    await this.getService('ServerService').addUpgradeUser()
    for (let tries = 0; tries < SYNC_TRIES && isWanted(); tries++) {
      if (!user.isCurrent() || !this.isLogin()) throw new Error('not login')
      try {
        return await this.getService('SyncService').untilSynced({ force: true, onProgress })
      } catch {
        await Utils.sleep(SYNC_RETRY_MS)
      }
    }
    throw new Error('sync timeout')
  }

  private async getClientVersionInfo(): Promise<ClientVersion> {
    const { device } = this
    const installerPackage = await device.getInstaller().catch((error: unknown) => {
      log.error('the installer is not known', error)
      return ''
    })
    return {
      platform: device.os,
      versionName: device.versionName || AppManifest.version,
      versionCode: device.buildNumber,
      buildChannel: Utils.getDistChannel(),
      installerPackage,
      brand: device.brand,
      language: getLanguage(),
      supportsI18n: true,
    }
  }

  private async updateCheckState(change: SettingValues['newAppCheckState']): Promise<void> {
    await this.updateSetting('newAppCheckState', (state) => ({ ...state, ...change }))
  }
}
