import { getCustomValueSetting } from '@/domain/events/customValues'
import { EventType } from '@/domain/events/EventType'
import type { DayEventRecord, EventValue, MemberRecord } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'
import { DateTimeUtil, type Time } from '@/framework/dates/DateTimeUtil'
import type { Change } from '@/framework/modules/Change'
import { log } from '@/framework/util/log'

import { CreationClock, toRecordKey } from '../CreationClock'
import { EventQueries } from './EventQueries'
import {
  allValuesOf,
  inTimeOrder,
  isEventHasValue,
  type PlacedValue,
  preferredOf,
  replaceValue,
  shareOut,
  type Values,
  valuesOf,
} from './eventValues'
import { EventWriteBlockedError } from './EventWriteBlockedError'
import { notYetMoved, splitAbdomenValues, withUpgradedOrder } from './upgrades'

declare module '@/framework/catalogue' {
  interface Services {
    EventService: EventService
  }
}

/** Names one record, or several if two phones have each made one. All of them are kept. */
type Slot = Pick<DayEventRecord, 'memberKey' | 'eventDate' | 'eventType'>

type Records = readonly DayEventRecord[]

/** Answers the values that the records are to hold, or nothing when there is nothing to change. */
type Edit = (records: Records, slot: Slot) => Values | undefined

/** The saved record, or nothing when there was nothing to save. */
type Written = Promise<DayEventRecord | undefined>

/** Everything logged for a day besides periods and phases. Reading stands in `EventQueries`. */
export class EventService extends EventQueries {
  private readonly clock = new CreationClock()
  /** One entry for each write that has been asked for and has not ended. */
  private readonly underWay: EventType[] = []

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
    day: Time | undefined,
    change: (stored: Values) => Values | undefined,
    memberKey?: string,
  ): Written {
    return this.write(type, day, memberKey, (records, slot) => {
      this.checkMode(records, slot)
      return change(allValuesOf(records))
    })
  }

  /**
   * Removes a value from its day and adds the new one to another. The new one is saved even if the old one has gone.
   */
  async moveEventValue(type: EventType, from: PlacedValue, to: PlacedValue, memberKey?: string): Written {
    const source = this.findSlot(type, from.day, memberKey)
    if (!source) return undefined
    return this.command((change) => {
      this.putValues(change, source, (records) => replaceValue(allValuesOf(records), from.vv, () => []))
      return this.putValues(change, { ...source, eventDate: DateTimeUtil.getFormatDate(to.day) }, (records, slot) => {
        this.checkMode(records, slot)
        return [...allValuesOf(records), to.vv]
      })
    })
  }

  addEventValue(type: EventType, day: Time | undefined, value: EventValue, memberKey?: string): Written {
    return this.changeEventValues(type, day, (stored) => [...stored, value], memberKey)
  }

  /** Only the clock time of `newTime` counts: the value stays on its day. */
  updateEventValueTime(type: EventType, day: Time, value: EventValue, newTime: Time, memberKey?: string): Written {
    const retime = (found: EventValue) => [{ ...found, time: DateTimeUtil.mergeTime(day, newTime) }]
    return this.changeEventValues(type, day, (stored) => replaceValue(stored, value, retime), memberKey)
  }

  /** Replaces all values of one record: the one with `recordKey`, or else the preferred one. Other records stay. */
  updateEventValues(type: EventType, day: Time, values: Values, memberKey?: string, recordKey?: string): Written {
    const replace = (records: Records, slot: Slot) => {
      this.checkMode(records, slot)
      return values
    }
    return this.write(type, day, memberKey, replace, (records) => {
      const record = records.find((each) => each.recordKey === recordKey) ?? preferredOf(records)
      return record ? [record] : []
    })
  }

  /** Allowed in every record mode. The record stays when its last value goes. */
  removeEventValue(type: EventType, day: Time, value: EventValue, memberKey?: string): Written {
    return this.write(type, day, memberKey, (records) => replaceValue(allValuesOf(records), value, () => []))
  }

  /** True while a change to values of one of the types waits for its turn or for the disk. */
  isWriting(types: readonly EventType[]): boolean {
    return this.underWay.some((type) => types.includes(type))
  }

  /** Renames one of her own items in the records of `getMyEventsByValue`; those of other accounts are left alone. */
  replaceEventsValue(
    records: readonly DayEventRecord[],
    oldValue: EventValue['value'],
    newValue: EventValue['value'],
  ): Promise<void> {
    return this.command((change) => {
      const keys = new Set(records.map(({ recordKey }) => recordKey))
      const renamed = this.getRecords('events')
        .filter((record) => keys.has(record.recordKey) && this.isHersToChange(record))
        .filter((record) => valuesOf(record).some(({ value }) => value === oldValue))
        .map((record) =>
          withValues(
            record,
            valuesOf(record).map((each) => (each.value === oldValue ? { ...each, value: newValue } : each)),
          ),
        )
      change.saveAll('events', renamed)
    })
  }

  async saveSortedEventTypes(
    memberKey: string | undefined,
    types: readonly EventType[],
  ): Promise<MemberRecord | undefined> {
    return this.members.saveEventOrder(memberKey || this.members.getCurMemberKey(), types)
  }

  /** Like `changeEventValues`, for her list of own names. */
  async changeCustomValues(type: EventType, change: (stored: readonly string[]) => readonly string[]): Promise<void> {
    const setting = getCustomValueSetting(type)
    if (setting) await this.updateSetting(setting, change)
  }

  /** Moves the symptoms that earlier versions kept under Abdomen to BodySymptom. */
  upgradeEventType(): Promise<void> {
    return this.command((change) => {
      const { Abdomen } = EventType
      for (const record of this.getRecords('events').filter(({ eventType }) => eventType === Abdomen)) {
        const { kept, moved } = splitAbdomenValues(valuesOf(record))
        // Every start asks this of hundreds of records, and the second question is the dearer one.
        if (!moved.length || !this.isHersToChange(record)) continue
        this.addToBodySymptoms(change, record, moved)
        change.save('events', withValues(record, kept))
      }
    })
  }

  upgradeEventTypeSort(): Promise<void> {
    return this.command((change) => {
      const now = Date.now()
      for (const { recordKey } of this.members.getLocalMembers()) {
        this.members.putMemberEdit(change, recordKey, (member) => withUpgradedOrder(member, now))
      }
    })
  }

  /** False for what she logged for a friend once her right to write has ended. */
  private isHersToChange({ ownerId, memberKey }: DayEventRecord): boolean {
    return ownerId === this.getUserId() && !this.members.isMemberReadOnly(memberKey)
  }

  private addToBodySymptoms(change: Change, { memberKey, eventDate, createTime }: DayEventRecord, moved: Values): void {
    const slot = { memberKey, eventDate, eventType: EventType.BodySymptom }
    const records = this.getStored(slot)
    const record = preferredOf(records)
    const missing = notYetMoved(moved, allValuesOf(records))
    if (!missing.length) return
    // The key is derived from the old record's, so her other devices arrive at the same record.
    change.save(
      'events',
      withValues(record ?? this.buildRecord(slot, createTime + 1), [...valuesOf(record), ...missing]),
    )
  }

  private async write(
    eventType: EventType,
    day: Time | undefined,
    member: string | undefined,
    edit: Edit,
    narrow?: (records: Records) => Records,
  ): Written {
    const slot = this.findSlot(eventType, day, member)
    if (!slot) return undefined
    this.underWay.push(eventType)
    try {
      return await this.command((change) => this.putValues(change, slot, edit, narrow))
    } finally {
      this.underWay.splice(this.underWay.indexOf(eventType), 1)
    }
  }

  private findSlot(eventType: EventType, day: Time | undefined, member: string | undefined): Slot | undefined {
    const memberKey = this.resolveMember(member)
    // A record that could not be read would get a second one beside it.
    if (this.hasLoadFailed('events')) throw new Error('events not loaded')
    if (!memberKey && this.hasLoadFailed('members')) throw new Error('members not loaded')
    if (!memberKey || eventType === EventType.None) return undefined
    return { memberKey, eventDate: DateTimeUtil.getFormatDate(day), eventType }
  }

  private putValues(change: Change, slot: Slot, edit: Edit, narrow = (records: Records) => records) {
    this.members.refuseIfReadOnly(slot.memberKey)
    const records = narrow(this.getStored(slot))
    const values = edit(records, slot)
    if (!values) return undefined
    const shares = shareOut(records.length ? records : [this.buildRecord(slot)], values)
    return shares.map(([record, held]) => change.save('events', withValues(record, held)))[0]
  }

  /** What a day holds already stays editable in every mode. */
  private checkMode(records: Records, { eventType, memberKey }: Slot): void {
    if (this.canCreateEventType(eventType, memberKey) || records.some(isEventHasValue)) return
    throw new EventWriteBlockedError(eventType, this.members.getMemberSetting(memberKey).recordMode)
  }

  /** The lookup is unfiltered, or a type hidden from a minor would get a second record. */
  private getStored({ memberKey, eventDate, eventType }: Slot): DayEventRecord[] {
    const ofDay = this.index.select(memberKey, ({ dates }) => dates.get(eventDate))
    return ofDay.filter((record) => record.eventType === eventType)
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

function withValues(record: DayEventRecord, values: Values): DayEventRecord {
  return { ...record, detail: { ...record.detail, values: inTimeOrder(values) }, updateTime: Date.now() }
}
