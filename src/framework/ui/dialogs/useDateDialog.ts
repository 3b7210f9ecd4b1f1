import { type Ref, useEffect, useEffectEvent } from 'react'

import { type DateLimits, type DateTurn, limitDate } from '../pickers/dateWheels'
import type { ConfirmProps } from './ConfirmFrame'
import type { DialogHandle } from './CuteAlert'
import { useDialog } from './useDialog'

/** Without a date the wheels open where they stood last. */
export type DateDialogHandle = DialogHandle<
  [title?: string, date?: Date | number, onConfirm?: (date: Date) => void, onCancel?: () => void, onIgnore?: () => void]
>

/** These callbacks are used when `show` gets none. */
export interface DateDialogProps extends ConfirmProps {
  ref?: Ref<DateDialogHandle>
  date?: Date | number
  onConfirm?: (date: Date) => void
  onCancel?: () => void
  onIgnore?: () => void
}

type Held = Pick<DateDialogProps, 'title' | 'onConfirm' | 'onCancel' | 'onIgnore'> & { date: Date }

/**
 * What the dialogs that choose one date or time share. `frameProps` go to a `ConfirmFrame`. `limits` must be those of
 * the wheels, so that the answer is always what they show.
 */
export function useDateDialog(
  { ref, date, onConfirm, ...props }: DateDialogProps,
  defaultTitle: string,
  limits?: DateLimits,
) {
  const { frame, state, getLatest, update } = useDialog(
    ref,
    (): Held => ({ date: new Date(date ?? Date.now()) }),
    (held, title, given, onConfirm, onCancel, onIgnore) => ({
      date: new Date(given ?? held.date),
      title,
      onConfirm,
      onCancel,
      onIgnore,
    }),
  )

  const ownersTime = date?.valueOf()
  const follow = useEffectEvent((time: number) => update({ date: new Date(time) }))
  useEffect(() => {
    if (ownersTime !== undefined) follow(ownersTime)
  }, [ownersTime])

  const onOK = () => {
    const { date: chosen } = getLatest()
    const shown = limits ? limitDate(chosen, limits, new Date()) : new Date(chosen)
    const confirm = state.onConfirm ?? onConfirm
    confirm?.(shown)
  }

  return {
    wheelProps: {
      date: state.date,
      onDateChange: (turn: DateTurn) => update((held) => ({ date: turn(held.date) })),
    },
    frameProps: {
      ...props,
      ref: frame,
      title: props.title || state.title || defaultTitle,
      onOK,
      onCancel: state.onCancel ?? props.onCancel,
      onIgnore: state.onIgnore ?? props.onIgnore,
    },
  }
}
