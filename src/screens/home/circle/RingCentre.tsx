import { useIsFocused, useNavigation } from '@react-navigation/native'
import { StyleSheet, View } from 'react-native'

import type { Navigation } from '@/framework/navigation/pages'
import { useRead, useService } from '@/framework/store/hooks'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { useAnnouncement } from '@/framework/ui/useAnnouncement'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'

import { readCentre } from './readCentre'
import type { Ring } from './readRing'

/** The smallest disc that holds the three lines at their full size. */
const ROOMY = 124
const LEAST_SCALE = 0.72

export function RingCentre({ ring, day, size }: { ring: Ring; day: number; size: number }) {
  const navigation = useNavigation<Navigation>()
  const members = useService('MemberService')
  const { caption, value, footnote, isHint, offersStartDate } = useRead((app) => readCentre(app, ring, day))
  const summary = `${caption}, ${value}, ${footnote}`
  useAnnouncement(summary, { onlyChanges: true, isInFront: useIsFocused() })

  function onPregnancyStartSetting() {
    if (!members.isCurMemberWritable()) return
    navigation.navigate('PregnancyStartSetting', { memberKey: members.getCurMemberKey() })
  }

  const disc = [styles.disc, { width: size, height: size, borderRadius: size / 2 }]
  const scale = Math.min(1, Math.max(LEAST_SCALE, size / ROOMY))
  const room = Math.max(size, ROOMY)
  const lines = (
    <View style={[styles.lines, { width: room - 20, minHeight: Math.min(80, 0.6 * room), transform: [{ scale }] }]}>
      <VeltoText maxFontSizeMultiplier={1.4} style={styles.caption}>
        {caption}
      </VeltoText>
      <VeltoText maxFontSizeMultiplier={1.5} style={[styles.value, isHint ? styles.hint : styles.figure]}>
        {value.replace(': ', ':\n')}
      </VeltoText>
      <VeltoText maxFontSizeMultiplier={1.5} style={getFont('Font-12B-Gray45')}>
        {footnote}
      </VeltoText>
    </View>
  )

  return offersStartDate ? (
    <Touchable label={value} activeOpacity={0.7} style={disc} onPress={onPregnancyStartSetting}>
      {lines}
    </Touchable>
  ) : (
    <View accessible role="status" aria-label={summary} style={disc}>
      {lines}
    </View>
  )
}

const styles = StyleSheet.create({
  disc: { ...BaseStyles.flexColumnCenter, backgroundColor: '#EAF1FF' },
  lines: { justifyContent: 'space-between' },
  // Seven large Chinese characters reach to the edge of the disc. In a second line, the last would stand alone.
  caption: { ...getFont('Font-12B-Black20'), marginHorizontal: -10 },
  value: { ...getFont('Font-18B-Black20'), lineHeight: 21 },
  // With room to spare, it breaks only where it is told to: a figure stays with its unit.
  figure: { marginHorizontal: -40 },
  hint: { fontSize: 15, lineHeight: 18 },
})
