/*
 * Guards the catalogue as a whole: complete rows, distinct values, agreement with the settings for
 * custom names, and the picture found for a stored value. Most tests run over all the rows, so a
 * new type is checked without being added here.
 */
import { expect, test } from 'vitest'

import { getCustomValueSetting } from './customValues'
import {
  EventGroups,
  EventTypes,
  getEventInfo,
  getEventValueIcon,
  getEventValueInfo,
  getGroupByEvent,
} from './eventCatalogue'
import { EventType } from './EventType'

test('every code in use has one row and lies in one group', () => {
  // `EventType` is declared in ascending order of code, so this list is already sorted as
  // `EventTypes` must be.
  const inUse = Object.values(EventType).filter((type) => type !== EventType.None && type !== EventType.OtherIndicator)
  expect(EventTypes.map(({ type }) => type)).toEqual(inUse)
  // Sorted but not deduplicated: a type in two groups fails here just as one in no group does.
  expect(EventGroups.flatMap(({ events }) => events).sort((a, b) => a - b)).toEqual(inUse)
  expect(getEventInfo(EventType.OtherIndicator)).toBeUndefined()
  expect(getGroupByEvent(EventType.OtherIndicator)).toBeUndefined()
})

test('within a type, no two values share a code, a name or a picture', () => {
  for (const { values } of EventTypes) {
    for (const field of ['value', 'nameKey', 'icon'] as const) {
      expect(new Set(values.map((value) => value[field])).size).toBe(values.length)
    }
  }
})

test('exactly the customisable types have a setting for her own names', () => {
  for (const { type, isCustomized } of EventTypes) expect(getCustomValueSetting(type) !== null).toBe(isCustomized)
})

// A code has meaning only together with its type, so the two scales must never be looked up in
// each other's rows.
test('one code means different amounts of flow and of discharge', () => {
  expect(getEventValueInfo(EventType.Flow, 4)?.nameKey).toBe('types.flow_very_light')
  expect(getEventValueInfo(EventType.LeucorrheaAmount, 4)?.nameKey).toBe('types.flow_very_heavy')
})

test('only the shapes have a second drawing for the charts', () => {
  const drawn = EventTypes.filter(({ values }) => values.some(({ statIcon }) => statIcon))
  expect(drawn.map(({ type }) => type)).toEqual([EventType.LeucorrheaShape, EventType.ExcrementShape])
  // The filter above asks for one drawing per type; this asks for all, so a shape added without
  // its chart drawing fails.
  expect(drawn.flatMap(({ values }) => values).every(({ statIcon }) => statIcon)).toBe(true)
})

test.each([
  { name: 'a choice', type: EventType.Flow, value: 4, picture: 'state/menstruation/amount/10' },
  { name: 'a measurement', type: EventType.Weight, value: 72.5, picture: 'indicator/weight/category' },
  { name: 'her own food', type: EventType.CustomFood, value: 'Soup', picture: 'customized/item' },
  { name: 'her own symptom', type: EventType.CustomSymptom, value: 'Itch', picture: 'customized/category' },
  { name: 'a retired code', type: EventType.Abdomen, value: 4, picture: undefined },
  { name: 'an unknown type', type: 99, value: 0, picture: undefined },
])('the picture of $name', ({ type, value, picture }) => {
  // Without an expected picture the left side is undefined, and so must the result be. The weight
  // of 72.5 matches no code and gets the only picture of its type, while code 4 of the abdomen
  // finds nothing among several choices.
  expect(getEventValueIcon(type, value)).toEqual(picture && expect.stringContaining(picture))
})
