import type { TextProps } from 'react-native'

/** Props for a text of one line that gets smaller, down to `minimumFontScale`, before it is cut. */
export function shrinkToFit(minimumFontScale: number): TextProps {
  return { numberOfLines: 1, adjustsFontSizeToFit: true, minimumFontScale }
}
