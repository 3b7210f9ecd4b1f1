import { useRef, useState } from 'react'
import type { LayoutChangeEvent } from 'react-native'

/** Less than this beyond an edge is only padding. */
const SLACK = 8

/** Whether a scroll view holds more than it shows, on either side. Hand it the `listeners`. */
export function useScrollEnds(axis: 'x' | 'y', opening = 0) {
  const measures = useRef({ offset: opening, window: 0, content: 0 })
  const [hasBefore, setBefore] = useState(opening > SLACK)
  const [hasAfter, setAfter] = useState(false)

  function note(change: Partial<typeof measures.current>) {
    const { offset, window, content } = Object.assign(measures.current, change)
    setBefore(offset > SLACK)
    setAfter(window > 0 && content - window - offset > SLACK)
  }

  const listeners = {
    scrollEventThrottle: 16,
    onScroll: ({ nativeEvent }: { nativeEvent: { contentOffset: { x: number; y: number } } }) =>
      note({ offset: nativeEvent.contentOffset[axis] }),
    onLayout: ({ nativeEvent: { layout } }: LayoutChangeEvent) =>
      note({ window: axis === 'x' ? layout.width : layout.height }),
    onContentSizeChange: (width: number, height: number) => note({ content: axis === 'x' ? width : height }),
  }
  return { hasBefore, hasAfter, listeners }
}
