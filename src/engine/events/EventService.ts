import { getCustomValueSetting } from '@/domain/events/customValues'
import { EventType } from '@/domain/events/EventType'
import type { DayEventRecord, EventValue, MemberRecord } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { KeyedQueue } from '@/framework/util/KeyedQueue'
import { log } from '@/framework/util/log'

import { CreationClock, toRecordKey } from '../CreationClock'
import { EventQueries } from './EventQueries'
import { inTimeOrder, isEventHasValue, replaceValue, type Values, valuesOf } from './eventValues'
import { EventWriteBlockedError } from './EventWriteBlockedError'
import { notYetMoved, splitAbdomenValues, withUpgradedOrder } from './upgrades'

declare module '@/framework/catalogue' {
  interface Services {
    EventService: EventService
  }
}

/** The place of one record: there is at most one for a member, date and type. */
type Slot = Pick<DayEventRecord, 'memberKey' | 'eventDate' | 'eventType'>

/** The saved record, or nothing when there was nothing to save. */
type Written = Promise<DayEventRecord | undefined>

/**
 * Everything logged for a day besides periods and phases. Reading stands in `EventQueries`.
 * The writes of one record run one after another, each on what the one before has stored.
 */
export class EventService extends EventQueries {
  private readonly queue = new KeyedQueue()
  private readonly clock = new CreationClock()

  constructor() {
    super('EventService')
  }

  override async onDataLoaded(): Promise<void> {
    await Promise.all([
      this.upgradeEventType().catch((error: unknown) => log.error('Error upgrading event type:', error)),
      this.upgradeEventTypeSort().catch((error: unknown) => log.error('Error upgrading event type sort:', error)),
    ])
  }

  /**
   * Hands the day's stored values to `change` when this write's turn comes, and saves its answer, if it gives one.
   * Whatever depends on what is logged already, such as a tap that selects or deselects, belongs in here.
   */
  changeEventValues(
    type: EventType,
    day: number | undefined,
    change: (stored: Values) => Values | undefined,
    memberKey?: string,
  ): Written {
    return this.write(type, day, memberKey, (record, slot) => {
      // What a day holds already stays editable in every mode.
      if (!this.canCreateEventType(type, slot.memberKey) && !isEventHasValue(record)) {
        throw new EventWriteBlockedError(type, this.members.getMemberSetting(slot.memberKey).recordMode)
      }
      return change(valuesOf(record))
    })
  }

  addEventValue(type: EventType, day: number | undefined, value: EventValue, memberKey?: string): Written {
    return this.changeEventValues(type, day, (stored) => [...stored, value], memberKey)
  }

  updateEventValue(type: EventType, day: number, old: EventValue, value: EventValue, memberKey?: string): Written {
    return this.changeEventValues(type, day, (stored) => replaceValue(stored, old, () => [value]), memberKey)
  }

  /** Only the clock time of `newTime` counts: the value stays on its day. */
  updateEventValueTime(type: EventType, day: number, value: EventValue, newTime: number, memberKey?: string): Written {
    const retime = (found: EventValue) => [{ ...found, time: DateTimeUtil.mergeTime(day, newTime) }]
    return this.changeEventValues(type, day, (stored) => replaceValue(stored, value, retime), memberKey)
  }

  /** Replaces whatever the day holds. */
  updateEventValues(type: EventType, day: number, values: Values, memberKey?: string): Written {
    return this.changeEventValues(type, day, () => values, memberKey)
  }

  /** Allowed in every record mode. The record stays when its last value goes. */
  removeEventValue(type: EventType, day: number, value: EventValue, memberKey?: string): Written {
    return this.write(type, day, memberKey, (record) => replaceValue(valuesOf(record), value, () => []))
  }

  /** Renames one of her own items in the records of `getMyEventsByValue`; those of other accounts are left alone. */
  async replaceEventsValue(
    records: readonly DayEventRecord[],
    oldValue: EventValue['value'],
    newValue: EventValue['value'],
  ): Promise<void> {
    for (const record of records) {
      await this.rewriteOwn(record, async (stored) => {
        const values = valuesOf(stored)
        if (!values.some(({ value }) => value === oldValue)) return undefined
        return values.map((each) => (each.value === oldValue ? { ...each, value: newValue } : each))
      })
    }
  }

  async saveSortedEventTypes(
    memberKey: string | undefined,
    types: readonly EventType[],
  ): Promise<MemberRecord | undefined> {
    return this.members.saveEventOrder(memberKey || this.members.getCurMemberKey(), types)
  }

  async saveClosedEventTypes(memberKey: string | undefined, types: readonly EventType[]): Promise<void> {
    await this.members.updateMemberSetting(memberKey, 'closedEvents', [...types])
  }

  saveCustomValues(type: EventType, names: readonly string[] = []): Promise<void> {
    return this.changeCustomValues(type, () => [...names])
  }

  /** Like `changeEventValues`, for her list of own names. */
  async changeCustomValues(type: EventType, change: (stored: readonly string[]) => readonly string[]): Promise<void> {
    const setting = getCustomValueSetting(type)
    if (setting) await this.updateSetting(setting, (stored) => change(stored ?? []))
  }

  /** Builds an empty record; does not save it. */
  newEventRecord(type: EventType, day: number | undefined, memberKey: string): DayEventRecord {
    return this.buildRecord({ memberKey, eventDate: DateTimeUtil.getFormatDate(day), eventType: type })
  }

  /** Moves the symptoms that earlier versions kept under Abdomen to BodySymptom. */
  async upgradeEventType(): Promise<void> {
    const outdated = this.getRecords('events').filter(
      (record) => record.eventType === EventType.Abdomen && splitAbdomenValues(valuesOf(record)).moved.length > 0,
    )
    for (const record of outdated) {
      await this.rewriteOwn(record, async (abdomen) => {
        const { kept, moved } = splitAbdomenValues(valuesOf(abdomen))
        // First the new place, then the old: a failure in between leaves a value twice, never nowhere.
        await this.addToBodySymptoms(abdomen, moved)
        return moved.length ? kept : undefined
      })
    }
  }

  async upgradeEventTypeSort(): Promise<void> {
    const now = Date.now()
    for (const { recordKey } of this.members.getLocalMembers()) {
      await this.members.updateMember(recordKey, (member) => withUpgradedOrder(member, now))
    }
  }

  private addToBodySymptoms({ memberKey, eventDate, createTime }: DayEventRecord, moved: Values): Promise<void> {
    const slot = { memberKey, eventDate, eventType: EventType.BodySymptom }
    return this.inTurn(slot, async ([record]) => {
      const missing = notYetMoved(moved, valuesOf(record))
      if (!missing.length) return
      // The key follows from the old record's, so her other devices arrive at the same record.
      await this.saveValues(record ?? this.buildRecord(slot, createTime + 1), [...valuesOf(record), ...missing])
    })
  }

  private async write(
    eventType: EventType,
    day: number | undefined,
    member: string | undefined,
    change: (record: DayEventRecord | undefined, slot: Slot) => Values | undefined,
  ): Written {
    const memberKey = this.resolveMember(member)
    // A record that could not be read would get a second one beside it.
    if (this.hasLoadFailed('events')) throw new Error('events not loaded')
    if (!memberKey && this.hasLoadFailed('members')) throw new Error('members not loaded')
    if (!memberKey || eventType === EventType.None) return undefined

    const slot = { memberKey, eventDate: DateTimeUtil.getFormatDate(day), eventType }
    return this.inTurn(slot, async ([record]) => {
      const values = change(record, slot)
      return values && this.saveValues(record ?? this.buildRecord(slot), values)
    })
  }

  /** Changes one particular record, provided that she is the one who wrote it. */
  private rewriteOwn(record: DayEventRecord, change: (stored: DayEventRecord) => Promise<Values | undefined>) {
    return this.inTurn(record, async (records) => {
      const stored = records.find(({ recordKey }) => recordKey === record.recordKey)
      if (stored?.ownerId !== this.getUserId()) return
      const values = await change(stored)
      if (values) await this.saveValues(stored, values)
    })
  }

  /**
   * Runs `task` alone for a slot, with what is stored there: one record or none, unless two devices each made one.
   * The lookup is unfiltered, or a type hidden from a minor would get a second record.
   */
  private inTurn<T>(
    { memberKey, eventDate, eventType }: Slot,
    task: (stored: DayEventRecord[]) => Promise<T>,
  ): Promise<T> {
    return this.queue.run(`${memberKey}/${eventDate}/${eventType}`, () => {
      const ofDay = this.index.select(memberKey, ({ dates }) => dates.get(eventDate))
      return task(ofDay.filter((record) => record.eventType === eventType))
    })
  }

  private saveValues(record: DayEventRecord, values: Values): Promise<DayEventRecord> {
    const detail = { ...record.detail, values: inTimeOrder(values) }
    return this.saveRecord('events', { ...record, detail, updateTime: Date.now() })
  }

  private buildRecord(slot: Slot, wantedTime = Date.now()): DayEventRecord {
    const userId = this.getUserId()
    const createTime = this.clock.take(wantedTime, (time) => this.index.hasRecordKey(toRecordKey(time, userId)))
    return {
      ...slot,
      id: 0,
      userId,
      ownerId: userId,
      recordKey: toRecordKey(createTime, userId),
      status: RecordStatus.Normal,
      detail: {},
      extra: {},
      createTime,
      updateTime: createTime,
    }
  }
}
