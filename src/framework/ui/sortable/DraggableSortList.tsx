import { createContext, use, useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react'
import {
  ScrollView,
  StyleSheet,
  View,
  type ScrollViewInstance,
  type StyleProp,
  type ViewInstance,
  type ViewStyle,
} from 'react-native'
import Animated, { useAnimatedStyle, type SharedValue } from 'react-native-reanimated'

import { BaseStyles } from '@/resources/BaseStyles'

import { moveItem, shiftOf } from './sortGeometry'
import { RowControlContext } from './SortHandle'
import { SETTLE_MS, useRowDrag, type RowDrag } from './useRowDrag'

/** Reaches the rows' frames past their content, so that a moving gap draws no content again. */
const RowDragContext = createContext<RowDrag | undefined>(undefined)

export type DraggableSortListHandle = Pick<ScrollViewInstance, 'scrollTo' | 'scrollToEnd'>

interface DraggableSortListProps<Item> {
  ref?: Ref<DraggableSortListHandle>
  /** The order of a drop stays until another list is passed. */
  items: readonly Item[]
  keyExtractor: (item: Item) => string | number
  /** A row, with a `SortHandle` in or around it. The lifted copy is drawn with the index 0. */
  renderItem: (item: Item, index: number, isFloating: boolean) => ReactNode
  /** After every drop of a row that was moved at all; `fromIndex` equals `toIndex` when it came back. */
  onItemsSorted?: (items: Item[], fromIndex: number, toIndex: number) => void
  /** False while a row is lifted, for a pager or scroll view around the list. */
  onScrollEnableChange?: (enabled: boolean) => void
  renderHeader?: () => ReactNode
  renderFooter?: () => ReactNode
  renderEmpty?: () => ReactNode
  scrollEnabled?: boolean
  style?: StyleProp<ViewStyle>
  listStyle?: StyleProp<ViewStyle>
  contentContainerStyle?: StyleProp<ViewStyle>
  /** Laid over the card of the lifted copy. */
  activeBoxStyle?: StyleProp<ViewStyle>
  onContentSizeChange?: (width: number, height: number) => void
}

/** A list whose rows are put in order by dragging. The other rows slide aside to show where it will land. */
export function DraggableSortList<Item>(props: DraggableSortListProps<Item>) {
  const { ref, keyExtractor, renderItem, onItemsSorted, onScrollEnableChange, scrollEnabled = true } = props
  const container = useRef<ViewInstance>(null)
  const scroller = useRef<ScrollViewInstance>(null)
  const rows = useRef<ViewInstance>(null)
  const [{ given, items }, setLists] = useState({ given: props.items, items: props.items })
  const keys = items.map((item) => String(keyExtractor(item)))

  function onMoved(from: number, to: number) {
    const sorted = moveItem(items, from, to)
    setLists({ given, items: sorted })
    onItemsSorted?.(sorted, from, to)
  }

  const { drag, travel, isHeld, lift, move, drop, note } = useRowDrag({
    keys,
    container,
    scroller,
    rows,
    onMoved,
    onScrollEnableChange,
  })

  // A list that arrives during a drag waits for its end, or the finger would be holding another row.
  if (given !== props.items && !drag) setLists({ given: props.items, items: props.items })

  useImperativeHandle(ref, () => ({
    scrollTo: (options) => scroller.current?.scrollTo(options),
    scrollToEnd: (options) => scroller.current?.scrollToEnd(options),
  }))

  const controlOf = (index: number) => ({
    travel,
    isHeld,
    move,
    drop,
    lift: () => lift(index),
    step: (by: number) => {
      if (!isHeld.get() && index + by >= 0 && index + by < items.length) onMoved(index, index + by)
    },
  })

  const lifted = drag && items[drag.from]
  return (
    <View ref={container} collapsable={false} style={[styles.container, props.style]}>
      <ScrollView
        ref={scroller}
        style={props.listStyle}
        scrollEnabled={scrollEnabled && !drag}
        showsVerticalScrollIndicator={false}
        automaticallyAdjustContentInsets={false}
        scrollEventThrottle={16}
        onScroll={({ nativeEvent }) => note.measure('scroll', nativeEvent.contentOffset.y)}
        onLayout={({ nativeEvent }) => note.measure('listHeight', nativeEvent.layout.height)}
        onContentSizeChange={(width, height) => {
          note.measure('contentHeight', height)
          props.onContentSizeChange?.(width, height)
        }}
      >
        <View style={props.contentContainerStyle}>
          {props.renderHeader?.()}
          <RowDragContext value={drag}>
            <View ref={rows} collapsable={false}>
              {items.map((item, index) => {
                const key = String(keyExtractor(item))
                return (
                  <Row key={key} index={index} onHeight={(height) => note.rowHeight(key, height)}>
                    <RowControlContext value={controlOf(index)}>{renderItem(item, index, false)}</RowControlContext>
                  </Row>
                )
              })}
            </View>
          </RowDragContext>
          {props.renderFooter?.()}
          {items.length === 0 && props.renderEmpty?.()}
        </View>
      </ScrollView>
      {drag && lifted !== undefined && (
        <LiftedCopy frame={drag.frame} travel={travel} style={props.activeBoxStyle}>
          {renderItem(lifted, 0, true)}
        </LiftedCopy>
      )}
    </View>
  )
}

interface RowProps {
  index: number
  onHeight: (height: number) => void
  children: ReactNode
}

/** Slides by a transition rather than a shared value, so that the new order and its rest are drawn in one frame. */
function Row({ index, onHeight, children }: RowProps) {
  const drag = use(RowDragContext)
  const isLifted = drag?.from === index
  return (
    <Animated.View
      onLayout={({ nativeEvent }) => onHeight(nativeEvent.layout.height)}
      style={{
        opacity: isLifted ? 0 : 1,
        transform: [{ translateY: drag && !isLifted ? shiftOf(drag, index) : 0 }],
        transitionProperty: 'transform',
        transitionDuration: drag ? SETTLE_MS : 0,
      }}
    >
      {children}
    </Animated.View>
  )
}

interface LiftedCopyProps {
  frame: RowDrag['frame']
  travel: SharedValue<number>
  style: StyleProp<ViewStyle>
  children: ReactNode
}

function LiftedCopy({ frame, travel, style, children }: LiftedCopyProps) {
  const carried = useAnimatedStyle(() => ({ transform: [{ translateY: travel.get() }] }))
  return (
    <Animated.View aria-hidden style={[styles.copy, { left: frame.x, top: frame.y, width: frame.width }, carried]}>
      <View style={[styles.card, style]}>{children}</View>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  container: { flex: 1 },
  copy: { position: 'absolute', opacity: 0.9, pointerEvents: 'none' },
  // The margin takes back the border, so that the row's content does not shift when it is lifted.
  card: { ...BaseStyles.baseBoxWhite, ...BaseStyles.floatingBox, margin: -1 },
})
