/**
 * Names of months (0 is January) and weekdays (0 is Sunday). The translated ones take the `t` of `useTrans`, so that a
 * screen draws them again when the language changes.
 */
const MONTHS = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
] as const
const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'] as const
const CHINESE_WEEKDAYS = ['周日', '周一', '周二', '周三', '周四', '周五', '周六']

type Month = Lowercase<(typeof MONTHS)[number]>
type Weekday = Lowercase<(typeof WEEKDAYS)[number]>
type TranslateDate = (key: `date.${Weekday}` | `date.month_${Month}` | `date.month_short_${Month}`) => string

function lowerCase<Name extends string>(name: Name): Lowercase<Name> {
  // The standard library types the result as any string.
  return name.toLowerCase() as Lowercase<Name>
}

export function getMonthFullName(month: number): string {
  return MONTHS[month] ?? ''
}

export function getMonthI18nName(month: number, t: TranslateDate): string {
  const name = MONTHS[month]
  return name ? t(`date.month_${lowerCase(name)}`) : ''
}

export function getMonthShortI18nName(month: number, t: TranslateDate): string {
  const name = MONTHS[month]
  return name ? t(`date.month_short_${lowerCase(name)}`) : ''
}

export function getWeekDayShortName(weekday: number): string {
  return WEEKDAYS[weekday]?.slice(0, 3) ?? ''
}

export function getWeekDayCNName(weekday: number): string {
  return CHINESE_WEEKDAYS[weekday] ?? ''
}

export function getWeekDayName(weekday: number, t: TranslateDate): string {
  const name = WEEKDAYS[weekday]
  return name ? t(`date.${lowerCase(name)}`) : ''
}
