import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { VeltoText } from '@/framework/ui/text/VeltoText'
import type { FontStyle } from '@/resources/fonts'

const DOT_SIZE = 4

/** A line of a list, behind a dot in its colour. */
export function Bullet({ style, children }: { style: FontStyle; children: ReactNode }) {
  const marginTop = ((style.lineHeight ?? 0) - DOT_SIZE) / 2
  return (
    <View style={styles.row}>
      <View style={[styles.dot, { marginTop, backgroundColor: style.color }]} />
      <VeltoText style={[style, styles.text]}>{children}</VeltoText>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  dot: { width: DOT_SIZE, height: DOT_SIZE, borderRadius: DOT_SIZE / 2 },
  text: { flex: 1, textAlign: 'left' },
})
