/*
 * Joins the rows of the separate event files into one catalogue and answers lookups in it.
 * `GROUPS` is the single source: `EventGroups` keeps its order for display, and `EventTypes`
 * flattens and sorts it by code. The lookups by type go through a map built once at load, and
 * those for a value build on them. What is not found comes back as undefined, never as an error.
 */
import type { Picture } from '@/resources/pictures/Picture'
import type { TextKey } from '@/texts/AppI18n'

import { type EventFolder, type EventInfo, type EventValueInfo, getCategoryIcons } from './EventInfo'
import { EventGroup, type EventType } from './EventType'
import { foodDrinkEvents } from './rows/foodDrinkEvents'
import { indicatorEvents } from './rows/indicatorEvents'
import { medicineEvents } from './rows/medicineEvents'
import { noteEvents } from './rows/noteEvents'
import { sportEvents } from './rows/sportEvents'
import { statusEvents } from './rows/statusEvents'
import { symptomEvents } from './rows/symptomEvents'

export interface EventGroupInfo {
  type: EventGroup
  nameKey: TextKey
  /** In display order. */
  events: readonly EventType[]
  /**
   * Absent, like `iconGray`, for a group defined without a folder.
   */
  icon?: Picture
  iconGray?: Picture
}

/**
 * The order here is the display order, not that of the codes: indicators have code 7 but come
 * second. A new type needs a row in one of these lists to be found at all.
 */
const GROUPS: { type: EventGroup; nameKey: TextKey; rows: EventInfo[]; folder?: EventFolder }[] = [
  { type: EventGroup.Status, nameKey: 'types.group_status', rows: statusEvents },
  { type: EventGroup.Indicator, nameKey: 'types.group_indicator', rows: indicatorEvents },
  { type: EventGroup.Symptom, nameKey: 'types.group_symptom', rows: symptomEvents, folder: 'symptom' },
  { type: EventGroup.Medicine, nameKey: 'types.group_medicine', rows: medicineEvents, folder: 'medicine' },
  { type: EventGroup.FoodDrink, nameKey: 'types.group_food_drink', rows: foodDrinkEvents, folder: 'food-drink' },
  { type: EventGroup.Sport, nameKey: 'types.group_sport', rows: sportEvents, folder: 'sports' },
  { type: EventGroup.Note, nameKey: 'types.group_note', rows: noteEvents, folder: 'diary' },
]

/** In display order. */
export const EventGroups: readonly EventGroupInfo[] = GROUPS.map(({ type, nameKey, rows, folder }) => ({
  type,
  nameKey,
  events: rows.map((row) => row.type),
  ...(folder && getCategoryIcons(folder)),
}))

/** By code. */
export const EventTypes: readonly EventInfo[] = GROUPS.flatMap(({ rows }) => rows).sort((a, b) => a.type - b.type)

/**
 * Keyed by plain number, so that a code outside `EventType` can be asked for. Were two rows to
 * share a code, the later would win.
 */
const infoByType = new Map<number, EventInfo>(EventTypes.map((info) => [info.type, info]))

// The lookups take any number: a record from a newer version may carry a code that this one does not know.

export function getEventInfo(type: number): EventInfo | undefined {
  return infoByType.get(type)
}

export function getEventGroup(group: number): EventGroupInfo | undefined {
  return EventGroups.find(({ type }) => type === group)
}

export function getGroupByEvent(type: number): EventGroupInfo | undefined {
  return EventGroups.find(({ events }) => events.some((event) => event === type))
}

/**
 * Compares strictly, so the text "4" does not match the code 4. A measurement or a name she typed
 * usually has no entry of its own.
 */
export function getEventValueInfo(type: number, value: unknown): EventValueInfo | undefined {
  return getEventInfo(type)?.values.find((info) => info.value === value)
}

export function getEventValueIcon(type: number, value: unknown): Picture | undefined {
  const values = getEventInfo(type)?.values ?? []
  // A single entry stands for every value, so a weight of 72.5 still gets the weight picture. With
  // several entries the code must match, or there is no picture. An unknown type has an empty
  // list, whose first entry is undefined.
  return (values.length > 1 ? getEventValueInfo(type, value) : values[0])?.icon
}
