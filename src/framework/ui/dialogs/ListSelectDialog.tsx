/*
 * Lets her choose one option from a list, on a wheel or as radio rows, and hands the value over on
 * OK. `useListDialog` holds the choice that `show` was given and splits it into props for the
 * frame and props for the list. Whichever list is drawn reports a change through `onChange`, which
 * updates the held value; `onConfirm` hears of it on OK.
 */
import type { ReactNode, Ref } from 'react'
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'

import { getBaseFont } from '@/resources/fonts'

import { ListSelector } from '../pickers/ListSelector'
import { ScrollPicker } from '../pickers/ScrollPicker'
import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'
import type { PickerOption } from '../wheel/PickerOption'
import { ConfirmFrame, type ConfirmProps } from './ConfirmFrame'
import type { DialogHandle } from './CuteAlert'
import { DialogBody, DialogTips, WheelArea } from './DialogBody'
import { TickMark } from './TickMark'
import { useDialog } from './useDialog'

/**
 * `onConfirm` is written as a method because TypeScript checks method parameters less strictly
 * than those of function properties. That lets a `ListChoice<number>` be held as a
 * `ListChoice<unknown>` in `useListDialog`.
 */
export interface ListChoice<Value> {
  title: string
  data: readonly PickerOption<Value>[]
  value: Value
  unit?: string
  /** Gets `value` itself when she has not chosen another, even if no option has it. */
  onConfirm?(this: void, value: Value): void
  onCancel?: () => void
}

/**
 * The `show` of `DialogHandle` is replaced because a fixed list of arguments cannot carry a type
 * parameter for each call.
 */
export interface ListSelectDialogHandle extends Omit<DialogHandle, 'show'> {
  show: <Value>(choice: ListChoice<Value>) => void
}

interface ListDialogProps extends ConfirmProps {
  ref?: Ref<ListSelectDialogHandle>
}

export interface ListSelectDialogProps extends ListDialogProps {
  /** Rows with radio marks in place of the wheel. */
  useFlatList?: boolean
  isLoop?: boolean
  containerStyle?: StyleProp<ViewStyle>
  pickerStyle?: StyleProp<ViewStyle>
  tips?: ReactNode
  footerComponent?: ReactNode
}

export function ListSelectDialog({
  useFlatList: asRows,
  isLoop,
  containerStyle,
  pickerStyle,
  tips,
  footerComponent,
  ...props
}: ListSelectDialogProps) {
  const { frameProps, listProps, unit } = useListDialog(props)
  return (
    <ConfirmFrame {...frameProps}>
      {asRows ? (
        <RadioRows {...listProps} />
      ) : (
        <WheelArea>
          <ListSelector {...listProps} {...{ unit, isLoop, pickerStyle }} style={containerStyle} />
        </WheelArea>
      )}
      <DialogTips>{tips}</DialogTips>
      {footerComponent}
    </ConfirmFrame>
  )
}

/** The same choice on a flat wheel of three rows. */
export function ScrollSelectDialog(props: ListDialogProps) {
  const { frameProps, listProps } = useListDialog(props)
  return (
    <ConfirmFrame {...frameProps}>
      <WheelArea>
        <ScrollPicker {...listProps} showCount={3} />
      </WheelArea>
    </ConfirmFrame>
  )
}

/**
 * The state before the first `show`: the list is drawn from it without options, and there is no
 * `onConfirm` to call.
 */
const NO_CHOICE: ListChoice<unknown> = { title: '', data: [], value: undefined }

/**
 * OK reads the value through `getLatest` when it is pressed, not from the render that made the
 * handler, so a wheel change that is not yet drawn still counts. The title also serves as the
 * accessible label of the list.
 */
function useListDialog({ ref, ...props }: ListDialogProps) {
  const { frame, state, getLatest, update } = useDialog(ref, NO_CHOICE, (_held, choice: ListChoice<unknown>) => choice)
  const { data, value, unit, onConfirm, onCancel } = state
  const title = props.title || state.title
  return {
    unit,
    frameProps: { ...props, ref: frame, title, onOK: () => onConfirm?.(getLatest().value), onCancel },
    listProps: { label: title, data, value, onChange: (chosen: unknown) => update({ value: chosen }) },
  }
}

/**
 * Options are compared with `===`. Objects must therefore be the same instance to be ticked, two
 * options with equal values are both ticked, and with value 7 among options 1, 2 and 3 no row is.
 * The index serves as key because values may be of any type and may repeat.
 */
function RadioRows({ label, data, value, onChange }: ReturnType<typeof useListDialog>['listProps']) {
  return (
    <DialogBody>
      <View role="radiogroup" aria-label={label} style={styles.rows}>
        {data.map((option, index) => (
          <Touchable
            key={index}
            role="radio"
            checked={option.value === value}
            onPress={() => onChange(option.value)}
            style={styles.row}
          >
            <TickMark ticked={option.value === value} size={13} />
            <VeltoText style={styles.label}>{option.label}</VeltoText>
          </Touchable>
        ))}
      </View>
    </DialogBody>
  )
}

const styles = StyleSheet.create({
  rows: { alignSelf: 'center', minWidth: '60%', maxWidth: '100%' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 45 },
  label: { ...getBaseFont('Font-12B-Black20'), flexShrink: 1, textAlign: 'left' },
})
