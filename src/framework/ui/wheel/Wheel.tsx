import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewInstance, type ViewStyle } from 'react-native'
import { GestureDetector } from 'react-native-gesture-handler'
import Animated, { type SharedValue, useAnimatedReaction, useAnimatedStyle } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'

import { wheelInput } from '@/platform/wheel-input'
import { getBaseFont } from '@/resources/fonts'

import { Gradually } from '../gradual/Gradually'
import { VeltoText } from '../text/VeltoText'
import { type PickerOption, range } from './PickerOption'
import { useWheelTurning } from './useWheelTurning'
import { nearestRepeat, wrap } from './wheelMotion'
import { rowLook, visibleRows, WHEEL_HEIGHT, WHEEL_ROW_HEIGHT, type WheelShape } from './wheelShape'

/** Extra rows on each side that already have their label, in case the script thread falls behind a spinning wheel. */
const SPARE_ROWS = 2

export interface WheelProps<Value> extends Partial<WheelShape> {
  /** The name for screen readers and tests. */
  label: string
  options: readonly PickerOption<Value>[]
  /** With a value that no option has, the wheel stands at its first row. */
  value: Value | undefined
  /** Runs only when she turns to another value. Unless the owner passes that back as `value`, the wheel turns back. */
  onChange: (value: Value) => void
  loop?: boolean
  /** A fling stops at the next row. */
  stepwise?: boolean
  /** How far below the top the middle of the chosen row lies; half the height unless given. */
  middle?: number
  /** Gives the wheel its width. */
  style?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
  selectedTextStyle?: StyleProp<TextStyle>
}

/** The wheel behind every choice of a date, time, number or list entry. A long list costs no more than a short one. */
export function Wheel<Value>({
  label,
  options,
  value,
  onChange,
  loop = false,
  stepwise = false,
  height = WHEEL_HEIGHT,
  rowHeight = WHEEL_ROW_HEIGHT,
  flat,
  middle: ownMiddle,
  style,
  textStyle,
  selectedTextStyle,
}: WheelProps<Value>) {
  const shape = { height, rowHeight, flat }
  const middle = ownMiddle ?? height / 2
  const count = options.length
  const index = Math.max(
    0,
    options.findIndex((option) => option.value === value),
  )

  // On a busy phone, she can turn the wheel back before her first turn is drawn.
  const latest = useRef(value)
  useEffect(() => {
    latest.current = value
  })
  const onChoose = (chosen: number) => {
    const option = options[chosen]
    if (!option || option.value === latest.current) return
    latest.current = option.value
    onChange(option.value)
  }
  const { position, gesture, turn } = useWheelTurning({ count, index, value, loop, stepwise, shape, middle, onChoose })

  const view = useRef<ViewInstance>(null)
  const onInput = useEffectEvent(turn)
  useEffect(() => (view.current ? wheelInput.attach(view.current, (rows) => onInput(rows)) : undefined), [])

  return (
    <View
      ref={view}
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={Math.max(0, count - 1)}
      aria-valuenow={index}
      aria-valuetext={options[index]?.label}
      style={[styles.wheel, { height }, style]}
      {...wheelInput.propsFor(turn)}
    >
      <GestureDetector gesture={gesture}>
        <View style={styles.surface} collapsable={false} aria-hidden>
          <View style={[styles.rows, { top: middle - rowHeight / 2, height: rowHeight }]}>
            <Rows {...{ options, loop, index, position, shape, textStyle, selectedTextStyle }} />
          </View>
        </View>
      </GestureDetector>
    </View>
  )
}

interface RowsProps extends Pick<WheelProps<unknown>, 'options' | 'textStyle' | 'selectedTextStyle'> {
  loop: boolean
  index: number
  position: SharedValue<number>
  shape: WheelShape
}

/** A fixed ring of slots: one that leaves on one side comes back on the other, with the label of the next row. */
function Rows({ options, loop, index, position, shape, textStyle, selectedTextStyle }: RowsProps) {
  const [middleRow, setMiddleRow] = useState(index)
  useAnimatedReaction(
    () => Math.round(position.get()),
    (row, before) => {
      if (row !== before) scheduleOnRN(setMiddleRow, row)
    },
  )

  const reach = visibleRows(shape)
  const slots = 2 * (reach + SPARE_ROWS) + 1
  // From the middle outwards, so that the rows in sight are built first.
  const [firstRow] = useState(index)
  const distance = (slot: number) => Math.abs(nearestRepeat(slot, slots, firstRow) - firstRow)
  const order = range(0, slots - 1).sort((a, b) => distance(a) - distance(b))
  return (
    <Gradually first={2 * reach - 1} step={slots}>
      {order.map((slot) => {
        const row = nearestRepeat(slot, slots, middleRow)
        const selected = row === middleRow
        return (
          <Slot
            key={slot}
            {...{ slot, slots, position, shape, selected }}
            text={options[loop ? wrap(row, options.length) : row]?.label}
            textStyle={selected ? selectedTextStyle : textStyle}
          />
        )
      })}
    </Gradually>
  )
}

interface SlotProps extends Pick<RowsProps, 'position' | 'shape' | 'textStyle'> {
  slot: number
  slots: number
  text: string | undefined
  selected: boolean
}

function Slot({ slot, slots, position, shape, text, selected, textStyle }: SlotProps) {
  const reach = visibleRows(shape)
  const look = useAnimatedStyle(() => {
    const distance = nearestRepeat(slot, slots, position.get()) - position.get()
    return rowLook(Math.max(-reach, Math.min(reach, distance)), shape)
  })
  return (
    <Animated.View style={[styles.slot, look]}>
      <VeltoText
        numberOfLines={1}
        allowFontScaling={false}
        style={[selected ? styles.selected : styles.text, textStyle]}
      >
        {text}
      </VeltoText>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  wheel: { width: 60, overflow: 'hidden', borderRadius: 8 },
  surface: { flex: 1, cursor: 'pointer' },
  rows: { position: 'absolute', left: 0, right: 0, pointerEvents: 'none' },
  slot: { position: 'absolute', inset: 0, justifyContent: 'center' },
  text: getBaseFont('Font-18B-Gray60'),
  selected: getBaseFont('Font-18B-Black20'),
})
