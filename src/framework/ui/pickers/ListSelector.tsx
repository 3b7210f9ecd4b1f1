/*
 * Puts a single wheel and its unit into a `WheelRow`, passing label, value and change handler
 * straight on to the wheel.
 */
import { type StyleProp, StyleSheet, type TextStyle, type ViewStyle } from 'react-native'

import type { PickerOption } from '../wheel/PickerOption'
import { Wheel, type WheelProps } from '../wheel/Wheel'
import { WheelLabel, WheelRow } from '../wheel/WheelRow'

interface ListSelectorProps<Value> extends Pick<WheelProps<Value>, 'label' | 'value' | 'onChange'> {
  data: readonly PickerOption<Value>[]
  /**
   * Also decides the width: with a unit the wheel is 96 wide to leave room beside it, without one,
   * or with an empty one, it fills the row.
   */
  unit?: string
  isLoop?: boolean
  style?: StyleProp<ViewStyle>
  /**
   * Applied after the built-in width, so a width given here wins.
   */
  pickerStyle?: StyleProp<ViewStyle>
  pickerTextStyle?: StyleProp<TextStyle>
  pickerSelectedTextStyle?: StyleProp<TextStyle>
}

/** One wheel with its band and unit. Several wheels under one band are `Wheel`s in a `WheelRow`. */
export function ListSelector<Value>({
  data,
  unit,
  isLoop,
  style,
  pickerStyle,
  pickerTextStyle,
  pickerSelectedTextStyle,
  ...choice
}: ListSelectorProps<Value>) {
  return (
    <WheelRow style={style}>
      <Wheel
        {...choice}
        options={data}
        loop={isLoop}
        style={[unit ? styles.besideUnit : styles.alone, pickerStyle]}
        textStyle={pickerTextStyle}
        selectedTextStyle={pickerSelectedTextStyle}
      />
      <WheelLabel>{unit}</WheelLabel>
    </WheelRow>
  )
}

const styles = StyleSheet.create({
  alone: { width: '100%' },
  besideUnit: { width: 96 },
})
