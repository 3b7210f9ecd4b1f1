/*
 * Shows a date as year, month and day wheels, the last two of which can be hidden. `useDateWheels`
 * supplies the values, options and change handlers; this component only picks the labels and
 * widths.
 */
import type { StyleProp, ViewStyle } from 'react-native'

import { KnownLang } from '../../constants'
import { useTrans } from '../../i18n/FrameworkI18n'
import { DeviceUtil } from '../../util/DeviceUtil'
import { Wheel } from '../wheel/Wheel'
import { WheelLabel, WheelRow } from '../wheel/WheelRow'
import { type DateWheelsProps, useDateWheels } from './useDateWheels'

export interface DatePickerProps extends DateWheelsProps {
  /**
   * Hides the wheel only: the day stays part of the date, and is lowered when a shorter month is
   * chosen.
   */
  hideDays?: boolean
  hideMonths?: boolean
  /** The texts after the year, month and day wheels. */
  spliter?: readonly string[]
  pickerWidths?: readonly [year: number, month: number, day: number]
  pickerStyle?: StyleProp<ViewStyle>
  style?: StyleProp<ViewStyle>
}

const WIDTHS = [68, 52, 52] as const

export function DatePicker({
  hideDays,
  hideMonths,
  spliter,
  pickerWidths = WIDTHS,
  pickerStyle,
  style,
  ...dateProps
}: DatePickerProps) {
  const { t, language } = useTrans()
  const { year, month, day } = useDateWheels(dateProps)

  const usesDashes = language === KnownLang.en || (DeviceUtil.isIOS && !hideDays)
  // No dash may trail the last wheel. With only the days hidden this gives '-' and '', so the row
  // reads year, dash, month.
  const dashes = [hideMonths && hideDays ? '' : '-', hideDays ? '' : '-']
  const units = [t('datePicker.year'), t('datePicker.month'), t('datePicker.day')]
  // An empty `spliter` counts as none given.
  const labels = spliter?.length ? spliter : usesDashes ? dashes : units

  return (
    <WheelRow style={style}>
      <Wheel {...year} style={[pickerStyle, { width: pickerWidths[0] }]} />
      <WheelLabel>{labels[0]}</WheelLabel>
      {!hideMonths && (
        <>
          <Wheel {...month} style={[pickerStyle, { width: pickerWidths[1] }]} />
          <WheelLabel>{labels[1]}</WheelLabel>
        </>
      )}
      {!hideDays && (
        <>
          <Wheel {...day} style={[pickerStyle, { width: pickerWidths[2] }]} />
          <WheelLabel>{labels[2]}</WheelLabel>
        </>
      )}
    </WheelRow>
  )
}
