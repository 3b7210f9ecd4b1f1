/*
 * Sets wheels and their unit labels in a centred row with a shared band. The band takes its height
 * from the default row height, so it frames the chosen row only of wheels that keep that height
 * and their default middle.
 */
import type { ReactNode } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'

import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'

import { DeviceUtil } from '../../util/DeviceUtil'
import { VeltoText } from '../text/VeltoText'
import { WHEEL_ROW_HEIGHT } from './wheelShape'

/** Wheels side by side, under one band that marks the chosen rows the way the phone's own pickers do. */
export function WheelRow({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) {
  // The band comes before the children so that they are drawn over it.
  return (
    <View style={[styles.row, style]}>
      <View style={[styles.band, DeviceUtil.isIOS ? styles.filled : styles.ruled]} />
      {children}
    </View>
  )
}

/** A unit or separator after a wheel. */
export function WheelLabel({ children }: { children: string | undefined }) {
  // A blank label gives no element at all, so its minimum width takes no room.
  if (!children?.trim()) return null
  return (
    <VeltoText aria-hidden allowFontScaling={false} style={styles.label}>
      {children}
    </VeltoText>
  )
}

/**
 * At a row height of 36, the margin of -18 lifts the band from the midline until it is centred
 * there.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', alignSelf: 'stretch' },
  band: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: '50%',
    height: WHEEL_ROW_HEIGHT,
    marginTop: -WHEEL_ROW_HEIGHT / 2,
  },
  filled: { borderRadius: 10, backgroundColor: getBaseColor('Gray-08') },
  ruled: { borderTopWidth: 1, borderBottomWidth: 1, borderColor: getBaseColor('Gray-20') },
  label: { ...getBaseFont('Font-14B-Gray50'), minWidth: 12 },
})
