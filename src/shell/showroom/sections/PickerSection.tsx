/*
 * Lets the wheels and the date, time and list dialogs be tried by hand, and logs every value they
 * deliver. `PickerSection` owns the log and passes one `report` function to its three groups.
 * Wheels are controlled by state, so their values go through a setter as well as the log. Dialog
 * hooks return a pair instead: an element, which has to be rendered, and a function that opens it
 * with a title, a starting value and a callback, or with a single object in the case of lists.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { useTrans } from '@/framework/i18n/FrameworkI18n'
import {
  useListSelectDlg,
  useSelectDateDlg,
  useSelectDateTimeDlg,
  useSelectTimeDlg,
  useSelectTimeSpanDlg,
} from '@/framework/ui/dialogs/DialogHooks'
import { ScrollSelectDialog } from '@/framework/ui/dialogs/ListSelectDialog'
import { SelectDateTimeDialog } from '@/framework/ui/dialogs/SelectDateTimeDialog'
import { PeriodTimeDialog } from '@/framework/ui/dialogs/SelectTimeDialog'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { numberOptions, range } from '@/framework/ui/wheel/PickerOption'
import { Wheel } from '@/framework/ui/wheel/Wheel'
import { WheelRow } from '@/framework/ui/wheel/WheelRow'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { DemoButton, Report, Shelf, Specimen } from '../Specimen'

interface Reporting {
  report: (event: string | number) => void
}

/**
 * The option lists are built once, at module level, so every render hands the wheels the same
 * arrays.
 */
const THOUSAND = numberOptions(range(0, 999))
const DIGITS = numberOptions(range(0, 9))
const CYCLE_DAYS = numberOptions(range(14, 180))

export function PickerSection() {
  const [events, setEvents] = useState<(string | number)[]>([])
  // The updater form matters when several events arrive before a render. `onSpan` reports a start
  // and an end in one go; built from `events` directly, the second call would overwrite the first.
  const report: Reporting['report'] = (event) => setEvents((earlier) => [...earlier, event])
  return (
    <Shelf>
      <Wheels report={report} />
      <Dates report={report} />
      <Lists report={report} />
      <Report>{events.join(', ')}</Report>
    </Shelf>
  )
}

function Wheels({ report }: Reporting) {
  const [long, setLong] = useState(500)
  // Shared by the "Endless" and "Flat" wheels, so turning one also changes the value of the other.
  const [digit, setDigit] = useState(0)
  // Wraps a setter into a change handler that also logs. "Set to 20" calls `setLong` directly, so
  // the press itself adds nothing to the log.
  const reporting = (set: (value: number) => void) => (value: number) => {
    set(value)
    report(value)
  }
  return (
    <Specimen title="Wheels" row>
      <WheelRow>
        <Wheel label="Long" options={THOUSAND} value={long} onChange={reporting(setLong)} />
        <Wheel label="Endless" options={DIGITS} value={digit} onChange={reporting(setDigit)} loop />
      </WheelRow>
      <Wheel
        label="Flat"
        options={DIGITS}
        value={digit}
        onChange={reporting(setDigit)}
        stepwise
        flat={{ scale: 0.5, opacity: 0.5 }}
        height={102}
        rowHeight={51}
        style={styles.flat}
        textStyle={styles.digit}
        selectedTextStyle={styles.digit}
      />
      <DemoButton title="Set to 20" onPress={() => setLong(20)} />
    </Specimen>
  )
}

function Dates({ report }: Reporting) {
  const { t } = useTrans()
  // One dialog without future dates serves four buttons that differ only in the starting value.
  // "Too late" starts in 2099 to show what the dialog does with a value beyond its limit.
  const [pastDialog, askPast] = useSelectDateDlg({ noFuture: true })
  const [monthDialog, askMonth] = useSelectDateDlg({ hideDays: true, tips: t('dlg.copyAndPaste') })
  const [timeDialog, askTime] = useSelectTimeDlg()
  const [periodDialog, askPeriodTime] = useMountedDialog(PeriodTimeDialog, {})
  const [spanDialog, askSpan] = useSelectTimeSpanDlg()
  const [eitherDialog, askEither] = useMountedDialog(SelectDateTimeDialog, {})
  const [bothDialog, askBoth] = useSelectDateTimeDlg()

  // Keeps the first 16 characters: "2025-03-31 08:15:00" would become "2025-03-31 08:15", without
  // the seconds.
  const onDate = (date: Date | number) => report(DateTimeUtil.getDateTimeStr(date).slice(0, 16))
  // With a time and no zone, the string is read as local time. A bare "2025-03-31" would be read
  // as midnight UTC, which is still 30 March in zones west of it.
  const askPastOn = (day: string) => askPast(undefined, new Date(`${day}T08:15`), onDate)
  // A span makes two entries in the log, the start first.
  const onSpan = (start: number, end: number) => [start, end].forEach(onDate)
  return (
    <Specimen title="Dates and times" row>
      <DemoButton title="Until today" onPress={() => askPast(undefined, Date.now(), onDate)} />
      <DemoButton title="31 March 2025" onPress={() => askPastOn('2025-03-31')} />
      <DemoButton title="Long ago" onPress={() => askPastOn('1980-05-20')} />
      <DemoButton title="Too late" onPress={() => askPastOn('2099-12-31')} />
      <DemoButton title="Month" onPress={() => askMonth(undefined, undefined, onDate)} />
      <DemoButton title="Time" onPress={() => askTime(undefined, undefined, onDate)} />
      <DemoButton title="Period time" onPress={() => askPeriodTime(undefined, undefined, onDate)} />
      <DemoButton title="Time span" onPress={() => askSpan(undefined, undefined, undefined, undefined, onSpan)} />
      <DemoButton title="Date or time" onPress={() => askEither(undefined, undefined, onDate)} />
      <DemoButton title="Date and time" onPress={() => askBoth(t('dlg.selectTime'), undefined, onDate)} />
      {pastDialog}
      {monthDialog}
      {timeDialog}
      {periodDialog}
      {spanDialog}
      {eitherDialog}
      {bothDialog}
    </Specimen>
  )
}

function Lists({ report }: Reporting) {
  const { t } = useTrans()
  const [wheelDialog, askOnWheel] = useListSelectDlg()
  const [rowsDialog, askInRows] = useListSelectDlg({ useFlatList: true })
  const [flatDialog, askFlat] = useMountedDialog(ScrollSelectDialog, {})

  const title = t('dlg.tips')
  // The values are the indexes 0, 1 and 2, so the `value: 1` in `choice` preselects the month
  // entry. `as const` keeps the keys as literal types for `t`.
  const data = (['dlg.selectDate', 'dlg.selectMonth', 'dlg.selectYear'] as const).map((key, value) => ({
    label: t(key),
    value,
  }))
  // The common arguments of all four buttons. "With a unit" spreads them first and then overrides
  // `data` and `value`; in the reverse order these would win over its own.
  const choice = { title, data, value: 1, onConfirm: report }
  // Translated once for a count of 2, so the unit doesn't change with the number on the wheel.
  const unit = t('date.unitDays', { count: 2 })
  return (
    <Specimen title="Lists" row>
      <DemoButton title="With a unit" onPress={() => askOnWheel({ ...choice, data: CYCLE_DAYS, value: 28, unit })} />
      <DemoButton title="Words" onPress={() => askOnWheel(choice)} />
      <DemoButton title="Rows" onPress={() => askInRows(choice)} />
      <DemoButton title="Three rows" onPress={() => askFlat(choice)} />
      {wheelDialog}
      {rowsDialog}
      {flatDialog}
    </Specimen>
  )
}

const styles = StyleSheet.create({
  flat: { width: 70, backgroundColor: getColor('Blue-10') },
  digit: getFont('Font-42B-Blue50'),
})
