/*
 * Draws the full-page notices for an application that cannot show its screens. The exported ones
 * differ in their texts and in the ways out that they offer, and share one private layout, which
 * places their buttons below the message.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

/**
 * Used for a failed start and for an error while rendering. What another try means is left to the
 * caller: `CrashGuard` only renders its children again.
 */
export function OpenFailed({ onRetry }: { onRetry: () => void }) {
  const { t } = useTrans()
  return (
    <StartNotice title={t('app.openFailedTitle')} message={t('app.openFailedMessage')}>
      <Touchable onPress={onRetry} style={styles.button}>
        <VeltoText style={getFont('Font-16B-White')}>{t('app.retry')}</VeltoText>
      </Touchable>
    </StartNotice>
  )
}

/** Another try will hardly help, but it comes first: whoever starts over has an empty calendar before her. */
export function FileUnusable({ onRetry, onStartOver }: { onRetry: () => void; onStartOver: () => void }) {
  const { t } = useTrans()
  return (
    <StartNotice title={t('app.fileUnusableTitle')} message={t('app.fileUnusableMessage')}>
      <Touchable onPress={onRetry} style={styles.button}>
        <VeltoText style={getFont('Font-16B-White')}>{t('app.retry')}</VeltoText>
      </Touchable>
      <Touchable onPress={onStartOver} style={styles.link}>
        <VeltoText style={getFont('Font-14N-Gray60')}>{t('app.startOver')}</VeltoText>
      </Touchable>
    </StartNotice>
  )
}

/**
 * Offers no button, so she cannot go on from this page itself.
 */
export function OpenElsewhere() {
  const { t } = useTrans()
  return <StartNotice title={t('app.openElsewhereTitle')} message={t('app.openElsewhereMessage')} />
}

/**
 * The role "alert" marks the page as something a screen reader should announce. Without children,
 * the notice ends with its message.
 */
function StartNotice({ title, message, children }: { title: string; message: string; children?: ReactNode }) {
  return (
    <View role="alert" style={styles.page}>
      <MyImage source={getCommIcon('logo')} style={styles.logo} />
      <VeltoText role="heading" style={getFont('Font-18B-Black40')}>
        {title}
      </VeltoText>
      <VeltoText style={getFont('Font-14N-Gray60')}>{message}</VeltoText>
      {children}
    </View>
  )
}

/**
 * The link has the same padding as the button, so it is as easy to hit although it has no
 * background.
 */
const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 36 },
  logo: { width: 72, height: 72, marginBottom: 12 },
  button: {
    marginTop: 20,
    paddingHorizontal: 40,
    paddingVertical: 13,
    borderRadius: 24,
    backgroundColor: getColor('Red-50'),
  },
  link: { paddingHorizontal: 40, paddingVertical: 13 },
})
