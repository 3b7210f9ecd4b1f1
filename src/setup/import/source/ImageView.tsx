import { useEffect, useState } from 'react'
import { Image, type ImageStyle, type StyleProp, View, type ViewStyle } from 'react-native'

import { MyImage } from '@/framework/ui/image/MyImage'
import { log } from '@/framework/util/log'
import { BaseStyles } from '@/resources/BaseStyles'

interface ImageViewProps {
  uri: string
  /** Of the box. */
  style: StyleProp<ViewStyle>
  imageStyle: StyleProp<ImageStyle>
}

/** A photo, whole, in the middle of its box. Its view has the photo's own proportions, so its corners can be rounded. */
export function ImageView({ uri, style, imageStyle }: ImageViewProps) {
  const [box, setBox] = useState({ width: 0, height: 0 })
  const [ratio, setRatio] = useState<number>()

  useEffect(() => {
    Image.getSize(
      uri,
      (width, height) => setRatio(width / (height || 1)),
      () => {
        log.error('the size of a photo could not be read')
        setRatio(1)
      },
    )
  }, [uri])

  const width = Math.min(box.width, box.height * (ratio ?? 0))
  return (
    <View style={[BaseStyles.flexColumnCenter, style]} onLayout={({ nativeEvent }) => setBox(nativeEvent.layout)}>
      {ratio && width ? <MyImage source={{ uri }} style={[imageStyle, { width, height: width / ratio }]} /> : null}
    </View>
  )
}
