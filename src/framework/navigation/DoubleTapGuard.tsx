import { createContext, type ReactNode, use, useEffect, useRef, useState } from 'react'
import { type GestureResponderEvent, StyleSheet, View } from 'react-native'

import { followRoute } from './navigationRef'

/** From the first touch of a double tap to the end of the second. Nobody reads a new screen and aims at it sooner. */
const DOUBLE_TAP_MS = 500
/** How far a thumb strays between the two. */
const REACH = 32

interface Touch {
  x: number
  y: number
  time: number
}

const CoverContext = createContext(() => {})

/** For a screen that shows another page without the navigator: covers the spot of the tap that led there. */
export const useDoubleTapCover = (): (() => void) => use(CoverContext)

/**
 * When a tap has brought up another screen, a second tap on the same spot would press whatever that screen has there.
 * So that spot is covered for a moment. The rest of the screen takes touches from its first frame.
 */
export function DoubleTapGuard({ children }: { children: ReactNode }) {
  const lastTouch = useRef<Touch>(undefined)
  const [covered, setCovered] = useState<Touch>()

  const [coverLastTouch] = useState(() => () => {
    const touch = lastTouch.current
    if (touch && getTimeLeft(touch) > 0) setCovered(touch)
  })

  useEffect(() => followRoute(coverLastTouch), [coverLastTouch])

  useEffect(() => {
    if (!covered) return undefined
    const timer = setTimeout(() => setCovered(undefined), getTimeLeft(covered))
    return () => clearTimeout(timer)
  }, [covered])

  function noteTouch({ nativeEvent: { pageX, pageY } }: GestureResponderEvent) {
    lastTouch.current = { x: pageX, y: pageY, time: Date.now() }
    return false
  }

  return (
    <View style={styles.screens} onStartShouldSetResponderCapture={noteTouch}>
      <CoverContext value={coverLastTouch}>{children}</CoverContext>
      {covered && (
        <View collapsable={false} style={[styles.cover, { left: covered.x - REACH, top: covered.y - REACH }]} />
      )}
    </View>
  )
}

// With `Math.abs`, the cover goes away even if the clock is set back.
const getTimeLeft = ({ time }: Touch) => DOUBLE_TAP_MS - Math.abs(Date.now() - time)

const styles = StyleSheet.create({
  screens: { flex: 1 },
  cover: { position: 'absolute', width: 2 * REACH, height: 2 * REACH },
})
