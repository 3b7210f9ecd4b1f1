/*
 * Supplies the upper part of a dialog box: a grey band with a round picture that stands out above
 * the box, and the title. The sizes that the box and its stage must agree on are exported from
 * here.
 */
import { type ImageSourcePropType, StyleSheet, View } from 'react-native'

import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'

import { MyImage } from '../image/MyImage'
import { MiddleCutText } from '../text/MiddleCutText'

/**
 * Used for the box as well as the band. The box does not clip its children, or it would cut off
 * the disc, so the band has to round its own upper corners to match.
 */
export const ALERT_RADIUS = 24
/** How far the disc stands out above the box. */
export const DISC_OVERHANG = 33

export function AlertHeader({ image }: { image?: ImageSourcePropType }) {
  return (
    <View style={styles.band}>
      <View style={styles.disc}>
        <MyImage source={image ?? getCommIcon('logo')} style={styles.image} />
      </View>
    </View>
  )
}

export function AlertTitle({ title }: { title: string }) {
  return (
    <MiddleCutText role="heading" aria-label={title} text={title} style={styles.title} textStyle={styles.titleText} />
  )
}

/**
 * Of the 70 of the disc, 33 lie above the band and 37 within it, which leaves 13 of the band's 50
 * below the disc.
 */
const styles = StyleSheet.create({
  band: {
    height: 50,
    alignItems: 'center',
    borderTopLeftRadius: ALERT_RADIUS,
    borderTopRightRadius: ALERT_RADIUS,
    backgroundColor: getBaseColor('Gray-08'),
  },
  disc: {
    width: 70,
    height: 70,
    marginTop: -DISC_OVERHANG,
    borderRadius: 35,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: getBaseColor('White'),
    boxShadow: '0 2px 10px 1px rgba(130,147,174,0.3)',
  },
  image: { width: 40, height: 40, borderRadius: 20 },
  title: { alignSelf: 'center', maxWidth: '90%', marginTop: 18 },
  titleText: getBaseFont('Font-16B-Black20'),
})
