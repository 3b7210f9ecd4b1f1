/*
 * Puts the heat map of one event type together and turns taps into selected dates. The panel is
 * measured first, and its size, the type and the cycles give one layout that the frame, the labels
 * and the grid share. A tap on a day that stands alone selects it at once, while a tap within a
 * run of days opens a picker near the finger. The date is then reported when the picker is
 * confirmed.
 */
import { useNavigation } from '@react-navigation/native'
import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { EventType } from '@/domain/events/EventType'
import { EventChartType } from '@/domain/StatFilter'
import { getMonthI18nName } from '@/framework/dates/dateNames'
import type { Navigation } from '@/framework/navigation/pages'
import { useToday } from '@/framework/store/hooks'
import { MyImage } from '@/framework/ui/image/MyImage'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { Popup } from '@/framework/ui/popup/Popup'
import { TAB_BAR_HEIGHT } from '@/framework/ui/tab-bar/TabBar'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { getIcon } from '@/resources/pictures/IconRegistry'
import { useTrans } from '@/texts/AppI18n'

import type { ChartRecord } from '../ChartRecord'
import { useYearChoice } from '../controls/useYearChoice'
import type { PeriodRow } from '../events/periodRows'
import { useEventStats, useStatFilter } from '../statHooks'
import { type Size, useMeasuredSize } from '../useMeasuredSize'
import { MOST_SHOWN_VALUES } from './dayBlocks'
import { DAY_PICKER_HEIGHT, DayPicker } from './DayPicker'
import { HeatMapFrame } from './HeatMapFrame'
import { type DayTap, HeatMapGrid } from './HeatMapGrid'
import { getHeatMapLayout, getHeatMapRows, getOpeningOffset, HEADER_HEIGHT, ROWS_TOP } from './heatMapLayout'
import { HeatMapLegend } from './HeatMapLegend'
import { CycleLabels, getCycleName, MonthLabels, MONTHS } from './RowLabels'

/** Between the finger and the day picker, and between that and the tab bar. */
const PICKER_GAP = 20

interface YearEventsProps {
  eventType: EventType
  onSelectDate: (dateTime: number) => void
}

/** One year of one event type: a column for each day, and a row for each month or cycle. */
export function YearEvents({ eventType, onSelectDate }: YearEventsProps) {
  const navigation = useNavigation<Navigation>()
  const { records, periods } = useEventStats()
  // Decides between the two sorts of rows: `HeatMap` gets the cycles if the filter asks for them,
  // and takes their absence to mean months.
  const byCycle = useStatFilter().eventChartType === EventChartType.Period
  const [size, onLayout] = useMeasuredSize()

  // The map waits for a measured size, since its layout is computed from it. Its key is the event
  // type, so another type starts with no open question and a fresh scroll position. `hasMore` uses
  // the same limit as the cells, which keeps the legend in step with them.
  return (
    <View style={styles.panel}>
      <View style={styles.map} onLayout={onLayout}>
        {size && (
          <HeatMap
            key={eventType}
            {...{ eventType, records, size, onSelectDate }}
            periods={byCycle ? periods : undefined}
          />
        )}
      </View>
      <HeatMapLegend
        eventType={eventType}
        hasMore={records.some(({ values }) => values.length > MOST_SHOWN_VALUES)}
        onNoteList={() => navigation.navigate('Notes')}
      />
    </View>
  )
}

interface HeatMapProps extends YearEventsProps {
  records: readonly ChartRecord[]
  /** Without them the rows are the months. */
  periods?: readonly PeriodRow[]
  size: Size
}

function HeatMap({ eventType, records, periods, size, onSelectDate }: HeatMapProps) {
  const { t } = useTrans()
  const { screenHeight } = useLayout()
  const today = new Date(useToday())
  // A year that is unset or 0 in the filter stands for the current one.
  const year = useStatFilter().eventYear || today.getFullYear()
  // The cycles need no scrolling: the current one is the first row.
  const opensAtToday = !periods && year === today.getFullYear()
  // The rows begin `ROWS_TOP` below the upper edge, so that part of the measured height is not
  // theirs. With a height of 500 and a `ROWS_TOP` of 40, for example, 460 would be left.
  const room = { ...size, height: size.height - ROWS_TOP }
  // Frame, labels and grid must be given this same object, or the columns and rows would drift
  // apart.
  const layout = getHeatMapLayout(room, eventType, periods)
  const rows = getHeatMapRows(records, periods)

  // The question is kept after its answer, so that the picker can fade out.
  const [question, setQuestion] = useState<DayTap & { dateTime: number; isOpen: boolean }>()
  // Changes the flag and leaves the days in place, because the popup still shows them while it
  // disappears. With no question there is nothing to close, and the state stays undefined.
  const close = () => setQuestion(question && { ...question, isOpen: false })

  function handleTap(tap: DayTap) {
    // A finger can easily miss within a run of neighbouring days, so the picker asks which was
    // meant and starts at the tapped one. A run of one leaves no doubt and skips the picker.
    if (tap.run.length > 1) setQuestion({ ...tap, dateTime: tap.day.dateTime, isOpen: true })
    else onSelectDate(tap.day.dateTime)
  }

  // The frame reads its opening position once, so its key holds the year and the sort of rows, and
  // a change of either remounts it. The question lives outside the frame and survives that. While
  // it is open, the tick follows the date chosen in the picker.
  return (
    <>
      <HeatMapFrame
        // Other rows open at today again.
        key={`${year}/${!!periods}`}
        layout={layout}
        opening={opensAtToday ? getOpeningOffset(room, layout, today) : { x: 0, y: 0 }}
        corner={<YearButton />}
        labels={
          periods ? (
            <CycleLabels periods={periods} rowHeight={layout.rowHeight} />
          ) : (
            <MonthLabels rowHeight={layout.rowHeight} />
          )
        }
      >
        <HeatMapGrid
          {...{ eventType, rows, layout }}
          rowNames={periods?.map(getCycleName) ?? MONTHS.map((month) => getMonthI18nName(month, t))}
          selectedTime={question?.isOpen ? question.dateTime : undefined}
          onTap={handleTap}
        />
      </HeatMapFrame>
      {question && (
        <Popup
          visible={question.isOpen}
          position={placePicker(question.pageY, screenHeight)}
          label={t('stat.pickDayQuestion')}
          onTouchInside={() => {}}
          onClose={close}
        >
          <DayPicker
            days={question.run}
            dateTime={question.dateTime}
            eventType={eventType}
            onPickDate={(dateTime) => setQuestion({ ...question, dateTime })}
            onCancel={close}
            onDone={(dateTime) => {
              // Closing also removes the tick, as `selectedTime` is passed on only while the
              // question is open. The date comes from the picker's own argument and does not
              // depend on the state being closed here.
              close()
              onSelectDate(dateTime)
            }}
          />
        </Popup>
      )}
    </>
  )
}

/**
 * The picker goes below the finger unless it would then reach the tab bar. If `lowest` is 500, a
 * touch at 300 puts its top at 320, and one at 600 puts it at 500. A press without a touch reports
 * 0 and gives 20.
 */
function placePicker(touchY: number, screenHeight: number) {
  const lowest = screenHeight - TAB_BAR_HEIGHT - PICKER_GAP - DAY_PICKER_HEIGHT
  return { top: Math.min(touchY + PICKER_GAP, lowest) }
}

/**
 * Fills the corner above the labels. `eventYear` is the same filter field that `HeatMap` reads to
 * choose its year. The dialog is rendered next to the button, so it has to be kept in the output
 * even while it shows nothing.
 */
function YearButton() {
  const { year, chooseYear, yearDialog, label } = useYearChoice('eventYear')
  return (
    <>
      <Touchable label={label} hitSlop={10} style={styles.year} onPress={chooseYear}>
        <VeltoText style={getFont('Font-12B-Black20')}>{year}</VeltoText>
        <MyImage source={getIcon('triangle-down')} style={styles.arrow} />
      </Touchable>
      {yearDialog}
    </>
  )
}

/**
 * The bottom padding keeps the legend clear of the tab bar. The year button is as high as the
 * header, which puts it level with the column numbers.
 */
const styles = StyleSheet.create({
  panel: { flex: 1, paddingBottom: TAB_BAR_HEIGHT + 10 },
  map: { flex: 1, marginTop: 10 },
  year: {
    ...BaseStyles.flexRowLeft,
    alignSelf: 'flex-start',
    height: HEADER_HEIGHT,
    marginLeft: 16,
    gap: 3,
  },
  arrow: { width: 8, height: 8 },
})
