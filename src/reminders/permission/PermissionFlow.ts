import { log } from '@/framework/util/log'

import type { NotifyService } from '../NotifyService'

/** The flow's way to the person. */
export interface PermissionPrompts {
  /** The application's own question before the system's, on Android. Nothing when she closes it without an answer. */
  askConsent(): Promise<boolean | undefined>
  offerSystemSettings(): void
  /** The check is done. If the permit is missing, the screen should now say so. */
  onChecked(): void
}

/** Whether reminders may be delivered; nothing when she left the question unanswered. */
export type PermissionOutcome = boolean | undefined

/**
 * Obtains the permission during one visit of a screen. Three independent facts decide: her consent ("calendarPermit"),
 * the system's last answer ("notifyPermission"), and whether this visit has asked the system yet.
 */
export class PermissionFlow {
  private requested = false
  private checked = false

  constructor(
    private readonly notify: NotifyService,
    private readonly prompts: PermissionPrompts,
  ) {}

  hasRequested(): boolean {
    return this.requested
  }

  async startCheckPermission(): Promise<PermissionOutcome> {
    if (this.notify.notificationManager.os === 'ios') return this.request()
    if (this.consent() === false) {
      this.markChecked()
      return false
    }
    return (await this.checkSilently()) || this.askConsent()
  }

  /** She may have granted a refused permission in the system settings since the last visit. */
  async onMounted(): Promise<void> {
    if (this.storedAnswer() === false) await this.checkSilently()
  }

  /** She may be coming from the system settings, where she can have given the permission or taken it away. */
  async onForeground(): Promise<void> {
    if (this.checked) await this.checkSilently()
  }

  /** The banner's link: asks whoever can still say yes, and otherwise leads to the system settings. */
  async authorize(): Promise<void> {
    const manager = this.notify.notificationManager
    if (manager.os === 'ios') {
      if (!(await this.request())) this.prompts.offerSystemSettings()
    } else if (!this.consent()) {
      await this.askConsent()
    } else if (this.storedAnswer() || (!(await this.request()) && (await manager.isPermissionRestricted()))) {
      this.prompts.offerSystemSettings()
    }
  }

  private async askConsent(): Promise<PermissionOutcome> {
    const consents = await this.prompts.askConsent()
    if (consents === undefined) return undefined
    await this.notify.saveCalendarPermit(consents)
    return consents && this.request()
  }

  /**
   * Whoever has answered the system sees no second dialog on iOS. Only the system knows whether she has: the stored
   * answer outlives a reset of the phone's settings and moves to a new phone.
   */
  private async request(): Promise<boolean> {
    this.requested = true
    this.markChecked()
    const granted = await this.notify.notificationManager.checkPermissions()
    await this.notify.saveNotifyPermission(granted)
    if (granted) await this.notify.getCalendarId()
    return granted
  }

  private async checkSilently(): Promise<boolean> {
    const granted = await this.notify.notificationManager.justCheckPermissions().catch((error) => {
      log.error('justCheckPermissions error!', error)
      return false
    })
    await this.notify.saveNotifyPermission(granted)
    this.markChecked()
    return granted
  }

  private markChecked(): void {
    this.checked = true
    this.prompts.onChecked()
  }

  private consent(): boolean | undefined {
    return this.notify.getSetting('calendarPermit')?.permited
  }

  private storedAnswer(): boolean | undefined {
    return this.notify.getSetting('notifyPermission')?.hasPermission
  }
}
