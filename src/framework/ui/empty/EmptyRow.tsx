/*
 * Draws a picture with a line of text below it, placed somewhat above the middle of the space it
 * is given. The whole box becomes touchable only when `onPress` is there.
 */
import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native'

import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/FrameworkIcons'

import { useTrans } from '../../i18n/FrameworkI18n'
import { MyImage } from '../image/MyImage'
import { useLayout } from '../layout/useLayout'
import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'

const GOLDEN_SECTION = 0.382
const HALF_HEIGHT = 33

interface EmptyRowProps {
  /** The height of the space around it; by default, the height of the window. */
  containerHeight?: number
  /**
   * An empty string counts as missing too, and gives the default text.
   */
  msg?: string
  msgStyle?: StyleProp<TextStyle>
  style?: StyleProp<ViewStyle>
  onPress?: () => void
}

/** What a list shows when it has nothing to show. */
export function EmptyRow({ containerHeight, msg, msgStyle, style, onPress }: EmptyRowProps) {
  const { t } = useTrans()
  const { screenHeight } = useLayout()
  // Puts the middle of the box, not its top, at 38.2% of the height: for 800 that is 305.6 - 33 =
  // 272.6.
  const marginTop = (containerHeight ?? screenHeight) * GOLDEN_SECTION - HALF_HEIGHT
  // `style` comes last, so a `marginTop` in it replaces the computed one.
  const boxStyle = [BaseStyles.flexColumnCenter, { marginTop }, style]
  const content = (
    <>
      <MyImage source={getIcon('icon-signal')} style={styles.picture} />
      <VeltoText style={[styles.message, msgStyle]}>{msg || t('common.noData')}</VeltoText>
    </>
  )
  if (!onPress) return <View style={boxStyle}>{content}</View>
  return (
    <Touchable style={boxStyle} onPress={onPress}>
      {content}
    </Touchable>
  )
}

const styles = StyleSheet.create({
  picture: { width: 40, height: 40 },
  message: { ...getBaseFont('Font-12N-Gray30'), marginTop: 10, marginHorizontal: 20 },
})
