/*
 * Lays out one month as rows of square day boxes. The weeks come from monthGrid and the marks from
 * the store, and the two meet in the formatted date of each day. The box size follows from the row
 * height and the window width, and the rest of each cell is passed on as the gap.
 */
import { memo } from 'react'
import { StyleSheet, View } from 'react-native'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useRead, useSetting, useToday } from '@/framework/store/hooks'

import { CalendarDay } from '../day/CalendarDay'
import { useHomeLayout } from '../homeLayout'
import { getColumnWidth, getDayWidth, getMargins, getMonthWeeks, PAGE_MARGIN_TOP } from './monthGrid'
import { readHasMarkers, readMonthMarkings } from './readMonthMarkings'

/**
 * The selected day is undefined on other pages, so their prop stays the same when the selection
 * moves within one month.
 */
interface CalendarProps {
  /** The start of its first day. */
  month: number
  /** The start of the selected day, if that lies in this month. */
  selectedDay: number | undefined
  height: number
  onDayPress: (dateTime: number) => void
}

/** The page of one month. A tap leaves the neighbouring pages alone. */
export const Calendar = memo(MonthPage)

function MonthPage({ month, selectedDay, height, onDayPress }: CalendarProps) {
  const markings = useRead((app) => readMonthMarkings(app, month))
  const hasMarkers = useRead(readHasMarkers)
  const theme = useSetting('theme')
  const onlyMonthDay = useSetting('onlyMonthDay')
  // Six weeks, or with onlyMonthDay as few as four, as for February 2026 counted from Sunday.
  const weeks = getMonthWeeks(month, useSetting('weekStart'), onlyMonthDay)
  const today = useToday()
  const { width } = useHomeLayout()
  // Fewer weeks make taller rows, but getDayWidth caps the box, so only the gap grows.
  const rowHeight = height / weeks.length
  const side = getDayWidth(rowHeight, width, hasMarkers)
  // What the box leaves of its cell. For a height of 325 in six rows, a width of 390 and markers,
  // the box is 32 and the gap about 18.9 by 22.2.
  const gap = { x: getColumnWidth(width, hasMarkers) - side, y: rowHeight - side }

  return (
    <View style={{ height, marginTop: PAGE_MARGIN_TOP, ...getMargins(width, hasMarkers) }}>
      {weeks.map((week) => (
        <View key={week[0]} style={styles.week}>
          {week.map((day) => {
            // Days are matched by exact milliseconds below, so selectedDay and today must be
            // starts of days. A day without marks may give undefined, which spreads as nothing;
            // the selected day gets a copy, so the shared markings stay untouched.
            const marking = markings[DateTimeUtil.getFormatDate(day)]
            return (
              <CalendarDay
                key={day}
                dateTime={day}
                marking={day === selectedDay ? { ...marking, selected: true } : marking}
                theme={theme}
                inMonth={DateTimeUtil.isSameMonth(day, month)}
                width={side}
                height={side}
                gap={gap}
                isToday={day === today}
                onlyMonthDay={onlyMonthDay}
                onDayPress={onDayPress}
              />
            )
          })}
        </View>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  week: { flex: 1, flexDirection: 'row' },
})
