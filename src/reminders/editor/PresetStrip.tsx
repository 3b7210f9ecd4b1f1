/*
 * Draws the presets, followed by "Custom", as a row of radio pills and scrolls the selected one
 * into view. Each pill reports its width when it is laid out. The hook collects the widths and,
 * once it has one for each entry, adds them up to the place of the selected pill and scrolls
 * there. The selection, the list and the delete mode belong to the parent, which hears of presses
 * through the callbacks.
 */
import { useEffect, useRef, useState } from 'react'
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native'

import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import type { QuickSetting } from '../catalogue/Reminder'
import { DeleteBadge } from '../parts/DeleteBadge'
import { getPresetName } from './choices'
import type { ReminderForm } from './ReminderForm'

interface PresetStripProps {
  presets: readonly QuickSetting[]
  selected: ReminderForm['selectedPreset']
  isDeleting: boolean
  onPress: (preset: QuickSetting | 'custom') => void
  onDelete: (preset: QuickSetting) => void
}

/**
 * Used both for the layout and for adding up the places, which must agree.
 */
const GAP = 15
/** How much of the pill before the selected one stays in view. */
const SCROLL_LEAD = 30

/**
 * 'custom' shares the key space with the presets, so no preset may use it as its key.
 */
const keyOf = (entry: QuickSetting | 'custom') => (entry === 'custom' ? entry : entry.key)

export function PresetStrip({ presets, selected, isDeleting, onPress, onDelete }: PresetStripProps) {
  const { t } = useTrans()
  const entries = [...presets, 'custom' as const]
  // Stays null when nothing is selected, and then the strip does not scroll.
  const selectedKey = selected && keyOf(selected)
  const { strip, noteWidth } = useSelectedInView(entries.map(keyOf), selectedKey)

  return (
    <ScrollView
      ref={strip}
      role="radiogroup"
      accessibilityLabel={t('notify.quickSetting')}
      horizontal
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={styles.strip}
    >
      {entries.map((entry) => {
        const key = keyOf(entry)
        const name = entry === 'custom' ? t('notify.custom') : getPresetName(entry, t)
        const isSelected = key === selectedKey
        return (
          <View key={key} onLayout={({ nativeEvent }) => noteWidth(key, nativeEvent.layout.width)}>
            <Touchable
              role="radio"
              checked={isSelected}
              hitSlop={6}
              onPress={() => onPress(entry)}
              style={[styles.pill, isSelected && styles.selectedPill]}
            >
              <VeltoText numberOfLines={1} style={isSelected ? styles.selectedName : styles.name}>
                {name}
              </VeltoText>
            </Touchable>
            {isDeleting && entry !== 'custom' && (
              <DeleteBadge subject={name} onPress={() => onDelete(entry)} style={styles.badge} />
            )}
          </View>
        )
      })}
    </ScrollView>
  )
}

/** Places are added up from widths, because a browser does not report a pill that has only moved. */
function useSelectedInView(keys: readonly string[], selectedKey: string | null) {
  const strip = useRef<ScrollViewInstance>(null)
  // False until the pills have been measured, so that the first scroll jumps and later ones glide.
  const hasScrolled = useRef(false)
  const [widths, setWidths] = useState<Record<string, number>>({})

  // A single unmeasured pill holds back the scroll, since its missing width would make the sum too
  // small. Widths of deleted pills may remain, as only the current keys are looked up.
  const isMeasured = keys.every((key) => key in widths)
  const keysBefore = selectedKey && isMeasured ? keys.slice(0, keys.indexOf(selectedKey)) : undefined
  // The left edge of the selected pill. With pills of 80 and 100 before it, that is the margin +
  // 95 + 115, so the strip scrolls to the margin + 180.
  const place = keysBefore?.reduce<number>((x, key) => x + (widths[key] ?? 0) + GAP, LayoutConstants.boxMargin)

  useEffect(() => {
    if (place !== undefined) {
      strip.current?.scrollTo({ x: Math.max(0, place - SCROLL_LEAD), animated: hasScrolled.current })
    }
    // Set after the scroll, which must still see the old value.
    hasScrolled.current = isMeasured
  }, [place, isMeasured])

  // Builds on the latest widths, because several pills can report before the next render, and a
  // copy from this render would drop all but the last.
  return { strip, noteWidth: (key: string, width: number) => setWidths((known) => ({ ...known, [key]: width })) }
}

/**
 * The top padding of 14 leaves room for the delete badge, which rises 8 above its pill.
 */
const styles = StyleSheet.create({
  strip: { gap: GAP, paddingTop: 14, paddingHorizontal: LayoutConstants.boxMargin },
  pill: {
    justifyContent: 'center',
    height: 32,
    maxWidth: 220,
    paddingHorizontal: 16,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: getColor('Gray-20'),
    backgroundColor: getColor('White'),
  },
  selectedPill: { borderColor: getColor('Black-20'), backgroundColor: getColor('Black-20') },
  name: getFont('Font-12N-Gray60'),
  selectedName: getFont('Font-12B-White'),
  badge: { position: 'absolute', top: -8, right: -7 },
})
