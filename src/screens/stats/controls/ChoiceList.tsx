/*
 * Turns the general menu list into a menu for a single choice with an optional footer. A press on
 * an item or on the footer runs its action at once, while the menu itself closes a moment later.
 * The owner of the menu holds its open state and passes in how to close it.
 */
import { StyleSheet } from 'react-native'

import { MenuList, type MenuListItem } from '@/framework/ui/popup/MenuList'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

/** Long enough for her to see her choice marked. */
const CLOSE_DELAY_MS = 100

interface ChoiceListProps<Key> {
  items: readonly MenuListItem<Key>[]
  /**
   * Left out, no item is marked.
   */
  selectedKey?: Key
  onSelect: (key: Key) => void
  onClose: () => void
  footer?: { text: string; onPress: () => void }
}

/** The content of a menu that closes once she has chosen. */
export function ChoiceList<Key extends string | number>(props: ChoiceListProps<Key>) {
  const { items, selectedKey, onSelect, onClose, footer } = props

  // The timer is set before the action runs, so the menu closes even if the action throws.
  function closeAfter(action: () => void) {
    setTimeout(onClose, CLOSE_DELAY_MS)
    action()
  }

  // The list reports its selection as an array, of which the first key counts. If that array is
  // empty, the menu closes without a call of onSelect; the comparison with undefined lets a key of
  // 0 through.
  return (
    <MenuList
      items={items}
      selectedKeys={selectedKey === undefined ? [] : [selectedKey]}
      itemStyle={styles.item}
      titleStyle={styles.title}
      onSelect={([key]) => closeAfter(() => key !== undefined && onSelect(key))}
      menuFooter={
        footer && (
          <Touchable style={styles.footer} onPress={() => closeAfter(footer.onPress)}>
            <VeltoText style={getFont('Font-12B-Blue50')}>{footer.text}</VeltoText>
          </Touchable>
        )
      }
    />
  )
}

const styles = StyleSheet.create({
  item: { height: 40 },
  title: { color: getColor('Gray-55') },
  footer: { height: 44, justifyContent: 'center', borderTopWidth: 1, borderTopColor: getColor('Gray-15') },
})
