import type { ConfirmDialogHandle } from '@/framework/ui/dialogs/ConfirmDialog'
import type { InformationDialogHandle } from '@/framework/ui/dialogs/InformationDialog'
import type { StoreConfirmHandle } from '@/framework/ui/dialogs/StoreConfirm'
import { log } from '@/framework/util/log'
import type { Clipboard } from '@/platform/clipboard/types'
import type { Device } from '@/platform/device/types'
import type { Links } from '@/platform/links/types'
import type { SystemAlert } from '@/platform/system-alert/types'
import { t } from '@/texts/AppI18n'

import { isSafeLink } from './isSafeLink'

export interface ExitFacilities {
  device: Pick<Device, 'os' | 'systemVersion' | 'distChannel'>
  links: Links
  clipboard: Clipboard
  systemAlert: SystemAlert
}

export interface Outcome {
  /** Runs as soon as she has agreed, even if the other application never opens. */
  onOK?: () => void
  onCancel?: () => void
}

export interface Question extends Outcome {
  /** The application that will open. */
  thirdApp: string
  purpose: string
  title?: string
  text?: string
}

interface Destination {
  url: string
  fallbackUrl?: string
  errorTitle?: string
  errorText?: string
}

/** The steps of leaving the application: asking her, opening a link, and telling her when that fails. */
export class Exit {
  /** The root's dialogs, while they are mounted. Without them nothing is asked. */
  confirmDlg: Pick<ConfirmDialogHandle, 'show'> | null = null
  infoDlg: Pick<InformationDialogHandle, 'show'> | null = null
  storeDlg: Pick<StoreConfirmHandle, 'show'> | null = null

  private onUnanswered: (() => void) | undefined

  constructor(protected readonly phone: ExitFacilities) {}

  /** Unlike the other questions, this one counts the back key as a no: its caller must always get an answer. */
  openWithConfirm(thirdApp: string, purpose: string, onOpen: () => void, onCancel?: () => void): void {
    const answered = (action?: () => void) => () => {
      this.onUnanswered = undefined
      action?.()
    }
    this.onUnanswered = onCancel
    this.ask({ thirdApp, purpose, onCancel: answered(onCancel) }, answered(onOpen))
  }

  /** The root reports every closing of `confirmDlg`. */
  onConfirmHidden(): void {
    const { onUnanswered } = this
    this.onUnanswered = undefined
    onUnanswered?.()
  }

  protected get isIOS(): boolean {
    return this.phone.device.os === 'ios'
  }

  protected ask({ thirdApp, purpose, title, text, onOK, onCancel }: Question, action: () => unknown): void {
    const go = inTurn(action, onOK)
    if (!this.confirmDlg) return go()
    const message = text ?? t('dlg.openUrlConfirm', { appName: t('common.appName'), thirdApp, purpose })
    this.confirmDlg.show(title ?? t('dlg.confirmJump'), message, go, onCancel)
  }

  /** For a store without a link to the application's page: she searches for the name, which is on the clipboard. */
  protected async askToSearch(appName: string, action: () => unknown, { onOK, onCancel }: Outcome = {}): Promise<void> {
    await this.copy(appName)
    const go = inTurn(action, onOK)
    if (this.storeDlg) this.storeDlg.show(appName, go, onCancel)
    else go()
  }

  protected go(destination: Destination, question: Question): void {
    this.ask(question, () => this.openOrAlert(destination))
  }

  protected async openOrAlert({ url, fallbackUrl = '', errorTitle, errorText }: Destination): Promise<void> {
    try {
      if (await this.canOpen(url)) return await this.open(url)
      if (await this.canOpen(fallbackUrl)) return await this.open(fallbackUrl)
    } catch (error) {
      log.error('a link did not open', error)
    }
    this.alert(errorTitle ?? t('dlg.somethingWrong'), `\n${errorText || `${t('dlg.notOpenUrl')}\n\n${url}`}`)
  }

  /** Every link is opened here. With `packageName`, that application gets it. */
  protected async open(url: string, packageName?: string): Promise<void> {
    if (!isSafeLink(url)) throw new Error('link refused')
    await (packageName ? this.phone.links.openApp(packageName, url) : this.phone.links.open(url))
  }

  protected copy(text: string): Promise<void> {
    return this.phone.clipboard.copy(text).catch((error: unknown) => log.error('could not copy', error))
  }

  protected alert(title: string, message: string): void {
    this.phone.systemAlert.show(title, message, [{ text: t('dlg.known') }])
  }

  private async canOpen(url: string): Promise<boolean> {
    return isSafeLink(url) && this.phone.links.canOpen(url)
  }
}

const inTurn = (action: () => unknown, after?: () => void) => () => {
  action()
  after?.()
}
