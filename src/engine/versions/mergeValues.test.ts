import { expect, test } from 'vitest'

import { mergeValues } from './mergeValues'

const at = (time: number, value: unknown) => ({ time, value })
const mia = (writable: boolean, userName: string) => ({
  recordKey: '2@2',
  userId: 2,
  writable,
  networkInfo: { userName },
})

test.each<{ what: string; base: object; mine: object; theirs: object; merged: object }>([
  {
    what: 'two fields, at any depth',
    base: { icons: { period: 'red', start: 'cyan' }, shape: 'rect' },
    mine: { icons: { period: 'blue', start: 'cyan' }, shape: 'rect' },
    theirs: { icons: { period: 'red', start: 'pink' }, shape: 'circle' },
    merged: { icons: { period: 'blue', start: 'pink' }, shape: 'circle' },
  },
  { what: 'one field', base: { name: 'A' }, mine: { name: 'B' }, theirs: { name: 'C' }, merged: { name: 'C' } },
  {
    what: 'a map, of which one has added and the other removed an entry',
    base: { ada: 1, mia: 1 },
    mine: { ada: 1, mia: 1, eve: 1 },
    theirs: { ada: 1 },
    merged: { ada: 1, eve: 1 },
  },
  {
    what: 'her own names',
    base: { food: ['soup', 'rice'] },
    mine: { food: ['rice', 'cake'] },
    theirs: { food: ['soup', 'rice', 'tea'] },
    merged: { food: ['rice', 'tea', 'cake'] },
  },
  {
    what: "a day's values, which stay in the order of their times",
    base: { values: [at(2, 50)] },
    mine: { values: [at(1, 49), at(2, 50)] },
    theirs: { values: [at(2, 51), at(3, 52)] },
    merged: { values: [at(1, 49), at(2, 51), at(3, 52)] },
  },
  {
    what: 'a value and its time',
    base: { values: [at(2, 50), at(3, 60)] },
    mine: { values: [at(1, 50), at(3, 60), at(4, 50)] },
    theirs: { values: [at(2, 51), at(3, 60)] },
    merged: { values: [at(1, 51), at(3, 60), at(4, 50)] },
  },
  {
    what: 'an order, which is one value',
    base: { sortedEvents: [1, 2, 3] },
    mine: { sortedEvents: [3, 2, 1] },
    theirs: { sortedEvents: [2, 1, 3] },
    merged: { sortedEvents: [2, 1, 3] },
  },
  {
    what: 'the order of any list and another field',
    base: { favourites: [1, 2, 3], periodDays: 28 },
    mine: { favourites: [3, 4, 2, 1], periodDays: 28 },
    theirs: { favourites: [1, 2, 3], periodDays: 30 },
    merged: { favourites: [3, 4, 2, 1], periodDays: 30 },
  },
  {
    what: 'the order of a list and which items it has',
    base: { favourites: [1, 2, 3, 4] },
    mine: { favourites: [4, 3, 2, 1] },
    theirs: { favourites: [0, 1, 3, 5, 4] },
    merged: { favourites: [0, 4, 3, 5, 1] },
  },
  {
    what: 'an empty slot before a filled one',
    base: { focusEvents: [] },
    mine: { focusEvents: [null, { eventType: 1 }] },
    theirs: { focusEvents: [], periodDays: 30 },
    merged: { focusEvents: [null, { eventType: 1 }], periodDays: 30 },
  },
  {
    what: 'the slots of the calendar',
    base: { focusEvents: [null, null] },
    mine: { focusEvents: [null, { eventType: 1 }] },
    theirs: { focusEvents: [{ eventType: 1 }, null] },
    merged: { focusEvents: [{ eventType: 1 }, { eventType: 1 }] },
  },
  {
    what: 'the right that an owner withdraws and the face that the friend changes',
    base: { members: [mia(true, 'Mia')] },
    mine: { members: [mia(false, 'Mia')] },
    theirs: { members: [mia(true, 'Mimi')] },
    merged: { members: [mia(false, 'Mimi')] },
  },
  {
    what: 'the right of a friend and whether she is one',
    base: { members: [mia(false, 'Mia')] },
    mine: { members: [] },
    theirs: { members: [mia(true, 'Mia')] },
    merged: { members: [] },
  },
  {
    what: 'a new public name and the review of the old one',
    base: { name: 'A', nameStatus: 'reviewing', version: 1 },
    mine: { name: 'B', nameStatus: 'reviewing', version: 1 },
    theirs: { name: 'A', nameStatus: 'passed', version: 2 },
    merged: { name: 'B', nameStatus: 'reviewing', version: 2 },
  },
  {
    what: 'a new pattern and a wrong drawing',
    base: { on: true, password: 'old', errorCount: 0 },
    mine: { on: true, password: 'old', errorCount: 1 },
    theirs: { on: true, password: 'new', errorCount: 0 },
    merged: { on: true, password: 'new', errorCount: 1 },
  },
])('two phones change $what', ({ base, mine, theirs, merged }) => {
  expect(mergeValues([base], mine, theirs)).toEqual(merged)
})

test('an earlier version of her own, come back after a lost answer, does not undo what she has changed since', () => {
  expect(mergeValues([{ name: 'A' }, { name: 'B' }], { name: 'C' }, { name: 'B', sort: 1 })).toEqual({
    name: 'C',
    sort: 1,
  })
})

test('null on one phone and nothing on the other is no change, or they would send it to each other for ever', () => {
  for (const [mine, theirs] of [
    [{}, { avatar: null }],
    [{ avatar: null }, {}],
  ] as const) {
    expect(mergeValues([{ face: mine }], { face: mine }, { face: theirs })).toEqual({ face: theirs })
  }
})
