import { expect, test } from 'vitest'

import { getDefaultMemberSetting, type MemberSetting } from '@/domain/members/MemberSetting'

import { getCycleDisplays, getLengthChoice, type LengthKey } from './choices'
import { getMarkerNames, getMarkersInEffect } from './markers'

type Changes = Partial<MemberSetting>
const settingWith = (changes: Changes) => ({ ...getDefaultMemberSetting(), ...changes })

test.each<[LengthKey, Changes, first: number, last: number, value: number]>([
  ['periodDays', {}, 14, 180, 28],
  ['durationDays', {}, 1, 90, 5],
  ['maxPeriodDays', {}, 14, 180, 56],
  ['maxPeriodDays', { periodDays: 120 }, 14, 240, 240],
  ['maxPeriodDays', { periodDays: 10, maxPeriodDays: 200 }, 10, 200, 200],
  ['maxDurationDays', { durationDays: 60 }, 1, 90, 90],
])('the wheel of %s with %o runs from %i to %i and opens on %i', (key, changes, first, last, opensOn) => {
  const { days, value } = getLengthChoice(settingWith(changes), key)
  expect([days[0], days.at(-1), value]).toEqual([first, last, opensOn])
})

test.each<[Changes, offered: number, current: string]>([
  [{}, 4, 'setting.ovulationPeriod'],
  [{ ovulationMinor: false }, 4, 'setting.ovulationFertile'],
  [{ ovulationMinor: false, isMinor: true }, 3, 'setting.ovulationPeriod'],
  [{ ovulationType: 'luteal' }, 4, 'home.lutealPhase'],
])('with %o there are %i cycle displays, opening on %s', (changes, count, nameKey) => {
  const { offered, current } = getCycleDisplays(settingWith(changes))
  expect(offered).toHaveLength(count)
  expect(offered.find((display) => display === current)?.nameKey).toBe(nameKey)
})

test('a stored chance that the calendar cannot show is not named', () => {
  const stored = settingWith({
    calendarMarker: 'pregnancyDay',
    fertilityMarker: 'fertileProb',
    periodMarker: 'periodProb',
  })
  expect(getMarkerNames(getMarkersInEffect(stored, false))).toEqual(['setting.none'])
})
