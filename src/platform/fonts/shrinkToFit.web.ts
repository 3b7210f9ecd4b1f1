import type { LayoutChangeEvent, TextProps } from 'react-native'

/** The browser fits no text by itself. It is measured when laid out, so give the text its content as its key. */
export function shrinkToFit(minimumFontScale: number): TextProps {
  function onLayout({ nativeEvent }: LayoutChangeEvent) {
    const text = 'target' in nativeEvent && nativeEvent.target
    if (!(text instanceof HTMLElement)) return
    text.style.fontSize = ''
    if (text.scrollWidth <= text.clientWidth) return
    // Both widths are rounded, and a hair too much would still be cut.
    const scale = Math.max(minimumFontScale, (text.clientWidth - 1) / text.scrollWidth)
    text.style.fontSize = `${parseFloat(getComputedStyle(text).fontSize) * scale}px`
  }
  return { numberOfLines: 1, onLayout }
}
