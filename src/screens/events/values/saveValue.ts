import type { EventType } from '@/domain/events/EventType'
import type { EventService } from '@/engine/events/EventService'
import { type PlacedValue, replaceValue } from '@/engine/events/eventValues'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'

/** Stores a value, in place of `old` if that is given. */
export async function saveValue(
  events: EventService,
  type: EventType,
  { day, vv }: PlacedValue,
  old?: PlacedValue,
  memberKey?: string,
): Promise<void> {
  if (!old) {
    await events.addEventValue(type, day, vv, memberKey)
  } else if (DateTimeUtil.isSameDay(day, old.day)) {
    // Another device may have removed it while the page was open; what she saves is kept all the same.
    await events.changeEventValues(
      type,
      day,
      (stored) => replaceValue(stored, old.vv, () => [vv]) ?? [...stored, vv],
      memberKey,
    )
  } else {
    await events.moveEventValue(type, old, { day, vv }, memberKey)
  }
}
