import { expect, test } from 'vitest'

import { getDefaultMemberSetting, type MemberSetting } from '@/domain/members/MemberSetting'

import { getPatternOffset } from './patternOffset'
import { getCategorySample, getColorCategories } from './samples'

const categories = (setting: Partial<MemberSetting>) => getColorCategories({ ...getDefaultMemberSetting(), ...setting })

test.each([
  [{ ovulationType: 'none' }, 'period selectedNull predictPeriod'],
  [{ ovulationType: 'ovulation' }, 'period ovulation selectedNull predictPeriod predictOvulation recordOvulation'],
  [{ ovulationType: 'luteal' }, 'period follicular luteal selectedNull predictPeriod predictOvulation recordOvulation'],
  [{ recordMode: 'health' }, 'selectedNull'],
] as const)('with %o she can colour: %s', (setting, keys) => {
  expect(categories(setting).map(({ key }) => key)).toEqual(keys.split(' '))
})

test('a minor is not shown the word for fertile', () => {
  expect(categories({ isMinor: true, ovulationMinor: false })[1]?.nameKey).toBe('types.theme_ovulation_minor')
  expect(categories({ ovulationMinor: false })[1]?.nameKey).toBe('types.theme_ovulation')
})

test('a sign stands in the outline of her shape, without a number', () => {
  expect(getCategorySample('noPeriod.resume', 'circle', 'blue', 6)).toEqual({
    color: 'blue',
    frame: '@circle-edge',
    sign: '@period-start',
  })
})

test.each([
  { homeIcon: 'plant-1', perRow: 4, offset: undefined },
  { homeIcon: 'plant-1', perRow: 3, offset: 240 },
  { homeIcon: 'tree-6', perRow: 4, offset: 690 },
  { homeIcon: 'unicorn', perRow: 3, offset: undefined },
])('a list 400 high with $perRow to a row scrolls to $offset for $homeIcon', ({ homeIcon, perRow, offset }) => {
  expect(getPatternOffset(homeIcon, perRow, 400)).toBe(offset)
})
