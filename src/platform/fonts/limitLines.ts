import { Platform, StyleSheet, type StyleProp, type TextStyle } from 'react-native'

/**
 * For a text whose letters are enlarged by no more than `limit`. Android enlarges the line height by the whole `scale`,
 * so this asks for a lower one.
 */
export function limitLines(style: StyleProp<TextStyle>, limit: number, scale: number): TextStyle | undefined {
  if (Platform.OS !== 'android' || scale <= limit) return undefined
  const { lineHeight } = StyleSheet.flatten(style) ?? {}
  return lineHeight ? { lineHeight: (lineHeight * limit) / scale } : undefined
}
