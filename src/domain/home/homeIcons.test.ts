import { expect, test } from 'vitest'

import { getHomeIconGroup, getThemeHomeIcon, isOldHomeIcon } from './homeIcons'

test.each([
  { key: 'cat', shown: 'cat', group: 'animal', isOld: false },
  { key: 'fruit-2', shown: 'fruit-2', group: 'fruit', isOld: true },
  { key: 'dragon', shown: 'bunny', group: undefined, isOld: true },
])('the home pattern "$key" shows as $shown', ({ key, shown, group, isOld }) => {
  expect([getThemeHomeIcon(key).key, getHomeIconGroup(key)?.key, isOldHomeIcon(key)]).toEqual([shown, group, isOld])
})
