/*
 * Shows a card with a question, one radio tile per day, and buttons to cancel or confirm. The card
 * keeps no selection of its own: a tap on a tile goes out through onPickDate, and the tick moves
 * only when the caller passes the new dateTime back in. Confirming hands that same dateTime to
 * onDone. Tile derives its fill from the day's first value and then picks a text colour that can
 * be read on it.
 */
import { StyleSheet, View } from 'react-native'

import { getEventValueInfo } from '@/domain/events/eventCatalogue'
import { EventType } from '@/domain/events/EventType'
import { getDateStr } from '@/framework/charts/dayAxis'
import { MyImage } from '@/framework/ui/image/MyImage'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor, getSexCountColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { getBorderOf } from './dayBlocks'
import type { HeatMapDay } from './heatMapLayout'

/** Of the card with one row of days. */
export const DAY_PICKER_HEIGHT = 150

interface DayPickerProps {
  /**
   * Their dateTime values serve as keys and must differ. The tick needs an exact match with the
   * selected dateTime; without one no tile is ticked, yet confirming still passes the selected
   * value on.
   */
  days: readonly HeatMapDay[]
  /** The selected day. */
  dateTime: number
  eventType: EventType
  /**
   * Called on a tap on any tile, also on the one already selected.
   */
  onPickDate: (dateTime: number) => void
  onDone: (dateTime: number) => void
  onCancel: () => void
}

/** Asks which of several neighbouring days a tap was meant for. */
export function DayPicker({ days, dateTime, eventType, onPickDate, onDone, onCancel }: DayPickerProps) {
  const { t } = useTrans()
  return (
    <View style={[styles.card, { width: useLayout().modalWidth }]}>
      <VeltoText style={styles.question}>{t('stat.pickDayQuestion')}</VeltoText>
      <View role="radiogroup" style={styles.tiles}>
        {days.map((day) => (
          <Tile key={day.dateTime} {...{ day, eventType, onPickDate }} selected={day.dateTime === dateTime} />
        ))}
      </View>
      <View style={styles.buttons}>
        <Touchable style={styles.button} onPress={onCancel}>
          <VeltoText style={getFont('Font-14N-Gray55')}>{t('dlg.cancel')}</VeltoText>
        </Touchable>
        <Touchable style={styles.button} onPress={() => onDone(dateTime)}>
          <VeltoText style={getFont('Font-14B-Blue50')}>{t('common.confirm')}</VeltoText>
        </Touchable>
      </View>
    </View>
  )
}

interface TileProps extends Pick<DayPickerProps, 'eventType' | 'onPickDate'> {
  day: HeatMapDay
  selected: boolean
}

function Tile({ day, eventType, selected, onPickDate }: TileProps) {
  // Only the first value colours the tile; a day without values is treated as 0.
  const value = day.values[0]?.value ?? 0
  // Where no colour is found, the tile keeps its grey border and gets dark text.
  const fill = eventType === EventType.Sex ? getSexCountColor(value) : getEventValueInfo(eventType, value)?.statColor
  return (
    <Touchable
      role="radio"
      checked={selected}
      hitSlop={7}
      style={[styles.tile, fill ? { backgroundColor: fill, borderColor: getBorderOf(fill) } : undefined]}
      onPress={() => onPickDate(day.dateTime)}
    >
      <VeltoText style={getFont(fill && !isPale(fill) ? 'Font-10B-White' : 'Font-10B-Black20')}>
        {getDateStr(day.dateTime)}
      </VeltoText>
      {selected && <MyImage source={getBaseIcon('fill', 'tick-green-circular-white-border')} style={styles.tick} />}
    </Touchable>
  )
}

/** White figures cannot be read on the lightest colours of flow and pain. */
function isPale(hex: string): boolean {
  // Expects "#rrggbb" and asks that red, green and blue each lie above 176. "#ffc0c0" is pale with
  // 255, 192 and 192; "#ff8080" is not, since 128 is too low. A short form such as "#fff" yields
  // NaN for the last part and so counts as not pale.
  return [1, 3, 5].every((start) => parseInt(hex.slice(start, start + 2), 16) > 0xb0)
}

/**
 * The gap of 14 is twice the hitSlop of a tile, so the touch areas of neighbours, 30 + 7 + 7 = 44
 * wide, meet without overlapping. Change the two together. Tiles that do not fit wrap into a
 * further row, which DAY_PICKER_HEIGHT does not include.
 */
const styles = StyleSheet.create({
  card: { ...BaseStyles.baseBoxWhite, ...BaseStyles.floatingBox, borderRadius: 12 },
  question: { ...getFont('Font-12B-Black20'), margin: 10, marginTop: 14, marginBottom: 0 },
  tiles: { ...BaseStyles.flexRowCenter, flexWrap: 'wrap', gap: 14, marginTop: 22, marginHorizontal: 10 },
  tile: {
    ...BaseStyles.flexRowCenter,
    width: 30,
    height: 30,
    borderRadius: 10,
    borderWidth: 1,
    borderColor: getColor('Gray-15'),
  },
  tick: { position: 'absolute', right: -6, bottom: -3, width: 12, height: 12 },
  buttons: { ...BaseStyles.flexRowRight, marginTop: 12, marginRight: 6 },
  button: { padding: 10 },
})
