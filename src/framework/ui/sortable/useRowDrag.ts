import { useRef, useState, type RefObject } from 'react'
import type { LayoutRectangle, ScrollViewInstance, ViewInstance } from 'react-native'
import { useSharedValue, withTiming } from 'react-native-reanimated'

import { findDropIndex, scrollNearEdge, shiftOf, topOf, type SortState } from './sortGeometry'

export const SETTLE_MS = 140
const SCROLL_AGAIN_MS = 200

export interface RowDrag extends SortState {
  /** Where the row stood when it was lifted, within the outer container. */
  frame: Pick<LayoutRectangle, 'x' | 'y' | 'width'>
}

interface Options {
  keys: readonly string[]
  container: RefObject<ViewInstance | null>
  scroller: RefObject<ScrollViewInstance | null>
  rows: RefObject<ViewInstance | null>
  onMoved: (from: number, to: number) => void
  onScrollEnableChange?: (enabled: boolean) => void
}

/** The course of a drag, from the lift of a row to its drop. */
export function useRowDrag({ keys, container, scroller, rows, onMoved, onScrollEnableChange }: Options) {
  const travel = useSharedValue(0)
  const isHeld = useSharedValue(false)
  const [drag, setDrag] = useState<RowDrag>()
  // Moves arrive faster than React draws, so the drag in progress is kept outside of its state.
  const live = useRef<SortState & { scrollAtLift: number; hasMoved: boolean; frame?: RowDrag['frame'] }>(undefined)
  const measures = useRef({ heights: new Map<string, number>(), scroll: 0, listHeight: 0, contentHeight: 0 })
  const scrollAgain = useRef<ReturnType<typeof setTimeout>>(undefined)

  function lift(from: number) {
    const heights = keys.map((key) => measures.current.heights.get(key) ?? 0)
    const lifted = { heights, from, to: from, scrollAtLift: measures.current.scroll, hasMoved: false }
    live.current = lifted
    clearTimeout(scrollAgain.current)
    onScrollEnableChange?.(false)
    container.current?.measureInWindow((left, top) =>
      rows.current?.measureInWindow((x, y, width) => {
        if (live.current !== lifted) return
        const frame = { x: x - left, y: y - top + topOf(heights, from), width }
        live.current.frame = frame
        setDrag({ heights, from, to: from, frame })
      }),
    )
  }

  function move(offset: number) {
    const state = live.current
    if (!state?.frame || (offset === 0 && !state.hasMoved)) return
    const { heights, from, frame } = state
    const { scroll } = measures.current
    state.hasMoved = true

    const to = findDropIndex(state, topOf(heights, from) + offset + scroll - state.scrollAtLift)
    if (to !== state.to) setDrag({ heights, from, to, frame })
    state.to = to

    const y = scrollNearEdge({ ...measures.current, top: frame.y + offset, offset, rowHeight: heights[0] || 60 })
    if (y === scroll) return
    measures.current.scroll = y
    scroller.current?.scrollTo({ y, animated: false })
  }

  function drop() {
    const state = live.current
    live.current = undefined
    scrollAgain.current = setTimeout(() => onScrollEnableChange?.(true), SCROLL_AGAIN_MS)

    const finish = () => {
      setDrag(undefined)
      isHeld.set(false)
      if (state?.hasMoved) onMoved(state.from, state.to)
    }
    if (!state?.hasMoved) return finish()
    const gap = shiftOf(state, state.from) - (measures.current.scroll - state.scrollAtLift)
    travel.set(withTiming(gap, { duration: SETTLE_MS }))
    setTimeout(finish, SETTLE_MS)
  }

  const note = {
    rowHeight: (key: string, height: number) => void measures.current.heights.set(key, height),
    measure: (name: 'scroll' | 'listHeight' | 'contentHeight', value: number) => {
      measures.current[name] = value
    },
  }

  return { drag, travel, isHeld, lift, move, drop, note }
}
