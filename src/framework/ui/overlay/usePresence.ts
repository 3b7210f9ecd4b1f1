import { useEffect, useEffectEvent, useState } from 'react'
import { Easing, type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated'

interface PresenceOptions {
  /** Of the opening and of the closing movement, in milliseconds. */
  duration?: number
  onShown?: () => void
  onHidden?: () => void
}

/**
 * Keeps something drawn until its closing movement has ended. `progress` runs from 0 (away) to 1 (in place):
 * `present && <Overlay leaving={!visible}>…</Overlay>`.
 */
export function usePresence(
  visible: boolean,
  { duration = 200, onShown, onHidden }: PresenceOptions = {},
): { present: boolean; progress: SharedValue<number> } {
  const progress = useSharedValue(0)
  const [present, setPresent] = useState(visible)
  if (visible && !present) setPresent(true)

  const onArrived = useEffectEvent(() => {
    setPresent(visible)
    if (visible) onShown?.()
    else onHidden?.()
  })

  useEffect(() => {
    if (!present) return undefined
    progress.set(withTiming(visible ? 1 : 0, { duration, easing: Easing.out(Easing.cubic) }))
    // A timer, because the animation's own callback is lost when a gesture takes over `progress`.
    const timer = setTimeout(() => onArrived(), duration)
    return () => clearTimeout(timer)
  }, [visible, present, duration, progress])

  return { present, progress }
}
