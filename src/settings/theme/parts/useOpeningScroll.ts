import { useEffect, useEffectEvent, useRef } from 'react'
import type { ScrollViewInstance } from 'react-native'

import { afterBuilding } from '@/framework/ui/gradual/buildTurns'

/** Lets the list appear before it moves, so that she sees where it went. */
const DELAY_MS = 200

/** Scrolls a list to what she chose last time, once. `findOffset` is asked again when `measure` changes, until it answers. */
export function useOpeningScroll(findOffset: () => number | undefined, measure: number | undefined) {
  const list = useRef<ScrollViewInstance>(null)
  const hasScrolled = useRef(false)

  const scroll = useEffectEvent(() => {
    const y = hasScrolled.current ? undefined : findOffset()
    if (y === undefined) return
    hasScrolled.current = true
    list.current?.scrollTo({ y, animated: true })
  })
  useEffect(() => (measure === undefined ? undefined : afterBuilding(() => scroll(), DELAY_MS)), [measure])

  return list
}
