import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { Theme } from '@/domain/theme/Theme'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getThemeIcon, type ThemeIconKey } from '@/resources/pictures/IconRegistry'

export interface Sample {
  color: Theme | null
  frame: ThemeIconKey
  /** Stands in the frame in place of the number. */
  sign?: ThemeIconKey
  number?: number
}

/** A day's mark in any colour. `CalendarDay` draws only real days, in the stored theme. */
export function SampleDay({ color, frame, sign, number, children }: Sample & { children?: ReactNode }) {
  const font = getFont(frame.endsWith('-edge') ? 'Font-13B-Black20' : 'Font-13B-White')
  return (
    <View aria-hidden style={styles.day}>
      <MyImage source={getThemeIcon(color, frame)} style={styles.fill} />
      {sign ? (
        <MyImage source={getThemeIcon(color, sign)} style={sign.startsWith('@heart') ? styles.heart : styles.fill} />
      ) : (
        <VeltoText style={font}>{number}</VeltoText>
      )}
      {children}
    </View>
  )
}

const SIZE = { width: 32, height: 32 }

const styles = StyleSheet.create({
  day: { ...BaseStyles.flexColumnCenter, ...SIZE },
  fill: { ...SIZE, position: 'absolute' },
  heart: { width: 10, height: 10 },
})
