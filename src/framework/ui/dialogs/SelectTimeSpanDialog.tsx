/*
 * Asks for a start time and then an end time in one dialog. The state holds both times and the
 * current step; the step selects the title, the buttons and the time that the wheels edit. Going
 * back changes the step alone, so both times are kept.
 */
import type { Ref } from 'react'

import { DateTimeUtil } from '../../dates/DateTimeUtil'
import { useTrans } from '../../i18n/FrameworkI18n'
import { TimePicker } from '../pickers/TimePicker'
import { CuteAlert, type DialogHandle, type FrameProps } from './CuteAlert'
import { WheelArea } from './DialogBody'
import { useDialog } from './useDialog'

/** Both times lie on today's date; the end may be before the start. */
type OnSpan = (start: number, end: number) => void

export type SelectTimeSpanDialogHandle = DialogHandle<
  [startTitle?: string, endTitle?: string, start?: number, end?: number, onConfirm?: OnSpan]
>

export interface SelectTimeSpanDialogProps extends FrameProps {
  ref?: Ref<SelectTimeSpanDialogHandle>
}

interface Span {
  step: 'start' | 'end'
  start: number
  end: number
  startTitle?: string
  endTitle?: string
  onConfirm?: OnSpan
}

/**
 * With 40 minutes, a dialog first set up at 10:15:30 offers 10:15 to 10:55.
 */
const FIRST_LENGTH_MS = 40 * 60_000

/**
 * Works on a new `Date`, so the one passed in is not changed. `setSeconds` returns the timestamp
 * as a number.
 */
const wholeMinute = (time: Date | number) => new Date(time).setSeconds(0, 0)

function firstSpan(): Span {
  const start = wholeMinute(Date.now())
  return { step: 'start', start, end: start + FIRST_LENGTH_MS }
}

export function SelectTimeSpanDialog({ ref, ...props }: SelectTimeSpanDialogProps) {
  const { t } = useTrans()
  // A time left out of `show` keeps the held one. `??` is used because 0 is a valid timestamp.
  const { frame, state, getLatest, update, hide } = useDialog(
    ref,
    firstSpan,
    (held, startTitle, endTitle, start, end, onConfirm): Span => ({
      step: 'start',
      start: start ?? held.start,
      end: end ?? held.end,
      startTitle,
      endTitle,
      onConfirm,
    }),
  )
  const { step } = state

  // One `now` serves both times, so they get the same day even if midnight passes meanwhile. A
  // span from 23:30 to 00:10 thus ends before it starts.
  const confirm = () => {
    const now = Date.now()
    const { start, end, onConfirm } = getLatest()
    onConfirm?.(DateTimeUtil.mergeTime(now, start), DateTimeUtil.mergeTime(now, end))
    hide()
  }

  const { title, buttons } = {
    start: {
      title: state.startTitle || t('dlg.selectStartTime'),
      buttons: [
        { text: t('dlg.cancel'), onPress: hide },
        { text: t('dlg.nextStep'), default: true, onPress: () => update({ step: 'end' }) },
      ],
    },
    end: {
      title: state.endTitle || t('dlg.selectFinishTime'),
      buttons: [
        { text: t('dlg.prevStep'), onPress: () => update({ step: 'start' }) },
        { text: t('dlg.confirm'), default: true, onPress: confirm },
      ],
    },
  }[step]

  // `key={step}` builds new wheels for the other time instead of reusing those of the last step.
  // `keepShowing` leaves closing to `hide`, as the buttons between steps must not close the box.
  return (
    <CuteAlert {...props} ref={frame} keepShowing title={props.title || title} buttons={props.buttons ?? buttons}>
      <WheelArea>
        <TimePicker
          key={step}
          date={state[step]}
          onDateChange={(turn) => update((held) => ({ [step]: wholeMinute(turn(held[step])) }))}
        />
      </WheelArea>
    </CuteAlert>
  )
}
