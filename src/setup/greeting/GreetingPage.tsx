import { ScrollView, StyleSheet, View } from 'react-native'

import type { KnownLang } from '@/framework/constants'
import { MyImage } from '@/framework/ui/image/MyImage'
import { bottomPadding } from '@/framework/ui/layout/bottomPadding'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getCommIcon, getIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import { mainButton } from '../mainButton'
import { BunnyBoard } from './BunnyBoard'

const SCRIPTS = { zh: 'zh-Hans', 'zh-TW': 'zh-Hant', en: 'en' } as const satisfies Record<KnownLang, string>

interface Action {
  title: string
  onPress: () => void
}

interface GreetingPageProps {
  greeting: 'welcome' | 'thanks'
  message: string
  main: Action
  lesser: Action
}

/** The page on which the setup begins and ends. */
export function GreetingPage({ greeting, message, main, lesser }: GreetingPageProps) {
  const { t, language } = useTrans()
  const { insets } = useLayout()
  const margins = { paddingTop: insets.top, paddingBottom: bottomPadding(insets) }

  return (
    <ScrollView alwaysBounceVertical={false} contentContainerStyle={[styles.page, margins]}>
      <View style={styles.wideGap} />
      <MyImage
        source={getIcon(`${greeting}-${SCRIPTS[language]}`, 'guide')}
        aria-label={t(`a11y.${greeting}`)}
        style={styles.greeting}
      />
      <View style={styles.gap} />
      <View>
        <MyImage source={getCommIcon('color-ball-red')} style={styles.redBall} />
        <MyImage source={getCommIcon('color-ball-green')} style={styles.greenBall} />
        <MyImage source={getCommIcon('color-ball-blue')} style={styles.blueBall} />
        <BunnyBoard message={message} />
      </View>
      <View style={styles.wideGap} />
      <Touchable activeOpacity={0.8} style={styles.main} onPress={main.onPress}>
        <VeltoText style={getFont('Font-16B-White')}>{main.title}</VeltoText>
      </Touchable>
      <Touchable style={styles.lesser} onPress={lesser.onPress}>
        <VeltoText style={getFont('Font-14N-Gray55')}>{lesser.title}</VeltoText>
      </Touchable>
      <View style={styles.gap} />
    </ScrollView>
  )
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center' },
  gap: { flexGrow: 1 },
  wideGap: { flexGrow: 3 },
  greeting: { width: 280, height: 120 },
  redBall: { position: 'absolute', top: 62, left: -12, width: 76, height: 76 },
  greenBall: { position: 'absolute', top: 40, right: 18, width: 34, height: 34 },
  blueBall: { position: 'absolute', bottom: 4, right: -10, width: 56, height: 56 },
  main: { ...BaseStyles.flexRowCenter, ...mainButton },
  lesser: { ...BaseStyles.flexRowCenter, minHeight: 44, marginTop: 6, paddingHorizontal: 24 },
})
