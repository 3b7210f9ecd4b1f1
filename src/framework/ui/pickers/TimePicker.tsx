import type { StyleProp, ViewStyle } from 'react-native'

import { useTrans } from '../../i18n/FrameworkI18n'
import { numberOptions, range } from '../wheel/PickerOption'
import { Wheel } from '../wheel/Wheel'
import { WheelLabel, WheelRow } from '../wheel/WheelRow'
import type { DateTurn } from './dateWheels'

interface TimeWheelsProps {
  date: Date | number
  /** `turn` replaces the hour or the minute. The owner applies it to its latest date, and passes the result back. */
  onDateChange: (turn: DateTurn) => void
  /** Two digits for the hours too. */
  paddingZero?: boolean
  loop?: boolean
  /** The texts after the hour and minute wheels. */
  spliter?: readonly string[]
  pickerWidths?: readonly [hour: number, minute: number]
  pickerStyle?: StyleProp<ViewStyle>
}

const HOURS = numberOptions(range(0, 23))
const PADDED_HOURS = numberOptions(range(0, 23), true)
const MINUTES = numberOptions(range(0, 59), true)
const WIDTHS = [68, 68] as const

export function TimePicker({ style, ...props }: TimeWheelsProps & { style?: StyleProp<ViewStyle> }) {
  return (
    <WheelRow style={style}>
      <TimeWheels {...props} />
    </WheelRow>
  )
}

/** The hour and minute wheels, for a `WheelRow` that they may share with another wheel. */
export function TimeWheels({
  date,
  onDateChange,
  paddingZero,
  loop = true,
  spliter,
  pickerWidths = WIDTHS,
  pickerStyle,
}: TimeWheelsProps) {
  const { t } = useTrans()
  const labels = spliter?.length ? spliter : [t('dlg.pickerHour'), t('dlg.pickerMinute')]
  const shown = new Date(date)
  return (
    <>
      <Wheel
        label={t('a11y.hour')}
        options={paddingZero ? PADDED_HOURS : HOURS}
        value={shown.getHours()}
        onChange={(hour) => onDateChange((latest) => new Date(new Date(latest).setHours(hour)))}
        loop={loop}
        style={[pickerStyle, { width: pickerWidths[0] }]}
      />
      <WheelLabel>{labels[0]}</WheelLabel>
      <Wheel
        label={t('a11y.minute')}
        options={MINUTES}
        value={shown.getMinutes()}
        onChange={(minute) => onDateChange((latest) => new Date(new Date(latest).setMinutes(minute)))}
        loop={loop}
        style={[pickerStyle, { width: pickerWidths[1] }]}
      />
      <WheelLabel>{labels[1]}</WheelLabel>
    </>
  )
}
