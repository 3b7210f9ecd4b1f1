import { useState } from 'react'
import type { LayoutChangeEvent } from 'react-native'

export interface Size {
  width: number
  height: number
}

/** A smaller change comes only from rounding. A new line in the legend changes more, and then the chart must shrink. */
const TOLERANCE = 2

/** The size of the view that gets `onLayout`, once it is known. A hidden tab keeps the size it had. */
export function useMeasuredSize(): [Size | undefined, (event: LayoutChangeEvent) => void] {
  const [size, setSize] = useState<Size>()
  function onLayout({ nativeEvent }: LayoutChangeEvent) {
    const { width, height } = nativeEvent.layout
    const isNew = !size || Math.max(Math.abs(width - size.width), Math.abs(height - size.height)) > TOLERANCE
    if (width && height && isNew) setSize({ width, height })
  }
  return [size, onLayout]
}
