import { useState } from 'react'

import { useTrans } from '../../i18n/FrameworkI18n'
import { numberOptions } from '../wheel/PickerOption'
import type { WheelProps } from '../wheel/Wheel'
import {
  changeDate,
  type DateLimits,
  type DatePart,
  type DateTurn,
  limitDate,
  listDateParts,
  partsOf,
} from './dateWheels'

export interface DateWheelsProps extends DateLimits {
  date: Date | number
  /**
   * `turn` gives the chosen day, already limited, and keeps the time of day. The owner applies it to its latest date, and
   * passes the result back.
   */
  onDateChange: (turn: DateTurn) => void
  paddingZero?: boolean
}

/** The properties of a year, a month and a day `Wheel` that choose one date together. */
export function useDateWheels({
  date,
  onDateChange,
  noFuture,
  postYears,
  paddingZero,
}: DateWheelsProps): Record<DatePart, WheelProps<number>> {
  const { t } = useTrans()
  const [today] = useState(() => new Date())
  const limits = { noFuture, postYears }
  const shown = limitDate(date, limits, today)
  const parts = partsOf(shown)
  // A year outside the usual range stays on offer after she has turned away from it.
  const [firstYear] = useState(parts.year)
  const lists = listDateParts(shown, limits, today, firstYear)

  const wheel = (part: DatePart): WheelProps<number> => ({
    label: t(`a11y.${part}`),
    options: numberOptions(lists[part], paddingZero),
    value: parts[part],
    onChange: (value) =>
      onDateChange((latest) => changeDate(limitDate(latest, limits, today), { [part]: value }, limits, today)),
  })
  return { year: wheel('year'), month: wheel('month'), day: wheel('day') }
}
