import { useNavigation } from '@react-navigation/native'
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { getThemeHomeIcon } from '@/domain/home/homeIcons'
import type { Navigation } from '@/framework/navigation/pages'
import { useService, useSetting } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getBannerIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { useHomeHeaderHeight } from '../homeLayout'

const TONES = {
  green: { fill: getColor('Green-10'), ink: getColor('Green-50') },
  pink: { fill: getColor('Pink-10'), ink: getColor('Pink-40') },
  blue: { fill: getColor('Blue-10'), ink: getColor('Blue-40') },
}

/** A save waits until the next screen has slid in. */
const AFTER_SLIDE_MS = 500

export type StatusTone = keyof typeof TONES

interface StatusPictureProps {
  label: string
  tone?: StatusTone
  /** Follows the label's text. */
  accessory?: ReactNode
  /** Without it the label does what the picture does: it leads to the choice of pictures. */
  onLabelPress?: () => void
  /** For a place without a header: the edge is drawn only if the label hangs from it. */
  standsAlone?: boolean
}

/**
 * Her home picture holding a label, and the header's lower edge, which bends around it. It floats over a screen that
 * begins with a `HeaderStrip`, so it goes after that screen's content.
 */
export function StatusPicture({ label, tone = 'green', accessory, onLabelPress, standsAlone }: StatusPictureProps) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const { icon, bg, fg } = getThemeHomeIcon(useSetting('theme').homeIcon)
  const { fill, ink } = TONES[tone]
  const badges = useService('BadgeService')
  const headerHeight = useHomeHeaderHeight()

  function choosePicture() {
    navigation.navigate('ThemeSetting')
    setTimeout(() => void badges.clickBadge('homeIcon'), AFTER_SLIDE_MS)
  }

  return (
    <View style={[styles.corner, !standsAlone && { top: headerHeight - OVERLAP }]}>
      {(icon || !standsAlone) && (
        <View style={styles.edge}>
          <MyImage source={getBannerIcon('border-line')} resizeMode="stretch" style={styles.longLine} />
          <MyImage
            source={getBannerIcon(icon ? 'border-hook' : 'border-arc')}
            resizeMode="stretch"
            style={styles.bend}
          />
          <MyImage source={getBannerIcon('border-line')} resizeMode="stretch" style={styles.shortLine} />
        </View>
      )}
      <Touchable
        label={t('home.themeSetting')}
        activeOpacity={1}
        style={[styles.area, icon ? styles.singleArea : styles.layeredArea]}
        onPress={choosePicture}
      >
        <MyImage source={icon ?? bg} style={icon ? [styles.single, !standsAlone && styles.aside] : styles.layer} />
      </Touchable>
      <View style={[styles.labelRow, icon ? styles.underSingle : styles.betweenLayers]}>
        <Touchable
          activeOpacity={onLabelPress ? 0.8 : 1}
          hitSlop={4}
          style={[styles.pill, { backgroundColor: fill, borderColor: ink }]}
          onPress={onLabelPress ?? choosePicture}
        >
          <VeltoText numberOfLines={1} maxFontSizeMultiplier={1.5} style={[styles.label, { color: ink }]}>
            {label}
          </VeltoText>
          {accessory}
        </Touchable>
      </View>
      {fg && (
        <View style={[styles.area, styles.layeredArea, styles.untouchable]}>
          <MyImage source={fg} style={styles.layer} />
        </View>
      )}
    </View>
  )
}

const SIZE = 110
const MARGIN = 20
/** By how much the picture reaches into the header. */
const OVERLAP = 55

const styles = StyleSheet.create({
  corner: { position: 'absolute', inset: 0, pointerEvents: 'box-none' },
  edge: { position: 'absolute', top: OVERLAP, left: 0, right: 0, flexDirection: 'row', pointerEvents: 'none' },
  longLine: { flex: 1, height: 10 },
  bend: { width: 120, height: 10 },
  shortLine: { width: 15, height: 10 },
  area: { position: 'absolute', right: MARGIN, width: SIZE },
  layeredArea: { top: 10, height: SIZE },
  singleArea: { top: 0, height: 100 },
  layer: { width: SIZE, height: SIZE },
  single: { alignSelf: 'center', width: 40, height: 40 },
  aside: { alignSelf: 'flex-end', marginRight: 20 },
  untouchable: { pointerEvents: 'none' },
  // Wider than the picture on both sides, so that a long status is not cut.
  labelRow: {
    position: 'absolute',
    right: 4,
    width: SIZE + 2 * (MARGIN - 4),
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  betweenLayers: { top: OVERLAP + 11 },
  underSingle: { top: OVERLAP + 8 },
  pill: {
    ...BaseStyles.flexRowCenter,
    gap: 4,
    minWidth: 90,
    maxWidth: '100%',
    height: 32,
    paddingHorizontal: 7,
    borderRadius: 12,
    borderWidth: 1,
  },
  label: { ...getFont('Font-12B-Blue50'), flexShrink: 1 },
})
