import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { getEventInfo } from '@/domain/events/eventCatalogue'
import type { EventType } from '@/domain/events/EventType'
import { MyImage } from '@/framework/ui/image/MyImage'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { RoundTick } from '@/framework/ui/tick/RoundTick'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { CornerTick } from '../../parts/CornerTick'
import { Card, CARD_GAP, CardList, CardTitle } from '../parts/Card'
import { Grid } from '../parts/Grid'
import { useOpeningScroll } from '../parts/useOpeningScroll'
import type { FocusChoice } from './focusSlots'

/** A word so long would be broken in the middle in a narrow window. */
const LONG_WORD = /[a-z]{11}/i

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
  const { screenWidth, isNarrowScreen } = useLayout()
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
          columns={Math.max(5, Math.floor((screenWidth - 100) / 54))}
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
              <VeltoText
                numberOfLines={2}
                maxFontSizeMultiplier={1.15}
                style={[
                  styles.name,
                  isNarrowScreen && (LONG_WORD.test(t(nameKey)) ? styles.longName : styles.wideName),
                ]}
              >
                {t(nameKey)}
              </VeltoText>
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
  values: { paddingVertical: 8, paddingHorizontal: 4 },
  cell: { alignItems: 'center', gap: 7, paddingVertical: 8 },
  icon: { width: 36, height: 36 },
  name: { ...getFont('Font-10N-Black20'), maxWidth: '94%' },
  wideName: { maxWidth: '100%' },
  longName: { fontSize: 9, maxWidth: '112%' },
})
