/*
 * Draws the recorded days as one SVG and lays an absolutely placed touch area over each row that
 * has days. A press first notes where the finger went down, and its release turns that place into
 * a day, which goes to `onTap` with its neighbours. The tick of the selected day is placed with
 * the same stacking calculation as the drawing, so that it meets the drawn blocks.
 */
import { useRef } from 'react'
import { type GestureResponderEvent, StyleSheet, View } from 'react-native'
import Svg, { Image } from 'react-native-svg'

import type { EventType } from '@/domain/events/EventType'
import { getDateStr } from '@/framework/charts/dayAxis'
import { MyImage } from '@/framework/ui/image/MyImage'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'

import { Numerals, Shapes } from '../SvgBatches'
import { getDayBlocks } from './dayBlocks'
import { drawGrid, placeStack } from './gridDrawing'
import { findDayAt, getDayRun, type HeatMapDay, type HeatMapLayout } from './heatMapLayout'

const TICK_SIZE = 8

/** A tapped day with its recorded neighbours, and how far down the window the tap was. */
export type DayTap = { day: HeatMapDay; run: HeatMapDay[]; pageY: number }

interface GridProps {
  eventType: EventType
  rows: readonly (readonly HeatMapDay[])[]
  layout: HeatMapLayout
}

interface HeatMapGridProps extends GridProps {
  rowNames: readonly string[]
  /** The day that carries the tick. */
  selectedTime?: number
  onTap: (tap: DayTap) => void
}

/** The cells are one drawing, and each row is one touch area that works out which day was meant. */
export function HeatMapGrid({ rowNames, selectedTime, onTap, ...grid }: HeatMapGridProps) {
  // `grid` gathers the props shared by the drawing and the tick, so that both work from the same
  // rows and layout.
  const { rows, layout } = grid
  return (
    <View>
      <Cells {...grid} />
      {selectedTime ? <SelectionTick {...grid} dateTime={selectedTime} /> : null}
      {rows.map(
        (days, row) =>
          days.length > 0 && <RowArea key={row} {...{ days, row, layout, onTap }} name={rowNames[row] ?? ''} />,
      )}
    </View>
  )
}

function Cells({ eventType, rows, layout }: GridProps) {
  // The order of the elements below is the order of painting: marks must follow the shapes they
  // lie on, and the numerals come last.
  const { shapes, marks, pictures, counts, rests } = drawGrid(eventType, rows, layout)
  return (
    <View aria-hidden>
      <Svg width={layout.contentWidth} height={layout.contentHeight}>
        <Shapes shapes={shapes} />
        <Shapes shapes={marks} />
        {pictures.map(({ x, y, picture }, index) => (
          <Image key={index} x={x} y={y} width={layout.blockWidth} height={layout.blockWidth} href={picture} />
        ))}
        <Numerals numerals={counts} font={getFont('Font-10B-Pink40')} />
        <Numerals numerals={rests} font={getFont('Font-8B-Pink40')} />
      </Svg>
    </View>
  )
}

function SelectionTick({ eventType, rows, layout, dateTime }: GridProps & { dateTime: number }) {
  // If no row holds the day, `findIndex` gives -1, the lookup in `rows` gives undefined, and no
  // tick is drawn.
  const row = rows.findIndex((days) => days.some((day) => day.dateTime === dateTime))
  const day = rows[row]?.find((each) => each.dateTime === dateTime)
  if (!day) return null
  // The blocks are worked out again because the height of the stack depends on them. The tick is
  // centred on the column and begins one unit above the bottom of the stack.
  const { x, bottom } = placeStack(getDayBlocks(eventType, day.values), day, row, layout)
  return (
    <MyImage
      source={getBaseIcon('fill', 'tick-green-circular-white-border')}
      style={[styles.tick, { left: x - TICK_SIZE / 2, top: bottom - 1 }]}
    />
  )
}

interface RowAreaProps extends Pick<HeatMapGridProps, 'layout' | 'onTap'> {
  days: readonly HeatMapDay[]
  row: number
  name: string
}

function RowArea({ days, row, name, layout, onTap }: RowAreaProps) {
  // A ref, since noting a touch should not render the row again. It carries the place from
  // `noteTouch` to `choose`.
  const touch = useRef<{ x?: number; pageY?: number }>({})

  function noteTouch({ nativeEvent }: GestureResponderEvent) {
    touch.current = { x: nativeEvent.locationX, pageY: nativeEvent.pageY }
  }

  function choose() {
    // Emptied after reading, so that a later press without a touch is not taken for one at the old
    // place. Such a press has no `pageY` and reports 0.
    const { x, pageY = 0 } = touch.current
    touch.current = {}
    // A keyboard or a screen reader presses the row as a whole, and is offered all of its days.
    const day = x === undefined ? days[0] : findDayAt(days, x, layout.dayWidth)
    // A touch for which `findDayAt` gives no day is dropped. `run` is copied for a press on the
    // whole row, because `days` is readonly and `DayTap` asks for a mutable array.
    if (day) onTap({ day, run: x === undefined ? [...days] : getDayRun(days, day), pageY })
  }

  return (
    <Touchable
      label={`${name}: ${days.map(({ dateTime }) => getDateStr(dateTime)).join(', ')}`}
      activeOpacity={1}
      style={[styles.row, { top: row * layout.rowHeight, height: layout.rowHeight }]}
      onPressIn={noteTouch}
      onPress={choose}
    />
  )
}

const styles = StyleSheet.create({
  row: { position: 'absolute', insetInline: 0 },
  tick: { position: 'absolute', width: TICK_SIZE, height: TICK_SIZE },
})
