import { EventGroups, getEventInfo, getGroupByEvent } from '@/domain/events/eventCatalogue'
import { EventGroup, EventType } from '@/domain/events/EventType'
import type { Picture } from '@/resources/pictures/Picture'
import type { TextKey } from '@/texts/AppI18n'

export interface StripEntry {
  type: EventType
  nameKey: TextKey
  icon?: Picture
  iconGray?: Picture
  hasDivider: boolean
}

/** Groups that are shown as a whole, and the type that stands for each. */
const WHOLE_GROUPS: Partial<Record<EventGroup, { type: EventType; nameKey: TextKey }>> = {
  [EventGroup.Symptom]: { type: EventType.Head, nameKey: 'event.symptomLabel' },
  [EventGroup.Sport]: { type: EventType.IndoorSport, nameKey: 'stat.sports' },
  [EventGroup.Note]: { type: EventType.Diary, nameKey: 'event.diary' },
}

/** The groups in which she has switched something on, each with its entries in her order. */
export function getStatGroups(switchedOn: readonly EventType[]) {
  return EventGroups.flatMap((group) => {
    const rows = switchedOn.filter((type) => group.events.includes(type)).flatMap((type) => getEventInfo(type) ?? [])
    const whole = WHOLE_GROUPS[group.type]
    const entries = whole && rows.length ? [{ ...whole, icon: group.icon, iconGray: group.iconGray }] : rows
    return entries[0] ? [{ nameKey: group.nameKey, head: entries[0].type, entries }] : []
  })
}

export function getStripEntries(switchedOn: readonly EventType[]): StripEntry[] {
  return getStatGroups(switchedOn).flatMap(({ entries }, groupIndex) =>
    entries.map(({ type, nameKey, icon, iconGray }, index) => ({
      type,
      nameKey,
      icon,
      iconGray,
      hasDivider: groupIndex > 0 && index === 0,
    })),
  )
}

/** The type that stands for the group of `type` in the menu of groups. */
export function getGroupHead(switchedOn: readonly EventType[], type: EventType): EventType {
  const nameKey = getGroupByEvent(type)?.nameKey
  return getStatGroups(switchedOn).find((group) => group.nameKey === nameKey)?.head ?? type
}
