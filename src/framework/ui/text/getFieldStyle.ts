import type { TextStyle } from 'react-native'

import { withFallbackFaces } from '@/platform/fonts/fallback'
import type { FontStyle } from '@/resources/fonts'

/** For a text input in that font. It draws no frame of its own: the caret shows where the focus is. */
export function getFieldStyle({ fontFamily, fontWeight, fontSize, color }: FontStyle) {
  return {
    fontFamily: fontFamily && withFallbackFaces(fontFamily),
    fontWeight,
    fontSize,
    color,
    padding: 0,
    outlineStyle: 'solid',
    outlineWidth: 0,
  } as const satisfies TextStyle
}
