/*
 * Sorts event types into titled pages by group, ready for a pager with tabs.
 */
import { EventGroups, getEventInfo } from '@/domain/events/eventCatalogue'
import type { EventInfo } from '@/domain/events/EventInfo'
import type { EventGroup, EventType } from '@/domain/events/EventType'
import type { Translate } from '@/framework/i18n/table'
import type { TextKey } from '@/texts/AppI18n'

export interface GroupPage {
  key: EventGroup
  name: string
  events: EventInfo[]
}

/** One page for each group that has any of `types`; they keep their order. */
export function getGroupPages(t: Translate<TextKey>, types: readonly EventType[]): GroupPage[] {
  // Pages follow the catalogue's order, the events within them that of `types`. A type without
  // info is dropped by `flatMap`, and a group left with none gets no page.
  return EventGroups.map((group) => ({
    key: group.type,
    name: t(group.nameKey),
    events: types.filter((type) => group.events.includes(type)).flatMap((type) => getEventInfo(type) ?? []),
  })).filter(({ events }) => events.length > 0)
}
