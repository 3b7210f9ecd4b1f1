import type { ReactNode } from 'react'

import { useTrans } from '../../i18n/FrameworkI18n'
import { TimePicker } from '../pickers/TimePicker'
import { ConfirmFrame } from './ConfirmFrame'
import { WheelArea } from './DialogBody'
import { type DateDialogProps, useDateDialog } from './useDateDialog'

export interface SelectTimeDialogProps extends DateDialogProps {
  /** Drawn above the wheels. */
  infoContent?: ReactNode
}

/** Changes only the hour and minute: the answer keeps the day that the dialog was opened with. */
export function SelectTimeDialog({ infoContent, ...props }: SelectTimeDialogProps) {
  const { t } = useTrans()
  const { frameProps, wheelProps } = useDateDialog(props, t('dlg.selectTime'))
  return (
    <ConfirmFrame {...frameProps}>
      {infoContent}
      <WheelArea>
        <TimePicker {...wheelProps} />
      </WheelArea>
    </ConfirmFrame>
  )
}

/** Asks when a period began or ended; its middle button switches the question off. */
export function PeriodTimeDialog({ ignoreText, confirmText, onIgnore, ...props }: SelectTimeDialogProps) {
  const { t } = useTrans()
  return (
    <SelectTimeDialog
      {...props}
      ignoreText={ignoreText || t('comps.stopRecording')}
      confirmText={confirmText || t('dlg.ok')}
      onIgnore={() => onIgnore?.()}
    />
  )
}
