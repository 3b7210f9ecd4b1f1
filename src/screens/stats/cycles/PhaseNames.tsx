/*
 * Draws one name per phase in the cycle chart and slides it along as the list scrolls. PhaseNames
 * finds the run of columns that belongs to a phase and turns it into a left and a right edge;
 * PhaseName places the name between these edges. The scroll position is a shared value read inside
 * the animated style, so scrolling moves the names without a new render.
 */
import { StyleSheet } from 'react-native'
import Animated, { type SharedValue, useAnimatedStyle } from 'react-native-reanimated'

import { VeltoText } from '@/framework/ui/text/VeltoText'
import { getFont } from '@/resources/fonts'

import { type ChartLayout, getColumnLeft, SPAN_LABEL_HEIGHT } from '../chart/ChartLayout'
import type { ChartRecord } from '../ChartRecord'

const NAME_WIDTH = 56
/** If less of a block is in view, its name would seem to belong to the next column. */
const LEAST_IN_VIEW = 12

interface Scrolled {
  layout: ChartLayout
  offset: SharedValue<number>
}

/** The name under each phase's block. It stays in the part of the block that is in view. */
export function PhaseNames({ records, ...scrolled }: Scrolled & { records: readonly ChartRecord[] }) {
  return records.map(({ spanIndex, spanLabel = '' }, first) => {
    if (spanIndex !== 0) return null
    // A block runs on while spanIndex keeps pace with the place: 0, 1, 2 and then a cycle without
    // one give 3. -1 means that the block reaches the last column.
    const count = records.slice(first).findIndex((record, place) => record.spanIndex !== place)
    const left = getColumnLeft(scrolled.layout, first)
    const right = getColumnLeft(scrolled.layout, count < 0 ? records.length : first + count)
    return <PhaseName key={first} name={spanLabel} {...{ left, right }} {...scrolled} />
  })
}

function PhaseName({ name, left, right, layout, offset }: Scrolled & { name: string; left: number; right: number }) {
  const { listWidth } = layout
  const following = useAnimatedStyle(() => {
    const start = offset.get()
    const [from, to] = [Math.max(left, start), Math.min(right, start + listWidth)]
    const centred = (from + to - NAME_WIDTH) / 2
    // For a block from 0 to 100 at offset 80, the centre gives 62, so the name is held at 80.
    const translateX = Math.min(Math.max(centred, start), start + listWidth - NAME_WIDTH)
    return to - from < LEAST_IN_VIEW
      ? { opacity: 0, transform: [{ translateX: 0 }] }
      : { opacity: 1, transform: [{ translateX }] }
  })
  return (
    <Animated.View aria-hidden style={[styles.box, following]}>
      <VeltoText allowFontScaling={false} style={getFont('Font-10N-Gray55')}>
        {name}
      </VeltoText>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  box: { position: 'absolute', left: 0, bottom: 0, width: NAME_WIDTH, height: SPAN_LABEL_HEIGHT },
})
