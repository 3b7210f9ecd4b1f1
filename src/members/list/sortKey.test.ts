import { expect, test } from 'vitest'

import { getSortKeyBetween } from './sortKey'

test.each([
  { name: 'between two', before: 1000, after: 1040, key: 1020 },
  { name: 'at the end', before: 1000, after: undefined, key: 1015 },
  { name: 'at the top', before: undefined, after: 1000, key: 985 },
  { name: 'between equal keys, after both', before: 1000, after: 1000, key: 1015 },
])('a member dropped $name', ({ before, after, key }) => {
  expect(getSortKeyBetween(before, after, 0.5)).toBe(key)
})
