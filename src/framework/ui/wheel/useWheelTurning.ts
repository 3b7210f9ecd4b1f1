import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { usePanGesture } from 'react-native-gesture-handler'
import { cancelAnimation, Easing, useSharedValue, withTiming } from 'react-native-reanimated'
import { scheduleOnRN, scheduleOnUI } from 'react-native-worklets'

import { glideDuration, limitRow, nearestRepeat, resist, restingRow, wrap } from './wheelMotion'
import { rowsAt, type WheelShape } from './wheelShape'

interface Turning {
  count: number
  /** Where the owner wants the wheel. */
  index: number
  value: unknown
  loop: boolean
  stepwise: boolean
  shape: WheelShape
  middle: number
  onChoose: (index: number) => void
}

const GLIDE = Easing.out(Easing.cubic)
/** A finger that has not moved for this long is at rest. A browser still reports the speed of its last move. */
const RESTING_MS = 120
/** A finger that has gone further to the side has not tapped. */
const TAP_SLOP = 10

/**
 * Moves a wheel. A choice is reported as soon as its row is certain, when the finger lets go, so that a button pressed
 * during the glide already gets the row the wheel is heading for.
 *
 * All moves are decided on the UI thread. On the script thread, `get` can still return the old value right after `set`.
 */
export function useWheelTurning({ count, index, value, loop, stepwise, shape, middle, onChoose }: Turning) {
  const range = { count, loop }
  const position = useSharedValue(index)
  const destination = useSharedValue(index)
  // `x` and `y` are where the finger went down. When the finger lifts, an iPhone may no longer report it.
  const grip = useSharedValue<{ position: number; wasMoving: boolean; x: number; y: number } | null>(null)
  const isTap = useSharedValue(false)
  const movedAt = useSharedValue(0)
  const [rests, setRests] = useState(0)
  const previous = useRef({ index, value })

  const noteRest = () => setRests((before) => before + 1)
  const choose = (row: number) => onChoose(wrap(row, count))

  const glideTo = (row: number, speed: number) => {
    'worklet'
    destination.set(row)
    const glide = { duration: glideDuration(row - position.get(), speed), easing: GLIDE }
    position.set(
      withTiming(row, glide, (arrived) => {
        'worklet'
        if (arrived) scheduleOnRN(noteRest)
      }),
    )
  }

  const letGo = (row: number, speed: number) => {
    'worklet'
    grip.set(null)
    glideTo(row, speed)
    scheduleOnRN(choose, row)
  }

  const gesture = usePanGesture({
    enabled: count > 0,
    activeOffsetY: [-4, 4],
    onBegin: ({ x, y }) => {
      'worklet'
      cancelAnimation(position)
      const wasMoving = Math.abs(position.get() - destination.get()) > 0.5
      grip.set({ position: position.get(), wasMoving, x, y })
      isTap.set(false)
    },
    onTouchesUp: ({ changedTouches: [touch] }) => {
      'worklet'
      const held = grip.get()
      isTap.set(!!held && !!touch && Math.abs(touch.x - held.x) < TAP_SLOP)
    },
    onUpdate: ({ translationY }) => {
      'worklet'
      movedAt.set(performance.now())
      const held = grip.get()
      if (held) position.set(resist(held.position - translationY / shape.rowHeight, range))
    },
    onDeactivate: ({ velocityY }) => {
      'worklet'
      const speed = performance.now() - movedAt.get() > RESTING_MS ? 0 : -velocityY / shape.rowHeight
      letGo(restingRow(position.get(), speed, range, stepwise), speed)
    },
    onFinalize: () => {
      'worklet'
      const held = grip.get()
      if (!held) return
      // A touch stops a spinning wheel. A tap on one at rest chooses the row under the finger.
      const row = held.position + (isTap.get() && !held.wasMoving ? rowsAt(held.y - middle, shape) : 0)
      letGo(limitRow(Math.round(row), range), 0)
    },
  })

  const follow = useEffectEvent((listShifted: boolean) =>
    scheduleOnUI(() => {
      'worklet'
      const row = loop ? nearestRepeat(index, count, destination.get()) : index
      if (grip.get() || row === destination.get()) return
      glideTo(row, 0)
      if (listShifted) position.set(row)
    }),
  )
  // Also runs each time the wheel comes to rest. If the owner has refused her choice, the wheel then turns back.
  useEffect(() => {
    const listShifted = previous.current.value === value && previous.current.index !== index
    previous.current = { index, value }
    if (count > 0) follow(listShifted)
  }, [index, value, count, loop, rests])

  const turn = (rows: number) => {
    if (count === 0) return
    scheduleOnUI(() => {
      'worklet'
      const from = destination.get()
      const toEnd = (rows > 0 ? count - 1 : 0) - wrap(from, count)
      const row = limitRow(from + (Number.isFinite(rows) ? rows : toEnd), range)
      glideTo(row, 0)
      scheduleOnRN(choose, row)
    })
  }

  return { position, gesture, turn }
}
