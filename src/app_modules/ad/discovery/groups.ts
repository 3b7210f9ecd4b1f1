import { LayoutConstants } from '@/framework/ui/layout/LayoutConstants'

import { AppGroups, type AppKey } from '../catalogue/VeltoApps'

// Every height is fixed, so the list can scroll to a group without measuring it.
export const CARD_HEIGHT = 100
export const CARD_GAP = 20
export const TITLE_HEIGHT = 22
export const ABOVE_GROUP = 20
const BELOW_GROUP = 10
const BOTTOM_SPACE = LayoutConstants.tabBarHeight + LayoutConstants.pageMarginBottom - BELOW_GROUP

const VISIBLE_SHARE = 0.25

export interface DiscoveryGroup {
  titleKey: (typeof AppGroups)[number]['titleKey']
  appKeys: AppKey[]
  /** From the top of the list. */
  offset: number
  height: number
}

/** The groups that have any of these applications, which keep their order. */
export function getGroups(listed: readonly AppKey[]): DiscoveryGroup[] {
  const groups: DiscoveryGroup[] = []
  let offset = 0
  for (const group of AppGroups) {
    const appKeys = listed.filter((appKey) => group.appKeys.some((member) => member === appKey))
    if (!appKeys.length) continue
    const height = ABOVE_GROUP + TITLE_HEIGHT + appKeys.length * (CARD_GAP + CARD_HEIGHT) + BELOW_GROUP
    groups.push({ titleKey: group.titleKey, appKeys, offset, height })
    offset += height
  }
  return groups
}

/** The room after the last group: enough for the tab bar, and for that group to be scrolled to the top. */
export function getEndSpace(groups: readonly DiscoveryGroup[], listHeight: number): number {
  return Math.max(BOTTOM_SPACE, listHeight - (groups.at(-1)?.height ?? 0))
}

/** The index of the first group that has at least a quarter of its height below the top edge. */
export function findFirstVisible(groups: readonly DiscoveryGroup[], scrolled: number): number {
  const index = groups.findIndex(({ offset, height }) => offset + height - scrolled >= height * VISIBLE_SHARE)
  return index < 0 ? groups.length - 1 : index
}
