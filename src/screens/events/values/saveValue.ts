import type { EventType } from '@/domain/events/EventType'
import type { EventValue } from '@/domain/records'
import type { EventService } from '@/engine/events/EventService'
import { replaceValue } from '@/engine/events/eventValues'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { Utils } from '@/framework/util/Utils'

/** A value, and a time on the day whose record holds it. */
export interface PlacedValue<Value extends EventValue = EventValue> {
  day: number
  vv: Value
}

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
    // First the new place, then the old: a failure in between leaves the value twice, never nowhere. A second try
    // then finds it in the new place already.
    await events.changeEventValues(
      type,
      day,
      (stored) => (stored.some((each) => Utils.deepEqual(each, vv)) ? undefined : [...stored, vv]),
      memberKey,
    )
    await events.removeEventValue(type, old.day, old.vv, memberKey)
  }
}
