import { Children, cloneElement, Fragment, isValidElement, type ComponentProps, type ReactNode } from 'react'
import { StyleSheet, Text, type TextProps } from 'react-native'

import { withFallbackFaces } from '@/platform/fonts/fallback'
import { FontFamily } from '@/resources/fontFaces'
import type { FontStyle } from '@/resources/fonts'

import { splitLatinRuns } from './latinRuns'

/** The text view of the application: Chinese in the main face, letters and digits in its rounded companion. */
export function VeltoText({ style, children, ...props }: ComponentProps<typeof Text>) {
  const family = familyOf(style)
  return (
    <Text {...props} style={[style, family ? faceStyle(family) : undefined]}>
      {family ? parseChildren(children, family) : children}
    </Text>
  )
}

/** For a plain `Text` or an SVG text that holds only figures, of which a chart draws too many to parse each. */
export function getLatinFace(font: FontStyle): FontStyle {
  return font.fontFamily ? { ...font, ...faceStyle(getVeltoFont(font.fontFamily) ?? font.fontFamily) } : font
}

function parseChildren(children: ReactNode, family: string): ReactNode[] {
  const latinFace = faceStyle(getVeltoFont(family) ?? family)
  let runs = 0
  return Children.toArray(children).flatMap((child): ReactNode[] => {
    if (typeof child === 'string' || typeof child === 'number') {
      return splitLatinRuns(String(child)).map(({ text, isLatin }) =>
        isLatin ? (
          <Text key={`lt-${runs++}`} style={latinFace}>
            {text}
          </Text>
        ) : (
          text
        ),
      )
    }
    if (!isValidElement<TextProps>(child) || child.type === Fragment) return [child]
    const { style } = child.props
    return [cloneElement(child, { style: [style, faceStyle(familyOf(style) ?? family)] })]
  })
}

function getVeltoFont(family: string): FontFamily | undefined {
  if (family.includes('-Regular')) return FontFamily.LatinRegular
  return /-(Medium|SemiBold)/.test(family) ? FontFamily.LatinMedium : undefined
}

const familyOf = (style: TextProps['style']) => StyleSheet.flatten(style)?.fontFamily

const faceStyles = new Map<string, { fontFamily: string }>()

function faceStyle(family: string) {
  const style = faceStyles.get(family) ?? { fontFamily: withFallbackFaces(family) }
  faceStyles.set(family, style)
  return style
}
