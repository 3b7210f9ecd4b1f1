/*
 * Draws three buttons for a type's own names: one adds a name, and two switches pick what a tap on
 * a name does. It keeps no state of its own. The current mode comes in from the parent and the
 * next one goes out through `onModeChange`, so the parent decides what a mode means.
 */
import { StyleSheet, View } from 'react-native'

import { EventType } from '@/domain/events/EventType'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getFont } from '@/resources/fonts'
import { type TextKey, useTrans } from '@/texts/AppI18n'

/** What a tap on one of her own names does: log it, rename it or remove it. */
export type EditMode = 'normal' | 'edit' | 'delete'

/**
 * Partial, because a type without an entry here falls back to 'event.commonLabel'.
 */
const LABELS: Partial<Record<EventType, TextKey>> = {
  [EventType.OtherStatus]: 'event.statusLabel',
  [EventType.OtherSport]: 'event.sportLabel',
  [EventType.CustomFood]: 'event.foodLabel',
  [EventType.CustomMedicine]: 'event.medicineLabel',
  [EventType.CustomSymptom]: 'event.symptomLabel',
}

/**
 * The first part of a pair is both the mode and the React key. `as const` keeps the literal types
 * that `onModeChange` and `t` ask for.
 */
const MODES = [
  ['edit', 'event.editCustom'],
  ['delete', 'event.deleteCustom'],
] as const

interface CustomNameButtonsProps {
  type: EventType
  mode: EditMode
  onAdd: () => void
  /**
   * Gets 'normal' when the switch that is on is tapped: in 'edit', a tap on edit gives 'normal'
   * and a tap on delete gives 'delete'. So the two are not on together.
   */
  onModeChange: (mode: EditMode) => void
}

export function CustomNameButtons({ type, mode, onAdd, onModeChange }: CustomNameButtonsProps) {
  const { t } = useTrans()
  const label = t(LABELS[type] ?? 'event.commonLabel')
  return (
    <View style={styles.row}>
      <Touchable style={styles.button} onPress={onAdd}>
        <VeltoText maxFontSizeMultiplier={LARGEST} style={getFont('Font-12B-Black20')}>
          {t('event.addCustom', { label })}
        </VeltoText>
      </Touchable>
      {MODES.map(([own, text]) => (
        <Touchable
          key={own}
          role="switch"
          checked={mode === own}
          style={styles.button}
          onPress={() => onModeChange(mode === own ? 'normal' : own)}
        >
          <VeltoText
            maxFontSizeMultiplier={LARGEST}
            style={getFont(mode === own ? 'Font-12B-Red50' : 'Font-12B-Black20')}
          >
            {t(text, { label })}
          </VeltoText>
        </Touchable>
      ))}
    </View>
  )
}

/**
 * The row's margin takes back this padding, so the outer texts line up with the row's edges while
 * their touch areas reach past them.
 */
const PADDING = 6
/** Beside them the item's heading needs room too. */
const LARGEST = 1.1

const styles = StyleSheet.create({
  row: { flexDirection: 'row', marginHorizontal: -PADDING },
  button: { minWidth: 40, height: 40, justifyContent: 'center', paddingHorizontal: PADDING },
})
