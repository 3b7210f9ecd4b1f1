import type { TextStyle } from 'react-native'

import { toInputFaces } from '@/platform/fonts/fallback'
import type { FontStyle } from '@/resources/fonts'

import { latinFamily } from './VeltoText'

/** For a text input in that font. It draws no frame of its own: the caret shows where the focus is. */
export function getFieldStyle({ fontFamily, fontWeight, fontSize, color }: FontStyle) {
  return {
    fontFamily: fontFamily && toInputFaces(latinFamily(fontFamily), fontFamily),
    fontWeight,
    fontSize,
    color,
    padding: 0,
    outlineStyle: 'solid',
    outlineWidth: 0,
  } as const satisfies TextStyle
}
