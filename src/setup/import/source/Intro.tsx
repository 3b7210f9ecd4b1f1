import { StyleSheet, View } from 'react-native'

import { getThemeHomeIcon } from '@/domain/home/homeIcons'
import { useSetting } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

/** What the import can read, on a card over which her home character leans. */
export function Intro() {
  const { t } = useTrans()
  const { icon, bg, fg } = getThemeHomeIcon(useSetting('theme').homeIcon)
  const example = `•  ${t('ai.example')}`

  return (
    <View style={{ paddingTop: icon ? ICON_RISE : ANIMAL_RISE }}>
      {bg && <MyImage source={bg} style={styles.animal} />}
      <View style={styles.card}>
        <VeltoText style={styles.intro}>{t('ai.intro')}</VeltoText>
        <View style={styles.rule} />
        <VeltoText style={styles.example}>{example}</VeltoText>
        <VeltoText style={styles.example}>{example}</VeltoText>
        <VeltoText aria-hidden style={[styles.example, styles.indented]}>
          …
        </VeltoText>
      </View>
      {icon ? <MyImage source={icon} style={styles.icon} /> : <MyImage source={fg} style={styles.animal} />}
    </View>
  )
}

// How much of the character stands above the card.
const ANIMAL_RISE = 87
const ICON_RISE = 28

const character = { position: 'absolute', top: 0, alignSelf: 'center' } as const

const styles = StyleSheet.create({
  animal: { ...character, width: 110, height: 110 },
  icon: { ...character, width: 40, height: 40 },
  card: { ...BaseStyles.baseBoxWhite, paddingTop: 30, paddingBottom: 16, paddingHorizontal: 24 },
  intro: { ...getFont('Font-14B-Black20'), lineHeight: 22, textAlign: 'left' },
  rule: { height: 1, marginTop: 16, marginBottom: 12, backgroundColor: getColor('Gray-15') },
  example: { ...getFont('Font-13N-Gray55'), lineHeight: 24, textAlign: 'left' },
  indented: { paddingLeft: 13 },
})
