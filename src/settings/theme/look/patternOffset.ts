import { HomeIconGroups } from '@/domain/home/homeIcons'

export const PATTERN_ROW_HEIGHT = 90
/** What a group takes besides its rows: the gap above its card, and the card's own edges. */
export const PATTERN_GROUP_EXTRA = 60

/** Where to scroll to bring a pattern's group to the top; nothing when it is in view as it is, or is unknown. */
export function getPatternOffset(homeIcon: string, perRow: number, listHeight: number): number | undefined {
  let top = 0
  for (const { icons } of HomeIconGroups) {
    const bottom = top + PATTERN_GROUP_EXTRA + Math.ceil(icons.length / perRow) * PATTERN_ROW_HEIGHT
    if (icons.some(({ key }) => key === homeIcon)) return bottom > listHeight ? top : undefined
    top = bottom
  }
  return undefined
}
