/*
 * Checks which kinds of day each record mode lets through, and which markers yield a number on a
 * day of a pregnancy.
 */
import { expect, test } from 'vitest'

import { getPhaseMarkerText, getVisibleDayType } from './dayPolicy'
import { DayType } from './DayType'
import type { PhaseDayMarker } from './phases'

const recorded = ['normal', 'period', 'recordOvulation', 'predictOvulation']

test.each([
  { mode: 'period', shown: Object.values(DayType) },
  { mode: 'pregnancy', shown: recorded },
  { mode: 'noPeriod', shown: recorded },
  { mode: 'health', shown: ['normal'] },
] as const)('the mode $mode shows only its kinds of day', ({ mode, shown }) => {
  // A hidden kind turns into "normal", and the set drops the repeats but keeps first-seen order,
  // so `shown` must follow the order of `DayType`.
  expect([...new Set(Object.values(DayType).map((day) => getVisibleDayType(mode, day)))]).toEqual(shown)
})

test.each([
  ['pregnancyDay', '10'],
  ['pregnancyWeekDay', '3'],
  ['noPeriodDay', null],
  ['durationDay', null],
] as const)('the marker %s puts %s on the tenth day of a pregnancy', (marker, text) => {
  // `noPeriodDay` is left out on purpose: its marker then yields null for want of a value, while
  // "durationDay" does so because it is no phase marker.
  const day: PhaseDayMarker = {
    phaseType: 'pregnancy',
    stage: 'early',
    boundary: null,
    pregnancyWeek: null,
    pregnancyDay: '10',
    pregnancyWeekDay: '3',
  }
  expect(getPhaseMarkerText(day, marker)).toBe(text)
})
