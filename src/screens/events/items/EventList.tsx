import { useDeferredValue, useEffect, useEffectEvent, useRef } from 'react'
import { FlatList, StyleSheet, View } from 'react-native'

import type { EventInfo } from '@/domain/events/EventInfo'
import type { EventType } from '@/domain/events/EventType'
import { useRead } from '@/framework/store/hooks'
import { useLayout } from '@/framework/ui/layout/useLayout'

import { DateBox } from '../DateBox'
import type { CustomNameActions } from '../day/useCustomNames'
import { pageStyles } from '../pageStyles'
import { EventItem } from './EventItem'
import { InputEventItem } from './InputEventItem'
import { getItemLayout, getItemLength, getValuesPerRow } from './itemLayout'

interface EventListProps {
  memberKey: string
  day: number
  events: readonly EventInfo[]
  /** The page scrolls to this type when the screen opens on it. */
  initEventType: EventType
  selected: boolean
  customNames: CustomNameActions
}

const BATCH = 5
/** Until the screen has all but slid in. */
const SCROLL_DELAY_MS = 250
const ROOM_ABOVE_ITEM = 15

/** The page of one group: an item for each of its types. */
export function EventList({ selected, ...props }: EventListProps) {
  // The pages out of sight are built in the background, so the one she asked for does not wait for them.
  const isBuilt = useDeferredValue(true, selected)
  return (
    <View style={styles.page}>
      <DateBox day={props.day} />
      {(isBuilt || selected) && <Items {...props} />}
    </View>
  )
}

function Items({ memberKey, day, events, initEventType, customNames }: Omit<EventListProps, 'selected'>) {
  const list = useRef<FlatList<EventInfo>>(null)
  const { screenWidth } = useLayout()
  const lengths = useRead(({ EventService: service }) =>
    events.map((event) => {
      const values = service.getEventValues(event.type, day, memberKey)
      return getItemLength(event, screenWidth, values.length, service.getCustomValues(event.type).length)
    }),
  )
  const openingIndex = events.findIndex(({ type }) => type === initEventType)

  const checkScroll = useEffectEvent(() => {
    if (openingIndex <= 0) return
    list.current?.scrollToOffset({ offset: getItemLayout(lengths, openingIndex).offset - ROOM_ABOVE_ITEM })
  })
  useEffect(() => {
    const timer = setTimeout(() => checkScroll(), SCROLL_DELAY_MS)
    return () => clearTimeout(timer)
  }, [])

  const renderItem = ({ item: event }: { item: EventInfo }) => {
    const props = { event, memberKey, day, perRow: getValuesPerRow(event, screenWidth) }
    return event.isFreeInput ? <InputEventItem {...props} customNames={customNames} /> : <EventItem {...props} />
  }

  return (
    <FlatList
      ref={list}
      data={events}
      keyExtractor={({ type }) => `item-${type}`}
      renderItem={renderItem}
      getItemLayout={(_events, index) => getItemLayout(lengths, index)}
      // The way to the opening type is built beforehand, or the list would scroll through blanks or stop short.
      initialNumToRender={openingIndex > 0 ? openingIndex + BATCH : BATCH}
      maxToRenderPerBatch={BATCH}
      showsVerticalScrollIndicator={false}
      contentContainerStyle={[pageStyles.column, styles.items]}
    />
  )
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  items: { paddingBottom: 10 },
})
