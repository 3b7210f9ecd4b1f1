/*
 * Asks for a date, or for a month when the days are hidden. `useDateDialog` holds the date and
 * supplies the props for the frame and the wheels.
 */
import type { ReactNode } from 'react'

import { useTrans } from '../../i18n/FrameworkI18n'
import { DatePicker } from '../pickers/DatePicker'
import type { DateLimits } from '../pickers/dateWheels'
import { ConfirmFrame } from './ConfirmFrame'
import { DialogTips, WheelArea } from './DialogBody'
import { type DateDialogProps, useDateDialog } from './useDateDialog'

export interface SelectDateDialogProps extends DateDialogProps, DateLimits {
  hideMonths?: boolean
  hideDays?: boolean
  tips?: ReactNode
}

export function SelectDateDialog({ hideMonths, hideDays, noFuture, postYears, tips, ...props }: SelectDateDialogProps) {
  const { t } = useTrans()
  const title = t(hideDays ? 'dlg.selectMonth' : 'dlg.selectDate')
  // `noFuture` goes both here and to the wheels, so that OK applies the same limit as they do.
  const { frameProps, wheelProps } = useDateDialog(props, title, { noFuture })
  return (
    <ConfirmFrame {...frameProps}>
      <WheelArea>
        <DatePicker {...wheelProps} {...{ hideMonths, hideDays, noFuture, postYears }} />
      </WheelArea>
      <DialogTips>{tips}</DialogTips>
    </ConfirmFrame>
  )
}
