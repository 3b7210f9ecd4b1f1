import type { RecordMode } from '@/domain/members/RecordMode'
import type { NotifyEvent } from '@/domain/NotifyRecord'
import type { NotifyPort } from '@/engine/ports'
import { RecordStatus } from '@/framework/constants'
import { BaseService } from '@/framework/modules/BaseService'
import { log } from '@/framework/util/log'
import { Turns } from '@/framework/util/Turns'
import type { KeyValueStore } from '@/platform/key-value/types'

import { fitsRecordMode, isNotifyEventSupported } from './catalogue/NotifyCatalog'
import type { QuickSetting, Reminder } from './catalogue/Reminder'
import { CalendarDelivery } from './delivery/CalendarDelivery'
import type { Delivery } from './delivery/Delivery'
import { NotificationDelivery } from './delivery/NotificationDelivery'
import {
  createNotificationManager,
  type NotificationManager,
  type NotifyFacilities,
} from './delivery/NotificationManager'
import { expandReminders } from './occurrences/expandReminders'
import { readCycleFacts } from './occurrences/readCycleFacts'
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

const REBUILDING_KEY = 'rebuildingReminders'

/** Keeps each member's reminder rules, and sees to it that the phone delivers what they say. */
export class NotifyService extends BaseService implements NotifyPort {
  readonly notificationManager: NotificationManager
  private readonly delivery: Delivery
  private readonly deliveries = new Turns()
  private lastLanguage: string | undefined

  constructor(private readonly phone: NotifyFacilities & { keyValueStore: KeyValueStore }) {
    super('NotifyService')
    const manager = createNotificationManager(phone)
    this.notificationManager = manager
    this.delivery = manager.os === 'ios' ? new NotificationDelivery(this, manager) : new CalendarDelivery(this, manager)
  }

  override async onDataLoaded(): Promise<void> {
    try {
      if (this.getSetting('notifyPermission')) {
        await this.saveNotifyPermission(await this.notificationManager.justCheckPermissions())
      }
    } catch (error) {
      log.error('_checkPermission error', error)
    }
    await this.whilePermitted(() => this.delivery.refresh())
  }

  /** The phone holds finished texts, which would go on ringing in the language she has left. */
  override onDataChanged(): void {
    const before = this.lastLanguage
    this.lastLanguage = this.isDataLoaded() ? this.getSetting('runningLang') : undefined
    if (before && this.lastLanguage && this.lastLanguage !== before) {
      log.guard('rewording the reminders', () => this.resetAllNotifies())
    }
  }

  // Rules

  getRecordMode(memberKey: string): RecordMode {
    return this.getService('MemberService').getMemberSetting(memberKey).recordMode
  }

  getMemberNotifySetting(memberKey: string): MemberNotify {
    const inheritsPredict = this.isMe(memberKey) && this.getRecordMode(memberKey) === 'period'
    return readMemberNotify(this.getSetting('notifySetting'), memberKey, inheritsPredict)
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

  /** Null takes the member's entry out. */
  saveMemberNotifySetting(memberKey: string, entry: MemberNotify | null): Promise<void> {
    return this.changeMemberNotify(memberKey, () => entry)
  }

  restoreDefaultMemberNotify(memberKey: string): Promise<void> {
    return this.saveMemberNotifySetting(memberKey, getDftMemberNotify())
  }

  /** The entry is read when the save has its turn, so two switches tapped in quick succession both count. */
  private async changeMemberNotify(memberKey: string, change: (entry: MemberNotify) => MemberNotify | null) {
    await this.updateSetting('notifySetting', (setting) =>
      withMemberNotify(setting, memberKey, change(this.getMemberNotifySetting(memberKey)), this.isMe(memberKey)),
    )
    await this.resetMemberNotify(memberKey)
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

  async saveCalendarPermit(permited: boolean): Promise<void> {
    await this.saveSetting('calendarPermit', { time: Date.now(), permited })
    await this.catchUp()
  }

  async saveNotifyPermission(hasPermission: boolean): Promise<void> {
    if (hasPermission === this.getSetting('notifyPermission')?.hasPermission) return
    await this.saveSetting('notifyPermission', { hasPermission })
    await this.catchUp()
  }

  /** While nothing could be delivered her rules and cycles went on changing, so a new permit begins with a rebuild. */
  private catchUp(): Promise<void> {
    return this.whilePermitted(() => this.delivery.refresh().then(() => this.delivery.resetAll())).catch((error) =>
      log.error('reset after permission error', error),
    )
  }

  // Delivery

  getMemberEvents(memberKey: string): NotifyEvent[] {
    const members = this.getService('MemberService')
    const member = members.getMember(memberKey)
    if (member?.status !== RecordStatus.Normal || !members.isMemberAuthed(member)) return []
    return expandReminders(this.getMemberReminders(memberKey), {
      memberKey,
      memberName: members.getMemberName(member, true),
      showMemberName: members.getReadableMembers().length > 1,
      recordMode: this.getRecordMode(memberKey),
      facts: readCycleFacts(this.getService('PeriodService'), memberKey),
      now: Date.now(),
      fold: this.notificationManager.os === 'android',
    })
  }

  async resetMemberNotify(memberKey: string): Promise<void> {
    await this.whilePermitted(() => this.delivery.resetMember(memberKey))
  }

  async resetAllNotifies(): Promise<void> {
    await this.whilePermitted(() => this.delivery.resetAll())
  }

  /** The id of the application's calendar on Android, which is made if it is missing and may be. */
  async getCalendarId(): Promise<string | null> {
    await this.whilePermitted(async () => {
      if (this.delivery instanceof CalendarDelivery) await this.delivery.getCalendarId()
    })
    return this.getSetting('calendarId')
  }

  /**
   * For a change of user: what the phone holds goes before it, no rebuild runs meanwhile, and the reminders of whoever is
   * current afterwards are made anew. Only a failure of `change` itself reaches the caller.
   */
  async withoutReminders(change: () => Promise<void>): Promise<void> {
    // With the mark, whatever a kill or a failure leaves undone is made good by the next start at the latest.
    const mark = () => this.phone.keyValueStore.set(REBUILDING_KEY, 'true')
    try {
      await this.inTurn(async () => {
        mark()
        await this.delivery.removeAll().catch((error: unknown) => log.error('could not remove the reminders', error))
        await change()
      })
    } finally {
      await this.resetAllNotifies().catch((error: unknown) => {
        log.error('could not rebuild the reminders', error)
        mark()
      })
    }
  }

  /** Switches every rule off, which her other devices learn through sync, and removes what was handed to the phone. */
  clearAll(): Promise<void> {
    const switchedOff = this.updateSetting('notifySetting', withEverythingOff).catch((error) =>
      log.error('clearAll notifies error', error),
    )
    return this.inTurn(() => switchedOff.then(() => this.delivery.removeAll()))
  }

  /** A missing permission is no failure, also when the task is the first to find that it has been taken away. */
  private whilePermitted(task: () => Promise<unknown>): Promise<void> {
    return this.inTurn(async () => {
      // Members that could not be read only look absent: a rebuild would take all their reminders away.
      if (!this.isDataLoaded() || this.hasLoadFailed('members') || !this.hasNotifyPermit()) return
      try {
        await this.runRebuild(task)
      } catch (error) {
        if (await this.notificationManager.justCheckPermissions()) throw error
        await this.saveSetting('notifyPermission', { hasPermission: false })
      }
    })
  }

  /**
   * When the application is killed in a rebuild, the phone is left with alarms that no record lists, or without some
   * that one does. The mark outlives that, and has the next run begin from nothing.
   */
  private async runRebuild(task: () => Promise<unknown>): Promise<void> {
    const marks = this.phone.keyValueStore
    const wasCutOff = marks.get(REBUILDING_KEY) === 'true'
    marks.set(REBUILDING_KEY, 'true')
    if (wasCutOff) {
      await this.delivery.removeAll()
      await this.delivery.resetAll()
    }
    await task().finally(() => marks.set(REBUILDING_KEY, 'false'))
  }

  /** Overlapping runs would each write their own events and forget the other's, or each make a calendar. */
  private inTurn(task: () => Promise<void>): Promise<void> {
    return this.deliveries.run(task)
  }
}
