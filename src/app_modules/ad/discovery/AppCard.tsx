/*
 * Draws one application as a card with icon, name, short purpose and sometimes a red dot.
 * BadgeService decides about the dot, and a tap on the card both opens the application's page and
 * tells that service.
 */
import { useNavigation } from '@react-navigation/native'
import { StyleSheet, View } from 'react-native'

import type { Navigation } from '@/framework/navigation/pages'
import { useRead, useService } from '@/framework/store/hooks'
import { Badge } from '@/framework/ui/badge/Badge'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'

import { useTrans } from '../AdI18n'
import { appPictures } from '../catalogue/appPictures'
import type { AppKey } from '../catalogue/VeltoApps'
import { CARD_GAP, CARD_HEIGHT } from './groups'

export function AppCard({ appKey }: { appKey: AppKey }) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const badges = useService('BadgeService')
  const hasDot = useRead((app) => app.BadgeService.shouldShowAppBadge(appKey))

  function onAppInfo() {
    // Depth 0 makes this the first page of its kind, from which the detail page counts its limit.
    navigation.navigate('VeltoAppInfo', { appKey, pageDepth: 0 })
    // This runs for cards without a dot as well, because opening any application sends the
    // Discovery dots away for some days. It needs no error handling here: the service catches and
    // logs a failed save.
    void badges.clickBadge(appKey)
  }

  return (
    <Touchable style={styles.card} onPress={onAppInfo}>
      <View>
        <MyImage source={appPictures[appKey].iconRoundRect} style={styles.icon} />
        {hasDot && <Badge number={0} dotStyle={styles.dot} />}
      </View>
      <View style={styles.texts}>
        <VeltoText numberOfLines={2} maxFontSizeMultiplier={1.3} style={styles.name}>
          {t(`ad.${appKey}Name`)}
        </VeltoText>
        <VeltoText numberOfLines={2} maxFontSizeMultiplier={1.3} style={styles.purpose}>
          {t(`ad.${appKey}DescShort`)}
        </VeltoText>
      </View>
    </Touchable>
  )
}

/**
 * Height and gap come from the numbers that the group offsets are computed with, so a card must
 * not grow with its text. That is why both texts are held to two lines and a font scale of 1.3.
 * The gap stands above every card, including the first.
 */
const styles = StyleSheet.create({
  card: {
    ...BaseStyles.baseBoxWhite,
    ...BaseStyles.flexRowLeft,
    height: CARD_HEIGHT,
    marginTop: CARD_GAP,
    paddingLeft: 19,
    paddingRight: 10,
    gap: 16,
  },
  icon: { width: 60, height: 60 },
  dot: { top: -3, right: -3, width: 8, height: 8, borderRadius: 4 },
  texts: { flex: 1, gap: 4 },
  name: { ...getFont('Font-15B-Black20'), textAlign: 'left' },
  purpose: { ...getFont('Font-12N-Gray55'), textAlign: 'left' },
})
