/*
 * Lets her pick a moment as a day offset and a clock time, on two kinds of wheel side by side.
 * Opening splits the given time into these parts, the wheels change them separately, and
 * confirming joins them again on the base day. The caller gets the result through the callback it
 * passed when opening.
 */
import type { Ref } from 'react'
import { StyleSheet } from 'react-native'

import { ConfirmFrame } from '@/framework/ui/dialogs/ConfirmFrame'
import type { DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { WheelArea } from '@/framework/ui/dialogs/DialogBody'
import { useDialog } from '@/framework/ui/dialogs/useDialog'
import { TimeWheels } from '@/framework/ui/pickers/TimePicker'
import { Wheel } from '@/framework/ui/wheel/Wheel'
import { WheelRow } from '@/framework/ui/wheel/WheelRow'
import { useTrans } from '@/texts/AppI18n'

import { atDayOffset, type DayOffset, DayWords, getDayOffset } from '../dayOffset'

type OnConfirm = (time: number) => void

interface SleepTimeDialogProps {
  ref?: Ref<DialogHandle<[title: string, time: number, baseDay: number, onConfirm: OnConfirm]>>
}

interface Held {
  title?: string
  /** Only its clock time counts. */
  clock: number
  baseDay: number
  dayOffset: DayOffset
  onConfirm?: OnConfirm
}

const OFFSETS = [-1, 0, 1] as const
/**
 * Without onConfirm, confirming does nothing, and the missing title falls back to the general one.
 */
const UNOPENED: Held = { clock: 0, baseDay: 0, dayOffset: 0 }

/** Picks a moment on a given day, the day before or the day after, so that a night can begin on the previous evening. */
export function SleepTimeDialog({ ref }: SleepTimeDialogProps) {
  const { t } = useTrans()
  // With the 10th as base day, 22:00 on the 9th is held as offset -1 and clock 22:00. Turning the
  // day wheel to 0 makes it 22:00 on the 10th.
  const { frame, state, getLatest, update } = useDialog(
    ref,
    UNOPENED,
    (_held, title, time, baseDay, onConfirm): Held => ({
      title,
      baseDay,
      onConfirm,
      clock: time,
      dayOffset: getDayOffset(baseDay, time),
    }),
  )
  const { title, clock, dayOffset } = state

  // Reads the latest held parts, since the state of this render may be one turn of a wheel behind.
  const onOK = () => {
    const chosen = getLatest()
    chosen.onConfirm?.(atDayOffset(chosen.baseDay, chosen.dayOffset, chosen.clock))
  }

  // The time wheels hand over a function, not a finished time. Applying it to the held clock lets
  // turns of hour and minute in quick succession build on each other.
  return (
    <ConfirmFrame ref={frame} title={title || t('dlg.selectTime')} onOK={onOK}>
      <WheelArea>
        <WheelRow>
          <Wheel
            label={t('a11y.day')}
            options={OFFSETS.map((value) => ({ value, label: t(DayWords.sleep[value]) }))}
            value={dayOffset}
            onChange={(chosen) => update({ dayOffset: chosen })}
            style={styles.days}
          />
          <TimeWheels
            paddingZero
            date={clock}
            spliter={[':', '']}
            pickerWidths={[56, 56]}
            onDateChange={(turn) => update((held) => ({ clock: turn(held.clock).getTime() }))}
          />
        </WheelRow>
      </WheelArea>
    </ConfirmFrame>
  )
}

const styles = StyleSheet.create({
  days: { flex: 1, minWidth: 80, maxWidth: 120 },
})
