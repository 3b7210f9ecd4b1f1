import { type ImageSourcePropType, StyleSheet, View } from 'react-native'

import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'

import { MyImage } from '../image/MyImage'
import { VeltoText } from '../text/VeltoText'

export const ALERT_RADIUS = 24
/** How far the disc stands out above the box. */
export const DISC_OVERHANG = 33

/** So many characters at the end of a long title are always shown. */
const TITLE_TAIL = 5
const SHORT_TITLE = 2 * TITLE_TAIL

export function AlertHeader({ image }: { image?: ImageSourcePropType }) {
  return (
    <View style={styles.band}>
      <View style={styles.disc}>
        <MyImage source={image ?? getCommIcon('logo')} style={styles.image} />
      </View>
    </View>
  )
}

/** One line, shortened in the middle. A browser can only cut at the end, so the tail is a text of its own. */
export function AlertTitle({ title }: { title: string }) {
  const characters = Array.from(title)
  const cut = characters.length > SHORT_TITLE ? -TITLE_TAIL : characters.length
  // An ordinary blank at the seam would collapse.
  const head = characters.slice(0, cut).join('').replace(/ $/, '\u00a0')
  const tail = characters.slice(cut).join('').replace(/^ /, '\u00a0')
  return (
    <View accessible role="heading" aria-label={title} style={styles.title}>
      <VeltoText numberOfLines={1} style={[styles.titleText, styles.head]}>
        {head}
      </VeltoText>
      {tail ? <VeltoText style={[styles.titleText, styles.tail]}>{tail}</VeltoText> : null}
    </View>
  )
}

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
  title: { flexDirection: 'row', alignSelf: 'center', maxWidth: '90%', marginTop: 18 },
  titleText: getBaseFont('Font-16B-Black20'),
  head: { flexShrink: 1 },
  tail: { flexShrink: 0 },
})
