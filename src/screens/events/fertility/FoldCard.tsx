/*
 * Draws a card whose header folds its body away. It holds no state of its own: the caller passes
 * `isOpen` and must change it in `onToggle`, or a tap has no visible effect.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

interface FoldCardProps {
  title: string
  isOpen: boolean
  onToggle: () => void
  children: ReactNode
}

/**
 * The body is unmounted while the card is closed, so closed cards cost little to draw, but any
 * state inside the children is lost on folding.
 */
export function FoldCard({ title, isOpen, onToggle, children }: FoldCardProps) {
  const { t } = useTrans()
  return (
    <View style={styles.card}>
      <Touchable label={title} expanded={isOpen} style={styles.header} onPress={onToggle}>
        <VeltoText style={styles.title}>{title}</VeltoText>
        <VeltoText style={styles.state}>{t(isOpen ? 'event.collapse' : 'event.expand')}</VeltoText>
      </Touchable>
      {isOpen && <View style={styles.body}>{children}</View>}
    </View>
  )
}

/**
 * A long title gives way and wraps, while the word beside it keeps its full width.
 */
const styles = StyleSheet.create({
  card: { ...BaseStyles.baseBoxWhite, marginTop: 10, paddingHorizontal: 20 },
  header: { ...BaseStyles.flexRowAdjust, minHeight: 50, gap: 12 },
  title: { ...getFont('Font-13B-Black20'), flexShrink: 1, textAlign: 'left' },
  state: { ...getFont('Font-12N-Gray55'), flexShrink: 0 },
  body: { paddingTop: 12, paddingBottom: 14, borderTopWidth: 1, borderColor: getColor('Gray-15') },
})
