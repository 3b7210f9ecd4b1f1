import { type StyleProp, StyleSheet, type TextStyle, View, type ViewProps } from 'react-native'

import { VeltoText } from './VeltoText'

/** This many characters at the end of a long text are always shown. */
const TAIL = 5

interface MiddleCutTextProps extends Pick<ViewProps, 'role' | 'aria-label' | 'style'> {
  text: string
  textStyle: StyleProp<TextStyle>
}

/** One line, shortened in the middle. A browser can only cut at the end, so the tail is a text of its own. */
export function MiddleCutText({ text, textStyle, style, ...props }: MiddleCutTextProps) {
  const characters = Array.from(text)
  const cut = characters.length > 2 * TAIL ? -TAIL : characters.length
  // An ordinary space where the two parts meet would not be drawn.
  const head = characters.slice(0, cut).join('').replace(/ $/, '\u00a0')
  const tail = characters.slice(cut).join('').replace(/^ /, '\u00a0')
  return (
    <View accessible {...props} style={[styles.line, style]}>
      <VeltoText numberOfLines={1} style={[textStyle, styles.head]}>
        {head}
      </VeltoText>
      {tail ? <VeltoText style={[textStyle, styles.tail]}>{tail}</VeltoText> : null}
    </View>
  )
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', maxWidth: '100%' },
  head: { flexShrink: 1 },
  tail: { flexShrink: 0 },
})
