import type { EventType } from '@/domain/events/EventType'
import type { MemberRecordMode } from '@/domain/members/RecordMode'

/** A type that belongs to periods was to be started on a day while the member is in another mode. */
export class EventWriteBlockedError extends Error {
  readonly code = 'recordModeEventWriteBlocked'

  constructor(
    readonly eventType: EventType,
    readonly recordMode: MemberRecordMode,
  ) {
    super('event type is not writable in the current record mode')
  }
}
