import { StyleSheet, type TextStyle } from 'react-native'

import { getBaseFont } from '@/resources/fonts'

import { CAPTION_LINE, fitCaption } from './captionFit'
import { useLetterScale } from './LetterScale'
import { VeltoText } from './VeltoText'

const LARGEST = 1.15
/** A word in bold letters is up to a twentieth wider. */
const BOLD_WIDTH = 1.05

interface ItemCaptionProps {
  children: string
  /** Of the item: the distance from the middle of one to that of the next. */
  width: number
  font?: TextStyle
  /** For an item that gets a bold font while it is selected, and must keep its lines. */
  bold?: boolean
}

/** The name under the picture of an item in a row or grid, on at most two lines. */
export function ItemCaption({ children, width, font = styles.font, bold }: ItemCaptionProps) {
  const scale = Math.min(LARGEST, useLetterScale())
  const { fontSize, maxWidth } = fitCaption(children, width, scale)
  const fit = { fontSize, maxWidth: bold ? BOLD_WIDTH * maxWidth : maxWidth }
  return (
    <VeltoText numberOfLines={2} maxFontSizeMultiplier={LARGEST} style={[font, styles.lines, fit]}>
      {children}
    </VeltoText>
  )
}

const styles = StyleSheet.create({
  font: getBaseFont('Font-10N-Black20'),
  lines: { lineHeight: CAPTION_LINE },
})
