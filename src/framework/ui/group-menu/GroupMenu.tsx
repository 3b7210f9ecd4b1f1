/*
 * Stacks a header, one `MenuItem` for each item and a footer in one card. The first row is told
 * so, since it has no line above it.
 */
import type { ReactNode } from 'react'
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native'

import { BaseStyles } from '@/resources/BaseStyles'

import { MenuItem, type GroupMenuItem } from './MenuItem'

interface GroupMenuProps {
  /**
   * An item without a `key` is keyed by its index, so give keys where rows come and go.
   */
  items: readonly GroupMenuItem[]
  hideRightArrow?: boolean
  headerComponent?: ReactNode
  footerComponent?: ReactNode
  /**
   * Appears only when `items` is empty, between header and footer.
   */
  emptyComponent?: ReactNode
  style?: StyleProp<ViewStyle>
}

/** A white card of setting rows. */
export function GroupMenu(props: GroupMenuProps) {
  const { items, hideRightArrow, headerComponent, footerComponent, emptyComponent, style } = props
  return (
    <View style={[styles.card, style]}>
      {headerComponent}
      {items.map((item, index) => (
        <MenuItem key={item.key ?? index} item={item} isFirst={index === 0} hideRightArrow={hideRightArrow} />
      ))}
      {items.length === 0 && emptyComponent}
      {footerComponent}
    </View>
  )
}

const styles = StyleSheet.create({
  card: { ...BaseStyles.baseBoxWhite, marginTop: 20, paddingHorizontal: 25 },
})
