import { RecordMode } from '@/domain/members/RecordMode'
import { getRecordModeTheme } from '@/domain/theme/recordModeTheme'
import { type Theme, ThemeColors } from '@/domain/theme/Theme'
import type { ThemeConfig } from '@/domain/theme/ThemeConfig'
import type { OperatingSystem } from '@/platform/device/types'
import { widgetIcons } from '@/resources/pictures/IconRegistry'
import type { Picture } from '@/resources/pictures/Picture'
import type { TextKey } from '@/texts/AppI18n'

/** On iOS the widget carries its pictures itself and is told their names. */
export interface WidgetImage {
  iosName: string
  picture: Picture
}

/** As the widget reads them: of eight digits, the first two are the alpha. */
type WidgetColors = Record<'backgroundBottom' | 'backgroundTop' | 'foreground' | 'legend', string>

export interface WidgetStyle {
  id: number
  nameKey: TextKey
  preview: Picture
  components: { person: WidgetImage; refresh: WidgetImage; start: WidgetImage; colors: WidgetColors }
  /** The only system that can draw it. */
  platform?: OperatingSystem
}

const INKS = {
  dark: { foreground: '#FFFFFF', legend: '#FFFFFF' },
  white: { foreground: '#3C485B', legend: '#747A8E' },
}

function look(tone: keyof typeof INKS, opacity: 0 | 100, backgroundBottom: string, backgroundTop: string) {
  const pictures = widgetIcons[`${tone}-${opacity}`]
  const image = (name: 'person' | 'refresh' | 'start') => ({
    iosName: `widget-${name}-${tone}`,
    picture: pictures[name],
  })
  const colors = { backgroundBottom, backgroundTop, ...INKS[tone] }
  return {
    preview: pictures.preview,
    components: { person: image('person'), refresh: image('refresh'), start: image('start'), colors },
  }
}

export const WidgetStyles: readonly [WidgetStyle, ...WidgetStyle[]] = [
  { id: 1, nameKey: 'widget.darkOpaque', ...look('dark', 100, '#1aFFFFFF', '#0B3049') },
  { id: 2, nameKey: 'widget.lightOpaque', ...look('white', 100, '#F1F2F6', '#FFFFFF') },
  { id: 3, nameKey: 'widget.darkFullyTransparent', platform: 'android', ...look('dark', 0, '#00F1F2F6', '#00FFFFFF') },
  {
    id: 4,
    nameKey: 'widget.lightFullyTransparent',
    platform: 'android',
    ...look('white', 0, '#00F1F2F6', '#00FFFFFF'),
  },
]

export function getWidgetStyleById(id: number | undefined): WidgetStyle | undefined {
  return WidgetStyles.find((style) => style.id === id)
}

/** By the type of a timeline's segment. */
export function getWidgetThemeColors(theme: ThemeConfig | undefined) {
  const period = getRecordModeTheme(theme, RecordMode.Period)
  const pregnancy = getRecordModeTheme(theme, RecordMode.Pregnancy)
  const hex = (color: Theme | null): string | undefined => (color ? ThemeColors[color] : undefined)
  return {
    period: hex(period.period),
    predictPeriod: hex(period.predict),
    ovulation: hex(period.ovulation),
    follicular: hex(period.follicular),
    luteal: hex(period.luteal),
    normal: hex(period.selected),
    pregnancyEarly: hex(pregnancy.early),
    pregnancyMiddle: hex(pregnancy.middle),
    pregnancyLate: hex(pregnancy.late),
    noPeriod: hex(getRecordModeTheme(theme, RecordMode.NoPeriod).active),
  }
}
