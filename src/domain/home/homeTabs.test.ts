import { expect, test } from 'vitest'

import { getHomeTabs, type HomeTabFilter } from './homeTabs'

const on = { on: true }

test.each<{ name: string; filter?: HomeTabFilter; all?: boolean; keys: string }>([
  { name: 'without a filter, the first four', keys: 'calendar circle weight temp' },
  { name: 'all six on request', all: true, keys: 'calendar circle weight temp height sleep' },
  { name: 'all six when none is on', filter: {}, keys: 'calendar circle weight temp height sleep' },
  {
    name: 'in her order, with what that lacks first',
    filter: { calendar: on, height: on, sleep: on, sorted: ['sleep', 'calendar'] },
    keys: 'height sleep calendar',
  },
])('home tabs: $name', ({ filter, all, keys }) => {
  expect(getHomeTabs(filter, all).map(({ key }) => key)).toEqual(keys.split(' '))
})

test('the tab she left open is marked', () => {
  const tabs = getHomeTabs({ calendar: on, sleep: { on: true, sel: true } })
  expect(tabs.filter(({ sel }) => sel)).toMatchObject([{ key: 'sleep' }])
})
