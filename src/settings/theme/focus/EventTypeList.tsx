import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { getEventInfo } from '@/domain/events/eventCatalogue'
import type { EventType } from '@/domain/events/EventType'
import { MyImage } from '@/framework/ui/image/MyImage'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { ItemCaption } from '@/framework/ui/text/ItemCaption'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { useTrans } from '@/texts/AppI18n'

import { CornerTick } from '../../parts/CornerTick'
import { Card, CARD_GAP, CardList, CardTitle } from '../parts/Card'
import { Grid } from '../parts/Grid'
import { useOpeningScroll } from '../parts/useOpeningScroll'
import type { FocusChoice } from './focusSlots'

/** Left and right of the grid in its card. */
const GRID_PADDING = 4
const AROUND_GRID = 2 * (LayoutConstants.boxMargin + BaseStyles.baseBoxWhite.borderWidth + GRID_PADDING)

interface EventTypeListProps {
  events: readonly EventType[]
  choice: FocusChoice | null
  onToggle: (tapped: FocusChoice) => void
}

export function EventTypeList({ events, choice, onToggle }: EventTypeListProps) {
  const [openedOn] = useState(choice?.eventType)
  const [cardTop, setCardTop] = useState<number>()
  const list = useOpeningScroll(() => (cardTop ?? 0) - CARD_GAP, cardTop)

  return (
    <CardList ref={list} style={BaseStyles.basePage} contentContainerStyle={styles.list}>
      {events.map((type) => (
        <View
          key={type}
          onLayout={type === openedOn ? ({ nativeEvent }) => setCardTop(nativeEvent.layout.y) : undefined}
        >
          <EventTypeCard
            eventType={type}
            chosen={choice?.eventType === type ? choice.value : undefined}
            onToggle={onToggle}
          />
        </View>
      ))}
    </CardList>
  )
}

interface EventTypeCardProps extends Pick<EventTypeListProps, 'onToggle'> {
  eventType: EventType
  /** Undefined while the choice lies with another type. */
  chosen: FocusChoice['value'] | undefined
}

function EventTypeCard({ eventType, chosen, onToggle }: EventTypeCardProps) {
  const { t } = useTrans()
  const { screenWidth } = useLayout()
  const columns = Math.max(5, Math.floor((screenWidth - 100) / 54))
  const event = getEventInfo(eventType)
  if (!event) return null
  const cells = event.values.length === 1 ? [{ value: null, nameKey: event.nameKey, icon: event.icon }] : event.values

  return (
    <View role="group" aria-label={t(event.nameKey)}>
      <Touchable
        role="checkbox"
        checked={chosen === null}
        style={styles.header}
        onPress={() => onToggle({ eventType, value: null })}
      >
        <RoundTick color="pink" ticked={chosen === null} />
        <CardTitle>{t(event.nameKey)}</CardTitle>
      </Touchable>
      <Card style={styles.values}>
        <Grid<(typeof cells)[number]>
          items={cells}
          columns={columns}
          renderItem={({ value, nameKey, icon }) => (
            <Touchable
              role="checkbox"
              checked={chosen === value}
              style={styles.cell}
              onPress={() => onToggle({ eventType, value })}
            >
              <View>
                <MyImage source={icon} style={styles.icon} />
                <CornerTick color="pink" ticked={chosen === value} />
              </View>
              <ItemCaption width={(screenWidth - AROUND_GRID) / columns}>{t(nameKey)}</ItemCaption>
            </Touchable>
          )}
        />
      </Card>
    </View>
  )
}

const styles = StyleSheet.create({
  list: { gap: 8, paddingTop: 8 },
  header: { ...BaseStyles.flexRowLeft, gap: 8, height: 44, paddingHorizontal: 4 },
  values: { paddingVertical: 8, paddingHorizontal: GRID_PADDING },
  cell: { alignItems: 'center', gap: 7, paddingVertical: 8 },
  icon: { width: 36, height: 36 },
})
