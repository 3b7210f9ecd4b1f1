import { useRef } from 'react'
import type { GestureResponderEvent } from 'react-native'

import type { Point } from '../../charts/curve'
import { Touchable, type TouchableProps } from './Touchable'

interface TapAreaProps extends Omit<TouchableProps, 'onPress' | 'onPressIn'> {
  /** Measured from the area's top left corner. Undefined for a press by a key or a screen reader. */
  onTap: (point: Point | undefined) => void
}

/** A pressable that tells where it was touched. Its children must take no touches, or a phone measures from them. */
export function TapArea({ onTap, ...props }: TapAreaProps) {
  const touched = useRef<Point>(undefined)

  // In the browser the press itself is a click, which has no location.
  function onPressIn({ nativeEvent: { locationX: x, locationY: y } }: GestureResponderEvent) {
    touched.current = Number.isFinite(x) ? { x, y } : undefined
  }

  function onPress() {
    onTap(touched.current)
    touched.current = undefined
  }

  return <Touchable activeOpacity={1} onPressIn={onPressIn} onPress={onPress} {...props} />
}
