/*
 * Draws a small dot, a pill with a count, or nothing, depending on the number alone. Counts from
 * 100 up read "99+".
 */
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native'

import { BaseStyles } from '@/resources/BaseStyles'

import { VeltoText } from '../text/VeltoText'

interface BadgeProps {
  /** 0 is a dot, more is a count; anything else shows nothing. */
  number?: number | null
  dotStyle?: StyleProp<ViewStyle>
  numberStyle?: StyleProp<TextStyle>
}

/** Sits on the top right corner of its parent. */
export function Badge({ number, dotStyle, numberStyle }: BadgeProps) {
  if (number === 0) return <View testID="dot" style={[styles.dot, dotStyle]} />
  // Zero has to be handled before this, since !0 is true. Null, undefined, NaN and negative
  // numbers end here.
  if (!number || number < 0) return null
  return (
    <View style={[styles.pill, dotStyle]}>
      <VeltoText style={[styles.count, numberStyle]}>{number < 100 ? number : '99+'}</VeltoText>
    </View>
  )
}

/**
 * Shared by dot and pill, which differ in how far they reach to the right.
 */
const corner = { position: 'absolute', top: 0, backgroundColor: '#EF6668' } as const

const styles = StyleSheet.create({
  dot: { ...corner, right: 0, width: 6, height: 6, borderRadius: 3 },
  pill: { ...corner, ...BaseStyles.flexRowCenter, right: -10, minWidth: 16, minHeight: 16, borderRadius: 20 },
  count: { marginHorizontal: 4, color: 'white', fontSize: 10 },
})
