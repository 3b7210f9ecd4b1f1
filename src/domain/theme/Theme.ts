import type { TextKey } from '@/texts/AppI18n'

/** The colours in which a kind of day can be drawn. */
export const Theme = {
  Pink: 'pink',
  Red: 'red',
  Yellow: 'yellow',
  Green: 'green',
  Cyan: 'cyan',
  Blue: 'blue',
  Purple: 'purple',
  Black: 'black',
} as const
export type Theme = (typeof Theme)[keyof typeof Theme]

/** In the order in which they are offered. */
export const Themes: readonly Theme[] = Object.values(Theme)

export const ThemeColors = {
  pink: '#FF719E',
  red: '#FA7C8D',
  yellow: '#F5AE31',
  green: '#52AFB3',
  cyan: '#56B3CA',
  blue: '#5693CC',
  purple: '#9E71D3',
  black: '#566881',
} as const satisfies Record<Theme, string>

export const ThemeShape = { Rect: 'rect', Circle: 'circle' } as const
export type ThemeShape = (typeof ThemeShape)[keyof typeof ThemeShape]

export const ThemeShapes: readonly { key: ThemeShape; nameKey: TextKey }[] = [
  { key: ThemeShape.Rect, nameKey: 'types.theme_rect' },
  { key: ThemeShape.Circle, nameKey: 'types.theme_circle' },
]
