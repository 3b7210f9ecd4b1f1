/*
 * Shows a title and one row for each item, and marks the row whose value equals `value`. It holds
 * no selection of its own: a tap only reports the row's value, and the mark moves when the owner
 * passes another `value`. With undefined, or a value that no item has, no row is marked.
 */
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native'

import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseFont } from '@/resources/fonts'
import { getBaseIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'

import { MyImage } from '../image/MyImage'
import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'

/**
 * `value` is also the row's React key, so it must be unique within the list.
 */
export interface PopupMenuItem<Value> {
  label: string
  value: Value
  icon: Picture
  activeIcon: Picture
}

interface PopupMenuProps<Value> {
  title: string
  items: readonly PopupMenuItem<Value>[]
  value: Value | undefined
  /** For every tap on a row, the current one included. The owner closes the popup. */
  onSelect: (value: Value) => void
}

/** A titled choice of one, to be shown in `ToolTips`. */
export function PopupMenu<Value extends string | number>({ title, items, value, onSelect }: PopupMenuProps<Value>) {
  // Read through the hook, so the limits follow a change of the window. In a window of 400 by 800
  // the box is at most 320 wide and its scrolling part, title included, at most 320 high.
  const { width, height } = useWindowDimensions()
  return (
    <View role="radiogroup" aria-label={title} style={[styles.box, { maxWidth: width * 0.8 }]}>
      <ScrollView
        bounces={false}
        showsVerticalScrollIndicator={false}
        style={{ maxHeight: height * 0.4 }}
        contentContainerStyle={styles.content}
      >
        <VeltoText style={styles.title}>{title}</VeltoText>
        {items.map((item) => (
          <PopupMenuRow
            key={item.value}
            item={item}
            isCurrent={item.value === value}
            onPress={() => onSelect(item.value)}
          />
        ))}
      </ScrollView>
    </View>
  )
}

/**
 * Takes items with a value of any type because it never reads the value: the caller compares it
 * for `isCurrent` and binds it into `onPress`.
 */
export function PopupMenuRow({
  item,
  isCurrent,
  onPress,
}: {
  item: PopupMenuItem<unknown>
  isCurrent: boolean
  onPress: () => void
}) {
  return (
    <Touchable role="radio" checked={isCurrent} style={styles.row} onPress={onPress}>
      <MyImage source={isCurrent ? item.activeIcon : item.icon} style={styles.icon} />
      <VeltoText
        numberOfLines={1}
        style={[styles.label, getBaseFont(isCurrent ? 'Font-12B-Black20' : 'Font-12N-Gray55')]}
      >
        {item.label}
      </VeltoText>
      {isCurrent && <MyImage source={getBaseIcon('lineal-black', 'tick')} style={styles.tick} />}
    </Touchable>
  )
}

/**
 * `label` may shrink, so a long one is cut to its single line and leaves room for the tick, which
 * `marginLeft: 'auto'` pushes to the row's right end.
 */
const styles = StyleSheet.create({
  box: { ...BaseStyles.baseBoxWhite, ...BaseStyles.floatingBox, minWidth: 150, borderRadius: 15, overflow: 'hidden' },
  content: { paddingHorizontal: 20, paddingVertical: 14 },
  title: { ...getBaseFont('Font-12N-Gray55'), marginBottom: 4, textAlign: 'left' },
  row: { ...BaseStyles.flexRowLeft, height: 44, gap: 10 },
  icon: { width: 14, height: 14 },
  label: { flexShrink: 1 },
  tick: { width: 14, height: 14, marginLeft: 'auto' },
})
