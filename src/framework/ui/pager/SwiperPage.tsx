import { useImperativeHandle, useRef, useState, type ReactNode, type Ref } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { getBaseColor } from '@/resources/colors'

import { Gradually, InViewContext } from '../gradual/Gradually'
import { Pager, type PagerHandle } from './Pager'
import { TabStrip, type SwiperPageItem, type TabStripStyles } from './TabStrip'

export type { SwiperPageItem }

export interface SwiperPageHandle<Key = SwiperPageItem['key']> {
  /** Does the same as a tap on that page's tab. An unknown key changes nothing. */
  selectKey(key: Key): void
}

/** What the pager tells each page. */
export interface PageState {
  selected: boolean
}

interface SwiperPageProps<Item extends SwiperPageItem> extends TabStripStyles {
  ref?: Ref<SwiperPageHandle<Item['key']>>
  /** For a list of other keys, give the control a new `key`. */
  items: readonly Item[]
  renderPage: (item: Item, page: PageState) => ReactNode
  /** Read only once. If no item has this key, the first page opens. */
  initKey?: Item['key']
  onSelectKeyChange?: (key: Item['key']) => void
  needSelector?: boolean
  /** Shows a share button at the end of the strip. */
  onShare?: () => void
  scrollEnabled?: boolean
  /** Builds only the pages within `loadMinimalSize` of the current one. */
  loadMinimal?: boolean
  loadMinimalSize?: number
  bgColor?: string
  containerStyle?: StyleProp<ViewStyle>
}

/** A strip of tabs over pages that are swiped sideways. It fills the space it is given. */
export function SwiperPage<Item extends SwiperPageItem>({
  ref,
  items,
  renderPage,
  initKey,
  onSelectKeyChange,
  needSelector = true,
  onShare,
  scrollEnabled = true,
  loadMinimal = false,
  loadMinimalSize = 1,
  bgColor,
  containerStyle,
  ...stripStyles
}: SwiperPageProps<Item>) {
  const pager = useRef<PagerHandle>(null)
  const keys = items.map(({ key }) => key)
  const [chosen, setChosen] = useState(initKey === undefined ? 0 : keys.indexOf(initKey))
  const index = Math.max(0, Math.min(chosen, items.length - 1))

  function onIndexChange(next: number) {
    const item = items[next]
    setChosen(next)
    if (item) onSelectKeyChange?.(item.key)
  }

  function selectTab(next: number) {
    if (next < 0) return
    pager.current?.scrollTo(next)
    onIndexChange(next)
  }

  useImperativeHandle(ref, () => ({ selectKey: (key) => selectTab(keys.indexOf(key)) }))

  function renderPageAt(page: number) {
    const item = items[page]
    if (!item) return null
    const content = renderPage(item, { selected: page === index })
    // The page that she asked for does not wait for those beside it.
    return (
      <InViewContext value={page === index}>
        <Gradually first={page === index ? 1 : 0}>{content}</Gradually>
      </InViewContext>
    )
  }

  return (
    <View style={[styles.control, { backgroundColor: bgColor ?? getBaseColor('White') }, containerStyle]}>
      {needSelector && <TabStrip {...stripStyles} items={items} index={index} onSelect={selectTab} onShare={onShare} />}
      <Pager
        ref={pager}
        keys={keys}
        index={index}
        reach={loadMinimal ? loadMinimalSize : items.length}
        scrollEnabled={scrollEnabled}
        renderPage={renderPageAt}
        onSwipedTo={onIndexChange}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  control: { flex: 1 },
})
