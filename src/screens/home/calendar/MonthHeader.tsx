/*
 * Renders the month's title, which is pressed to choose another month, and the row of weekday
 * names beneath it. It takes its margins and column widths from the same monthGrid functions as
 * the calendar pages, so that names and days line up. The language of the app and the calendarLang
 * setting together decide how month and weekdays are written.
 */
import { StyleSheet, View } from 'react-native'

import { CalendarLang } from '@/domain/languages'
import { KnownLang } from '@/framework/constants'
import { getMonthFullName, getMonthI18nName, getWeekDayCNName, getWeekDayShortName } from '@/framework/dates/dateNames'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useRead, useSetting } from '@/framework/store/hooks'
import { useListSelectDlg } from '@/framework/ui/dialogs/DialogHooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'
import { getCommIcon } from '@/resources/pictures/IconRegistry'
import { useCalendarLangChoice } from '@/settings/choices'
import { useTrans } from '@/texts/AppI18n'

import { useHomeLayout } from '../homeLayout'
import {
  getColumnWidth,
  getMargins,
  getWeekOrder,
  MAX_DAY_WIDTH,
  MONTH_HEADER_HEIGHT,
  WEEKDAY_ROW_HEIGHT,
} from './monthGrid'
import { readHasMarkers } from './readMonthMarkings'

interface MonthHeaderProps {
  /**
   * A time in the month shown; only its year and month are used.
   */
  month: number
  /** Left blank above the weekdays. */
  clearance: number
  onPress: () => void
}

/** The name of the month, and those of the weekdays over their columns. */
export function MonthHeader({ month, clearance, onPress }: MonthHeaderProps) {
  const { t, language } = useTrans()
  // English as the app language overrides the calendarLang setting, so characters need both
  // conditions.
  const inCharacters = useSetting('calendarLang') === CalendarLang.ZH && language !== KnownLang.en
  // Counts from 0 for January, which is what both name functions are given.
  const monthIndex = new Date(month).getMonth()
  const { width } = useHomeLayout()
  // Must be the same reading that the pages use. With markers the margins shift and the columns
  // change width, so a different value here would move the names off their days. At a width of 390
  // with markers a column is about 50.9 wide, which indents the title by about 9.4.
  const hasMarkers = useRead(readHasMarkers)
  // In line with the boxes of the first column.
  const paddingHorizontal = (getColumnWidth(width, hasMarkers) - MAX_DAY_WIDTH) / 2
  return (
    <View style={getMargins(width, hasMarkers)}>
      <Touchable style={[styles.month, { paddingHorizontal, marginBottom: clearance }]} onPress={onPress}>
        <View style={styles.numberLine}>
          <VeltoText maxFontSizeMultiplier={1.3} style={styles.number}>
            {DateTimeUtil.getFormatDate(month, true, true, false)}
          </VeltoText>
          <MyImage source={getCommIcon('triangle-down')} style={styles.triangle} />
        </View>
        <VeltoText maxFontSizeMultiplier={1.3} style={styles.name}>
          {inCharacters ? getMonthI18nName(monthIndex, t) : getMonthFullName(monthIndex)}
        </VeltoText>
      </Touchable>
      <Weekdays inCharacters={inCharacters} />
    </View>
  )
}

/**
 * The names in the order of the columns. Outside English the whole row is a button for choosing
 * how they are written.
 */
function Weekdays({ inCharacters }: { inCharacters: boolean }) {
  const { t, language } = useTrans()
  // These hooks stand before the early return for English, because hooks must run in the same
  // order on every render.
  const [dialog, showList] = useListSelectDlg()
  const writing = useCalendarLangChoice(showList, 'home.calendarLangDisplay')
  // A weekStart of 0 puts Sunday first; any other value puts Monday first. The remainder by 6 is 0
  // for 0 and 6 alone, so Sunday and Saturday get the weekend colour wherever they stand. In
  // characters, the first one of the name is dropped.
  const names = getWeekOrder(useSetting('weekStart')).map((weekday) => (
    <VeltoText key={weekday} maxFontSizeMultiplier={1.3} style={[styles.weekday, weekday % 6 === 0 && styles.weekend]}>
      {inCharacters ? getWeekDayCNName(weekday).slice(1) : getWeekDayShortName(weekday).toUpperCase()}
    </VeltoText>
  ))
  // In English the choice would change nothing, as inCharacters is false whatever the setting, so
  // the row is not pressable.
  if (language === KnownLang.en) return <View style={styles.weekdays}>{names}</View>

  return (
    <>
      <Touchable label={t('home.calendarLangDisplay')} style={styles.weekdays} onPress={writing.action}>
        {names}
      </Touchable>
      {dialog}
    </>
  )
}

/**
 * getCalendarHeight subtracts the heights of the month and weekday rows, so they are fixed here by
 * the same constants. Were they left to the text, the pages could outgrow the panel.
 */
const styles = StyleSheet.create({
  month: {
    alignSelf: 'flex-start',
    alignItems: 'flex-start',
    height: MONTH_HEADER_HEIGHT,
    paddingTop: 25,
  },
  numberLine: { ...BaseStyles.flexRowLeft, gap: 6 },
  number: { ...getFont('Font-16B-Black20'), lineHeight: 18 },
  name: { ...getFont('Font-10N-Gray50'), lineHeight: 13 },
  triangle: { width: 8, height: 8 },
  weekdays: { ...BaseStyles.flexRowLeft, height: WEEKDAY_ROW_HEIGHT },
  weekday: { ...getFont('Font-10B-Gray50'), flex: 1 },
  weekend: { color: getColor('Red-40') },
})
