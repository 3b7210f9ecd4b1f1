import { useDeferredValue, useEffect, useRef, useState } from 'react'
import { View } from 'react-native'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useSelectDateDlg } from '@/framework/ui/dialogs/DialogHooks'
import { Pager, type PagerHandle } from '@/framework/ui/pager/Pager'
import { useTrans } from '@/texts/AppI18n'

import { useHomeLayout } from '../homeLayout'
import type { HomePanelProps } from '../HomePanel'
import { Calendar } from './Calendar'
import { getCalendarHeight, getMonthsBetween, PILL_CLEARANCE } from './monthGrid'
import { MonthHeader } from './MonthHeader'

/** The pages reach this many months to either side of the pivot. */
const REACH = 24
/** A day tapped further from the pivot than this becomes the pivot, so that she does not run out of pages. */
const DRIFT = 12
const PAGES = Array.from({ length: 2 * REACH + 1 }, (_, page) => page)

/** The current member's days, month by month. The page shown is always that of the selected day. */
export function CalendarPanel({ dateTime, height, onDateChange }: HomePanelProps) {
  const { t } = useTrans()
  const [monthDialog, chooseMonth] = useSelectDateDlg({ hideDays: true })
  const clearance = useHomeLayout().isLow ? 0 : PILL_CLEARANCE
  const month = DateTimeUtil.getMonthFirstTime(dateTime)
  const [pivot, setPivot] = useState(month)
  const [knownDay, setKnownDay] = useState(dateTime)

  // When a day is selected elsewhere, as by the "today" button, the pages are laid out around it.
  if (!DateTimeUtil.isSameDay(knownDay, dateTime)) {
    setKnownDay(dateTime)
    setPivot(month)
  }

  function select(day: number, movesPivot = false) {
    setKnownDay(day)
    if (movesPivot) setPivot(DateTimeUtil.getMonthFirstTime(day))
    onDateChange(day)
  }

  return (
    <View style={{ height }}>
      <MonthHeader
        month={month}
        clearance={clearance}
        onPress={() => chooseMonth(t('home.selectMonth'), dateTime, (date) => select(date.getTime(), true))}
      />
      <MonthPager
        key={pivot}
        pivot={pivot}
        dateTime={dateTime}
        height={getCalendarHeight(height - clearance)}
        onDayPress={(day) => select(day, Math.abs(getMonthsBetween(pivot, day)) > DRIFT)}
        onDateChange={select}
      />
      {monthDialog}
    </View>
  )
}

interface MonthPagerProps extends HomePanelProps {
  pivot: number
  onDayPress: (dateTime: number) => void
}

function MonthPager({ pivot, dateTime, height, onDayPress, onDateChange }: MonthPagerProps) {
  const pager = useRef<PagerHandle>(null)
  const index = REACH + getMonthsBetween(pivot, dateTime)
  const shownIndex = useRef(index)
  // The neighbours are built afterwards and in slices, so that they hold up neither the start nor a swipe.
  const builtAround = useDeferredValue<number | null>(index, null)
  const isBuilt = (page: number) => page === index || (builtAround !== null && Math.abs(page - builtAround) <= 1)

  // After a swipe the pager is there already, and may be under her finger again.
  useEffect(() => {
    if (shownIndex.current !== index) pager.current?.scrollTo(index)
    shownIndex.current = index
  }, [index])

  function onSwipedTo(page: number) {
    shownIndex.current = page
    onDateChange(DateTimeUtil.addMonths(dateTime, page - index))
  }

  return (
    <Pager
      ref={pager}
      keys={PAGES}
      index={index}
      reach={1}
      scrollEnabled
      onSwipedTo={onSwipedTo}
      renderPage={(page) =>
        isBuilt(page) && (
          <Calendar
            month={DateTimeUtil.getMonthFirstTime(DateTimeUtil.addMonths(pivot, page - REACH))}
            selectedDay={page === index ? DateTimeUtil.getTodayTime(dateTime) : undefined}
            height={height}
            onDayPress={onDayPress}
          />
        )
      }
    />
  )
}
