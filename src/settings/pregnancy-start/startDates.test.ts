import { expect, test } from 'vitest'

import { getFirstDates } from './startDates'

test.each([
  { source: 'explicit', given: undefined, start: '2026-03-15', dueDate: '2026-12-20' },
  { source: 'dueDate', given: undefined, start: '2026-03-15', dueDate: '2026-12-20' },
  { source: 'lmp', given: '2026-01-01', start: '2026-01-01', dueDate: '2026-10-08' },
  { source: 'dueDate', given: '2026-10-08', start: '2026-01-01', dueDate: '2026-10-08' },
] as const)('opened by $source with $given, all three ways give $start', ({ source, given, start, dueDate }) => {
  expect(getFirstDates(source, given, '2026-03-15')).toEqual({ explicit: start, lmp: start, dueDate })
})
