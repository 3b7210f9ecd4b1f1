import { Theme, ThemeShape } from './Theme'

type Colors<Key extends string> = Record<Key, Theme>

/** "selectedNull" is the selected day when it has no other mark. */
export type PeriodColors = Colors<
  | 'period'
  | 'ovulation'
  | 'follicular'
  | 'luteal'
  | 'selectedNull'
  | 'predictPeriod'
  | 'predictOvulation'
  | 'recordOvulation'
>
export type PregnancyColors = Colors<'start' | 'stop' | 'early' | 'mid' | 'late' | 'selectedNull'>
export type NoPeriodColors = Colors<'start' | 'resume' | 'noPeriod' | 'selectedNull'>

/** The setting "theme". One saved by an earlier version may lack colours: read them with `getRecordModeTheme`. */
export interface ThemeConfig {
  homeIcon: string
  shape: ThemeShape
  icons: Partial<PeriodColors>
  modeIcons?: { pregnancy?: Partial<PregnancyColors>; noPeriod?: Partial<NoPeriodColors> }
}

export function getDefaultThemeIcons(): PeriodColors {
  return {
    period: Theme.Red,
    ovulation: Theme.Yellow,
    follicular: Theme.Blue,
    luteal: Theme.Yellow,
    selectedNull: Theme.Green,
    predictPeriod: Theme.Red,
    predictOvulation: Theme.Red,
    recordOvulation: Theme.Red,
  }
}

export function getDefaultPregnancyThemes(): PregnancyColors {
  return {
    start: Theme.Cyan,
    stop: Theme.Pink,
    early: Theme.Cyan,
    mid: Theme.Yellow,
    late: Theme.Pink,
    selectedNull: Theme.Green,
  }
}

export function getDefaultNoPeriodThemes(): NoPeriodColors {
  return { start: Theme.Blue, resume: Theme.Blue, noPeriod: Theme.Blue, selectedNull: Theme.Green }
}

const DRAWN_PATTERNS = ['bunny', 'plant-1'] as const

/** Each call picks the home pattern at random. */
export function getDefaultTheme(): ThemeConfig {
  return {
    homeIcon: DRAWN_PATTERNS[Math.random() < 0.5 ? 0 : 1],
    shape: ThemeShape.Rect,
    icons: getDefaultThemeIcons(),
    modeIcons: { pregnancy: getDefaultPregnancyThemes(), noPeriod: getDefaultNoPeriodThemes() },
  }
}

/** The default as it was before `theme` was made of it. A pattern that may have been drawn counts as drawn. */
export function getDefaultThemeOf({ homeIcon }: ThemeConfig): ThemeConfig {
  const drawn = DRAWN_PATTERNS.find((pattern) => pattern === homeIcon)
  return { ...getDefaultTheme(), ...(drawn && { homeIcon: drawn }) }
}
