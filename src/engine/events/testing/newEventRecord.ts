import type { EventType } from '@/domain/events/EventType'
import type { DayEventRecord } from '@/domain/records'
import { DefaultUserId, RecordStatus } from '@/framework/constants'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

import { toRecordKey } from '../../CreationClock'

/** An empty record that is not saved yet, for a test that stores it without the engine's checks. */
export function newEventRecord(eventType: EventType, day: number, memberKey: string): DayEventRecord {
  return {
    id: 0,
    userId: DefaultUserId,
    ownerId: DefaultUserId,
    recordKey: toRecordKey(day, DefaultUserId),
    status: RecordStatus.Normal,
    memberKey,
    eventDate: DateTimeUtil.getFormatDate(day),
    eventType,
    detail: {},
    extra: {},
    createTime: day,
    updateTime: day,
  }
}
