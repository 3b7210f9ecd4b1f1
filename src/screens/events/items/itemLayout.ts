/** The measures of an item. They are fixed, so that the list knows where a row stands before it has been built. */
import type { EventInfo } from '@/domain/events/EventInfo'

export const ItemSize = {
  /** From the item's top to the content of its card. */
  head: 50,
  minContent: 56,
  foot: 10,
  gap: 30,
  gridRow: 80,
  valueRow: 44,
  addLine: 44,
  afterValueRows: 5,
} as const

/** The width that an item with entries gives to its icon. */
export const TYPE_COLUMN = 54

export const hasEnumValues = (event: EventInfo): boolean => event.values.length > 1

/** An item with entries gives the first column to its icon. */
export function getValuesPerRow(event: EventInfo, displayWidth: number): number {
  const columns = Math.max(2, Math.min(5, Math.floor((displayWidth - 90) / 54)))
  return event.isFreeInput ? columns - 1 : columns
}

/** With the gap that follows it. */
export function getItemLength(event: EventInfo, displayWidth: number, valueCount: number, nameCount: number): number {
  const gridRows = Math.ceil(countCells(event, nameCount) / getValuesPerRow(event, displayWidth))
  const valueRows = valueCount && valueCount * ItemSize.valueRow + ItemSize.afterValueRows
  const content = gridRows * ItemSize.gridRow + (event.isFreeInput ? valueRows + ItemSize.addLine : 0)
  return ItemSize.head + Math.max(ItemSize.minContent, content) + ItemSize.foot + ItemSize.gap
}

function countCells(event: EventInfo, nameCount: number): number {
  if (event.isCustomized) return nameCount
  return event.isFreeInput && !hasEnumValues(event) ? 0 : event.values.length
}
