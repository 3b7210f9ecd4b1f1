/*
 * Sorts event types into the few ways a heat map can draw a day, and tells which fill colours
 * would vanish on a white ground. The table is built once, when the module loads, and is searched
 * from the top.
 */
import { getEventGroup } from '@/domain/events/eventCatalogue'
import { EventGroup, EventType } from '@/domain/events/EventType'

/** Decides how a day is drawn, and with it the legend. */
export type HeatMapKind = 'continue' | 'enum' | 'multiEnum' | 'bool' | 'group' | 'counter' | 'ovulation' | 'sex'

/**
 * A type belongs in one row only, as the first match wins. The medicines come from the catalogue;
 * if that group is missing, the row holds just `CustomFood`.
 */
const TYPES_BY_KIND: [HeatMapKind, readonly EventType[]][] = [
  ['continue', [EventType.Flow, EventType.LeucorrheaAmount, EventType.Pain]],
  [
    'enum',
    [
      EventType.FlowColor,
      EventType.LeucorrheaState,
      EventType.LeucorrheaShape,
      EventType.ExcrementState,
      EventType.ExcrementShape,
      EventType.Feeling,
    ],
  ],
  ['multiEnum', [EventType.Nutrient, EventType.Meals]],
  ['bool', [EventType.OtherStatus, EventType.Diary, EventType.IndoorSport]],
  ['group', [EventType.Head]],
  ['counter', [...(getEventGroup(EventGroup.Medicine)?.events ?? []), EventType.CustomFood]],
  ['ovulation', [EventType.Ovulation]],
  ['sex', [EventType.Sex]],
]

/**
 * A type that stands in no row gives undefined, which callers must handle.
 */
export function getHeatMapKind(type: EventType): HeatMapKind | undefined {
  return TYPES_BY_KIND.find(([, types]) => types.includes(type))?.[0]
}

/** Such a fill needs a border to be seen. */
export function isWhiteColor(color: string | undefined): boolean {
  return ['#ffffff', '#fff', 'white', 'transparent'].includes(color?.toLowerCase() ?? '')
}
