/*
 * Draws the bottom bar of the day drawer, with one plain button and two that behave as switches.
 * The bar keeps no state: it derives each switch from the mode it is given and reports the mode
 * wanted next. The same props that drive a button's behaviour also choose its icon and colour, so
 * the two cannot drift apart.
 */
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { useIsMemberWritable } from '@/engine/members/memberHooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { bottomPadding } from '@/framework/ui/layout/bottomPadding'
import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable, type TouchableProps } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { type ColorName, getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon, getCommIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import { useTrans } from '@/texts/AppI18n'

import { DetailPageMode } from './DetailPageMode'

interface ModeBarProps {
  mode: DetailPageMode
  onChange: (mode: DetailPageMode) => void
  onAdd: () => void
}

/** "Add", and the two buttons that switch their mode on and off. */
export function ModeBar({ mode, onChange, onAdd }: ModeBarProps) {
  const { t } = useTrans()
  // Someone who may not write for this member gets all three buttons disabled, Add included.
  const disabled = !useIsMemberWritable()
  const insets = useSafeAreaInsets()
  // The props that make a button the switch of one mode. Both switches compare with the same mode,
  // so they can't be on together. In Edit, pressing edit returns to Normal, while pressing delete
  // goes straight to Delete.
  const toggling = (own: DetailPageMode) => ({
    role: 'switch' as const,
    checked: mode === own,
    disabled,
    onPress: () => onChange(mode === own ? DetailPageMode.Normal : own),
  })

  return (
    <View style={[styles.bar, { paddingBottom: bottomPadding(insets) }]}>
      <BarButton icon="circle-add" text={t('common.add')} disabled={disabled} onPress={onAdd} />
      <View style={styles.separator} />
      <BarButton icon="circle-edit" text={t('home.buttonModify')} {...toggling(DetailPageMode.Edit)} />
      <View style={styles.separator} />
      <BarButton icon="circle-del" text={t('home.buttonDelete')} {...toggling(DetailPageMode.Delete)} />
    </View>
  )
}

type BarIcon = 'circle-add' | 'circle-edit' | 'circle-del'

/**
 * What remains in props goes both to getLook and to Touchable, so disabled and checked need to be
 * given only once.
 */
function BarButton({ icon, text, ...props }: TouchableProps & { icon: BarIcon; text: string }) {
  const [picture, color] = getLook(icon, props)
  return (
    <Touchable {...props} style={styles.button}>
      <MyImage source={picture} style={styles.icon} />
      <VeltoText numberOfLines={1} style={[styles.text, { color: getColor(color) }]}>
        {text}
      </VeltoText>
    </Touchable>
  )
}

/**
 * The order matters: disabled is tested first, so a read-only bar is grey even while a mode is
 * still switched on.
 */
function getLook(icon: BarIcon, { disabled, checked }: TouchableProps): [Picture, ColorName] {
  if (disabled) return [getCommIcon(`${icon}-gray`), 'Gray-40']
  // Add is never checked. Excluding it here also narrows the icon type, so that the built name can
  // only be the red form of edit or delete.
  if (checked && icon !== 'circle-add') return [getBaseIcon('lineal-black', `${icon}-red`), 'Red-40']
  return [getBaseIcon('lineal-black', icon), 'Black-20']
}

const styles = StyleSheet.create({
  bar: {
    ...BaseStyles.flexRowCenter,
    borderTopWidth: 1,
    borderColor: getColor('Gray-15'),
    backgroundColor: getColor('White'),
  },
  separator: { width: 1, height: 16, backgroundColor: getColor('Gray-15') },
  button: { ...BaseStyles.flexRowCenter, flex: 1, gap: 6, height: LayoutConstants.tabBarHeight - 15 },
  icon: { width: 16, height: 16 },
  text: { ...getFont('Font-12B-Black20'), flexShrink: 1 },
})
