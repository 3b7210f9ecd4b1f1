import { StyleSheet, View } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import type { SignInItem } from './signInItems'

interface SignInButtonsProps {
  items: readonly SignInItem[]
  getLabel: (item: SignInItem) => string
  onPress: (item: SignInItem) => void
  /** If there are several providers, a text says which one also works on the other kind of phone. */
  withTip?: boolean
}

/** One wide button for each provider, or a text that says there is none. */
export function SignInButtons({ items, getLabel, onPress, withTip }: SignInButtonsProps) {
  const { t } = useTrans()
  return (
    <View style={styles.list}>
      {items.map((item) => (
        <Touchable
          key={item.key}
          activeOpacity={0.8}
          onPress={() => onPress(item)}
          style={[styles.button, { backgroundColor: item.bgColor }]}
        >
          <MyImage source={item.iconWhite} style={styles.mark} />
          <VeltoText style={styles.label}>{getLabel(item)}</VeltoText>
        </Touchable>
      ))}
      {items.length === 0 && <VeltoText style={styles.none}>{t('login.noLoginMethod')}</VeltoText>}
      {withTip && items.length > 1 && (
        <View style={styles.tipBox}>
          <VeltoText style={styles.tip}>{t('login.syncLoginMethodTip')}</VeltoText>
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  list: { alignSelf: 'stretch', gap: 14 },
  button: { ...BaseStyles.flexRowCenter, minHeight: 50, gap: 10, paddingHorizontal: 16, borderRadius: 25 },
  mark: { width: 22, height: 22 },
  label: { ...getFont('Font-14B-White'), flexShrink: 1 },
  none: { ...getFont('Font-14N-Gray55'), lineHeight: 24 },
  tipBox: { paddingVertical: 10, paddingHorizontal: 14, borderRadius: 12, backgroundColor: getColor('Gray-08') },
  tip: { ...getFont('Font-12N-Gray55'), textAlign: 'left' },
})
