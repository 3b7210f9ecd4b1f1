import { expect, test } from 'vitest'

import { getFixedT } from '@/texts/AppI18n'

import { getEventDefaultValue, getEventMaxValue } from './eventLimits'
import { EventType } from './EventType'
import { transEventValue, transOriginEventValue } from './eventUnits'
import { getEventValueName, getSleepValueName } from './eventValueNames'

const t = getFixedT('en')
const slept = (hours: number, minutes: number) => t('types.sleepTimeSpan', { hours, minutes })

test.each([
  [EventType.Weight, 50, undefined, '50 kg'],
  [EventType.Weight, 50, 'lb', '110.23 lb'],
  [EventType.Weight, 50, 'jin', '100 jin'],
  [EventType.Weight, 50, 'stone', '50 kg'],
  [EventType.Weight, 0, 'kg', '-'],
  [EventType.Temper, 36.5, 'f', '97.7 ℉'],
  [EventType.Height, 165.4, 'm', '1.65 m'],
  [EventType.Height, 165.5, 'm', '1.66 m'],
  [EventType.DrinkWater, 0, undefined, '0 ml'],
  [EventType.DrinkWater, undefined, undefined, '-'],
  [EventType.BloodPressure, { systolic: 120, diastolic: 80 }, undefined, '120/80 mmHg'],
  [EventType.BloodPressure, { systolic: 120 }, undefined, '120/0 mmHg'],
  [EventType.Sleep, 7.3, undefined, slept(7, 30)],
  [EventType.Sleep, 7.05, undefined, slept(7, 5)],
  [EventType.Sleep, 0, undefined, '-'],
  [EventType.Flow, 4, undefined, 'Spotting'],
  [EventType.Flow, 0, undefined, '-'],
  [EventType.CustomFood, 'Soup', undefined, 'Soup'],
  [EventType.Diary, 'A private thought', undefined, 'Notes'],
  [EventType.None, 1, undefined, 'Unknown'],
])('type %i: %j in %s reads "%s"', (type, value, unitKey, text) => {
  expect(getEventValueName(t, type, value, unitKey)).toBe(text)
})

test('a night reads as its span or as its hours, whichever she entered', () => {
  const night = { time: 0, value: 8, s: Date.parse('2026-03-09T23:10Z'), e: Date.parse('2026-03-10T06:45:59Z') }
  expect(getSleepValueName(t, { ...night, type: 'span' })).toBe(slept(7, 35))
  expect(getSleepValueName(t, { ...night, type: 'hours' })).toBe(slept(8, 0))
})

test.each([
  { type: EventType.Weight, unit: 'lb', max: 440.92 },
  { type: EventType.Weight, unit: 'jin', max: 400 },
  { type: EventType.Temper, unit: 'f', max: 122 },
  { type: EventType.Height, unit: 'm', max: 2.5 },
])('whatever she can enter in $unit, up to $max, she sees again unchanged', ({ type, unit, max }) => {
  expect(transEventValue(type, getEventMaxValue(type), unit)).toBe(max)
  const entries = Array.from({ length: max * 100 }, (_, hundredths) => hundredths / 100)
  const altered = entries.filter(
    (entry) => transEventValue(type, transOriginEventValue(type, entry, unit), unit) !== entry,
  )
  expect(altered).toEqual([])
})

test.each([
  [EventType.Temper, 36.5],
  [EventType.Sex, 2],
  [EventType.OtherSport, ''],
  [EventType.PainKiller, 0],
])('a new entry of type %i starts at %j', (type, value) => {
  expect(getEventDefaultValue(type)).toBe(value)
})
