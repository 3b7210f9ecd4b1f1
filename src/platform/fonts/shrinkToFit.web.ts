import type { LayoutChangeEvent, TextProps } from 'react-native'

/**
 * A browser does not fit text by itself. This measures a text when it is laid out, so use its content as its `key`, and
 * take its font size from a style sheet: an inline one is lost.
 */
export function shrinkToFit(minimumFontScale: number): TextProps {
  function onLayout({ nativeEvent }: LayoutChangeEvent) {
    const text = 'target' in nativeEvent && nativeEvent.target
    if (!(text instanceof HTMLElement)) return
    text.style.fontSize = ''
    if (text.scrollWidth <= text.clientWidth) return
    // Both widths are rounded. Without the spare pixel, the text could still be cut.
    const scale = Math.max(minimumFontScale, (text.clientWidth - 1) / text.scrollWidth)
    text.style.fontSize = `${parseFloat(getComputedStyle(text).fontSize) * scale}px`
  }
  return { numberOfLines: 1, onLayout }
}
