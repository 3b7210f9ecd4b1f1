import type { RecordMode } from '@/domain/members/RecordMode'
import type { NotifyEvent } from '@/domain/NotifyRecord'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { BaseService } from '@/framework/modules/BaseService'
import { log } from '@/framework/util/log'
import type { AppEvents } from '@/platform/app-events/types'
import type { KeyValueStore } from '@/platform/key-value/types'

import { fitsRecordMode, isNotifyEventSupported } from './catalogue/NotifyCatalog'
import type { QuickSetting, Reminder } from './catalogue/Reminder'
import { CalendarDelivery } from './delivery/CalendarDelivery'
import type { Delivery } from './delivery/Delivery'
import { DeliveryTurns } from './delivery/DeliveryTurns'
import { NotificationDelivery } from './delivery/NotificationDelivery'
import {
  createNotificationManager,
  type NotificationManager,
  type NotifyFacilities,
} from './delivery/NotificationManager'
import { readPlan } from './occurrences/readPlan'
import {
  getDftMemberNotify,
  type MemberNotify,
  putByKey,
  readMemberNotify,
  remindersOf,
  timesOf,
  withEverythingOff,
  withMemberNotify,
} from './rules/notifySetting'
import { presetsOfMode, readQuickSettings, toStoredPreset, withoutPreset, withPreset } from './rules/quickSettings'

declare module '@/framework/catalogue' {
  interface Services {
    NotifyService: NotifyService
  }
}

/** Keeps each member's reminder rules, and sees to it that the phone delivers what they say. */
export class NotifyService extends BaseService {
  readonly notificationManager: NotificationManager
  private readonly delivery: Delivery
  private readonly deliveries: DeliveryTurns
  /** Answers whether everything that the reminders depend on is still as it was at the last rebuild. */
  private isBuilt: (() => boolean) | undefined
  /** The last rebuild that followed a change. */
  private followed: Promise<void> | undefined
  private isFollowing = false
  private stopListening: (() => void) | undefined

  constructor(private readonly phone: NotifyFacilities & { keyValueStore: KeyValueStore; appEvents: AppEvents }) {
    super('NotifyService')
    const manager = createNotificationManager(phone)
    this.notificationManager = manager
    this.delivery = manager.os === 'ios' ? new NotificationDelivery(this, manager) : new CalendarDelivery(this, manager)
    this.deliveries = new DeliveryTurns(phone.keyValueStore, {
      startAnew: () => this.delivery.startAnew(),
      rebuild: () => this.rebuild(),
    })
  }

  override postInit(): void {
    this.stopListening = this.phone.appEvents.onForeground(() =>
      log.guard('rebuilding the reminders', () => this.onForeground()),
    )
  }

  override async onDataLoaded(): Promise<void> {
    // She may have started over beside a damaged file. The phone still holds what she was reminded of before.
    if (this.getService('SettingService').isNewInstallation()) {
      log.guard('removing the reminders of before', () => this.deliveries.run(() => this.delivery.removeAll()))
    }
    await this.checkPermission()
    try {
      await this.whilePermitted(() => this.verifyAndRebuild())
    } finally {
      // When the phone has refused before anything was built, the next change tries it once more. A try changes data
      // itself, so it must not bring the next one.
      let isTried = false
      this.isBuilt ??= () => {
        const wasTried = isTried
        isTried = true
        return wasTried
      }
    }
  }

  /** Runs inside every dispatch. Does nothing until the start has tried to build the reminders. */
  override onDataChanged(): void {
    if (!this.isBuilt || this.isFollowing || !this.isDataLoaded() || !this.isInvolved() || this.isBuilt()) return
    this.isFollowing = true
    this.followed = this.followChanges()
    log.guard('rebuilding the reminders', () => this.followed)
  }

  override destroy(): void {
    this.stopListening?.()
    this.isBuilt = undefined
    super.destroy()
  }

  // Rules

  getRecordMode(memberKey: string): RecordMode {
    return this.getService('MemberService').getMemberSetting(memberKey).recordMode
  }

  getMemberNotifySetting(memberKey: string): MemberNotify {
    return readMemberNotify(this.getSetting('notifySetting'), memberKey, this.isMe(memberKey))
  }

  /** Those that the member's mode offers. The others stay stored, and return with their mode. */
  getMemberReminders(memberKey: string): Reminder[] {
    const mode = this.getRecordMode(memberKey)
    return remindersOf(this.getMemberNotifySetting(memberKey)).filter(({ eventType }) =>
      isNotifyEventSupported(mode, eventType),
    )
  }

  async saveMemberReminder(memberKey: string, key: string, reminder: Omit<Reminder, 'key'>): Promise<void> {
    if (!fitsRecordMode(this.getRecordMode(memberKey), reminder)) throw new Error('unsupported reminder configuration')
    if (reminder.eventType === 'none' && !/^\d{4}-\d{2}-\d{2}$/.test(reminder.reminderDate ?? '')) {
      throw new Error('specific reminder date required')
    }
    const saved = { ...reminder, key, times: timesOf(reminder) }
    await this.changeMemberNotify(memberKey, (entry) => ({
      ...entry,
      remindTypes: putByKey(remindersOf(entry), saved),
    }))
  }

  deleteMemberReminder(memberKey: string, key: string): Promise<void> {
    return this.changeMemberNotify(memberKey, (entry) => ({
      ...entry,
      remindTypes: remindersOf(entry).filter((reminder) => reminder.key !== key),
    }))
  }

  /** Null removes the member's entry. */
  saveMemberNotifySetting(memberKey: string, entry: MemberNotify | null): Promise<void> {
    return this.changeMemberNotify(memberKey, () => entry)
  }

  /** For a member who is gone: off, which is the default. */
  restoreDefaultMemberNotify(memberKey: string): Promise<void> {
    return this.saveMemberNotifySetting(memberKey, getDftMemberNotify())
  }

  /** The entry is read when the save has its turn, so two switches tapped in quick succession both count. */
  private async changeMemberNotify(memberKey: string, change: (entry: MemberNotify) => MemberNotify | null) {
    await this.updateSetting('notifySetting', (setting) =>
      withMemberNotify(setting, memberKey, change(this.getMemberNotifySetting(memberKey)), this.isMe(memberKey)),
    )
    // Otherwise no rebuild follows, and `followed` may be an older one that failed.
    if (this.isBuilt && this.isInvolved()) await this.followed
  }

  private isMe(memberKey: string): boolean {
    const members = this.getService('MemberService')
    return members.isMe(members.getMember(memberKey))
  }

  // Presets

  getQuickSettings(recordMode: RecordMode): QuickSetting[] {
    return presetsOfMode(readQuickSettings(this.getSetting('notifyQuickSettings')), recordMode)
  }

  async saveQuickSetting(preset: QuickSetting): Promise<QuickSetting> {
    const stored = toStoredPreset(preset)
    await this.updateSetting('notifyQuickSettings', (state) => withPreset(readQuickSettings(state), stored))
    return stored
  }

  async deleteQuickSetting(key: string): Promise<void> {
    await this.updateSetting('notifyQuickSettings', (state) => withoutPreset(readQuickSettings(state), key))
  }

  createQuickSettingKey(): string {
    return `quick-${Date.now()}-${Math.random().toString(36).slice(2, 6).padEnd(4, '0')}`
  }

  // Permission

  hasNotifyPermit(): boolean {
    if (this.notificationManager.os === 'android' && this.getSetting('calendarPermit')?.permited === false) return false
    return this.getSetting('notifyPermission')?.hasPermission === true
  }

  /**
   * Whether her reminders would outlast her records in the system calendar: she has taken the access to it away and,
   * asked again, does not give it back.
   */
  async isCalendarOutOfReach(): Promise<boolean> {
    return !!this.getSetting('calendarId') && !(await this.notificationManager.checkPermissions())
  }

  /** Even without the permit, what she no longer wants must not ring once the phone is allowed to again. */
  private isInvolved(): boolean {
    return this.hasNotifyPermit() || this.delivery.mayWithdraw()
  }

  async saveCalendarPermit(permited: boolean): Promise<void> {
    await this.saveSetting('calendarPermit', { time: Date.now(), permited })
    await this.catchUp()
  }

  async saveNotifyPermission(hasPermission: boolean): Promise<void> {
    if (hasPermission === this.getSetting('notifyPermission')?.hasPermission) return
    await this.saveSetting('notifyPermission', { hasPermission })
    await this.catchUp()
  }

  /** Checks the permission only if she has been asked for it before. */
  private async checkPermission(): Promise<void> {
    try {
      if (this.getSetting('notifyPermission')) {
        await this.saveNotifyPermission(await this.notificationManager.justCheckPermissions())
      }
    } catch (error) {
      log.error('_checkPermission error', error)
    }
  }

  /** Her rules and cycles may have changed while nothing could be delivered, so a new permit begins with a rebuild. */
  private catchUp(): Promise<void> {
    return this.whilePermitted(() => this.verifyAndRebuild()).catch((error) =>
      log.error('reset after permission error', error),
    )
  }

  // Delivery

  getMemberEvents(memberKey: string): NotifyEvent[] {
    return readPlan(this, memberKey)(Date.now())
  }

  async resetMemberNotify(_memberKey: string): Promise<void> {
    await this.resetAllNotifies()
  }

  /** Ends when the phone holds what the rules and records say. */
  async resetAllNotifies(): Promise<void> {
    await this.whilePermitted(() => this.rebuild())
  }

  private async rebuild(): Promise<void> {
    const today = DateTimeUtil.getTodayTime()
    const { value: plans, isCurrent } = this.getModuleManager().store.track(() => {
      // Read here so that a change of language counts: the store does not notice that texts are translated.
      this.getSetting('runningLang')
      const members = this.getService('MemberService')
      const all = [...members.getLocalMembers(), ...members.getNetMembers()]
      return new Map(all.map(({ recordKey }) => [recordKey, readPlan(this, recordKey)]))
    })
    this.isBuilt = () => isCurrent() && today === DateTimeUtil.getTodayTime()
    await (this.hasNotifyPermit() ? this.delivery.deliver(plans) : this.delivery.withdraw(plans))
  }

  private async verifyAndRebuild(): Promise<void> {
    await this.delivery.verify()
    await this.rebuild()
  }

  /** Reminders have rung since, a rebuild may have failed, and she may be coming from the system settings. */
  private async onForeground(): Promise<void> {
    if (!this.isDataLoaded()) return
    if (this.hasNotifyPermit()) await this.resetAllNotifies()
    else await this.checkPermission()
  }

  /** Rebuilds once for all the changes that are waiting for their turn, and not while data is being replaced. */
  private async followChanges(): Promise<void> {
    await this.getModuleManager().whenWritten()
    await this.whilePermitted(
      () => this.rebuild(),
      () => (this.isFollowing = false),
    )
  }

  /**
   * The id of the application's calendar on Android. Makes the calendar if it is missing and reminders are permitted.
   */
  async getCalendarId(): Promise<string | null> {
    await this.whilePermitted(async () => {
      if (this.delivery instanceof CalendarDelivery) await this.delivery.getCalendarId()
    })
    return this.getSetting('calendarId')
  }

  /**
   * Runs a change of user. Before it, all reminders are removed from the phone; during it, no rebuild runs; after it,
   * the reminders of the user who is then current are built. Only a failure of `change` itself reaches the caller.
   */
  async withoutReminders(change: () => Promise<void>): Promise<void> {
    // If a kill or a failure leaves something undone, the mark makes the next delivery start from nothing.
    try {
      await this.deliveries.run(async () => {
        this.deliveries.mark()
        await this.delivery.removeAll().catch((error: unknown) => log.error('could not remove the reminders', error))
        await change()
      })
    } finally {
      await this.resetAllNotifies().catch((error: unknown) => log.error('could not rebuild the reminders', error))
    }
  }

  /** Switches every rule off, which her other devices learn through sync, and removes what was handed to the phone. */
  async clearAll(): Promise<void> {
    const switchedOff = this.updateSetting('notifySetting', withEverythingOff).then(
      () => true,
      (error) => log.error('clearAll notifies error', error),
    )
    await this.deliveries.run(() => switchedOff.then(() => this.delivery.removeAll()))
    // Before its turn came, a reminder that she has switched on again may have been delivered, and removed with the rest.
    if (await switchedOff) await this.resetAllNotifies()
  }

  /**
   * Runs the task if reminders are permitted, and otherwise only takes back what is no longer wanted. A missing permission
   * is no failure, even if only the task finds out.
   */
  private whilePermitted(task: () => Promise<unknown>, onTurn?: () => void): Promise<void> {
    return this.deliveries.run(async () => {
      onTurn?.()
      // Lists that could not be read only look empty: a rebuild would take the reminders away.
      const isBlind = (['members', 'periods', 'phases'] as const).some((list) => this.hasLoadFailed(list))
      if (!this.isDataLoaded() || isBlind) return
      if (!this.hasNotifyPermit()) {
        if (this.delivery.mayWithdraw()) await this.rebuild()
        return
      }
      try {
        await this.deliveries.guard(task)
      } catch (error) {
        if (await this.notificationManager.justCheckPermissions()) throw error
        await this.saveSetting('notifyPermission', { hasPermission: false })
      }
    })
  }
}
