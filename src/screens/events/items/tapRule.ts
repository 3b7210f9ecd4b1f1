import type { EventInfo } from '@/domain/events/EventInfo'
import type { EventValue } from '@/domain/records'
import type { EventService } from '@/engine/events/EventService'
import type { Values } from '@/engine/events/eventValues'

/** What a day holds of a type after she has tapped one of its values. */
export function applyTap({ isMultiValue, isFreeInput }: EventInfo, values: Values, tapped: EventValue): Values {
  if (isMultiValue && isFreeInput) return [...values, tapped]
  const others = values.filter(({ value }) => value !== tapped.value)
  if (others.length < values.length) return others
  return isMultiValue ? [...values, tapped] : [tapped]
}

/** The rule is applied when the write's turn comes, so a tap builds on those before it even if none is drawn yet. */
export function saveTap(
  events: EventService,
  event: EventInfo,
  day: number,
  tapped: EventValue,
  memberKey?: string,
): Promise<unknown> {
  return events.changeEventValues(event.type, day, (stored) => applyTap(event, stored, tapped), memberKey)
}
