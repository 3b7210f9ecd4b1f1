/*
 * Draws the movable time cursor of the chart and turns drags, wheel steps and keys into calls of
 * `moveTo`. During a drag the worklets own the position: they write the shared value `live`, which
 * moves the line without a render, and pass on coarser steps to React. Once the finger is gone,
 * the `x` from the layout takes over again through an effect. `drag` is null unless a finger holds
 * the handle, and both sides rely on that.
 */
import { useEffect, useEffectEvent, useRef } from 'react'
import { StyleSheet, View, type ViewInstance } from 'react-native'
import Animated, { useAnimatedStyle, useSharedValue } from 'react-native-reanimated'
import { scheduleOnRN, scheduleOnUI } from 'react-native-worklets'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { type Drag, DragArea } from '@/framework/ui/touch/DragArea'
import { HapticUtil } from '@/framework/ui/touch/HapticUtil'
import { ownLayer } from '@/platform/visibility'
import { wheelInput } from '@/platform/wheel-input'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { type EventChartLayout, getDotAhead, PLOT_MARGIN, valueX } from './chartLayout'
import type { ChartCursorState } from './useChartCursor'

interface ChartCursorProps {
  layout: EventChartLayout
  cursor: ChartCursorState
  /** Where it stands while no finger holds it. */
  x: number
  moving: boolean
  onMoving: (moving: boolean) => void
}

/** The line follows the finger exactly, but React hears only of moves of this length. */
const REPORT_DISTANCE = 3
/**
 * The handle is wider than the line it moves. Half its width is taken off at the left, so that its
 * middle stands on the cursor's x.
 */
const HANDLE = { width: 44, height: 45 }

/** A line through the plot, with a handle that tells the time. It does not snap to the values. */
export function ChartCursor({ layout, cursor, x, moving, onMoving }: ChartCursorProps) {
  const { time, isPlaced, picked, moveTo } = cursor
  const { t } = useTrans()
  const { plotWidth, plotHeight } = layout
  // The value is kept beside the time, because the time alone cannot tell two values of the same
  // minute apart.
  const spot = { time, value: picked?.value }
  // `x` is just the first position here; later changes arrive through the effect below.
  const live = useSharedValue(x)
  const drag = useSharedValue<{ origin: number; reported: number } | null>(null)

  useEffect(() => {
    // During a drag `x` lags behind the finger, and setting it would pull the line back.
    if (moving) return
    scheduleOnUI(() => {
      'worklet'
      // A second check is needed on the UI thread: a drag may have begun there before React has
      // heard of it through `begin`.
      if (!drag.get()) live.set(x)
    })
  }, [x, moving, live, drag])

  function begin() {
    onMoving(true)
    HapticUtil.feedback()
  }
  const report = (at: number) => moveTo({ time: valueX(layout, at) })
  function release(at: number, origin: number) {
    // A mere touch keeps the exact spot, which tells two values of one minute apart.
    moveTo(at === origin ? spot : { time: valueX(layout, at) })
    onMoving(false)
  }

  const onDragStart = () => {
    'worklet'
    // The origin is read from `live`, not from `x`, so the drag starts where the line is drawn.
    drag.set({ origin: live.get(), reported: live.get() })
    scheduleOnRN(begin)
  }
  const onDragMove = ({ offset }: Drag) => {
    'worklet'
    const held = drag.get()
    if (!held) return
    // The line stays within the plot: with a width of 300, an origin of 280 and an offset of 50
    // give 300, not 330.
    const at = Math.min(plotWidth, Math.max(0, held.origin + offset))
    live.set(at)
    // After a report at 100, a move to 102 shifts the line but is not reported; 103 is.
    if (Math.abs(at - held.reported) < REPORT_DISTANCE) return
    // The origin is kept, as the offset is added to it on each move.
    drag.set({ origin: held.origin, reported: at })
    scheduleOnRN(report, at)
  }
  const onDragEnd = () => {
    'worklet'
    // The origin must be read before `drag` is cleared, because `release` compares it with the
    // final position.
    const origin = drag.get()?.origin ?? 0
    drag.set(null)
    // The last position is sent however short the final move was, so React does not end up to 3
    // points behind.
    scheduleOnRN(release, live.get(), origin)
  }

  /** Keys and screen readers move it from value to value. */
  function step(count: number) {
    // With no value in that direction the cursor stays where it is.
    const dot = getDotAhead(layout, spot, count)
    if (dot) moveTo(dot)
  }
  const button = useRef<ViewInstance>(null)
  const onStep = useEffectEvent(step)
  // The wheel is attached once, on mount; the effect event lets it call the newest `step` with the
  // current layout and spot.
  useEffect(() => (button.current ? wheelInput.attach(button.current, (count) => onStep(count)) : undefined), [])

  // A placed cursor shows the exact time of its picked value; otherwise it shows its own time.
  const shownTime = (isPlaced && picked?.time) || time
  const clock = DateTimeUtil.getFormatTime(shownTime, true, true, false)
  const placed = useAnimatedStyle(() => ({ transform: [{ translateX: live.get() }] }))
  return (
    <Animated.View style={[styles.cursor, placed]}>
      <View style={[styles.line, { height: plotHeight + 12 }]} />
      <DragArea axis="x" claim="touch" style={styles.handle} {...{ onDragStart, onDragMove, onDragEnd }}>
        <View
          ref={button}
          aria-label={t('a11y.cursor')}
          aria-valuetext={`${DateTimeUtil.getFormatDate(shownTime)} ${clock}`}
          style={[styles.outline, moving && styles.held]}
          {...wheelInput.propsFor(step)}
        >
          <View style={styles.button}>
            <VeltoText selectable={false} maxFontSizeMultiplier={1.2} style={getFont('Font-10B-White')}>
              {clock}
            </VeltoText>
          </View>
        </View>
      </DragArea>
    </Animated.View>
  )
}

const GREEN = getColor('Green-40')

/**
 * The box is 44 wide and starts 22 to the left, so a translation of `live` puts the centred line
 * exactly at that x.
 */
const styles = StyleSheet.create({
  cursor: {
    ...HANDLE,
    ...ownLayer,
    position: 'absolute',
    top: -PLOT_MARGIN.top,
    left: -HANDLE.width / 2,
    alignItems: 'center',
  },
  line: {
    position: 'absolute',
    top: PLOT_MARGIN.top - 10,
    width: 2,
    borderRadius: 1,
    backgroundColor: GREEN,
    pointerEvents: 'none',
  },
  handle: { ...HANDLE, paddingTop: 3, cursor: 'pointer' },
  outline: { ...BaseStyles.flexRowCenter, height: 24, borderRadius: 12, borderWidth: 1, borderColor: 'transparent' },
  held: { borderColor: GREEN, backgroundColor: getColor('White') },
  button: { ...BaseStyles.flexRowCenter, width: 40, height: 20, borderRadius: 11, backgroundColor: GREEN },
})
