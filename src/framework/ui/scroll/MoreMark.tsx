import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'

import { getBaseIcon } from '@/resources/pictures/IconRegistry'

import { MyImage } from '../image/MyImage'

const TURNS = { down: '0deg', left: '90deg', up: '180deg', right: '270deg' } as const

/** Shows that a list goes on beyond this edge. For lists that may have no half-visible entry there. */
export function MoreMark({ side, style }: { side: keyof typeof TURNS; style: StyleProp<ViewStyle> }) {
  return (
    <View testID={`more-${side}`} style={[styles.mark, { transform: [{ rotate: TURNS[side] }] }, style]}>
      <MyImage source={getBaseIcon('fill', 'triangle-down-gray50')} style={styles.arrow} />
    </View>
  )
}

const styles = StyleSheet.create({
  mark: { position: 'absolute', pointerEvents: 'none' },
  arrow: { width: 8, height: 8 },
})
