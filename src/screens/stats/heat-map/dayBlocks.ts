/*
 * Translates the recorded values of one day into a stack of blocks, without any positions. The
 * kind of the event type chooses the form: fixed rows of bars, a count, or squares and pictures
 * for the single values. The grid drawing paints these blocks, and the selection tick measures
 * them, so both depend on the same result for the same input.
 */
import { getEventInfo, getEventValueInfo, getGroupByEvent } from '@/domain/events/eventCatalogue'
import type { EventType } from '@/domain/events/EventType'
import { getSexCountColor, getStatColor } from '@/resources/colors'
import type { Picture } from '@/resources/pictures/Picture'

import type { ChartValue } from '../ChartRecord'
import { getHeatMapKind, isWhiteColor } from './heatMapKind'

/** One of the things that are stacked in a day's cell. */
export type Block =
  | { shape: 'bar'; fill: string }
  | { shape: 'square'; fill: string; border: string; mark?: 'tick' | 'cross' | 'dot' }
  | { shape: 'picture'; picture: Picture }
  /** How many values the day has, over a dash. */
  | { shape: 'count'; count: number }
  /** How many more than are shown. */
  | { shape: 'rest'; count: number }

const PINK = getStatColor('Pink-40')
/** If a day has more values than this, only the first is shown. */
export const MOST_SHOWN_VALUES = 2

/** What a recorded day shows, top to bottom. */
export function getDayBlocks(type: EventType, values: readonly ChartValue[]): Block[] {
  switch (getHeatMapKind(type)) {
    case 'group':
      // Members that were not recorded get a gray bar, so a member keeps its place in the stack on
      // every day.
      return (getGroupByEvent(type)?.events ?? []).map((member) =>
        toBar(values.some(({ eventType }) => eventType === member) && getEventInfo(member)?.statColor),
      )
    case 'multiEnum':
      // Again one bar for each choice: with three choices and only the second recorded, the bars
      // are gray, coloured, gray.
      return (getEventInfo(type)?.values ?? []).map((choice) =>
        toBar(values.some(({ value }) => value === choice.value) && choice.statColor),
      )
    case 'counter':
      return [{ shape: 'count', count: values.length }]
    case 'bool':
      return [toSquare(PINK)]
    case 'sex':
      return values.map(({ value, noProtect }) => toSquare(getSexCountColor(value), noProtect ? 'cross' : 'tick'))
    case 'ovulation':
      // A prediction is white with an explicit pink border, and has a dot if it was recorded too.
      // Anything else is solid pink.
      return values.map(({ isPredict, isRecord }) =>
        isPredict ? toSquare(getStatColor('White'), isRecord ? 'dot' : undefined, PINK) : toSquare(PINK),
      )
    // Takes in the kinds `continue` and `enum`, and also a type that has no kind.
    default:
      return getChoiceBlocks(type, values)
  }
}

function getChoiceBlocks(type: EventType, values: readonly ChartValue[]): Block[] {
  // Three values of a type that allows several become the first one and a rest of 2. Two are both
  // shown, and a type without multiple values is never cut.
  const isCrowded = values.length > MOST_SHOWN_VALUES && getEventInfo(type)?.isMultiValue
  // A colour is preferred to an icon, and a value with neither adds no block.
  const blocks = (isCrowded ? values.slice(0, 1) : values).flatMap(({ value }): Block[] => {
    const { statColor, statIcon } = getEventValueInfo(type, value) ?? {}
    if (statColor) return [toSquare(statColor)]
    return statIcon ? [{ shape: 'picture', picture: statIcon }] : []
  })
  return isCrowded ? [...blocks, { shape: 'rest', count: values.length - 1 }] : blocks
}

/**
 * `||` rather than `??`, because the callers pass false for something not recorded.
 */
function toBar(fill: string | false | undefined): Block {
  return { shape: 'bar', fill: fill || getStatColor('Gray-15') }
}

/**
 * The default border is worked out from `fill` whenever the argument is left out.
 */
function toSquare(fill: string, mark?: 'tick' | 'cross' | 'dot', border = getBorderOf(fill)): Block {
  return { shape: 'square', fill, border, mark }
}

export function getBorderOf(fill: string): string {
  return isWhiteColor(fill) ? getStatColor('Pink-20') : fill
}
