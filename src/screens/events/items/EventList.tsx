/*
 * Draws a group's types as one scrolling page and moves it to the type the screen was opened on.
 * The length of an item is computed from the counts of its entries and names, not measured, so
 * both the content's minimum height and the scroll target are known before `Gradually` has built
 * the items. `isFreeInput` decides which of the two item components a type gets.
 */
import { useEffect, useEffectEvent, useRef } from 'react'
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native'

import type { EventInfo } from '@/domain/events/EventInfo'
import type { EventType } from '@/domain/events/EventType'
import { sum } from '@/engine/cycle/numbers'
import { useRead } from '@/framework/store/hooks'
import { afterBuilding } from '@/framework/ui/gradual/buildTurns'
import { Gradually } from '@/framework/ui/gradual/Gradually'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { ScrollPriority } from '@/platform/scroll-priority'

import { DateBox } from '../DateBox'
import type { CustomNameActions } from '../day/useCustomNames'
import { pageStyles } from '../pageStyles'
import { EventItem } from './EventItem'
import { InputEventItem } from './InputEventItem'
import { getItemLength, getValuesPerRow } from './itemLayout'

interface EventListProps {
  memberKey: string
  day: number
  events: readonly EventInfo[]
  /** The page scrolls to this type when the screen opens on it. */
  initEventType: EventType
  /**
   * Handed on to the free-input items alone.
   */
  customNames: CustomNameActions
}

/** After this time the screen has almost finished sliding in. */
const SCROLL_DELAY_MS = 250
/**
 * Less than the gap of 30 that ends the item before, so the heading stands a little below the top
 * edge.
 */
const ROOM_ABOVE_ITEM = 15

/** The page of one group: an item for each of its types. */
export function EventList({ memberKey, day, events, initEventType, customNames }: EventListProps) {
  const list = useRef<ScrollViewInstance>(null)
  const { screenWidth } = useLayout()
  // In the order of `events`, each with its closing gap, so the sum of the first n is where item n
  // starts.
  const lengths = useRead(({ EventService: service }) =>
    events.map((event) => {
      const values = service.getEventValues(event.type, day, memberKey)
      return getItemLength(event, screenWidth, values.length, service.getCustomValues(event.type).length)
    }),
  )
  // It is -1 if the group lacks the type. Then, as with 0, the page stays at its top.
  const openingIndex = events.findIndex(({ type }) => type === initEventType)

  // An effect event, so that the delayed call sees the lengths of the latest render although the
  // effect itself runs once.
  const checkScroll = useEffectEvent(() => {
    // Opening on the third item after lengths of 170 and 250 scrolls to 170 + 250 - 15 = 405.
    if (openingIndex > 0) list.current?.scrollTo({ y: sum(lengths.slice(0, openingIndex)) - ROOM_ABOVE_ITEM })
  })
  // What `afterBuilding` returns becomes the effect's cleanup.
  useEffect(() => afterBuilding(() => checkScroll(), SCROLL_DELAY_MS), [])

  return (
    <View style={styles.page}>
      <DateBox day={day} />
      <ScrollPriority>
        <ScrollView
          ref={list}
          showsVerticalScrollIndicator={false}
          contentContainerStyle={[pageStyles.column, styles.items]}
        >
          {/* Has its full length from the start, so that an early fling does not stop short. */}
          <View style={{ minHeight: sum(lengths) }}>
            <Gradually>
              {events.map((event) => {
                // `getItemLength` divides by the same `getValuesPerRow`. A different number here
                // would put the computed lengths out of step with the drawn rows.
                const props = { event, memberKey, day, perRow: getValuesPerRow(event, screenWidth) }
                return event.isFreeInput ? (
                  <InputEventItem key={event.type} {...props} customNames={customNames} />
                ) : (
                  <EventItem key={event.type} {...props} />
                )
              })}
            </Gradually>
          </View>
        </ScrollView>
      </ScrollPriority>
    </View>
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  items: { paddingBottom: 10 },
})
