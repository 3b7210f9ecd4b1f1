import { createContext, useEffect, useRef } from 'react'
import { View, type ViewInstance, type ViewProps } from 'react-native'
import { GestureDetector, usePanGesture, type PanGesture, type PanGestureConfig } from 'react-native-gesture-handler'
import { useSharedValue } from 'react-native-reanimated'

import { dragGuard } from '@/platform/drag'

/** Along the axis of the drag; positive is to the right or down. */
export interface Drag {
  /** Since the start, in points. */
  offset: number
  /** In points a second. */
  velocity: number
}

interface DragAreaProps extends ViewProps {
  axis: 'x' | 'y'
  /**
   * When the drag takes a touch away from scroll views, pagers and pressables:
   * - "touch": at once, for a handle. A tap is a drag that ends near the offset 0.
   * - "move": once it has moved along the axis rather than across it.
   * - a number: once it has rested for that many milliseconds.
   */
  claim: 'touch' | 'move' | number
  /** How far along the axis a "move" has to go. */
  slop?: number
  enabled?: boolean
  onDragStart?: () => void
  onDragMove?: (drag: Drag) => void
  /** Runs after every start, even if the system takes the touch away. */
  onDragEnd?: (drag: Drag) => void
}

const SLOP = 10

/** The drag of the nearest area around, for a `TextPriority` in it. */
export const DragContext = createContext<PanGesture | undefined>(undefined)

/**
 * A view that is dragged by finger or mouse. The three callbacks run on the UI thread: begin each with 'worklet', move
 * things through shared values, and reach React with `scheduleOnRN`.
 */
export function DragArea({
  axis,
  claim,
  slop = SLOP,
  enabled = true,
  onDragStart,
  onDragMove,
  onDragEnd,
  ...props
}: DragAreaProps) {
  const view = useRef<ViewInstance>(null)
  const current = useSharedValue<Drag | null>(null)
  const hadRested = useSharedValue(false)

  useEffect(() => {
    if (!enabled || !view.current) return undefined
    return dragGuard.watch(
      view.current,
      () => current.get() !== null,
      (rested) => hadRested.set(rested),
    )
  }, [enabled, current, hadRested])

  const start = () => {
    'worklet'
    if (current.get()) return
    current.set({ offset: 0, velocity: 0 })
    onDragStart?.()
  }

  const config: PanGestureConfig & { touchAction: string } = {
    enabled,
    // Here as well as on the detector: each new config resets it, and a browser would no longer scroll from this view.
    touchAction: touchAction(axis, claim),
    onBegin: () => {
      'worklet'
      if (claim === 'touch') start()
    },
    onActivate: start,
    onUpdate: (event) => {
      'worklet'
      const drag =
        axis === 'x'
          ? { offset: event.translationX, velocity: event.velocityX }
          : { offset: event.translationY, velocity: event.velocityY }
      current.set(drag)
      onDragMove?.(drag)
    },
    onDeactivate: (event) => {
      'worklet'
      const velocity = axis === 'x' ? event.velocityX : event.velocityY
      current.set({ offset: current.get()?.offset ?? 0, velocity: event.canceled || hadRested.get() ? 0 : velocity })
    },
    onFinalize: () => {
      'worklet'
      const drag = current.get()
      current.set(null)
      if (drag) onDragEnd?.(drag)
    },
  }
  const gesture = usePanGesture(withActivation(config, axis, claim, slop))

  return (
    <DragContext value={gesture}>
      <GestureDetector gesture={gesture} touchAction={touchAction(axis, claim)}>
        <View ref={view} collapsable={false} {...props} />
      </GestureDetector>
    </DragContext>
  )
}

// A function of its own, because the worklet compiler refuses a spread in the argument of a gesture hook.
function withActivation(
  config: PanGestureConfig,
  axis: DragAreaProps['axis'],
  claim: DragAreaProps['claim'],
  slop: number,
) {
  if (claim === 'touch') return { ...config, minDistance: 0 }
  if (claim !== 'move') return { ...config, activateAfterLongPress: claim }
  const along: [number, number] = [-slop, slop]
  const across: [number, number] = [-2 * SLOP, 2 * SLOP]
  return axis === 'x'
    ? { ...config, activeOffsetX: along, failOffsetY: across }
    : { ...config, activeOffsetY: along, failOffsetX: across }
}

function touchAction(axis: DragAreaProps['axis'], claim: DragAreaProps['claim']) {
  if (claim === 'touch') return 'none'
  if (claim !== 'move') return 'manipulation'
  return axis === 'x' ? 'pan-y' : 'pan-x'
}
