import { required } from '@/framework/server/answers'
import { BaseServerService, device } from '@/framework/server/BaseServerService'
import type { Fetch } from '@/framework/server/ServerApi'
import { log } from '@/framework/util/log'
import { isText } from '@/framework/util/shapes'
import { Utils } from '@/framework/util/Utils'
import { withDeadline } from '@/framework/util/withDeadline'
import { type StoreLinkInfo, StoreLinkType, URLUtil } from '@/links'

import {
  getVeltoApp,
  getVeltoAppById,
  getVeltoAppByPackageName,
  GoogleChannelAppKeys,
  MaternalAppKey,
  type SiblingApp,
} from './catalogue/VeltoApps'
import { type AdPos, type RankedApp, type Rankings, readRanking } from './rankings'

declare module '@/framework/catalogue' {
  interface Services {
    AdService: AdService
  }
  interface RunningValues {
    veltoApps: Rankings
  }
}

/** She has tapped and is waiting, and the default link is nearly as good. */
const LINK_WAIT_MS = 4000

/** Which of the maker's applications are listed and in what order, and the links to their store pages. */
export class AdService extends BaseServerService {
  private refreshes = 0

  constructor(fetch: Fetch) {
    super(fetch, 'AdService')
    URLUtil.getAppStoreDeeplink = (appId) => this.getAppStoreDeeplink(appId)
    URLUtil.getMiStoreDeeplink = (packageName) => this.getMiStoreDeeplink(packageName)
  }

  override onDataLoaded(): void {
    this.refreshVeltoApps().catch(() => log.debug('the lists of applications stay as they were'))
  }

  getVeltoApps(adPos: AdPos): SiblingApp[] {
    const isMinor = this.getService('MemberService').isMinor()
    return [...this.getRunningState('veltoApps')[adPos]]
      .sort((a, b) => b.weight - a.weight)
      .filter(({ appKey }) => !(isMinor && appKey === MaternalAppKey))
      .filter(({ appKey }) => !Utils.isGoogleChannel() || GoogleChannelAppKeys.includes(appKey))
      .flatMap(({ appKey }) => getVeltoApp(appKey) ?? [])
  }

  /** Never fails. */
  async getAppStoreDeeplink(appId: number | string): Promise<StoreLinkInfo> {
    const app = getVeltoAppById(appId)
    const usual = { appName: app?.name, linkType: StoreLinkType.AppDetail, link: URLUtil.generateAppStoreLink(appId) }
    if (!app) return usual
    const source = getVeltoAppById(this.getAppConfig().appId)?.appKey
    return this.askForLink('getAppStoreDeeplink', { source, target: app.appKey }, usual)
  }

  /** Never fails. */
  async getMiStoreDeeplink(packageName: string): Promise<StoreLinkInfo> {
    const usual = { appName: getVeltoAppByPackageName(packageName)?.name, linkType: StoreLinkType.StoreHome, link: '' }
    return this.askForLink(
      'getMiStoreDeeplink',
      { source: this.getAppConfig().packageName, target: packageName },
      usual,
    )
  }

  /** Both lists change together, or neither does. */
  private async refreshVeltoApps(): Promise<void> {
    const refresh = ++this.refreshes
    const [appHome, appDetail] = await Promise.all([this.fetchRanking('appHome'), this.fetchRanking('appDetail')])
    if (refresh === this.refreshes) this.updateRunningState('veltoApps', { appHome, appDetail })
  }

  private async fetchRanking(adPos: AdPos): Promise<RankedApp[]> {
    return readRanking((await this.unsigned<{ veltoApps?: unknown }>('getVeltoApps', { device, adPos }))?.veltoApps)
  }

  private async askForLink(endpoint: string, params: { source?: string; target: string }, usual: StoreLinkInfo) {
    try {
      const request = this.signed<{ linkInfo?: { linkType?: unknown; link?: unknown } }>(endpoint, {
        device,
        ...params,
      })
      const { linkType, link } = required((await withDeadline(request, LINK_WAIT_MS))?.linkInfo)
      return isText(linkType) ? { ...usual, linkType, link: isText(link) ? link : '' } : usual
    } catch {
      log.debug(`no answer from ${endpoint}`)
      return usual
    }
  }
}
