import type { ImageProps } from 'react-native'

import { ImageView } from '@/platform/image'

/** The image view of every picture. Without an `aria-label` it is decoration, which screen readers pass over. */
export function MyImage(props: ImageProps) {
  const isDecoration = !(props['aria-label'] ?? props.accessibilityLabel ?? props.alt)
  return (
    <ImageView
      resizeMode="contain"
      resizeMethod="resize"
      fadeDuration={0}
      aria-hidden={isDecoration}
      // An iPhone reads out no other picture, whatever its name is.
      accessible={!isDecoration}
      {...props}
    />
  )
}
