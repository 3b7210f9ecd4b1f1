import { Children, cloneElement, Fragment, isValidElement, type ComponentProps, type ReactNode } from 'react'
import { StyleSheet, Text, type TextProps } from 'react-native'

import { withFallbackFaces } from '@/platform/fonts/fallback'
import { limitLines } from '@/platform/fonts/limitLines'
import { keepDatesWhole } from '@/platform/fonts/wholeDates'
import { FontFamily } from '@/resources/fontFaces'
import type { FontStyle } from '@/resources/fonts'

import { splitLatinRuns } from './latinRuns'
import { useLetterScale } from './LetterScale'

/** Layouts stand letters of twice the usual size, and an iPhone offers more. */
export const LARGEST = 2

/** The text view of the application: Chinese in the main face, letters and digits in its rounded companion. */
export function VeltoText({ style, children, ...props }: ComponentProps<typeof Text>) {
  const maxFontSizeMultiplier = props.maxFontSizeMultiplier ?? LARGEST
  const scale = useLetterScale()
  const lines = props.allowFontScaling === false ? undefined : limitLines(style, maxFontSizeMultiplier, scale)
  const family = familyOf(style)
  // Most texts are a number or a few English words, and need no second view inside the first.
  const isMixed = family && !isOneLatinRun(children)
  const face = family ? faceStyle(isMixed ? family : latinFamily(family)) : undefined
  return (
    <Text {...props} maxFontSizeMultiplier={maxFontSizeMultiplier} style={[style, face, lines]}>
      {isMixed ? parseChildren(children, family, maxFontSizeMultiplier) : keepDatesWhole(children)}
    </Text>
  )
}

/** For a plain `Text` or an SVG text with digits only. A chart draws too many of them to parse each one. */
export function getLatinFace(font: FontStyle): FontStyle {
  return font.fontFamily ? { ...font, ...faceStyle(latinFamily(font.fontFamily)) } : font
}

function isOneLatinRun(children: ReactNode): boolean {
  if (typeof children !== 'string' && typeof children !== 'number') return false
  return splitLatinRuns(String(children)).every(({ isLatin }) => isLatin)
}

function parseChildren(children: ReactNode, family: string, maxFontSizeMultiplier: number): ReactNode[] {
  const latinFace = faceStyle(latinFamily(family))
  let runs = 0
  return Children.toArray(children).flatMap((child): ReactNode[] => {
    if (typeof child === 'string' || typeof child === 'number') {
      return splitLatinRuns(String(child)).map(({ text, isLatin }) =>
        isLatin ? (
          <Text key={`lt-${runs++}`} style={latinFace}>
            {keepDatesWhole(text)}
          </Text>
        ) : (
          text
        ),
      )
    }
    if (!isValidElement<TextProps>(child) || child.type === Fragment) return [child]
    const { style } = child.props
    return [cloneElement(child, { maxFontSizeMultiplier, style: [style, faceStyle(familyOf(style) ?? family)] })]
  })
}

export function latinFamily(family: string): string {
  if (family.includes('-Regular')) return FontFamily.LatinRegular
  return /-(Medium|SemiBold)/.test(family) ? FontFamily.LatinMedium : family
}

const familyOf = (style: TextProps['style']) => StyleSheet.flatten(style)?.fontFamily

const faceStyles = new Map<string, { fontFamily: string }>()

function faceStyle(family: string) {
  const style = faceStyles.get(family) ?? { fontFamily: withFallbackFaces(family) }
  faceStyles.set(family, style)
  return style
}
