/*
 * Shows text in several fonts, a translation with a styled part, and the colour palette. The
 * sample line mixes translated words with Chinese characters, digits, a degree sign and a curly
 * apostrophe, so gaps in a font become visible.
 */
import { StyleSheet, View } from 'react-native'

import { Trans, useTrans } from '@/framework/i18n/FrameworkI18n'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { ColorPalette } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { Shelf, Specimen } from '../Specimen'

/**
 * `as const` keeps the names as literal types, which `getFont` can check. Each name also serves as
 * React key and title, so it may occur only once.
 */
const FONTS = ['Font-20B-Black40', 'Font-16B-Black20', 'Font-14N-Black20', 'Font-12N-Black10'] as const

export function TextSection() {
  const { t } = useTrans()
  return (
    <Shelf>
      {FONTS.map((name) => (
        <Specimen key={name} title={name} row>
          <VeltoText style={getFont(name)}>{t('common.noData')} · 第 28 天 36.5℃ It’s</VeltoText>
        </Specimen>
      ))}
      <Specimen title="Trans" row>
        <VeltoText style={getFont('Font-14N-Black20')}>
          <Trans i18nKey="login.cancelAccountConfirmMsg">
            {'…'}
            <VeltoText style={getFont('Font-14B-Red50')} />
          </Trans>
        </VeltoText>
      </Specimen>
      <Specimen title="Palette" row>
        {Object.entries(ColorPalette).map(([name, backgroundColor]) => (
          <View key={name}>
            <View style={[styles.swatch, { backgroundColor }]} />
            <VeltoText style={getFont('Font-10N-Black20')}>{name}</VeltoText>
          </View>
        ))}
      </Specimen>
    </Shelf>
  )
}

/**
 * Holds only the size and shape of a swatch; the colour is added per palette entry.
 */
const styles = StyleSheet.create({
  swatch: { width: 60, height: 32, borderRadius: 8 },
})
