import type { TextStyle } from 'react-native'

import { getUseSystemFont } from '@/platform/fonts/systemFont'

export const FontFamily = {
  Regular: 'AlibabaPuHuiTi-Regular',
  Medium: 'AlibabaPuHuiTi-Medium',
  LatinRegular: 'RAD2-Regular',
  LatinMedium: 'RAD2-Medium',
} as const
export type FontFamily = (typeof FontFamily)[keyof typeof FontFamily]

type Faces = Record<'fontRegular' | 'fontMedium' | 'fontSemiBold', Pick<TextStyle, 'fontFamily' | 'fontWeight'>>

/** Chosen once, at the start, because every text style is built from these. */
export const FontFaces: Faces = getUseSystemFont()
  ? { fontRegular: { fontWeight: 'normal' }, fontMedium: { fontWeight: '700' }, fontSemiBold: { fontWeight: '800' } }
  : {
      fontRegular: { fontFamily: FontFamily.Regular },
      fontMedium: { fontFamily: FontFamily.Medium },
      fontSemiBold: { fontFamily: FontFamily.Medium },
    }
