import { StyleSheet } from 'react-native'

import { Wheel, type WheelProps } from '@/framework/ui/wheel/Wheel'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

const ROW_HEIGHT = 51
/** Tall enough to read the small rows above and below, and to tap them. */
const HEIGHT = 140
const BORDER = 1
const FONT_SIZE = 21
const SIDE_ROWS = { scale: 0.5, opacity: 0.5 }

interface SetupScrollPickerProps extends Pick<WheelProps<number>, 'label' | 'options' | 'value' | 'onChange'> {
  width?: number
  /** Enlarges the chosen row. */
  scaleFactor?: number
}

/** The wheel as the setup shows it: one large row in a blue box, between its small neighbours. */
export function SetupScrollPicker({ width = 70, scaleFactor = 2, ...wheel }: SetupScrollPickerProps) {
  const text = [styles.text, { fontSize: FONT_SIZE * scaleFactor }]
  return (
    <Wheel
      {...wheel}
      height={HEIGHT}
      rowHeight={ROW_HEIGHT}
      middle={HEIGHT / 2 - BORDER}
      flat={SIDE_ROWS}
      stepwise={DeviceUtil.isVIVO()}
      style={[styles.box, { width }]}
      textStyle={text}
      selectedTextStyle={text}
    />
  )
}

const styles = StyleSheet.create({
  box: {
    borderRadius: 16,
    borderWidth: BORDER,
    borderColor: getColor('Blue-20'),
    backgroundColor: getColor('Blue-10'),
  },
  text: { ...getFont('Font-21B-Blue50'), lineHeight: ROW_HEIGHT },
})
