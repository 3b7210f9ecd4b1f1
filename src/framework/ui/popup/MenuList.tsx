/*
 * Renders choices as one scrolling list or as titled columns, and keeps the current selection
 * itself, so a tap shows at once even if the owner passes no new keys. A tap on an entry or a
 * group title ends in `choose`, which works out the next selection, stores it and reports the
 * whole of it to `onSelect`. The owner's `selectedKeys` start the selection and replace it when
 * another array with different keys arrives.
 */
import { useState, type ReactNode } from 'react'
import {
  ScrollView,
  StyleSheet,
  View,
  type ImageStyle,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native'

import { BaseStyles } from '@/resources/BaseStyles'
import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'
import type { Picture } from '@/resources/pictures/Picture'

import { MyImage } from '../image/MyImage'
import { useLayout } from '../layout/useLayout'
import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'
import { hasSameKeys, toggleKeys } from './menuSelection'

export interface MenuListItem<Key> {
  key: Key
  title: string
  icon?: Picture
  titleStyle?: StyleProp<TextStyle>
}

export interface MenuListGroup<Key> {
  title: string
  items: readonly MenuListItem<Key>[]
}

interface EntryStyles {
  itemStyle?: StyleProp<ViewStyle>
  iconStyle?: StyleProp<ImageStyle>
  titleStyle?: StyleProp<TextStyle>
  selectedTitleStyle?: StyleProp<TextStyle>
}

interface MenuListProps<Key> extends EntryStyles {
  items?: readonly MenuListItem<Key>[]
  /** Columns side by side, in place of `items`. */
  groups?: readonly MenuListGroup<Key>[]
  selectedKeys?: readonly Key[]
  onSelect?: (keys: Key[]) => void
  canMulti?: boolean
  canEmpty?: boolean
  menuFooter?: ReactNode
  style?: StyleProp<ViewStyle>
  containerStyle?: StyleProp<ViewStyle>
}

/**
 * One shared array, because `selectedKeys` is compared by identity during render. A default of
 * `[]` would be a new array at each render, and the state update below would repeat without end.
 */
const NONE: readonly never[] = []

/** The choices of a drop-down menu. */
export function MenuList<Key extends string | number>(props: MenuListProps<Key>) {
  const { items = NONE, groups = NONE, selectedKeys = NONE, canMulti = false, canEmpty = false, onSelect } = props
  const { screenHeight } = useLayout()
  const [{ given, selection }, setState] = useState({ given: selectedKeys, selection: selectedKeys })
  // Setting state during render makes React render again at once, now with `given` equal to
  // `selectedKeys`. An owner who hands back what `onSelect` reported, even as a copy or in another
  // order, leaves the selection as it is. With ['a', 'b'] selected, a new ['b', 'a'] changes
  // nothing, while a new ['a'] takes over.
  if (given !== selectedKeys) {
    setState({ given: selectedKeys, selection: hasSameKeys(selectedKeys, selection) ? selection : selectedKeys })
  }

  // Without `canMulti` the tapped key replaces the selection, and `canEmpty` has no effect. With
  // it, tapping 'a' while only 'a' is selected gives [] if `canEmpty` is set and ['a'] otherwise.
  // `onSelect` runs in both cases, so it can report an unchanged selection.
  function choose(keys: Key[]) {
    const next = canMulti ? toggleKeys(selection, keys, canEmpty) : keys
    setState({ given, selection: next })
    onSelect?.(next)
  }

  const renderEntry = (item: MenuListItem<Key>) => (
    <Entry
      key={item.key}
      item={item}
      look={props}
      role={canMulti ? 'checkbox' : 'radio'}
      selected={selection.includes(item.key)}
      onPress={() => choose([item.key])}
    />
  )

  // Titles serve as React keys here, so they must differ between groups. A title can be tapped
  // only with `canMulti`, since it passes on all keys of its group at once.
  const renderGroup = (group: MenuListGroup<Key>) => (
    <View key={group.title} style={styles.group}>
      <GroupTitle
        title={group.title}
        onPress={canMulti ? () => choose(group.items.map(({ key }) => key)) : undefined}
      />
      {group.items.map(renderEntry)}
    </View>
  )

  return (
    <View style={[styles.list, { maxHeight: screenHeight * 0.7 }, props.style]}>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={[styles.content, props.containerStyle]}>
        {groups.length > 0 ? <View style={styles.groups}>{groups.map(renderGroup)}</View> : items.map(renderEntry)}
      </ScrollView>
      {props.menuFooter}
    </View>
  )
}

interface EntryProps {
  item: MenuListItem<unknown>
  look: EntryStyles
  role: 'checkbox' | 'radio'
  selected: boolean
  onPress: () => void
}

/**
 * The item's own `titleStyle` comes last and so wins over the list's styles, in the selected state
 * too.
 */
function Entry({ item, look, role, selected, onPress }: EntryProps) {
  const titleStyle = selected ? [styles.selectedTitle, look.selectedTitleStyle] : [styles.title, look.titleStyle]
  return (
    <Touchable role={role} checked={selected} style={[styles.entry, look.itemStyle]} onPress={onPress}>
      {item.icon ? <MyImage source={item.icon} style={[styles.icon, look.iconStyle]} /> : null}
      <VeltoText numberOfLines={1} style={[titleStyle, item.titleStyle]}>
        {item.title}
      </VeltoText>
    </Touchable>
  )
}

function GroupTitle({ title, onPress }: { title: string; onPress?: () => void }) {
  const text = <VeltoText style={styles.groupTitle}>{title}</VeltoText>
  return <View style={styles.groupHead}>{onPress ? <Touchable onPress={onPress}>{text}</Touchable> : text}</View>
}

const styles = StyleSheet.create({
  list: { width: 180 },
  content: { paddingHorizontal: 20, paddingVertical: 10 },
  groups: { ...BaseStyles.flexRow, gap: 20 },
  group: { flex: 1 },
  groupHead: { borderBottomWidth: 1, borderBottomColor: getBaseColor('Gray-15') },
  groupTitle: { ...getBaseFont('Font-14N-Gray55'), marginVertical: 5, textAlign: 'left' },
  entry: { ...BaseStyles.flexRowLeft, height: 27 },
  icon: { width: 20, height: 20, marginRight: 10 },
  title: { ...getBaseFont('Font-12N-Gray40'), flex: 1, textAlign: 'left' },
  selectedTitle: { ...getBaseFont('Font-12B-Black20'), flex: 1, textAlign: 'left' },
})
