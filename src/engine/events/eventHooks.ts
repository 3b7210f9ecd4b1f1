import type { EventGroup, EventType } from '@/domain/events/EventType'
import type { Time } from '@/framework/dates/DateTimeUtil'
import { useRead } from '@/framework/store/hooks'

import type { Values } from './eventValues'

// Wherever the key may be left out, the current member is meant.

/** Draws again only when these values change. */
export function useEventValues(type: EventType, day: Time, memberKey?: string): Values {
  return useRead((app) => app.EventService.getEventValues(type, day, memberKey))
}

/** The types she is offered, in her order; of one group, or of all. */
export function useEventTypes(group?: EventGroup, memberKey?: string): EventType[] {
  return useRead((app) => app.EventService.getSortedEventTypes(memberKey, group))
}

export function useEventUnitKey(type: EventType): string | undefined {
  return useRead((app) => app.EventService.getEventUnitKey(type))
}

export function useCustomValues(type: EventType): readonly string[] {
  return useRead((app) => app.EventService.getCustomValues(type))
}
