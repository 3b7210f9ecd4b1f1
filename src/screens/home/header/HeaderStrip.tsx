/*
 * Draws the white button strip at the lower left of a tab's header, along with the parts to fill
 * it. `HeaderStrip` places the menu button and a gap itself, and callers pass the rest as
 * children. `StripButton` wraps `StripIcon` in a touch area, while `StripIcon` alone serves rows
 * that are touchable themselves. The sizes are shared with `HomeHeader`, which computes positions
 * from them.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { Touchable, type TouchableProps } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getBannerIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import { useTrans } from '@/texts/AppI18n'

import { useHomeHeaderHeight } from '../homeLayout'

/**
 * `HomeHeader` counts how many buttons fit and places its popup and the sync icon with these two,
 * so the styles below must keep using them.
 */
export const STRIP_BUTTON_SIZE = 40
export const STRIP_MARGIN = 15

/** The header of a main tab: a white strip with the menu button, followed by the tab's own buttons. */
export function HeaderStrip({ onMenu, children }: { onMenu: () => void; children: ReactNode }) {
  const { t } = useTrans()
  return (
    <View style={[styles.header, { height: useHomeHeaderHeight() }]}>
      <View style={styles.strip}>
        <StripButton label={t('a11y.menu')} icon={getBannerIcon('menu-dark')} onPress={onMenu} />
        <StripGap />
        {children}
      </View>
    </View>
  )
}

interface StripIconProps {
  icon: Picture
  highlighted?: boolean
}

/**
 * `highlighted` is taken out for the disc behind the icon; the other props go to the touch area.
 * The style comes after the spread, so a caller cannot change the button's size.
 */
export function StripButton({ icon, highlighted, ...props }: StripIconProps & TouchableProps) {
  return (
    <Touchable {...props} style={styles.button}>
      <StripIcon icon={icon} highlighted={highlighted} />
    </Touchable>
  )
}

export function StripIcon({ icon, highlighted }: StripIconProps) {
  return (
    <View style={[styles.disc, highlighted && styles.highlighted]}>
      <MyImage source={icon} style={styles.icon} />
    </View>
  )
}

export function StripGap() {
  return <View style={styles.gap} />
}

/**
 * Shorter than `StripGap` but equally 1 wide, which `useSyncIconPlace` relies on.
 */
export function StripDivider() {
  return <View style={styles.divider} />
}

const styles = StyleSheet.create({
  header: {
    padding: STRIP_MARGIN,
    justifyContent: 'flex-end',
    alignItems: 'flex-start',
    backgroundColor: getColor('Gray-05'),
  },
  strip: { ...BaseStyles.flexRowLeft, borderRadius: 14, backgroundColor: getColor('White') },
  gap: { width: 1, height: STRIP_BUTTON_SIZE, backgroundColor: getColor('Gray-05') },
  divider: { width: 1, height: 12, backgroundColor: getColor('Gray-15') },
  button: { ...BaseStyles.flexRowCenter, width: STRIP_BUTTON_SIZE, height: STRIP_BUTTON_SIZE },
  disc: { ...BaseStyles.flexRowCenter, width: 28, height: 28, borderRadius: 14 },
  highlighted: { backgroundColor: '#FEE6C3' },
  icon: { width: 16, height: 16 },
})
