import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { concealed } from '@/platform/visibility'
import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'
import type { Picture } from '@/resources/pictures/Picture'

import { useTrans } from '../../i18n/FrameworkI18n'
import { DeviceUtil } from '../../util/DeviceUtil'
import { MyImage } from '../image/MyImage'
import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'

const BOTTOM_MARGIN = DeviceUtil.isIOS ? 10 : 0

interface BottomBtnProps {
  title?: string
  onPress?: () => void
  /** Does not change the look; `btnStyle` does. */
  disabled?: boolean
  icon?: Picture
  btnStyle?: StyleProp<ViewStyle>
  style?: StyleProp<ViewStyle>
  bgColor?: string
  previousText?: string
  onPrevious?: () => void
  cancelText?: string
  onCancel?: () => void
}

/** The bar at the bottom of a form: the main button, and a text button on each side if given. */
export function BottomBtn(props: BottomBtnProps) {
  const { title, onPress, disabled, icon, btnStyle, style, bgColor } = props
  const { t } = useTrans()
  return (
    <View style={[styles.bar, { backgroundColor: bgColor ?? getBaseColor('White') }, style]}>
      <Side text={props.previousText} twin={props.cancelText} align="flex-start" onPress={props.onPrevious} />
      <Touchable disabled={disabled} activeOpacity={0.8} style={[styles.main, btnStyle]} onPress={onPress}>
        {icon ? <MyImage source={icon} style={styles.icon} /> : null}
        <VeltoText numberOfLines={2} maxFontSizeMultiplier={1.3} style={styles.title}>
          {title || t('dlg.confirm')}
        </VeltoText>
      </Touchable>
      <Side text={props.cancelText} twin={props.previousText} align="flex-end" onPress={props.onCancel} />
    </View>
  )
}

interface SideProps {
  text?: string
  /** The text of the other side. This side keeps the same width, so that the main button stays in the middle. */
  twin?: string
  align: 'flex-start' | 'flex-end'
  onPress?: () => void
}

function Side({ text, twin, align, onPress }: SideProps) {
  return (
    <View style={[styles.side, { alignItems: align }]}>
      {text ? (
        <Touchable style={styles.sideButton} onPress={onPress}>
          <VeltoText style={styles.sideText}>{text}</VeltoText>
        </Touchable>
      ) : null}
      {twin ? (
        <VeltoText aria-hidden style={[styles.sideText, styles.strut, concealed]}>
          {twin}
        </VeltoText>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  bar: {
    ...BaseStyles.flexRowCenter,
    width: '100%',
    height: 70 + BOTTOM_MARGIN,
    paddingBottom: BOTTOM_MARGIN,
    paddingHorizontal: 10,
    borderTopWidth: 1,
    borderTopColor: getBaseColor('Gray-15'),
  },
  // On a narrow window the main button shrinks, so that the side buttons do not lie over it.
  main: {
    ...BaseStyles.flexRowCenter,
    flexShrink: 1,
    width: 230,
    minHeight: 50,
    gap: 12,
    paddingHorizontal: 8,
    borderRadius: 2,
    backgroundColor: getBaseColor('Red-40'),
  },
  icon: { width: 20, height: 20 },
  title: { ...getBaseFont('Font-16B-White'), flexShrink: 1 },
  side: { flexGrow: 1 },
  sideButton: { ...BaseStyles.flexRowCenter, height: 50 },
  sideText: { ...getBaseFont('Font-14N-Gray55'), paddingHorizontal: 10 },
  strut: { height: 0 },
})
