import { StyleSheet } from 'react-native'

import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'

/** The styles that the logging screens share. */
export const pageStyles = StyleSheet.create({
  column: { paddingHorizontal: LayoutConstants.boxMargin, paddingBottom: LayoutConstants.pageMarginBottom },
  /** The line above a card, set in as far as the card's corners curve. */
  titleLine: { ...BaseStyles.flexRowAdjust, gap: 12, paddingHorizontal: 8 },
  title: { ...getFont('Font-14B-Black20'), flexShrink: 1, textAlign: 'left' },
})
