import type { NotifyEvent, NotifyRecord } from '@/domain/NotifyRecord'
import { RecordStatus } from '@/framework/constants'

import { type Delivery, type DeliveryHost, getRemindedMemberKeys } from './Delivery'
import type { NotificationImpCalendar } from './NotificationImpCalendar'
import { rewriteCalendar } from './rewriteCalendar'

/** Where earlier versions noted the events of her own member. */
const LEGACY_RECORD_KEY = 'notifyType-0'

/** The misspelling is in every stored row. */
const KEY_PREFIX = 'perdict-period-'

/** Android: each member's occurrences stand in the application's calendar, and a record of hers lists them. */
export class CalendarDelivery implements Delivery {
  constructor(
    private readonly host: DeliveryHost,
    private readonly calendar: NotificationImpCalendar,
  ) {}

  async resetMember(memberKey: string): Promise<void> {
    const recordKey = KEY_PREFIX + memberKey
    const members = this.host.getService('MemberService')
    if (members.isMe(members.getMember(memberKey))) await this.adoptLegacyRecord(recordKey)

    const calendarId = await this.getCalendarId()
    await rewriteCalendar({
      calendar: this.calendar,
      calendarId,
      recorded: this.getNotifyRecord(recordKey)?.events ?? [],
      wanted: this.host.getMemberEvents(memberKey),
      saveRecord: (events) => this.saveNotifyRecord(recordKey, events),
    })
  }

  async resetAll(): Promise<void> {
    // A member may have gone while the calendar was out of reach, and left her events behind.
    const written = this.host
      .getRecords('notifyRecords')
      .filter(({ recordKey }) => recordKey.startsWith(KEY_PREFIX))
      .map(({ recordKey }) => recordKey.slice(KEY_PREFIX.length))
    for (const memberKey of new Set([...getRemindedMemberKeys(this.host), ...written]))
      await this.resetMember(memberKey)
  }

  async removeAll(): Promise<void> {
    await this.host.saveSetting('calendarId', null)
    // Without the access the calendar stays for now; it goes before the next one is made.
    if (await this.calendar.justCheckPermissions()) await this.calendar.removeCalendar()
    const ids = this.host.getRecords('notifyRecords', true).map(({ id }) => id)
    await this.host.removeRecords('notifyRecords', ids)
  }

  async refresh(): Promise<void> {
    if (!(await this.verifyCalendar())) await this.resetAll()
  }

  async getCalendarId(): Promise<string> {
    const stored = this.host.getSetting('calendarId')
    if (stored) return stored

    // A calendar of this name that no stored id points to would go on reminding, out of anyone's reach.
    await this.calendar.removeCalendar()
    const calendarId = await this.calendar.createCalendar()
    await this.forgetEventsOf(calendarId)
    await this.host.saveSetting('calendarId', calendarId)
    return calendarId
  }

  /** She may have deleted the calendar, or restored her data on a phone where its id is another calendar's. */
  private async verifyCalendar(): Promise<boolean> {
    const stored = this.host.getSetting('calendarId')
    if (!stored) return false
    if (await this.calendar.isOwnCalendar(stored)) return true
    await this.forgetEventsOf(stored)
    await this.host.saveSetting('calendarId', null)
    return false
  }

  /** Android gives out the id of a removed calendar again. Events noted under it are not those that stand there now. */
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

  private async saveNotifyRecord(recordKey: string, events: NotifyEvent[]): Promise<void> {
    const stored = this.getNotifyRecord(recordKey)
    if (events.length === 0) {
      if (stored) await this.host.removeRecords('notifyRecords', [stored.id])
      return
    }
    const userId = this.host.getUserId()
    const record = stored ?? { userId, ownerId: userId, recordKey, status: RecordStatus.Normal, extra: {} }
    // By its key: the table may have a row that is too damaged for the store.
    await this.host.command((change) =>
      change.saveAll('notifyRecords', [{ ...record, events, updateTime: Date.now() }], false),
    )
  }
}
