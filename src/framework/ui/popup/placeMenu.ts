export interface Size {
  width: number
  height: number
}

export interface Frame extends Size {
  x: number
  y: number
}

/** The window, and how much of it the system's bars cover. */
export interface Display extends Size {
  top?: number
  bottom?: number
}

const GAP = 5
const SIDE_MARGIN = 30

/** Below the button, from its left edge. Without room there, it ends at the right edge or stands above the button. */
export function placeMenu(button: Frame, menu: Size, display: Display): { left: number; top: number } {
  const below = button.y + button.height + GAP
  const overrunsRight = button.x >= 0 && button.x + menu.width > display.width - SIDE_MARGIN
  const overrunsBottom = below >= 0 && below + menu.height > display.height - (display.bottom ?? 0)
  const rightAligned = Math.max(SIDE_MARGIN, button.x + button.width - menu.width)
  return {
    left: overrunsRight ? Math.min(rightAligned, Math.max(0, display.width - menu.width)) : button.x,
    top: overrunsBottom ? Math.max(display.top ?? 0, button.y - GAP - menu.height) : below,
  }
}
