import { StyleSheet, View } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import { useTrans } from '@/texts/AppI18n'

/** What a touch on a member's card does: open it, delete it or pick it up. */
export type ListMode = 'normal' | 'delete' | 'sort'

const BUTTON_HEIGHT = 49
const PADDING = { top: 10, bottom: DeviceUtil.isIOS ? 20 : 10 }
export const LIST_BAR_HEIGHT = PADDING.top + BUTTON_HEIGHT + PADDING.bottom

interface ListBarProps {
  mode: ListMode
  onModeChange: (mode: ListMode) => void
  onAdd: () => void
  canSort?: boolean
}

export function ListBar({ mode, onModeChange, onAdd, canSort }: ListBarProps) {
  const { t } = useTrans()
  const toggle = (own: ListMode, picture: 'circle-del' | 'circle-sort') => ({
    icon: getBaseIcon('lineal-black', mode === own ? `${picture}-red` : picture),
    isOn: mode === own,
    onPress: () => onModeChange(mode === own ? 'normal' : own),
  })
  return (
    <View style={styles.bar}>
      <BarButton title={t('setting.add')} icon={getBaseIcon('lineal-black', 'circle-add')} onPress={onAdd} />
      <BarButton title={t('setting.delete')} {...toggle('delete', 'circle-del')} />
      {canSort && <BarButton title={t('setting.sort')} {...toggle('sort', 'circle-sort')} />}
    </View>
  )
}

interface BarButtonProps {
  title: string
  icon: Picture
  /** Given for a button that switches a mode. */
  isOn?: boolean
  onPress: () => void
}

function BarButton({ title, icon, isOn, onPress }: BarButtonProps) {
  return (
    <Touchable
      role={isOn === undefined ? 'button' : 'switch'}
      checked={isOn}
      onPress={onPress}
      style={[styles.button, isOn && styles.buttonOn]}
    >
      <MyImage source={icon} style={styles.icon} />
      <VeltoText style={getFont(isOn ? 'Font-13B-Red50' : 'Font-13B-Black20')}>{title}</VeltoText>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  bar: {
    ...BaseStyles.flexRowCenter,
    gap: 8,
    padding: PADDING.top,
    paddingBottom: PADDING.bottom,
    borderTopWidth: 1,
    borderTopColor: getColor('Gray-15'),
    backgroundColor: getColor('White'),
  },
  button: { ...BaseStyles.flexRowCenter, flex: 1, height: BUTTON_HEIGHT, gap: 8, borderRadius: 14 },
  buttonOn: { backgroundColor: getColor('Red-10') },
  icon: { width: 20, height: 20 },
})
