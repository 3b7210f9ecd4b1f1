import { expect, test } from 'vitest'

import { getDefaultHomeTabFilter, getHomeTabs, type HomeTabFilter, withDefaultTab } from '@/domain/home/homeTabs'

import { withTabSwitched } from './tabChanges'

const usual = getDefaultHomeTabFilter()
const onlyCalendar: HomeTabFilter = { calendar: { on: true, sel: true } }
const reordered: HomeTabFilter = { ...usual, sorted: ['sleep', 'calendar', 'temp', 'circle', 'weight', 'height'] }

test.each([
  {
    name: 'the default passes to the first tab that is on, in her order',
    changed: withTabSwitched(reordered, 'calendar', false),
    shown: '*temp circle weight',
  },
  {
    name: 'another tab goes off alone',
    changed: withTabSwitched(usual, 'circle', false),
    shown: '*calendar weight temp',
  },
  { name: 'the last tab stays on', changed: withTabSwitched(onlyCalendar, 'calendar', false), shown: '*calendar' },
  {
    name: 'a tab without an entry gets one',
    changed: withTabSwitched(onlyCalendar, 'sleep', true),
    shown: '*calendar sleep',
  },
  {
    name: 'a new default is switched on and is the only one',
    changed: withDefaultTab(usual, 'height'),
    shown: 'calendar circle weight temp *height',
  },
])('$name', ({ changed, shown }) => {
  expect(
    getHomeTabs(changed)
      .map(({ key, sel }) => (sel ? `*${key}` : key))
      .join(' '),
  ).toBe(shown)
  expect(usual).toEqual(getDefaultHomeTabFilter())
})
