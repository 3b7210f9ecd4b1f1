import { StyleSheet, View } from 'react-native'
import { GestureDetector } from 'react-native-gesture-handler'
import Animated, { type DerivedValue, useAnimatedStyle, useDerivedValue } from 'react-native-reanimated'

import type { Point } from '@/framework/charts/curve'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor, getColorWithOpacity } from '@/resources/colors'

import { centreOf, DOTS } from './patternGeometry'
import { useDrawing } from './useDrawing'

const LINE_WIDTH = 4
const RING_SHARE = 0.5

/** Nine dots in a square, which she joins in one stroke. */
export function PatternGrid({ side, onEnd }: { side: number; onEnd: (pattern: string) => void }) {
  const cell = side / 3
  const { view, gesture, pattern, finger } = useDrawing(cell, onEnd)
  const corners = useDerivedValue(() => {
    // Not through an arrow: React Compiler would lift that out of the worklet, and the UI thread could not call it.
    const drawn = pattern.get().split('').map(centreOf)
    const tip = finger.get()
    return tip && drawn.length < DOTS.length ? [...drawn, tip] : drawn
  })

  return (
    <GestureDetector gesture={gesture} touchAction="none">
      <View ref={view} collapsable={false} style={{ width: side, height: side }}>
        {DOTS.map((dot) => (
          <Dot key={dot} dot={dot} cell={cell} pattern={pattern} />
        ))}
        {DOTS.slice(1).map((key, place) => (
          <Line key={key} place={place} cell={cell} corners={corners} />
        ))}
      </View>
    </GestureDetector>
  )
}

function Dot({ dot, cell, pattern }: { dot: string; cell: number; pattern: DerivedValue<string> }) {
  const { x, y } = centreOf(dot)
  const size = Math.round(cell * RING_SHARE)
  const frame = { left: x * cell - size / 2, top: y * cell - size / 2, width: size, height: size }
  const shown = useAnimatedStyle(() => ({ opacity: pattern.get().includes(dot) ? 1 : 0 }))
  return (
    <View accessible role="img" aria-label={dot} style={[styles.dot, frame]}>
      <View style={styles.ring}>
        <View style={styles.core} />
      </View>
      <Animated.View style={[styles.ring, styles.drawnRing, shown]}>
        <View style={[styles.core, styles.drawnCore]} />
      </Animated.View>
    </View>
  )
}

/**
 * A bar one cell long. Its transform alone lays it between two corners of the stroke, so nothing needs a new layout.
 */
function Line({ place, cell, corners }: { place: number; cell: number; corners: DerivedValue<Point[]> }) {
  const laid = useAnimatedStyle(() => {
    const [from = { x: 0, y: 0 }, next] = corners.get().slice(place)
    const to = next ?? from
    return {
      opacity: next ? 1 : 0,
      transform: [
        { translateX: ((from.x + to.x - 1) / 2) * cell },
        { translateY: ((from.y + to.y) / 2) * cell },
        { rotate: `${Math.atan2(to.y - from.y, to.x - from.x).toFixed(4)}rad` },
        { scaleX: Math.hypot(to.x - from.x, to.y - from.y) },
      ],
    }
  })
  return <Animated.View style={[styles.line, { width: cell }, laid]} />
}

const styles = StyleSheet.create({
  dot: { position: 'absolute' },
  ring: {
    ...BaseStyles.flexColumnCenter,
    position: 'absolute',
    inset: 0,
    borderRadius: 999,
    borderWidth: 2,
    borderColor: getColor('Gray-30'),
  },
  drawnRing: { borderColor: getColor('Blue-50'), backgroundColor: getColorWithOpacity('Blue-50', 0.1) },
  core: { width: 10, height: 10, borderRadius: 5, backgroundColor: getColor('Gray-30') },
  drawnCore: { width: 20, height: 20, borderRadius: 10, backgroundColor: getColor('Blue-50') },
  line: {
    position: 'absolute',
    top: -LINE_WIDTH / 2,
    left: 0,
    pointerEvents: 'none',
    height: LINE_WIDTH,
    backgroundColor: getColor('Blue-50'),
  },
})
