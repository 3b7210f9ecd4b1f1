import { expect, test } from 'vitest'

import { changeSelection, type SelectionChange, startSelection } from './selection'

const inMarch = (first: number) => ({ beginDate: `2026-03-${first}`, endDate: `2026-03-${first + 2}`, days: 3 })
const records = [
  { id: 'a', ...inMarch(20), duplicate: true },
  { id: 'b', ...inMarch(19), duplicate: false },
  { id: 'c', ...inMarch(10), duplicate: false },
]
const all = { type: 'toggleAll' } as const
const duplicates = { type: 'toggleRemoveDuplicates' } as const
const toggle = (id: string) => ({ type: 'toggleRecord', id }) as const
const move = (id: string, first: number) => ({ type: 'editRecord', id, edit: inMarch(first), existing: [] }) as const

// A capital is selected, and a star marks a duplicate.
test.for<[string, SelectionChange[], string, boolean]>([
  ['at first', [], 'A* B C', false],
  ['skipping duplicates', [duplicates], 'a* B C', true],
  ['taking them back', [toggle('c'), duplicates, duplicates], 'A* B c', false],
  ['unticking the only duplicate', [toggle('a')], 'a* B C', true],
  ['unticking all', [all], 'a* b c', true],
  ['ticking all when one is missing', [toggle('a'), all], 'A* B C', false],
  ['an edit, which marks by the new order', [toggle('c'), move('c', 25)], 'c A B*', false],
  ['skipping duplicates when there are none', [move('a', 25), duplicates], 'A B C', true],
])('%s', ([, changes, list, removeDuplicates]) => {
  const selection = changes.reduce(changeSelection, startSelection(records))
  const names = selection.records.map(
    ({ id, selected, duplicate }) => `${selected ? id.toUpperCase() : id}${duplicate ? '*' : ''}`,
  )
  expect([names.join(' '), selection.removeDuplicates]).toEqual([list, removeDuplicates])
})
