/*
 * Asks for a date and a time in one dialog, showing one set of wheels at a time. `useDateDialog`
 * holds a single date for both sets, so switching between them loses nothing that was already
 * chosen. OK in the frame answers with that date, whichever set is on view.
 */
import { useState } from 'react'
import { StyleSheet } from 'react-native'

import { getBaseFont } from '@/resources/fonts'

import { useTrans } from '../../i18n/FrameworkI18n'
import { DatePicker, type DatePickerProps } from '../pickers/DatePicker'
import { TimePicker } from '../pickers/TimePicker'
import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'
import { ConfirmFrame } from './ConfirmFrame'
import { WheelArea } from './DialogBody'
import { type DateDialogProps, useDateDialog } from './useDateDialog'

interface SelectDateTimeDialogProps extends DateDialogProps {
  hideDays?: boolean
  noFuture?: boolean
}

/** Shows the date wheels, and a link that switches to the time wheels. */
export function SelectDateTimeDialog({ hideDays, noFuture, ...props }: SelectDateTimeDialogProps) {
  const { t } = useTrans()
  const title = t(hideDays ? 'dlg.selectMonth' : 'dlg.selectDate')
  const { frameProps, wheelProps } = useDateDialog(props, title, { noFuture })
  // `confirmText` stands after the spread so that a missing or empty one becomes the text of
  // `dlg.ok`.
  return (
    <ConfirmFrame {...frameProps} confirmText={props.confirmText || t('dlg.ok')}>
      <DateOrTime {...wheelProps} hideDays={hideDays} noFuture={noFuture} />
    </ConfirmFrame>
  )
}

/**
 * Both pickers report a turn to the same `onDateChange`, which applies it to the held date. The
 * time wheels take just the date and its handler, as the limits concern the date wheels.
 */
function DateOrTime(props: DatePickerProps) {
  const { t } = useTrans()
  const [showsTime, setShowsTime] = useState(false)
  return (
    <>
      <WheelArea>
        {showsTime ? <TimePicker date={props.date} onDateChange={props.onDateChange} /> : <DatePicker {...props} />}
      </WheelArea>
      <Touchable hitSlop={12} onPress={() => setShowsTime(!showsTime)} style={styles.link}>
        <VeltoText style={styles.linkText}>{t(showsTime ? 'comps.setDate' : 'comps.setTime')}</VeltoText>
      </Touchable>
    </>
  )
}

const styles = StyleSheet.create({
  link: { marginBottom: 18 },
  linkText: getBaseFont('Font-12B-Blue50'),
})
