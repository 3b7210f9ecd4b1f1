import {
  bannerIcons,
  baseIcons,
  bottomDrawerIcons,
  characterIcons,
  commonIcons,
  guideIcons,
  markerIcons,
  operationIcons,
  statIcons,
  statusIcons,
  tabIcons,
  themeIcons,
  widgetIcons,
} from '../generated/pictures/tables'
import type { Picture } from './Picture'

export {
  bannerIcons,
  baseIcons,
  bottomDrawerIcons,
  characterIcons,
  commonIcons,
  operationIcons,
  statIcons,
  statusIcons,
  tabIcons,
  themeIcons,
  widgetIcons,
}

const iconGroups = {
  common: commonIcons,
  tab: tabIcons,
  operation: operationIcons,
  'bottom-drawer': bottomDrawerIcons,
  stat: statIcons,
  status: statusIcons,
  banner: bannerIcons,
  guide: guideIcons,
  ...baseIcons,
}

export type IconGroup = keyof typeof iconGroups
export type IconKey<Group extends IconGroup> = keyof (typeof iconGroups)[Group] & string
export type CommonIconKey = IconKey<'common'>
export type BaseIconGroup = keyof typeof baseIcons
export type ThemeIconColor = keyof typeof themeIcons
export type ThemeIconKey = keyof typeof themeIcons.red

type Tables = Partial<Record<string, Partial<Record<string, Picture>>>>

const lookUp = (tables: Tables, table: string, key: string) => tables[table]?.[key]

export function getIcon(key: CommonIconKey): Picture
export function getIcon<Group extends IconGroup>(key: IconKey<Group>, group: Group): Picture
export function getIcon(key: ThemeIconKey, group: IconGroup | undefined, color: ThemeIconColor): Picture | undefined
export function getIcon(key: string, group: IconGroup = 'common', color?: ThemeIconColor) {
  return color ? lookUp(themeIcons, color, key) : lookUp(iconGroups, group, key)
}

export const getCommIcon = (key: CommonIconKey): Picture => commonIcons[key]

export const getBaseIcon = <Group extends BaseIconGroup>(group: Group, key: IconKey<Group>): Picture =>
  getIcon(key, group)

export const getBannerIcon = (key: IconKey<'banner'>): Picture => bannerIcons[key]

export const getTabIcon = (key: IconKey<'tab'>): Picture => tabIcons[key]

/** Red when no colour is given. "white" has only the four boundary marks, and a stored colour may be unknown. */
export function getThemeIcon(color: ThemeIconColor | null | undefined, key: ThemeIconKey): Picture | undefined {
  return color === null ? undefined : lookUp(themeIcons, color ?? 'red', key)
}

export const markerShapes = ['flag', 'four-pointed-star', 'lightning', 'pill', 'drop', 'sun', 'tree', 'heart'] as const
export const markerThemes = ['pink', 'red', 'yellow', 'green', 'cyan', 'blue', 'purple', 'black'] as const

export type MarkerShape = (typeof markerShapes)[number]
export type MarkerTheme = (typeof markerThemes)[number]
export type MarkerKey = `${MarkerShape}-${MarkerTheme}`
export type ThemeMarkerIcon = { key: MarkerKey; shape: MarkerShape; theme: MarkerTheme; source: Picture }

export const themeMarkerIcons: readonly ThemeMarkerIcon[] = markerShapes.flatMap((shape) =>
  markerThemes.map((theme) => ({ key: `${shape}-${theme}` as const, shape, theme, source: markerIcons[theme][shape] })),
)

/** Takes any text, because the key comes from a member's stored settings. */
export const getThemeMarkerIcon = (key: string | undefined): Picture | undefined =>
  themeMarkerIcons.find((marker) => marker.key === key)?.source
