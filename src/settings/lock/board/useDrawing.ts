import { useEffect, useRef } from 'react'
import type { ViewInstance } from 'react-native'
import { type GestureTouchEvent, usePanGesture } from 'react-native-gesture-handler'
import { useSharedValue } from 'react-native-reanimated'
import { scheduleOnRN, scheduleOnUI } from 'react-native-worklets'

import type { Point } from '@/framework/charts/curve'
import { HapticUtil } from '@/framework/ui/touch/HapticUtil'
import { dragGuard } from '@/platform/drag'

import { extendPattern } from './patternGeometry'

/** A finished drawing stays this long. */
const RESET_MS = 400

const tick = () => HapticUtil.clockTick()

/**
 * Follows the first finger on a grid whose cells are `cell` wide, on the UI thread. `onEnd` hears once of each drawing
 * that she ends by lifting it, and never of one that the system takes away.
 */
export function useDrawing(cell: number, onEnd: (pattern: string) => void) {
  const view = useRef<ViewInstance>(null)
  const pattern = useSharedValue('')
  const finger = useSharedValue<(Point & { id: number }) | null>(null)
  const resetTimer = useRef<ReturnType<typeof setTimeout>>(undefined)

  useEffect(() => () => clearTimeout(resetTimer.current), [])

  // A browser would take a quick stroke for a fling, and spend her next tap on stopping it.
  useEffect(() => {
    if (!view.current) return undefined
    return dragGuard.watch(
      view.current,
      () => finger.get() !== null,
      () => {},
    )
  }, [finger])

  const clear = () => {
    'worklet'
    if (!finger.get()) pattern.set('')
  }

  const finish = (drawn: string) => {
    clearTimeout(resetTimer.current)
    resetTimer.current = setTimeout(() => scheduleOnUI(clear), RESET_MS)
    if (drawn) onEnd(drawn)
  }

  const moveTo = (touch: Point & { id: number }) => {
    'worklet'
    const to = { id: touch.id, x: touch.x / cell, y: touch.y / cell }
    const extended = extendPattern(pattern.get(), finger.get() ?? to, to)
    if (extended !== pattern.get()) scheduleOnRN(tick)
    pattern.set(extended)
    finger.set(to)
  }

  const follow = ({ changedTouches }: GestureTouchEvent) => {
    'worklet'
    const touch = changedTouches.find(({ id }) => id === finger.get()?.id)
    if (touch) moveTo(touch)
    return touch !== undefined
  }

  const abandon = () => {
    'worklet'
    if (!finger.get()) return
    finger.set(null)
    pattern.set('')
  }

  const gesture = usePanGesture({
    minDistance: 0,
    onTouchesDown: ({ changedTouches: [touch] }) => {
      'worklet'
      if (finger.get() || !touch) return
      pattern.set('')
      moveTo(touch)
    },
    onTouchesMove: (event) => {
      'worklet'
      follow(event)
    },
    onTouchesUp: (event) => {
      'worklet'
      if (!follow(event)) return
      finger.set(null)
      scheduleOnRN(finish, pattern.get())
    },
    onTouchesCancel: abandon,
    onFinalize: abandon,
  })

  return { view, gesture, pattern, finger }
}
