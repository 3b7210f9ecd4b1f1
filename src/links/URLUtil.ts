import { Configure } from '@/framework/config'
import { clipboard } from '@/platform/clipboard'
import { device } from '@/platform/device'
import { links } from '@/platform/links'
import { systemAlert } from '@/platform/system-alert'
import { t } from '@/texts/AppI18n'

import { StoreExit } from './StoreExit'

/** The stores, and the ways to the maker. */
export class OutboundLinks extends StoreExit {
  /** Android knows an application by its package, iOS by the scheme of one of its links. */
  async isAppInstalled(packageName: string, url: string): Promise<boolean> {
    if (!this.isIOS) return this.phone.links.isInstalled(packageName)
    const schemeEnd = url.indexOf('://')
    return schemeEnd > 0 ? this.phone.links.canOpen(`${url.slice(0, schemeEnd)}://`) : Promise.reject(false)
  }

  /** `onBack` runs once the composer is open, or she has closed the notice that there is none. */
  async goEmail(address: string, subject = '', body = '', onBack?: () => void): Promise<void> {
    try {
      await this.open(`mailto:${address}?subject=${encodeURIComponent(subject)}&body=${encodeURIComponent(body)}`)
    } catch {
      await this.copy(address)
      const [title, text] = [t('dlg.openEmailFail'), t('dlg.openEmailFailTips', { email: address })]
      return this.infoDlg ? this.infoDlg.show(title, text, onBack) : this.alert(title, text)
    }
    onBack?.()
  }

  goWeibo(): void {
    const errorText = `${t('dlg.followWeibo')} ${Configure.WEIBO_USER_NAME}`
    const { URL_WEIBO_USER: url, URL_WEIBO_INTERNATIONAL: fallbackUrl } = Configure
    this.go(
      { url, fallbackUrl, errorTitle: t('dlg.contactUS'), errorText },
      { thirdApp: t('common.weibo'), purpose: t('dlg.serveYou') },
    )
  }

  goXHS(): void {
    const errorText = `${t('dlg.followXHS')} ${t('comps.veltoCompany')}`
    this.go(
      { url: Configure.URL_XHS_USER, errorTitle: t('dlg.contactUS'), errorText },
      { thirdApp: t('common.xhs'), purpose: t('dlg.serveYou') },
    )
  }

  goICP(): void {
    const url = Configure.ICP_FILE_URL
    this.go(
      { url, errorTitle: t('dlg.openUrlFailed'), errorText: url },
      { thirdApp: t('dlg.goICPFile'), purpose: t('dlg.goICPFilePurpose') },
    )
  }
}

/** Every way from this application to another goes through here. */
export const URLUtil = new OutboundLinks({ device, links, clipboard, systemAlert })
