import { StyleSheet, View } from 'react-native'

import { getHomeIconGroup, getThemeHomeIcon } from '@/domain/home/homeIcons'
import { useSetting } from '@/framework/store/hooks'
import { focus } from '@/platform/focus'
import { StatusPicture } from '@/screens/home'

/** The corner of the Home screen that holds her picture, with the picture's name in place of her status. */
export function PatternPreview() {
  const { key, name, icon } = getThemeHomeIcon(useSetting('theme').homeIcon)
  const label = name ?? ((icon && getHomeIconGroup(key)?.key) || key)
  return (
    <View style={styles.frame}>
      <View style={StyleSheet.absoluteFill} {...focus.inertProps(true)}>
        <StatusPicture label={label.toUpperCase()} standsAlone />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  frame: { width: 150, height: 120, pointerEvents: 'none' },
})
