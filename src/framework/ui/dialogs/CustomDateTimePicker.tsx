/*
 * Lets the user pick a date and time in a confirm dialog. show puts a starting date and the
 * callback into the dialog's state, each turn of a wheel updates the held date, and the confirm
 * button hands that date to the callback. Cancelling calls nothing.
 */
import type { Ref } from 'react'

import { DeviceUtil } from '../../util/DeviceUtil'
import { DateTimePicker } from '../pickers/DateTimePicker'
import { limitDateTime } from '../pickers/dayWheel'
import { ConfirmFrame, type ConfirmProps } from './ConfirmFrame'
import type { DialogHandle } from './CuteAlert'
import { WheelArea } from './DialogBody'
import { useDialog } from './useDialog'

export type CustomDateTimePickerHandle = DialogHandle<
  [title: string, date?: Date | number, onConfirm?: (date: Date) => void]
>

export interface CustomDateTimePickerProps extends ConfirmProps {
  ref?: Ref<CustomDateTimePickerHandle>
}

interface Held {
  title?: string
  date?: Date
  onConfirm?: (date: Date) => void
}

const PAST_ONLY = DeviceUtil.isAndroid

/**
 * Without a date the picker starts at the present moment. The same now serves as the default and
 * as the reference for the limit, so the two cannot drift apart.
 */
function open(_held: Held, title: string, date?: Date | number, onConfirm?: Held['onConfirm']): Held {
  const now = new Date()
  return { title, date: limitDateTime(new Date(date ?? now), now, PAST_ONLY), onConfirm }
}

/** Day, hour and minute side by side: on Android the last 300 days and today, on iOS a year each way. */
export function CustomDateTimePicker({ ref, ...props }: CustomDateTimePickerProps) {
  const { frame, state, getLatest, update } = useDialog(ref, {}, open)
  const { title, date } = state

  const onOK = () => {
    // Asks for the latest state at the moment of the press instead of using the date and callback
    // of this render, which a wheel may have overtaken.
    const { date: chosen, onConfirm } = getLatest()
    if (chosen) onConfirm?.(chosen)
  }

  return (
    <ConfirmFrame {...props} ref={frame} title={props.title || title} onOK={onOK}>
      <WheelArea>
        {date && (
          <DateTimePicker
            date={date}
            pastOnly={PAST_ONLY}
            onDateChange={(turn) => update((held) => ({ date: turn(held.date ?? date) }))}
          />
        )}
      </WheelArea>
    </ConfirmFrame>
  )
}
