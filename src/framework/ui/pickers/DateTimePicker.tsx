/*
 * Chooses a day, an hour and a minute in one row of wheels. It holds no date of its own: each
 * wheel hands the owner a function to apply to its latest date, so turns of two wheels in quick
 * succession both count.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'

import { DateTimeUtil } from '../../dates/DateTimeUtil'
import { useTrans } from '../../i18n/FrameworkI18n'
import { Wheel } from '../wheel/Wheel'
import { WheelRow } from '../wheel/WheelRow'
import type { DateTurn } from './dateWheels'
import { dayOffsets, dayOptions } from './dayWheel'
import { TimeWheels } from './TimePicker'

interface DateTimePickerProps {
  date: Date
  onDateChange: (turn: DateTurn) => void
  pastOnly: boolean
}

/** A day, an hour and a minute wheel. */
export function DateTimePicker({ date, onDateChange, pastOnly }: DateTimePickerProps) {
  const { t } = useTrans()
  // Built once, so the days do not shift under her finger as `date` changes. With `pastOnly` the
  // list is not widened for a `date` beyond it.
  const [days] = useState(() => dayOptions(new Date(), dayOffsets(date, new Date(), pastOnly)))
  return (
    <WheelRow>
      <Wheel
        label={t('a11y.day')}
        options={days}
        value={DateTimeUtil.getTodayTime(date)}
        onChange={(day) => onDateChange((latest) => new Date(DateTimeUtil.mergeTime(day, latest)))}
        style={styles.day}
      />
      <TimeWheels
        date={date}
        onDateChange={onDateChange}
        paddingZero
        loop={false}
        spliter={[':']}
        pickerWidths={[44, 44]}
      />
    </WheelRow>
  )
}

const styles = StyleSheet.create({ day: { width: 128 } })
