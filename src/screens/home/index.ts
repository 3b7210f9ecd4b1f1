/** What the Home screen offers to other features. */
export { CalendarDay } from './day/CalendarDay'
export type { DayMarking } from './day/DayMarking'
export { HeaderStrip, StripButton, StripDivider } from './header/HeaderStrip'
export { StatusPicture } from './header/StatusPicture'
export { HomeIndex } from './HomeIndex'
export { DayIndicator } from './legend/DayIndicator'
export { useCalendarLangChoice, useLanguageChoice, useWeekStartChoice } from './menu/choices'
export { HomeMenu, type HomeMenuHandle } from './menu/HomeMenu'
