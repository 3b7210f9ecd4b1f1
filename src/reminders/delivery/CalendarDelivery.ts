import type { NotifyEvent, NotifyRecord } from '@/domain/NotifyRecord'
import { RecordStatus } from '@/framework/constants'
import type { BaseService } from '@/framework/modules/BaseService'

import { compareSince, type Delivery, DeliveryInDoubt, type Plan, type Plans } from './Delivery'
import type { NotificationImpCalendar } from './NotificationImpCalendar'
import { holdsEvents, rewriteCalendar } from './rewriteCalendar'

/** Where earlier versions noted the events of her own member. */
const LEGACY_RECORD_KEY = 'notifyType-0'

/** The misspelling is in every stored row. */
const KEY_PREFIX = 'perdict-period-'

/** Android: each member's occurrences stand in the application's calendar, and a record of hers lists them. */
export class CalendarDelivery implements Delivery {
  constructor(
    private readonly host: BaseService,
    private readonly calendar: NotificationImpCalendar,
  ) {}

  async deliver(plans: Plans): Promise<void> {
    const me = this.host.getService('MemberService').getMe()
    await this.adoptLegacyRecord(KEY_PREFIX + me.recordKey)

    // A member who has gone or has taken another key has left her events behind.
    const written = this.host
      .getRecords('notifyRecords')
      .filter(({ recordKey }) => recordKey.startsWith(KEY_PREFIX))
      .map(({ recordKey }) => recordKey.slice(KEY_PREFIX.length))
    const wanted = [...new Set([...plans.keys(), ...written])].map(
      (memberKey) => [KEY_PREFIX + memberKey, plans.get(memberKey) ?? (() => [])] as const,
    )
    if (wanted.every((each) => this.isDelivered(...each))) return
    // She may have deleted the calendar since the start, and with it the events of all members.
    await this.verify()

    const failures: unknown[] = []
    for (const each of wanted) {
      // What the calendar refuses for one member must not keep the others from their reminders.
      if (!this.isDelivered(...each)) await this.deliverTo(...each).catch((error: unknown) => failures.push(error))
    }
    if (failures.length) throw failures.find((error) => error instanceof DeliveryInDoubt) ?? failures[0]
  }

  private isDelivered(recordKey: string, plan: Plan): boolean {
    const { events = [], updateTime = Date.now() } = this.getNotifyRecord(recordKey) ?? {}
    return holdsEvents(events, plan(compareSince(updateTime)), this.host.getSetting('calendarId'))
  }

  private async deliverTo(recordKey: string, plan: Plan): Promise<void> {
    const calendarId = await this.getCalendarId()
    const now = Date.now()
    await rewriteCalendar({
      calendar: this.calendar,
      calendarId,
      recorded: this.getNotifyRecord(recordKey)?.events ?? [],
      wanted: plan(now),
      saveRecord: (events) => this.saveNotifyRecord(recordKey, events, now),
    })
  }

  async removeAll(): Promise<void> {
    await this.host.saveSetting('calendarId', null)
    // Without access the calendar stays for now. It is removed before the next one is made.
    if (await this.calendar.justCheckPermissions()) await this.calendar.removeCalendar()
    const ids = this.host.getRecords('notifyRecords', true).map(({ id }) => id)
    await this.host.removeRecords('notifyRecords', ids)
  }

  startAnew(): Promise<void> {
    return this.removeAll()
  }

  /** Without the permission Android lets nobody near the calendar. */
  mayWithdraw(): boolean {
    return false
  }

  async withdraw(): Promise<void> {}

  /** She may have deleted the calendar, or restored her data on a phone where its id is another calendar's. */
  async verify(): Promise<void> {
    const stored = this.host.getSetting('calendarId')
    if (stored && !(await this.calendar.isOwnCalendar(stored))) {
      await this.forgetEventsOf(stored)
      await this.host.saveSetting('calendarId', null)
    }
    await this.getCalendarId()
  }

  async getCalendarId(): Promise<string> {
    const stored = this.host.getSetting('calendarId')
    if (stored) return stored

    // An old calendar of this name may still remind her. No stored id points to it, so nothing else would remove it.
    await this.calendar.removeCalendar()
    const calendarId = await this.calendar.createCalendar()
    await this.forgetEventsOf(calendarId)
    await this.host.saveSetting('calendarId', calendarId)
    return calendarId
  }

  /** Android reuses the id of a removed calendar. Events noted under that id are not those in the new calendar. */
  private async forgetEventsOf(calendarId: string): Promise<void> {
    for (const { recordKey, events } of this.host.getRecords('notifyRecords')) {
      const others = events.filter((event) => event.calendarId !== calendarId)
      if (others.length < events.length) await this.saveNotifyRecord(recordKey, others)
    }
  }

  private async adoptLegacyRecord(recordKey: string): Promise<void> {
    const legacy = this.getNotifyRecord(LEGACY_RECORD_KEY)
    if (!legacy) return
    // Her own events stay listed too, or nothing would ever remove them from the calendar.
    const isOwn = ({ eventId }: NotifyEvent) => !legacy.events.some((event) => event.eventId === eventId)
    const own = this.getNotifyRecord(recordKey)?.events.filter(isOwn) ?? []
    await this.saveNotifyRecord(recordKey, [...legacy.events, ...own])
    await this.host.removeRecords('notifyRecords', [legacy.id])
  }

  private getNotifyRecord(recordKey: string): NotifyRecord | undefined {
    return this.host.getRecordByKey('notifyRecords', recordKey)
  }

  private async saveNotifyRecord(recordKey: string, events: NotifyEvent[], updateTime = Date.now()): Promise<void> {
    const stored = this.getNotifyRecord(recordKey)
    if (events.length === 0) {
      if (stored) await this.host.removeRecords('notifyRecords', [stored.id])
      return
    }
    const userId = this.host.getUserId()
    const record = stored ?? { userId, ownerId: userId, recordKey, status: RecordStatus.Normal, extra: {} }
    // By its key: the table may have a row that is too damaged for the store.
    await this.host.command((change) => change.saveAll('notifyRecords', [{ ...record, events, updateTime }], false))
  }
}
