/**
 * Text styles by name: "Font-14B-Black20" is 14 points, medium (N is regular), in the colour Black-20.
 * Screens ask `getFont`; the shared controls of framework/ui ask `getBaseFont`.
 * The styles are shared, so never change one. For a variant, use a style list.
 */
import type { TextStyle } from 'react-native'

import { ColorPalette, findColor, getColor, type PaletteColorName } from './colors'
import { FontFaces } from './fontFaces'

type ColorWord<Name> = Name extends `${infer Hue}-${infer Shade}` ? `${Hue}${Shade}` : Name
export type FontName =
  | `Font-${number}${'N' | 'B' | 'SB'}-${ColorWord<Exclude<PaletteColorName, 'Purple-C40'>>}`
  | 'Font-14B-White-0.5Alpha'

export type FontStyle = Readonly<
  Pick<TextStyle, 'fontFamily' | 'fontWeight' | 'textAlign' | 'textAlignVertical'> & {
    fontSize?: number
    lineHeight?: number
    color?: string
  }
>

// oxfmt-ignore
const TUNED_LINE_HEIGHTS: Record<number, number> = {
  6: 8, 7: 9, 8: 11, 9: 12, 10: 14, 11: 16, 12: 17, 13: 18, 14: 20,
  15: 21, 16: 22, 18: 25, 20: 27, 22: 30, 26: 35, 30: 42, 38: 52, 42: 58,
}

/** For each colour, the sizes and weights with a tuned line height. All others have a line height of 4/3 their size. */
const TUNED_BASE_STYLES = {
  Gray20: '12B',
  Gray30: '10N 12N',
  Gray40: '8N 10N 10B 12N 12B 14N 14B',
  Gray45: '12B 14B 16B',
  Gray50: '9N 10N 10B 11N 12N 12B 13B 13N 14B 14N 15B 16B',
  Gray55: '10B 12N 12B 13B 13N 14B 14N',
  Gray60: '10N 12B 12N 14N 16B',
  Black10: '10B 12N 14N',
  Black20: '8N 10N 10B 11B 12N 12B 13B 14B 14N 15B 16B 18B 20B 38B',
  Black40: '10B 12N 12B 13B 14N 14B 16B 18B 20B 30B 42B',
  White: '6B 8N 8B 10N 10B 11B 12N 12B 14B 16B 18B 20B 22B 26B',
  Red40: '12B 12N 14B 20B',
  Red50: '12B 13B 14B 16B 20B',
  Pink40: '12B 20B',
  Blue50: '12B 14B 14N 20B',
  Blue60: '12B 14B 20B',
  Green40: '12B',
  Green50: '12B 14B 16B 20B',
}

const TUNED_APP_STYLES: FontName[] = [
  'Font-7B-White',
  'Font-9N-Gray40',
  'Font-10B-Green50',
  'Font-8N-Gray55',
  'Font-10B-Gray60',
  'Font-9N-Gray55',
  'Font-12N-Blue30',
  'Font-12N-Blue40',
  'Font-14N-Blue50',
  'Font-14N-Gray40',
  'Font-14B-Red50',
  'Font-16N-Blue50',
  'Font-16B-Red50',
  'Font-12N-Gray55',
  'Font-12B-Black20',
  'Font-12B-Gray55',
  'Font-11N-Gray55',
  'Font-11N-Black20',
  'Font-18B-Black20',
  'Font-38B-Black40',
  'Font-42B-Black40',
  'Font-14N-Gray50',
  'Font-15N-Gray55',
]

function generateFontStyle(name: string): FontStyle | undefined {
  const [, sizeAndWeight = '', colorWord = ''] = name.split('-')
  const [, hue, shade] = /([a-z]+)(\d*)/i.exec(colorWord) ?? []
  if (!hue) return undefined
  const fontSize = parseInt(sizeAndWeight.replace(/[BN]/g, ''), 10) || 12
  return {
    ...(sizeAndWeight.includes('B') ? FontFaces.fontMedium : FontFaces.fontRegular),
    fontSize,
    lineHeight: fontSize + Math.round(fontSize / 3),
    color: findColor(ColorPalette, shade ? `${hue}-${shade}` : hue),
    textAlign: 'center',
    textAlignVertical: 'center',
  }
}

function tuned(name: string, departures?: FontStyle): [string, FontStyle] {
  const style = generateFontStyle(name)
  return [name, { ...style, lineHeight: TUNED_LINE_HEIGHTS[style?.fontSize ?? 0], ...departures }]
}

const baseStyles = new Map([
  ...Object.entries(TUNED_BASE_STYLES).flatMap(([color, codes]) =>
    codes.split(' ').map((code) => tuned(`Font-${code}-${color}`)),
  ),
  tuned('Font-14B-White-0.5Alpha', { color: 'rgba(255,255,255,0.5)' }),
])

const appStyles = new Map([
  ...TUNED_APP_STYLES.map((name) => tuned(name)),
  tuned('Font-14N-Gray40', { color: getColor('Gray-50') }),
  tuned('Font-14N-Gray50', { color: getColor('Gray-50') }),
  tuned('Font-15N-Gray55', { lineHeight: 20 }),
])

/** The style as a shared control draws it. */
export function getBaseFont(name: FontName = 'Font-12B-Black40'): FontStyle {
  const style = baseStyles.get(name) ?? generateFontStyle(name) ?? {}
  baseStyles.set(name, style)
  return style
}

/** The style as a screen draws it. */
export function getFont(name: FontName = 'Font-12B-Black40'): FontStyle {
  return appStyles.get(name) ?? getBaseFont(name)
}
