import { clamp } from '@/engine/cycle/numbers'
import { CAPTION_LINE } from '@/framework/ui/text/captionFit'

/** How the items of the day drawer share the room between its bar and the tab bar. */
export interface DrawerLayout {
  top: number
  iconSize: number
  buttonWidth: number
  /** The width of both buttons and the divider; 0 without buttons. */
  buttonsWidth: number
  eventWidth: number
  rowHeight: number
}

export const SIDE_MARGIN = 8
export const CAPTION_GAP = 4

const ITEM_WIDTH = 54
const WIDE_BUTTON = 78
const AROUND_BUTTONS = 15
const MIN_COLUMN_WIDTH = ITEM_WIDTH + 6
const ROW_GAP = { least: 3, most: 24 }
/** At least so much of the next row's icons must show, or it looks like a smudge. */
const LEAST_GLIMPSE = 14
/** The height below the bar that each needs: with less, the hump of the tab bar would cover part of a caption. */
const ROOM_FOR = { fullIcons: 77, twoLines: 88 }

interface DrawerRoom {
  width: number
  /** At rest. */
  height: number
  buttons: 'none' | 'short' | 'long'
}

export function getDrawerLayout({ width, height, buttons }: DrawerRoom): DrawerLayout {
  const [top, iconSize] = height < ROOM_FOR.fullIcons ? [0, 28] : [6, 36]
  const buttonWidth = buttons === 'long' && height < ROOM_FOR.twoLines ? WIDE_BUTTON : ITEM_WIDTH
  const buttonsWidth = buttons === 'none' ? 0 : 2 * buttonWidth + AROUND_BUTTONS
  const rest = width - 2 * SIDE_MARGIN - buttonsWidth
  return {
    top,
    iconSize,
    buttonWidth,
    buttonsWidth,
    eventWidth: Math.floor(rest / Math.floor(rest / MIN_COLUMN_WIDTH)),
    rowHeight: getRowHeight(height - top, iconSize),
  }
}

/** The room ends across the icons of a row, so that a list which goes on does not look complete. */
function getRowHeight(room: number, iconSize: number): number {
  const itemHeight = iconSize + CAPTION_GAP + CAPTION_LINE
  const least = itemHeight + ROW_GAP.least
  const rows = Math.max(1, Math.floor((room - LEAST_GLIMPSE) / least))
  return clamp(Math.floor((room - (2 / 3) * iconSize) / rows), least, itemHeight + ROW_GAP.most)
}
