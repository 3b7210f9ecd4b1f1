import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/FrameworkIcons'
import type { Picture } from '@/resources/pictures/Picture'

import { useTrans } from '../../i18n/FrameworkI18n'
import { MyImage } from '../image/MyImage'
import { LayoutConstants } from '../layout/LayoutConstants'
import { useLayout } from '../layout/useLayout'
import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'

interface HeaderBarProps {
  title?: string
  /** Shows the back button. */
  onBack?: () => void
  /** In place of the back button. */
  left?: ReactNode
  right?: ReactNode
  style?: StyleProp<ViewStyle>
}

/** The bar of a screen or drawer that draws its own header. It starts at the window's top edge. */
export function HeaderBar({ title, onBack, left, right, style }: HeaderBarProps) {
  const { t } = useTrans()
  const paddingTop = useHeaderTop()
  const back = onBack && <HeaderButton icon={getIcon('button-arrow-back')} label={t('a11y.back')} onPress={onBack} />
  return (
    <View testID="header" style={[styles.header, { paddingTop }, style]}>
      <View style={[styles.side, BaseStyles.flexRowLeft]}>{left ?? back}</View>
      {title ? (
        <VeltoText role="heading" numberOfLines={1} allowFontScaling={false} style={styles.title}>
          {title}
        </VeltoText>
      ) : null}
      <View style={[styles.side, BaseStyles.flexRowRight]}>{right}</View>
    </View>
  )
}

export function HeaderButton({ icon, label, onPress }: { icon: Picture; label: string; onPress: () => void }) {
  return (
    <Touchable label={label} onPress={onPress} style={styles.button}>
      <MyImage source={icon} style={styles.icon} />
    </Touchable>
  )
}

/** The room above a header bar: the usual margin, or more where the status bar or a notch is taller. */
export function useHeaderTop(): number {
  return Math.max(useLayout().headerMargin, useSafeAreaInsets().top)
}

const BUTTON_WIDTH = 48

const styles = StyleSheet.create({
  header: { ...BaseStyles.flexRowLeft, paddingHorizontal: 4, backgroundColor: getBaseColor('White') },
  side: { flex: 1, minWidth: BUTTON_WIDTH, height: LayoutConstants.navBarHeight },
  title: { ...getBaseFont('Font-18B-Black40'), flexShrink: 1, maxWidth: '70%' },
  button: { ...BaseStyles.flexRowCenter, width: BUTTON_WIDTH, height: '100%' },
  icon: { width: 20, height: 20 },
})
