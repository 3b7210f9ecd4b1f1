import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { Utils } from '@/framework/util/Utils'

interface GridProps<Item> {
  items: readonly Item[]
  columns: number
  renderItem: (item: Item, index: number) => ReactNode
}

/** Columns of equal width; a short last row keeps to the left. */
export function Grid<Item>({ items, columns, renderItem }: GridProps<Item>) {
  return Utils.split2Rows(items, columns).map((cells, row) => (
    <View key={row} style={styles.row}>
      {cells.map((item, column) => (
        <View key={column} style={styles.cell}>
          {item !== null && renderItem(item, row * columns + column)}
        </View>
      ))}
    </View>
  ))
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  cell: { flex: 1 },
})
