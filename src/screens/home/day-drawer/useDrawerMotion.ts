import { useEffect, useRef, useState } from 'react'
import { clamp, useSharedValue, withDelay, withSpring, withTiming } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'

import type { Drag } from '@/framework/ui/touch/DragArea'

import { isExpandedAt, isTap, readRelease } from './drawerGestures'

const DIMMED = 0.31
const FADE_MS = 200
const EXPAND_DELAY_MS = 100
const COLLAPSE_DELAY_MS = 50
const SPRING = { mass: 1, stiffness: 230, damping: 37, overshootClamping: true, energyThreshold: 1e-5 }

export type DrawerMotion = ReturnType<typeof useDrawerMotion>

/** Moves the drawer between its rest and `travel` above it. React hears only when a movement begins and ends. */
export function useDrawerMotion(travel: number) {
  const lift = useSharedValue(0)
  const dimming = useSharedValue(0)
  const liftAtGrab = useSharedValue(0)
  const isHeld = useSharedValue(false)
  const isExpanded = useSharedValue(false)
  const [expanded, setExpanded] = useState(false)
  // The lift that the content is laid out for: the whole travel while it moves, so that no frame needs a layout.
  const [reach, setReach] = useState(0)
  const toggling = useRef<ReturnType<typeof setTimeout>>(undefined)

  useEffect(() => () => clearTimeout(toggling.current), [])

  const markExpanded = (expand: boolean) => {
    'worklet'
    if (expand === isExpanded.get()) return
    isExpanded.set(expand)
    const fade = withTiming(expand ? DIMMED : 0, { duration: FADE_MS })
    dimming.set(withDelay(expand ? EXPAND_DELAY_MS : COLLAPSE_DELAY_MS, fade))
    scheduleOnRN(setExpanded, expand)
  }

  const settle = (expand: boolean) => {
    'worklet'
    markExpanded(expand)
    if (expand) scheduleOnRN(setReach, travel)
    lift.set(
      withSpring(expand ? travel : 0, SPRING, (arrived) => {
        'worklet'
        if (arrived && !expand) scheduleOnRN(setReach, 0)
      }),
    )
  }

  /** A toggle in progress swallows further ones, so a double tap does not undo itself. */
  const toggleExpand = (expand: boolean) => {
    if (toggling.current !== undefined) return
    const duration = (expand ? EXPAND_DELAY_MS : COLLAPSE_DELAY_MS) + FADE_MS
    toggling.current = setTimeout(() => (toggling.current = undefined), duration)
    settle(expand)
  }

  const onDragMove = (drag: Drag) => {
    'worklet'
    if (!isHeld.get()) {
      // The tremble of a tap must not stop the spring of a toggle in progress.
      if (isTap(drag)) return
      isHeld.set(true)
      liftAtGrab.set(lift.get())
      scheduleOnRN(setReach, travel)
    }
    const held = clamp(liftAtGrab.get() - drag.offset, 0, travel)
    lift.set(held)
    markExpanded(isExpandedAt(held, drag, isExpanded.get()))
  }

  const onDragEnd = (drag: Drag) => {
    'worklet'
    isHeld.set(false)
    const release = readRelease(drag, isExpanded.get())
    if (release === 'tap') scheduleOnRN(toggleExpand, !isExpanded.get())
    else if (release === 'stay') scheduleOnRN(setReach, lift.get())
    else settle(release === 'expand')
  }

  return { lift, dimming, expanded, reach, toggleExpand, dragProps: { onDragMove, onDragEnd } }
}
