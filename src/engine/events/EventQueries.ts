import { getCustomValueSetting } from '@/domain/events/customValues'
import { EventGroups } from '@/domain/events/eventCatalogue'
import { type EventGroup, EventType, MinorAvoidEventTypes, PeriodEventTypes } from '@/domain/events/EventType'
import { getEventUnit } from '@/domain/events/eventUnits'
import { RecordMode } from '@/domain/members/RecordMode'
import type { DayEventRecord, EventValue } from '@/domain/records'
import { KnownLang } from '@/framework/constants'
import { DateTimeUtil, type Time } from '@/framework/dates/DateTimeUtil'
import { BaseService } from '@/framework/modules/BaseService'
import { Utils } from '@/framework/util/Utils'

import { byDate, EventIndex } from './EventIndex'
import { allValuesOf, isEventHasValue, joinByDay, preferredOf, type Values, valuesOf } from './eventValues'

type Records = readonly DayEventRecord[]

const { getFormatDate } = DateTimeUtil

/**
 * The reading half of `EventService`. A day is any time on it, today when left out; a member key that is left out means
 * the current member. Lists of records ascend by date. Two phones may each have made a record for one date and type: a
 * question about what a day holds joins them into one.
 */
export abstract class EventQueries extends BaseService {
  private eventIndex = new EventIndex()

  override destroy(): void {
    this.eventIndex = new EventIndex()
    super.destroy()
  }

  /** The types she is offered, group by group, each group in the member's own order. */
  getSortedEventTypes(memberKey?: string, group?: EventGroup, hideClosed = true): EventType[] {
    const { sortedEvents } = this.members.getMemberSetting(memberKey)
    const hidden = this.getHiddenTypes(memberKey, hideClosed)
    return EventGroups.filter(({ type }) => !group || type === group)
      .flatMap(({ events }) => Utils.sortByKeys(events, sortedEvents, (type) => type))
      .filter((type) => !hidden.includes(type))
  }

  getClosedEventTypes(memberKey?: string): readonly EventType[] {
    return this.members.getMemberSetting(memberKey).closedEvents
  }

  canCreateEventType(type: EventType, memberKey?: string): boolean {
    return !PeriodEventTypes.includes(type) || this.members.getMemberSetting(memberKey).recordMode === RecordMode.Period
  }

  getEventsByDate(day?: Time, memberKey?: string, hideClosed = true, onlyWithValue = false): DayEventRecord[] {
    return this.keepVisible(this.getStoredByDate(day, memberKey), memberKey, hideClosed, onlyWithValue)
  }

  /** Both days are included. */
  getEventsByRange(
    from: Time,
    to: Time,
    memberKey?: string,
    hideClosed = true,
    onlyWithValue = false,
  ): DayEventRecord[] {
    const [first, last] = [getFormatDate(from), getFormatDate(to)]
    const records = this.index.select(this.resolveMember(memberKey), ({ dates }) =>
      dates
        .keys()
        .filter((date) => date >= first && date <= last)
        .sort()
        .flatMap((date) => dates.get(date)),
    )
    return this.keepVisible(records, memberKey, hideClosed, onlyWithValue)
  }

  /** Finds a type that she has switched off too, but none that is hidden from a minor. */
  getEventByType(type: EventType, day?: Time, memberKey?: string): DayEventRecord | undefined {
    return preferredOf(this.getEventsOfType(type, day, memberKey))
  }

  /** The day's values of a type, of two records too if two phones have each made one. */
  getEventValues(type: EventType, day?: Time, memberKey?: string): Values {
    return allValuesOf(this.getEventsOfType(type, day, memberKey))
  }

  /** Each record as it is stored, also the emptied and the hidden ones. For one type, the same array until it changes. */
  getMemberEvents(memberKey?: string, eventTypes: readonly EventType[] = []): Records {
    const member = this.resolveMember(memberKey)
    const [type] = eventTypes
    if (type && eventTypes.length === 1) {
      // A reader of one type alone need not run again when she logs a value of another.
      return this.requireContext().store.pick(`events/${member}/${type}`, () =>
        this.index.select(member, ({ types }) => types.get(type)),
      )
    }
    return this.index.select(member, ({ types }) =>
      (eventTypes.length ? [...new Set(eventTypes)] : types.keys()).flatMap((each) => types.get(each)).sort(byDate),
    )
  }

  /** The records she wrote herself, for any member, that hold the value. */
  getMyEventsByValue(type: EventType, value: EventValue['value']): DayEventRecord[] {
    return this.index
      .select(undefined, ({ types }) => types.get(type))
      .filter((record) => record.ownerId === this.getUserId() && isEventHasValue(record))
      .filter((record) => valuesOf(record).some((each) => each.value === value))
  }

  isEventHasValue(record: DayEventRecord | undefined): boolean {
    return isEventHasValue(record)
  }

  /** Her earliest record that holds a value, of any type. Found without sorting all of them. */
  getFirstEvent(memberKey?: string): DayEventRecord | undefined {
    const firstOfEachType = this.index.select(this.resolveMember(memberKey), ({ types }) =>
      types.keys().flatMap((type) => types.get(type).find(isEventHasValue) ?? []),
    )
    return [...firstOfEachType].sort(byDate)[0]
  }

  getLastEvent(type: EventType, memberKey?: string): DayEventRecord | undefined {
    return this.getLastEvents(type, 1, memberKey)[0]
  }

  getLastEvents(type: EventType, count = 30, memberKey?: string): DayEventRecord[] {
    const logged = this.getLoggedEvents([type], memberKey)
    return logged.slice(Math.max(0, logged.length - count))
  }

  /** From the first of this month, and 31 days further back for each further month. */
  getLastEventsByMonths(type: EventType, months = 1, memberKey?: string): DayEventRecord[] {
    const first = DateTimeUtil.addDaysStr(getFormatDate(DateTimeUtil.getMonthFirstTime(Date.now())), (1 - months) * 31)
    return this.getLoggedEvents([type], memberKey).filter(({ eventDate }) => eventDate >= first)
  }

  /** All that she has ever logged of the types, those that she has switched off included. */
  getLoggedEvents(types: readonly EventType[], memberKey?: string): DayEventRecord[] {
    if (!this.resolveMember(memberKey)) return []
    return joinByDay(this.getMemberEvents(memberKey, types)).filter(isEventHasValue)
  }

  /** The dates with a record, also with an emptied one, and how many each has. */
  countByDate(memberKey: string): [date: string, count: number][] {
    return this.index.countByDate(memberKey)
  }

  /** The unit in which she sees and enters a measurement. */
  getEventUnitKey(type: EventType): string | undefined {
    switch (type) {
      case EventType.Weight: {
        // Jin are offered only in Chinese and pounds only in English, and her choice outlives a change of language.
        const notOffered = this.getSetting('runningLang') === KnownLang.en ? 'jin' : 'lb'
        const chosen = this.getSetting('weightUnit')
        return chosen === notOffered ? 'kg' : chosen
      }
      case EventType.Height:
        return this.getSetting('heightUnit')
      case EventType.Temper:
        return this.getSetting('temperUnit')
      case EventType.DrinkWater:
        return undefined
      default:
        return getEventUnit(type)?.key
    }
  }

  /** Her own names for a customisable type. */
  getCustomValues(type: EventType): readonly string[] {
    const setting = getCustomValueSetting(type)
    return (setting && this.getSetting(setting)) || []
  }

  protected get members() {
    return this.getService('MemberService')
  }

  protected get index(): EventIndex {
    return this.eventIndex.follow(this.getRecords('events', true))
  }

  protected resolveMember(memberKey: string | undefined): string | undefined {
    if (memberKey) return memberKey
    // When the members could not be loaded, this setting still names the current one.
    if (this.hasLoadFailed('members')) return this.getSetting('curMemberKey') ?? undefined
    return this.members.getCurMember()?.recordKey
  }

  private getEventsOfType(type: EventType, day: Time | undefined, memberKey: string | undefined): DayEventRecord[] {
    if (this.getHiddenTypes(memberKey, false).includes(type)) return []
    return this.getStoredByDate(day, memberKey).filter(({ eventType }) => eventType === type)
  }

  private getStoredByDate(day: Time | undefined, memberKey: string | undefined): Records {
    return this.index.select(this.resolveMember(memberKey), ({ dates }) => dates.get(getFormatDate(day)))
  }

  private getHiddenTypes(memberKey: string | undefined, hideClosed: boolean): EventType[] {
    const { closedEvents, isMinor } = this.members.getMemberSetting(memberKey)
    return [...(hideClosed ? closedEvents : []), ...(isMinor ? MinorAvoidEventTypes : [])]
  }

  private keepVisible(records: Records, memberKey: string | undefined, hideClosed: boolean, onlyWithValue: boolean) {
    const hidden = this.getHiddenTypes(memberKey, hideClosed)
    return joinByDay(records).filter(
      (record) => !hidden.includes(record.eventType) && (!onlyWithValue || isEventHasValue(record)),
    )
  }
}
