import { StyleSheet, View } from 'react-native'

import { RoundTick, type RoundTickProps } from '@/framework/ui/tick/RoundTick'

/** Overlaps the lower right corner of the view it stands in. */
export function CornerTick({ ticked = true, size = 16, color }: Partial<RoundTickProps>) {
  return (
    <View style={styles.corner}>
      <RoundTick ticked={ticked} size={size} color={color} />
    </View>
  )
}

const styles = StyleSheet.create({
  corner: { position: 'absolute', right: -5, bottom: -5 },
})
