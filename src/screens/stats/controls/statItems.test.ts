/*
 * Checks how the switched-on event types become entries of the strip and heads of the menu's
 * groups.
 */
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'

import { getGroupHead, getStripEntries } from './statItems'

const { Pain, Flow, Temper, Weight, Head, Abdomen, BodySymptom, PainKiller, IndoorSport, BallSport, Diary } = EventType
/**
 * Head and IndoorSport are not switched on, yet both are expected below, as they stand for their
 * whole groups.
 */
const switchedOn = [Pain, Flow, Temper, Weight, Abdomen, BodySymptom, PainKiller, BallSport, Diary]

// A '|' marks an entry with a divider before it.
test('the strip keeps her order, and shows symptoms and sports as one entry each', () => {
  const entries = getStripEntries(switchedOn).flatMap(({ type, hasDivider }) => (hasDivider ? ['|', type] : [type]))
  expect(entries).toEqual([Pain, Flow, '|', Temper, Weight, '|', Head, '|', PainKiller, '|', IndoorSport, '|', Diary])
})

test('a group is reached through its first entry', () => {
  expect([Weight, Abdomen].map((type) => getGroupHead(switchedOn, type))).toEqual([Temper, Head])
})
