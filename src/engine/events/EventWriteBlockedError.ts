import type { EventType } from '@/domain/events/EventType'
import type { MemberRecordMode } from '@/domain/members/RecordMode'

/** Thrown when she starts to log a type that belongs to periods while the member is in another mode. */
export class EventWriteBlockedError extends Error {
  readonly code = 'recordModeEventWriteBlocked'

  constructor(
    readonly eventType: EventType,
    readonly recordMode: MemberRecordMode,
  ) {
    super('event type is not writable in the current record mode')
  }
}
