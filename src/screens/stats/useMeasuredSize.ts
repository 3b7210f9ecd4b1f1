import { useState } from 'react'
import type { LayoutChangeEvent } from 'react-native'

export interface Size {
  width: number
  height: number
}

/** A smaller change is only rounding. A legend that gains a line is more, and the chart must make way for it. */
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
