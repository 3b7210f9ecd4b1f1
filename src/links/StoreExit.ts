/*
 * Picks a store that fits the phone and leads her there through the questions and alerts of
 * `Exit`. On iOS the link goes to the system. On Android `findMarket` first looks for an installed
 * market, and the link is handed to that package. The link info then decides between a plain
 * question and a search dialog, before which the name is copied. `openAppStore` stands apart: it
 * asks nothing and leaves the last failure to its caller.
 */
import { Configure } from '@/framework/config'
import { log } from '@/framework/util/log'
import { DistChannel } from '@/framework/util/Utils'
import declared from '@/platform/links/declared.json'
import { t } from '@/texts/AppI18n'

import { Exit, type Question } from './Exit'

export const StoreLinkType = { AppDetail: 'AppDetail', StoreHome: 'StoreHome', StoreSearch: 'StoreSearch' } as const

/** How to reach an application's page in a store. */
export interface StoreLinkInfo {
  /** What she searches the store for. */
  appName?: string
  /** One of `StoreLinkType`; any other counts as "AppDetail". */
  linkType: string
  /**
   * May be empty. The App Store link is then built from the id, while an Android market is opened
   * at its own start.
   */
  link: string
}

export interface StoreApp {
  appName: string
  packageName: string
  /** In the App Store. */
  appId: number | string
}

const PLAY_STORE = 'com.android.vending'
const XIAOMI_MARKET = 'com.xiaomi.market'
const APP_STORE = 'App Store'

/** The ways to the App Store and to the Android markets. */
export class StoreExit extends Exit {
  /** The module "ad" replaces these two with ones that ask the server. */
  getAppStoreDeeplink = async (appId: StoreApp['appId']): Promise<StoreLinkInfo> => ({
    linkType: StoreLinkType.AppDetail,
    link: this.generateAppStoreLink(appId),
  })
  /**
   * The empty link makes `goMarket` copy the name, show the search dialog and open the market
   * without a page.
   */
  getMiStoreDeeplink = async (_packageName: string): Promise<StoreLinkInfo> => ({
    linkType: StoreLinkType.StoreHome,
    link: '',
  })

  generateAppStoreLink(appId: StoreApp['appId']): string {
    // An id of 0 or '' gives an empty link, which `canOpen` turns down, so `openOrAlert` ends in
    // its alert.
    if (!appId) return ''
    return `itms-apps://${Configure.APP_STORE_HOST}/WebObjects/MZStore.woa/wa/viewSoftware?id=${encodeURIComponent(appId)}`
  }

  /** Asks nothing, and fails when neither one of the stores nor the system takes the link. */
  async openAppStore(storePackages: readonly string[], url: string): Promise<void> {
    // The set drops repeated packages and the filter empty ones. iOS skips the loop and goes
    // straight to the system.
    for (const store of new Set(this.isIOS ? [] : storePackages.filter(Boolean))) {
      try {
        // `return await` keeps a rejection inside this `try`. A bare `return` would pass it to the
        // caller, and the next store would not get its turn.
        if (await this.phone.links.isInstalled(store)) return await this.open(url, store)
      } catch (error) {
        log.error(`${store} did not open`, error)
      }
    }
    await this.open(url)
  }

  async goAppStorePage(app: StoreApp, errorText: string, thirdApp: string, purpose: string): Promise<void> {
    if (!this.isIOS) return this.goMarket(app, errorText, { thirdApp, purpose })
    const info = await this.getAppStoreDeeplink(app.appId)
    const page = { url: info.link || this.generateAppStoreLink(app.appId), errorText }
    // Only a search needs the name on the clipboard; on iOS even "StoreHome" gets the plain
    // question.
    if (info.linkType !== StoreLinkType.StoreSearch) return this.go(page, { thirdApp, purpose })
    return this.askToSearch(info.appName || app.appName, () => this.openOrAlert(page))
  }

  /** Leads to where she rates this application. `onCancel` also runs on a phone without a market. */
  async goAppPraise(onOK?: () => void, onCancel?: () => void): Promise<void> {
    const question = { purpose: t('dlg.goComment'), onOK, onCancel }
    if (this.isIOS) {
      // Only the major number counts: "11.4" parses to 11, "12.1" to 12.
      const isEleven = parseInt(this.phone.device.systemVersion, 10) === 11
      const url = isEleven ? Configure.URL_STORE_COMMENT_11 : Configure.URL_STORE_COMMENT
      return this.go(
        { url, errorText: t('dlg.notOpenAppStore') },
        { ...question, thirdApp: APP_STORE, title: t('dlg.goComment'), text: t('dlg.goAppStoreComment') },
      )
    }
    const appName = Configure.APP_NAME
    return this.goMarket({ appName, packageName: Configure.APP_BUNDLE_ID }, t('dlg.goAppMarketDoPraise', { appName }), {
      ...question,
      thirdApp: t('dlg.appMarket'),
      title: t('dlg.goPraise'),
      text: t('dlg.goAppMarketPraise'),
    })
  }

  private async goMarket(app: Omit<StoreApp, 'appId'>, errorText: string, question: Question): Promise<void> {
    const market = await this.findMarket()
    if (!market) {
      this.alert('', errorText)
      return question.onCancel?.()
    }
    const { appName, linkType, link }: StoreLinkInfo =
      market === XIAOMI_MARKET
        ? await this.getMiStoreDeeplink(app.packageName)
        : { linkType: StoreLinkType.AppDetail, link: `market://details?id=${encodeURIComponent(app.packageName)}` }
    // The dialog's handler does not wait for this promise, so the failure has to be caught here.
    // Otherwise it would go unhandled and she would see no alert.
    const jump = () =>
      (link ? this.open(link, market) : this.phone.links.openApp(market)).catch((error: unknown) => {
        log.error(`${market} did not open`, error)
        this.alert('', errorText)
      })
    // "StoreSearch" with a link gets the plain question here, unlike on iOS.
    if (linkType === StoreLinkType.StoreHome || !link) return this.askToSearch(appName || app.appName, jump, question)
    this.ask(question, jump)
  }

  private async findMarket(): Promise<string | undefined> {
    const { device, links } = this.phone
    // The order of the declared list decides between several installed markets. A lookup that
    // fails counts as not installed, and the search goes on.
    for (const market of declared.markets) {
      if (market === PLAY_STORE && device.distChannel !== DistChannel.Google) continue
      if (await links.isInstalled(market).catch(() => false)) return market
    }
    return undefined
  }
}
