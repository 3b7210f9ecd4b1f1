import type { ComponentType } from 'react'

import type { Picture } from '@/resources/pictures/Picture'

export interface TabScreenProps {
  selected: boolean
  /** The bar covers this much of the screen at the bottom. */
  tabBarHeight: number
}

export interface TabEntry {
  key: string
  title: string
  icon: Picture
  iconSelected: Picture
  component: ComponentType<TabScreenProps>
  /** Built at once instead of at its first selection. */
  preload?: boolean
  showBadge?: boolean
}
