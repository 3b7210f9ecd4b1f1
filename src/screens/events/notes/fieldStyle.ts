import type { TextStyle } from 'react-native'

import { withFallbackFaces } from '@/platform/fonts/fallback'
import { getFont } from '@/resources/fonts'

const { fontFamily, fontWeight, fontSize, color } = getFont('Font-14N-Black20')

/** A text field that fills its card and draws no frame of its own; the caret shows where the focus is. */
export const fieldStyle = {
  fontFamily: fontFamily && withFallbackFaces(fontFamily),
  fontWeight,
  fontSize,
  color,
  flex: 1,
  padding: 0,
  outlineStyle: 'solid',
  outlineWidth: 0,
} as const satisfies TextStyle
