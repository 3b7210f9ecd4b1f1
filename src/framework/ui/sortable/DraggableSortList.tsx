import { useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react'
import {
  ScrollView,
  StyleSheet,
  View,
  type ScrollViewInstance,
  type StyleProp,
  type ViewInstance,
  type ViewStyle,
} from 'react-native'

import { ScrollPriority } from '@/platform/scroll-priority'

import { Utils } from '../../util/Utils'
import { moveItem } from './sortGeometry'
import { RowControlContext } from './SortHandle'
import { LiftedCopy, Row, RowDragContext } from './SortRows'
import { useRowDrag } from './useRowDrag'

export type DraggableSortListHandle = Pick<ScrollViewInstance, 'scrollTo' | 'scrollToEnd'>

interface DraggableSortListProps<Item> {
  ref?: Ref<DraggableSortListHandle>
  /** After a drop, the new order stays until another list is passed. */
  items: readonly Item[]
  keyExtractor: (item: Item) => string | number
  /** A row, with a `SortHandle` in or around it. The lifted copy is drawn with the index 0. */
  renderItem: (item: Item, index: number, isFloating: boolean) => ReactNode
  /**
   * Runs after every drop of a row that was moved. `fromIndex` equals `toIndex` if the row came back to its place. If
   * this returns the promise of a save, the list shows `items` again when that ends: an order that could not be saved
   * does not stay.
   */
  onItemsSorted?: (items: Item[], fromIndex: number, toIndex: number) => Promise<unknown> | void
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

interface Lists<Item> {
  /** The owner's `items` when they were last taken over. Undefined means: take them over again. */
  given?: readonly Item[]
  items: readonly Item[]
}

/** A list whose rows are put in order by dragging. The other rows slide aside to show where it will land. */
export function DraggableSortList<Item>(props: DraggableSortListProps<Item>) {
  const { ref, keyExtractor, renderItem, onItemsSorted, onScrollEnableChange, scrollEnabled = true } = props
  const container = useRef<ViewInstance>(null)
  const scroller = useRef<ScrollViewInstance>(null)
  const rows = useRef<ViewInstance>(null)
  const [{ given, items }, setLists] = useState<Lists<Item>>({ given: props.items, items: props.items })
  const keysOf = (list: readonly Item[]) => list.map((item) => String(keyExtractor(item)))
  const keys = keysOf(items)

  function onMoved(from: number, to: number) {
    const sorted = moveItem(items, from, to)
    setLists({ given, items: sorted })
    const saving = onItemsSorted?.(sorted, from, to)
    if (saving) void saving.finally(() => setLists((lists) => ({ items: lists.items })))
  }

  const { drag, travel, isHeld, lift, move, drop, note } = useRowDrag({
    keys,
    container,
    scroller,
    rows,
    onMoved,
    onScrollEnableChange,
  })

  // Another order that arrives during a drag waits for its end, or the finger would be holding another row.
  if (given !== props.items && (!drag || Utils.deepEqual(keysOf(props.items), keys))) {
    setLists({ given: props.items, items: props.items })
  }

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
      <ScrollPriority>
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
      </ScrollPriority>
      {drag && lifted !== undefined && (
        <LiftedCopy frame={drag.frame} travel={travel} style={props.activeBoxStyle}>
          {renderItem(lifted, 0, true)}
        </LiftedCopy>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  container: { flex: 1 },
})
