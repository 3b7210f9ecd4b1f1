import { getHomeTabs, type HomeTabFilter, type HomeTabKey, withDefaultTab } from '@/domain/home/homeTabs'

/** The first tab in her order that is on, apart from `key`. */
export function findOtherShownTab(filter: HomeTabFilter, key: HomeTabKey): HomeTabKey | undefined {
  return getHomeTabs(filter, true).find((tab) => tab.key !== key && filter[tab.key]?.on)?.key
}

/** The last tab that is on stays on. When the default tab is switched off, another becomes the default. */
export function withTabSwitched(filter: HomeTabFilter, key: HomeTabKey, on: boolean): HomeTabFilter {
  if (on) return { ...filter, [key]: { ...filter[key], on } }
  const other = findOtherShownTab(filter, key)
  if (!other) return filter
  const next = filter[key]?.sel ? withDefaultTab(filter, other) : filter
  return { ...next, [key]: { ...next[key], on } }
}
