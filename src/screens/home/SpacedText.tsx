import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native'

import { VeltoText } from '@/framework/ui/text/VeltoText'
import { BaseStyles } from '@/resources/BaseStyles'

interface SpacedTextProps {
  text: string
  font: StyleProp<TextStyle>
  style?: StyleProp<ViewStyle>
}

const WORD_AND_NUMBER = /^([a-z]+(?=\d)|\d+(?=[a-z]))(.+)$/i

/** For a text that joins a word and a number without a space, as Chinese does. Latin letters get a small gap. */
export function SpacedText({ text, font, style }: SpacedTextProps) {
  const parts = WORD_AND_NUMBER.exec(text)?.slice(1) ?? [text]
  return (
    <View style={[styles.line, style]}>
      {parts.map((part) => (
        <VeltoText key={part} maxFontSizeMultiplier={1.2} style={[font, styles.part]}>
          {part}
        </VeltoText>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  line: { ...BaseStyles.flexRow, flexWrap: 'wrap', columnGap: 2.5 },
  part: { flexShrink: 1 },
})
