import { LangType } from '@/framework/constants'
import type { TextKey } from '@/texts/AppI18n'

/** Each language is written in itself, so that she finds hers whatever language the screen is in. */
export const LangTypes: readonly ({ key: LangType } & ({ nameKey: TextKey } | { name: string }))[] = [
  { key: LangType.System, nameKey: 'setting.followSystem' },
  { key: LangType.Zh, name: '简体中文' },
  { key: LangType.ZhTW, name: '繁體中文' },
  { key: LangType.En, name: 'English' },
]

/** How the calendar writes months and weekdays: in letters, or in characters. */
export const CalendarLang = { ZH: 'zh', EN: 'en' } as const
export type CalendarLang = (typeof CalendarLang)[keyof typeof CalendarLang]

export const CalendarLangs: readonly { key: CalendarLang; nameKey: TextKey }[] = [
  { key: CalendarLang.EN, nameKey: 'types.calendar_lang_letter' },
  { key: CalendarLang.ZH, nameKey: 'types.calendar_lang_text' },
]
