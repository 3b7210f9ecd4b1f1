/*
 * Ties dialog components to `useMountedDialog`, so that a screen gets an element to render and a
 * function that opens it. The props given to a hook go to the dialog component, while the
 * arguments of the opening function belong to one question. The element has to be in the tree,
 * because the dialog lives there.
 */
import { NumberDialog, type NumberDialogProps } from '../number-pad/NumberDialog'
import { ConfirmDialog, type ConfirmDialogProps } from './ConfirmDialog'
import { CustomDateTimePicker, type CustomDateTimePickerProps } from './CustomDateTimePicker'
import { DoubleConfirmDialog, type DoubleConfirmDialogProps } from './DoubleConfirmDialog'
import {
  ListSelectDialog,
  type ListSelectDialogHandle,
  type ListSelectDialogProps,
  ScrollSelectDialog,
} from './ListSelectDialog'
import { PromptDialog, type PromptDialogProps } from './PromptDialog'
import { SelectDateDialog, type SelectDateDialogProps } from './SelectDateDialog'
import { SelectTimeDialog, type SelectTimeDialogProps } from './SelectTimeDialog'
import { SelectTimeSpanDialog, type SelectTimeSpanDialogProps } from './SelectTimeSpanDialog'
import { AppStoreConfirm, MiStoreConfirm, type StoreConfirmProps } from './StoreConfirm'
import { type MountedDialog, useMountedDialog } from './useMountedDialog'

/*
 * const [confirmDialog, confirm] = useConfirmDlg()
 * confirm(title, message, onOK)   in a handler
 * {confirmDialog}                 anywhere in the tree
 */

export { useInfoDlg } from './useInfoDlg'

export const useConfirmDlg = (props: ConfirmDialogProps = {}) => useMountedDialog(ConfirmDialog, props)

/**
 * A title given here wins over the one passed when the dialog opens.
 */
export const useDoubleConfirmDlg = (props: DoubleConfirmDialogProps = {}) =>
  useMountedDialog(DoubleConfirmDialog, props)

export const usePromptDlg = (props: PromptDialogProps = {}) => useMountedDialog(PromptDialog, props)

/**
 * Here `date` and the callbacks are fallbacks: those passed on opening win. For `title` it is the
 * other way round.
 */
export const useSelectDateDlg = (props: SelectDateDialogProps = {}) => useMountedDialog(SelectDateDialog, props)

export const useSelectTimeDlg = (props: SelectTimeDialogProps = {}) => useMountedDialog(SelectTimeDialog, props)

/**
 * A `title` given here replaces the titles of both steps.
 */
export const useSelectTimeSpanDlg = (props: SelectTimeSpanDialogProps = {}) =>
  useMountedDialog(SelectTimeSpanDialog, props)

/**
 * Mounts `CustomDateTimePicker`, not `SelectDateTimeDialog`.
 */
export const useSelectDateTimeDlg = (props: CustomDateTimePickerProps = {}) =>
  useMountedDialog(CustomDateTimePicker, props)

export const useAppStoreConfirm = (props: StoreConfirmProps = {}) => useMountedDialog(AppStoreConfirm, props)

export const useMiStoreConfirm = (props: StoreConfirmProps = {}) => useMountedDialog(MiStoreConfirm, props)

/**
 * The written return type keeps `show` generic, so the compiler ties the options, the value and
 * `onConfirm` of one call together.
 */
export const useListSelectDlg = (props: ListSelectDialogProps = {}): MountedDialog<ListSelectDialogHandle['show']> =>
  useMountedDialog(ListSelectDialog, props)

export const useScrollSelectDlg = (): MountedDialog<ListSelectDialogHandle['show']> =>
  useMountedDialog(ScrollSelectDialog, {})

export const useNumberDlg = (props: NumberDialogProps = {}) => useMountedDialog(NumberDialog, props)
