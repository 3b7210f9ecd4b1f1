import type { ComponentType } from 'react'

import type { Picture } from '@/resources/pictures/Picture'

export interface TabScreenProps {
  selected: boolean
  /** Starts at 1 and grows with every change of tab. */
  tabChangeCounter: number
  /** The bar lies over this much of the screen's lower end. */
  tabBarHeight: number
  /** The safe-area inset at the bottom of the window. */
  tabBarBottom: number
}

export interface TabEntry {
  key: string
  title: string
  /** Asked again whenever the language changes; an empty answer leaves `title`. */
  getLocalTitle?: () => string
  icon: Picture
  iconSelected: Picture
  component: ComponentType<TabScreenProps>
  /** Built at once instead of at its first selection. */
  preload?: boolean
  showBadge?: boolean
}
