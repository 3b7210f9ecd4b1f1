import { useEffect, useRef, useState } from 'react'
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollViewInstance } from 'react-native'

import { type DiscoveryGroup, findFirstVisible } from './groups'

/** A tapped label stays selected for at most this long while the list scrolls past other groups. */
const HOLD_MS = 1000
/** A browser does not say when a scroll has ended. This long without a move counts as the end. */
const REST_MS = 200

type Timer = ReturnType<typeof setTimeout> | undefined

/** Ties the labels to the list: a tap scrolls to its group, and the selection follows her own scrolling. */
export function useGroupScroll(groups: readonly DiscoveryGroup[]) {
  const list = useRef<ScrollViewInstance>(null)
  const [scrolled, setScrolled] = useState(0)
  const [tapped, setTapped] = useState<number>()
  const hold = useRef<Timer>(undefined)
  const rest = useRef<Timer>(undefined)

  useEffect(() => () => [hold, rest].forEach((timer) => clearTimeout(timer.current)), [])

  const release = () => setTapped(undefined)

  function onSelectLabel(index: number) {
    setTapped(index)
    list.current?.scrollTo({ y: groups[index]?.offset, animated: true })
    clearTimeout(rest.current)
    clearTimeout(hold.current)
    hold.current = setTimeout(release, HOLD_MS)
  }

  function onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
    setScrolled(findFirstVisible(groups, nativeEvent.contentOffset.y))
    clearTimeout(rest.current)
    rest.current = setTimeout(release, REST_MS)
  }

  return { list, tabIdx: Math.min(tapped ?? scrolled, groups.length - 1), onSelectLabel, onScroll }
}
