import { useEffect, useRef } from 'react'
import { View, type ViewInstance } from 'react-native'

import type { TextPriority as Type } from './types'

/** The drag never hears of a press on the text. */
export const TextPriority: Type = ({ drag: _drag, enabled, ...props }) => {
  const view = useRef<ViewInstance>(null)
  useEffect(() => {
    if (!enabled || !(view.current instanceof HTMLElement)) return undefined
    const listening = new AbortController()
    view.current.addEventListener('pointerdown', (event) => event.stopPropagation(), { signal: listening.signal })
    return () => listening.abort()
  }, [enabled])
  return <View ref={view} {...props} />
}
