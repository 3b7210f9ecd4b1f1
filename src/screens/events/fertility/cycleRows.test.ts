/*
 * Checks the rules behind the cycle cards with plain numbers and dates: which year is shown, which
 * card opens, when the list scrolls and how intimacy is summed up.
 */
import { expect, test } from 'vitest'

import { findDefaultCycle, getIntimacyMark, getWindow, needsScroll } from './cycleRows'

/**
 * A date with a time but no zone is read as local time, so the cases hold in whatever zone the
 * tests run.
 */
const day = (date: string) => new Date(`${date}T00:00`).getTime()

// 2027 has no 29 February, so a year back lands on the 28th. An entry day after today is cut back
// to today.
test.each([
  ['2028-02-29', '2027-02-28', '2028-02-29'],
  ['2028-05-01', '2027-03-15', '2028-03-15'],
])('opened for %s on 15 March 2028, the cycles reach from %s to %s', (entry, start, end) => {
  expect(getWindow(day(entry), day('2028-03-15'))).toEqual([day(start), day(end)])
})

// Both ends of a cycle belong to it, so day 20 lies in two of them and the recorded one wins.
test.each([
  { name: 'a recorded cycle before an inferred one', entryDay: 20, opens: 2 },
  { name: 'an inferred one where there is no other', entryDay: 25, opens: 1 },
  { name: 'the newest for a day outside them all', entryDay: 5, opens: 0 },
  { name: 'the newest without a day', entryDay: undefined, opens: 0 },
])('$name is open at first', ({ entryDay, opens }) => {
  const cycles = [
    { startTime: 30, endTime: 39, isInferred: true },
    { startTime: 20, endTime: 29, isInferred: true },
    { startTime: 10, endTime: 20, isInferred: false },
  ]
  expect(findDefaultCycle(cycles, entryDay)).toBe(cycles[opens])
})

// The first card needs just its top edge in view: 690 is below 700. Others need 52 for the header:
// 648 + 52 = 700 still fits, 649 does not.
test.each([
  { y: 690, isFirst: true, scrolls: false },
  { y: 700, isFirst: true, scrolls: true },
  { y: 648, isFirst: false, scrolls: false },
  { y: 649, isFirst: false, scrolls: true },
])('in a list of 700, a card at $y (first: $isFirst) is scrolled to: $scrolls', ({ y, isFirst, scrolls }) => {
  expect(needsScroll({ y, height: 600 }, isFirst, 700)).toBe(scrolls)
})

// 7 is dropped before counting. A repeated code counts each time but is listed once among the
// kinds.
test.each([
  { codes: [1, 2, 2], mark: { count: 3, isUnprotected: true, kinds: [1, 2] } },
  { codes: [2, 7], mark: { count: 1, isUnprotected: false, kinds: [2] } },
  { codes: [7], mark: undefined },
])('the intimacy values $codes are marked as $mark', ({ codes, mark }) => {
  expect(getIntimacyMark(codes.map((value, time) => ({ time, value })))).toEqual(mark)
})
