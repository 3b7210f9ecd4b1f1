import { getBannerIcon } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import type { TextKey } from '@/texts/AppI18n'

const PICTURES = {
  calendar: 'calendar',
  circle: 'period',
  weight: 'weight',
  temp: 'temperature',
  height: 'height',
  sleep: 'sleep',
} as const

export type HomeTabKey = keyof typeof PICTURES

const TAB_KEYS: readonly HomeTabKey[] = ['calendar', 'circle', 'weight', 'temp', 'height', 'sleep']

export interface HomeTab {
  key: HomeTabKey
  nameKey: TextKey
  icon: Picture
  iconSelected: Picture
  /** The home screen opens on this tab. */
  sel?: boolean
}

/** Which tabs she has switched on, and in what order. */
export interface HomeTabFilter extends Partial<Record<HomeTabKey, { on?: boolean; sel?: boolean }>> {
  sorted?: readonly HomeTabKey[]
}

export function getDefaultHomeTabs(): HomeTab[] {
  return TAB_KEYS.map((key) => ({
    key,
    nameKey: `types.tab_${key}`,
    icon: getBannerIcon(`${PICTURES[key]}-gray`),
    iconSelected: getBannerIcon(`${PICTURES[key]}-dark`),
  }))
}

export function getDefaultHomeTabFilter(): HomeTabFilter {
  return {
    calendar: { on: true, sel: true },
    circle: { on: true },
    weight: { on: true },
    temp: { on: true },
    height: { on: false },
    sleep: { on: false },
    sorted: [...TAB_KEYS],
  }
}

/** The tabs in her order. With none switched on she gets them all, never an empty home screen. */
export function getHomeTabs(stored?: HomeTabFilter | null, all = false): HomeTab[] {
  const filter = stored ?? getDefaultHomeTabFilter()
  const order = filter.sorted ?? TAB_KEYS
  const tabs = getDefaultHomeTabs()
  const switchedOn = tabs.filter(({ key }) => filter[key]?.on)
  return (all || switchedOn.length === 0 ? tabs : switchedOn)
    .sort((a, b) => order.indexOf(a.key) - order.indexOf(b.key))
    .map((tab) => ({ ...tab, sel: filter[tab.key]?.sel }))
}

export function withDefaultTab(filter: HomeTabFilter, key: HomeTabKey): HomeTabFilter {
  const next = { ...filter }
  for (const tab of TAB_KEYS) next[tab] = { on: false, ...filter[tab], sel: false }
  return { ...next, [key]: { on: true, sel: true } }
}

/** Two phones may have chosen two default tabs, or switched off the other's. Then that of `theirs` counts. */
export function settleHomeTabFilter(merged: HomeTabFilter, theirs: HomeTabFilter): HomeTabFilter {
  const [tab, another] = TAB_KEYS.filter((key) => merged[key]?.sel)
  if (tab && !another && merged[tab]?.on) return merged
  return withDefaultTab(merged, TAB_KEYS.find((key) => theirs[key]?.sel) ?? tab ?? 'calendar')
}
