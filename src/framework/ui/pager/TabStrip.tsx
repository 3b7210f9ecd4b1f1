/*
 * Draws a row of tabs and reports taps through `onSelect`; which tab is current is the owner's
 * state and comes back as `index`. When `index` or the scroller's width changes, an effect
 * measures the current tab and scrolls just far enough to reveal it. For that it needs what the
 * scroller's events have gathered: the last offset, in a ref so that storing it draws nothing, and
 * the width, in state.
 */
import { Fragment, useEffect, useRef, useState } from 'react'
import {
  ScrollView,
  StyleSheet,
  View,
  type ScrollViewInstance,
  type StyleProp,
  type ViewInstance,
  type ViewStyle,
} from 'react-native'

import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/FrameworkIcons'

import { useTrans } from '../../i18n/FrameworkI18n'
import { MyImage } from '../image/MyImage'
import { LayoutConstants } from '../layout/LayoutConstants'
import { MoreMark } from '../scroll/MoreMark'
import { useScrollEnds } from '../scroll/useScrollEnds'
import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'
import { offsetToReveal } from './pagerGeometry'

export interface SwiperPageItem {
  key: string | number
  /** The label of its tab. */
  name?: string
  /** Draws a thin separator after its tab. */
  followSpliter?: boolean
}

export interface TabStripStyles {
  /**
   * Goes on the whole strip; `tabItemStyle` is the one for each tab.
   */
  tabStyle?: StyleProp<ViewStyle>
  tabListContentStyle?: StyleProp<ViewStyle>
  tabItemStyle?: StyleProp<ViewStyle>
  selectedIndicatorStyle?: StyleProp<ViewStyle>
}

interface TabStripProps extends TabStripStyles {
  items: readonly SwiperPageItem[]
  index: number
  onSelect: (index: number) => void
  /**
   * When given, its button takes the right end of the strip, and the mark for more tabs on that
   * side is not drawn.
   */
  onShare?: () => void
}

/** The labels above a pager. It scrolls to keep the current one in view. */
export function TabStrip({ items, index, onSelect, onShare, ...look }: TabStripProps) {
  const { t } = useTrans()
  const scroller = useRef<ScrollViewInstance>(null)
  // Tabs are measured against this view, which scrolls with them, so their x does not depend on
  // the offset. `collapsable={false}` keeps it from being flattened away, which would leave
  // nothing to measure against.
  const list = useRef<ViewInstance>(null)
  const currentTab = useRef<ViewInstance>(null)
  const offset = useRef(0)
  const [width, setWidth] = useState(0)
  const { hasBefore, hasAfter, listeners } = useScrollEnds('x')

  // Runs after the commit, when `currentTab` already points at the newly selected tab. Before the
  // first layout the width is 0 and nothing happens; the layout event then sets it and so runs
  // this again.
  useEffect(() => {
    if (!width || !list.current) return
    currentTab.current?.measureLayout(list.current, (x, _y, tabWidth) => {
      // In a strip 300 wide at offset 0, a tab at 280 that is 60 wide ends at 340, so the strip
      // scrolls to 340 - 300 + 20 = 60.
      const next = offsetToReveal({ x, width: tabWidth }, offset.current, width)
      if (next !== undefined) scroller.current?.scrollTo({ x: next, animated: true })
    })
  }, [index, width])

  return (
    <View style={[styles.strip, look.tabStyle]}>
      <ScrollView
        ref={scroller}
        horizontal
        bounces={false}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.growing}
        {...listeners}
        onScroll={(event) => {
          // This handler replaces the one spread from `listeners`, so it has to pass the event on,
          // as `onLayout` does below.
          offset.current = event.nativeEvent.contentOffset.x
          listeners.onScroll(event)
        }}
        onLayout={(event) => {
          setWidth(event.nativeEvent.layout.width)
          listeners.onLayout(event)
        }}
      >
        <View ref={list} role="tablist" collapsable={false} style={[styles.list, look.tabListContentStyle]}>
          {items.map((item, place) => {
            const selected = place === index
            return (
              <Fragment key={item.key}>
                <Touchable
                  ref={selected ? currentTab : undefined}
                  role="tab"
                  selected={selected}
                  style={[styles.tab, look.tabItemStyle]}
                  onPress={() => onSelect(place)}
                >
                  <VeltoText style={getBaseFont(selected ? 'Font-15B-Black20' : 'Font-15B-Gray50')}>
                    {item.name}
                  </VeltoText>
                  <View style={[styles.dot, selected && [styles.currentDot, look.selectedIndicatorStyle]]} />
                </Touchable>
                {item.followSpliter && <View style={styles.separator} />}
              </Fragment>
            )
          })}
        </View>
      </ScrollView>
      {hasBefore && <MoreMark side="left" style={styles.before} />}
      {hasAfter && !onShare && <MoreMark side="right" style={styles.after} />}
      {onShare && (
        <Touchable label={t('a11y.share')} hitSlop={10} style={styles.share} onPress={onShare}>
          <MyImage source={getIcon('icon-share')} style={styles.shareIcon} />
        </Touchable>
      )}
    </View>
  )
}

/**
 * Taken from the strip's padding and given back inside the list: tabs can scroll 15 nearer to the
 * edge, while the first label still rests at `swiperMargin`.
 */
const INSET = 15
/** The space between two labels belongs to their touch areas. */
const TAB_PADDING = LayoutConstants.swiperItemSpace / 2

const styles = StyleSheet.create({
  strip: {
    ...BaseStyles.flexRow,
    height: LayoutConstants.swiperBarHeight,
    paddingHorizontal: LayoutConstants.swiperMargin - INSET,
    backgroundColor: getBaseColor('White'),
  },
  before: { top: 13, left: 4 },
  after: { top: 13, right: 4 },
  growing: { flexGrow: 1 },
  list: { ...BaseStyles.flexRowLeft, flexGrow: 1, paddingHorizontal: INSET - TAB_PADDING },
  tab: { ...BaseStyles.flexColumnCenter, alignSelf: 'stretch', gap: 2, paddingHorizontal: TAB_PADDING },
  dot: { width: 4, height: 4, borderRadius: 2 },
  currentDot: { backgroundColor: getBaseColor('Red-40') },
  separator: { width: 1, height: 12, marginBottom: 6, backgroundColor: getBaseColor('Gray-15') },
  share: { alignSelf: 'flex-start', marginTop: 9, marginLeft: 10 },
  shareIcon: { width: 20, height: 20 },
})
