/*
 * Lays a wheel without scaling or fading over a band that marks the chosen row. The band's place,
 * the wheel's height and its middle all derive from `showCount` and `itemHeight`, so the band and
 * the chosen row stay aligned.
 */
import { type StyleProp, StyleSheet, type TextStyle, View, type ViewStyle } from 'react-native'

import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'

import type { PickerOption } from '../wheel/PickerOption'
import { Wheel, type WheelProps } from '../wheel/Wheel'

interface ScrollPickerProps<Value> extends Pick<WheelProps<Value>, 'label' | 'value' | 'onChange'> {
  data: readonly PickerOption<Value>[]
  showCount?: number
  itemHeight?: number
  style?: StyleProp<ViewStyle>
  selectedTextStyle?: StyleProp<TextStyle>
  unselectedTextStyle?: StyleProp<TextStyle>
}

/**
 * Kept outside the component so that each render passes the same object.
 */
const FLAT = { scale: 1, opacity: 1 }

/** A flat wheel for short lists. A fling moves it by one row. */
export function ScrollPicker<Value>({
  data,
  showCount = 5,
  itemHeight = 40,
  style,
  selectedTextStyle,
  unselectedTextStyle,
  ...choice
}: ScrollPickerProps<Value>) {
  // With an even count, the upper of the two central rows is the chosen one.
  const top = Math.floor((showCount - 1) / 2) * itemHeight
  // Five rows of 40 give a height of 200, a band from 80 to 120 and a middle of 100. Four rows
  // give 160, a band from 40 to 80 and a middle of 60. The band comes before the wheel and so lies
  // beneath it.
  return (
    <View style={[styles.box, style]}>
      <View style={[styles.band, { top, height: itemHeight }]} />
      <Wheel
        {...choice}
        options={data}
        stepwise
        flat={FLAT}
        height={showCount * itemHeight}
        rowHeight={itemHeight}
        middle={top + itemHeight / 2}
        style={styles.wheel}
        textStyle={[styles.text, unselectedTextStyle]}
        selectedTextStyle={[styles.selected, selectedTextStyle]}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  box: { alignSelf: 'stretch', alignItems: 'center' },
  band: {
    position: 'absolute',
    width: '50%',
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: getBaseColor('Gray-15'),
  },
  wheel: { width: '100%' },
  text: getBaseFont('Font-14B-Gray40'),
  selected: getBaseFont('Font-16B-Black20'),
})
