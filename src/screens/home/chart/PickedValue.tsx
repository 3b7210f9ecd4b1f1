/*
 * Marks the picked value with a ring and a bubble holding its figure, both placed relative to an
 * anchor at the dot. The text is also handed to the announcement hook, so the pick is not conveyed
 * by sight alone.
 */
import { StyleSheet, View } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { useAnnouncement } from '@/framework/ui/useAnnouncement'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor, getColorWithOpacity, getStatColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import type { EventChartDot } from './chartLayout'
import { getValueText, type Measure } from './markLines'

/**
 * The fixed width lets the bubble be placed on the left without measuring its text: it starts at
 * -160 - 5 = -165 and ends at the ring's edge.
 */
const BUBBLE = { width: 160, height: 20 }
/**
 * Half of it is taken off on both axes, which centres the ring on the dot.
 */
const RING = 10

/** A ring around the value that the cursor has picked, and its figure on the side with more room. */
export function PickedValue({ dot, measure, plotWidth }: { dot: EventChartDot; measure: Measure; plotWidth: number }) {
  const { t } = useTrans()
  const figure = getValueText(t, measure, dot.value)
  useAnnouncement(figure)
  // On a plot 300 wide, a dot at 120 has its figure on the right. One at exactly 150 has it on the
  // left.
  const toRight = dot.x < plotWidth / 2
  return (
    <View style={[styles.anchor, { left: dot.x, top: dot.y }]}>
      <View style={styles.ring}>
        <View style={styles.core} />
      </View>
      <View style={[styles.bubble, toRight ? styles.toRight : styles.toLeft]}>
        <MyImage
          source={getCommIcon(toRight ? 'triangle-right-green40' : 'triangle-left-green40')}
          style={styles.arrow}
        />
        <VeltoText role="status" style={styles.figure}>
          {figure}
        </VeltoText>
      </View>
    </View>
  )
}

/**
 * The anchor lies above the columns and the cursor, so it lets touches through to them. On the
 * left the row is reversed, which keeps the arrow next to the ring and the figure beyond it.
 */
const styles = StyleSheet.create({
  anchor: { position: 'absolute', pointerEvents: 'none' },
  ring: {
    ...BaseStyles.flexRowCenter,
    position: 'absolute',
    left: -RING / 2,
    top: -RING / 2,
    width: RING,
    height: RING,
    borderRadius: RING / 2,
    borderWidth: 1,
    borderColor: getStatColor('Pink-40'),
    backgroundColor: getColor('White'),
  },
  core: { width: 5, height: 5, borderRadius: 2.5, backgroundColor: getStatColor('Pink-40') },
  bubble: { ...BUBBLE, position: 'absolute', top: -BUBBLE.height / 2, alignItems: 'center' },
  toRight: { left: RING / 2, flexDirection: 'row' },
  toLeft: { left: -BUBBLE.width - RING / 2, flexDirection: 'row-reverse' },
  arrow: { width: 8, height: 8 },
  // The curve runs behind it.
  figure: {
    ...getFont('Font-10B-Green50'),
    paddingHorizontal: 4,
    borderRadius: 7,
    backgroundColor: getColorWithOpacity('Green-10', 0.94),
  },
})
