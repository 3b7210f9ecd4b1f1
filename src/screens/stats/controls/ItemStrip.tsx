/*
 * Shows the items in a horizontal strip and scrolls to the selected one. It opens in two steps:
 * first come just enough entries to fill the screen, then, after a delay, the whole list, and only
 * then does it scroll. The scroll position is calculated from the same estimated widths that the
 * entries are drawn with, so both must keep using getEntryWidth. A ref remembers which item needs
 * no scrolling; a tap sets it before changing the filter, so that the strip does not move under
 * her finger.
 */
import { startTransition, useEffect, useEffectEvent, useRef, useState } from 'react'
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native'

import { sum } from '@/engine/cycle/numbers'
import { useEventTypes } from '@/engine/events/eventHooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { ItemCaption } from '@/framework/ui/text/ItemCaption'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { statusIcons } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import { useTrans } from '@/texts/AppI18n'

import { useChangeFilter } from '../statHooks'
import type { StatItem } from '../StatService'
import { getStripEntries } from './statItems'

const ENTRY_WIDTH = 53
const LETTER_WIDTH = 5.6
const CHARACTER_WIDTH = 10.5
const DIVIDER_MARGIN = 3
/**
 * The line and its margins on both sides, 7 in all. It has to agree with the divider style, or the
 * scroll position drifts with each divider passed.
 */
const DIVIDER_WIDTH = 1 + 2 * DIVIDER_MARGIN
/** For this long the strip builds only what is in view and stands still, which lets the chart appear first. */
const OPENING_DELAY_MS = 250

/** Wider where an English word would otherwise break in the middle, or a Chinese name would touch the next. */
function getEntryWidth(name: string): number {
  // Anything but a Latin letter separates words, so a purely Chinese name leaves only empty pieces
  // and a longest word of 0. It is then measured by its characters, of which at most five count.
  // "Basal temperature" has a longest word of 11 letters: 61.6, rounded up to 62, plus 6 gives 68.
  // Five Chinese characters give 52.5, hence 53 + 6 = 59, while four give 48 and stay at the
  // minimum of 53.
  const longestWord = Math.max(...name.split(/[^A-Za-z]/).map((word) => word.length))
  const oneLine = longestWord ? longestWord * LETTER_WIDTH : Math.min(name.length, 5) * CHARACTER_WIDTH
  return Math.max(ENTRY_WIDTH, Math.ceil(oneLine) + 6)
}

interface ItemStripProps {
  item: StatItem
  hasPeriods: boolean
  onSettings: () => void
}

/** Everything that has statistics, in a row: the period fixed at the left, the rest scrolling beside it. */
export function ItemStrip({ item, hasPeriods, onSettings }: ItemStripProps) {
  const { t } = useTrans()
  const changeFilter = useChangeFilter()
  // No entry is narrower than ENTRY_WIDTH, so this many fill the screen whatever their names: a
  // width of 390 gives 8.
  const firstEntries = Math.ceil(useLayout().screenWidth / ENTRY_WIDTH)
  const entries = getStripEntries(useEventTypes())
  const strip = useRef<ScrollViewInstance>(null)
  /** The item that needs no scrolling: it was scrolled to, or tapped where it stands. */
  const inView = useRef<StatItem>(undefined)

  const [isComplete, setComplete] = useState(false)
  // The transition lets React put more urgent updates before building the remaining entries. The
  // cleanup drops the timer if the strip goes away earlier.
  useEffect(() => {
    const timer = setTimeout(() => startTransition(() => setComplete(true)), OPENING_DELAY_MS)
    return () => clearTimeout(timer)
  }, [])

  // As an effect event it sees the current entries and texts without making the effect depend on
  // them, so a change of the list or the language alone does not scroll. The item is noted even if
  // it has no entry, as with the period, which stands outside the scrolling part.
  const scrollToItem = useEffectEvent(() => {
    inView.current = item
    const index = entries.findIndex(({ type }) => type === item)
    if (index < 0) return
    const before = entries.slice(0, index)
    // Adds up what stands before the entry, but not its own divider, which thus stays in view at
    // the left edge. With four entries of 53 and a divider before the third, the fourth starts at
    // 3 × 53 + 7 = 166.
    const x = sum(before.map(({ nameKey, hasDivider }) => getEntryWidth(t(nameKey)) + (hasDivider ? DIVIDER_WIDTH : 0)))
    strip.current?.scrollTo({ x, animated: true })
  })
  // Waits for the complete list, because the entry to scroll to may not have been built before.
  // Once complete, it runs again for each new item and skips the one that was just tapped.
  useEffect(() => {
    if (isComplete && inView.current !== item) scrollToItem()
  }, [isComplete, item])

  // The ref must be set first: the effect compares it with the item after the filter has changed,
  // and would otherwise scroll to the tapped entry.
  function choose(eventType: StatItem) {
    inView.current = eventType
    changeFilter({ eventType })
  }

  // The period is left out without periods. The settings close the row even in its short first
  // state, and have a divider only if there are entries before them.
  return (
    <View style={styles.strip}>
      {hasPeriods && (
        <View style={styles.fixed}>
          <StatEventItem
            name={t('stat.periodLabel')}
            icon={statusIcons[item === 'period' ? 'period/category' : 'period/category-gray']}
            selected={item === 'period'}
            onPress={() => choose('period')}
          />
        </View>
      )}
      <ScrollView ref={strip} horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.entries}>
        {(isComplete ? entries : entries.slice(0, firstEntries)).map(
          ({ type, nameKey, icon, iconGray, hasDivider }) => (
            <StatEventItem
              key={type}
              name={t(nameKey)}
              icon={type === item ? icon : iconGray}
              selected={type === item}
              hasDivider={hasDivider}
              onPress={() => choose(type)}
            />
          ),
        )}
        <StatEventItem
          name={t('stat.settings')}
          icon={statusIcons['config/category-gray']}
          hasDivider={entries.length > 0}
          onPress={onSettings}
        />
      </ScrollView>
    </View>
  )
}

interface StatEventItemProps {
  name: string
  icon?: Picture
  /** Absent for an entry that cannot be selected. */
  selected?: boolean
  /**
   * Puts a line to the left of the entry. The line is not part of the entry's width, so
   * scrollToItem adds it separately.
   */
  hasDivider?: boolean
  onPress: () => void
}

/**
 * An entry without `selected` is a plain button, such as the settings; false still makes it a
 * radio button, one that is not checked. The width is given to both the touch area and the
 * caption, so that the name wraps within the same space that the scrolling counts with.
 */
function StatEventItem({ name, icon, selected, hasDivider, onPress }: StatEventItemProps) {
  return (
    <>
      {hasDivider && <View style={styles.divider} />}
      <Touchable
        role={selected === undefined ? 'button' : 'radio'}
        checked={selected}
        style={[styles.entry, { width: getEntryWidth(name) }]}
        onPress={onPress}
      >
        <MyImage source={icon} style={styles.icon} />
        <ItemCaption
          width={getEntryWidth(name)}
          font={getFont(selected ? 'Font-10B-Black20' : 'Font-10N-Gray55')}
          bold={selected}
        >
          {name}
        </ItemCaption>
      </Touchable>
    </>
  )
}

const styles = StyleSheet.create({
  strip: { flexDirection: 'row', paddingLeft: 10, borderBottomWidth: 1, borderBottomColor: getColor('Gray-08') },
  // Has an edge of its full height. The other entries pass under it.
  fixed: {
    zIndex: 1,
    paddingRight: DIVIDER_MARGIN,
    borderRightWidth: 1,
    borderRightColor: getColor('Gray-15'),
    boxShadow: '7px 0 6px -5px rgba(60,72,91,0.1)',
  },
  entries: { paddingRight: 10 },
  entry: { alignItems: 'center', height: 64, paddingTop: 4, gap: 2 },
  icon: { width: 28, height: 28 },
  divider: {
    width: 1,
    height: 20,
    marginTop: 8,
    marginHorizontal: DIVIDER_MARGIN,
    backgroundColor: getColor('Gray-15'),
  },
})
