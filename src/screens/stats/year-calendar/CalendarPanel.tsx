/*
 * Shows one year as twelve small month drawings in a scrolling grid, three to a row. The day types
 * come from the year's marked dates, `drawMonth` turns each month's into shapes and numerals, and
 * these are drawn as one SVG per month. When the current year opens late in the year, the list
 * jumps to its end so that today's month is in view.
 */
import { useRef } from 'react'
import { ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native'
import Svg from 'react-native-svg'

import { DayType } from '@/domain/cycle/DayType'
import { RecordMode } from '@/domain/members/RecordMode'
import { getRecordModeTheme } from '@/domain/theme/recordModeTheme'
import { daysOf, monthOf, startOf } from '@/engine/cycle/days'
import { KnownLang } from '@/framework/constants'
import { getMonthI18nName } from '@/framework/dates/dateNames'
import { useRead, useSetting, useToday } from '@/framework/store/hooks'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { MoreMark } from '@/framework/ui/scroll/MoreMark'
import { useScrollEnds } from '@/framework/ui/scroll/useScrollEnds'
import { TAB_BAR_HEIGHT } from '@/framework/ui/tab-bar/TabBar'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { range } from '@/framework/ui/wheel/PickerOption'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { useShownYear } from '../controls/useYearChoice'
import { Numerals, Shapes } from '../SvgBatches'
import { drawMonth, MONTH_HEIGHT, MONTH_WIDTH } from './monthDrawing'

const SIDE_PADDING = 5
/** The first month of the row that a short phone does not show at once. */
const LAST_ROW = 9
/**
 * Taken off each month's third of the screen, so that neighbouring months stay apart.
 */
const LEAST_GAP = 12

/** The twelve months of a year, with the days in the colours of her calendar. */
export function CalendarPanel() {
  const year = useShownYear('calendarYear')
  // The marks are keyed by the start of a day, so each day must go through `startOf` before the
  // lookup. A day without a mark counts as normal.
  const marks = useRead((app) => app.StatService.getYearMarkedDates())
  // `month` counts from 0. The 15th merely names the month, and being mid-month it is far from
  // either border.
  const getDayTypes = (month: number) =>
    daysOf(monthOf(new Date(year, month, 15).getTime())).map(
      (day) => marks.get(startOf(day))?.dayType ?? DayType.Normal,
    )

  const list = useRef<ScrollViewInstance>(null)
  const { hasBefore, listeners } = useScrollEnds('y')
  const today = new Date(useToday())
  // Runs when the content has got its size, since before that there is no end to scroll to. It
  // acts only from October on and only in the current year; other years open at the top.
  function showToday() {
    if (today.getFullYear() === year && today.getMonth() >= LAST_ROW) list.current?.scrollToEnd({ animated: false })
  }

  return (
    <View style={styles.panel}>
      <ScrollView
        {...listeners}
        ref={list}
        onContentSizeChange={showToday}
        tabIndex={0}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.year}
      >
        {range(0, 11).map((month) => (
          <CalendarMonth key={month} month={month} days={getDayTypes(month)} />
        ))}
      </ScrollView>
      {hasBefore && <MoreMark side="up" style={styles.above} />}
    </View>
  )
}

/**
 * Draws one month and describes it to screen readers as a single image, because the drawn digits
 * are not text to them.
 */
function CalendarMonth({ month, days }: { month: number; days: readonly DayType[] }) {
  const { t, language } = useTrans()
  // On a narrow screen the months shrink rather than run into each other.
  const width = Math.min(MONTH_WIDTH, Math.floor((useLayout().screenWidth - 2 * SIDE_PADDING) / 3) - LEAST_GAP)
  // The colours are those of the period mode, whichever mode she records in. The drawing keeps its
  // own fixed units, and the `viewBox` scales it: at a screen width of 320 the month is min(98,
  // 103 - 12) = 91 wide and 65 high.
  const { marks, light, dark } = drawMonth(days, getRecordModeTheme(useSetting('theme'), RecordMode.Period))
  // Index 0 is the first of the month, hence the 1 added.
  const periodDays = days.flatMap((dayType, index) => (dayType === DayType.Period ? index + 1 : []))
  // With period days 3, 4 and 5 the label reads the month, the word for period and "3, 4, 5".
  // Without any it is the month alone.
  const summary = periodDays.length ? `, ${t('stat.periodLabel')}: ${periodDays.join(', ')}` : ''

  return (
    <View accessible role="img" aria-label={getMonthI18nName(month, t) + summary} style={styles.month}>
      <View style={[styles.header, { width }]}>
        <VeltoText style={styles.number}>{month + 1}</VeltoText>
        {language !== KnownLang.en && <VeltoText style={styles.unit}>{t('date.month')}</VeltoText>}
      </View>
      <Svg width={width} height={(MONTH_HEIGHT * width) / MONTH_WIDTH} viewBox={`0 0 ${MONTH_WIDTH} ${MONTH_HEIGHT}`}>
        <Shapes shapes={marks} />
        <Numerals numerals={dark} font={getFont('Font-8N-Black20')} />
        <Numerals numerals={light} font={getFont('Font-8N-White')} />
      </Svg>
    </View>
  )
}

/**
 * A month's width of a third makes four rows, on which `LAST_ROW` depends. `flexGrow` lets the
 * rows spread over a tall screen, and the bottom padding keeps the last row clear of the tab bar.
 */
const styles = StyleSheet.create({
  panel: { flex: 1 },
  above: { top: -2, alignSelf: 'center' },
  year: {
    flexGrow: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'space-evenly',
    rowGap: 12,
    paddingHorizontal: SIDE_PADDING,
    paddingBottom: TAB_BAR_HEIGHT + 20,
  },
  month: { width: '33.33%', alignItems: 'center' },
  header: {
    ...BaseStyles.flexRow,
    alignItems: 'baseline',
    gap: 2,
    paddingLeft: 3,
    marginBottom: 4,
  },
  number: getFont('Font-16B-Black20'),
  unit: getFont('Font-10N-Gray55'),
})
