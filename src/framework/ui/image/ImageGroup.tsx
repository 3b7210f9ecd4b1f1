/*
 * Stacks all pictures on top of each other and makes all but the selected one transparent.
 */
import {
  StyleSheet,
  View,
  type ImageProps,
  type ImageSourcePropType,
  type StyleProp,
  type ViewStyle,
} from 'react-native'

import { MyImage } from './MyImage'

interface ImageGroupProps extends Pick<ImageProps, 'resizeMode' | 'resizeMethod'> {
  sources: readonly { key: string; source: ImageSourcePropType }[]
  /**
   * When it matches no `key`, every picture is hidden.
   */
  selectKey: string
  /**
   * Must give the box its size: the pictures are positioned absolutely and add nothing to it.
   */
  style?: StyleProp<ViewStyle>
}

/** Shows one of several pictures. All stay loaded, so a change never shows an empty frame. */
export function ImageGroup({ sources, selectKey, style, ...imageProps }: ImageGroupProps) {
  return (
    <View style={style}>
      {sources.map(({ key, source }) => (
        <MyImage key={key} source={source} style={[styles.image, key !== selectKey && styles.hidden]} {...imageProps} />
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  image: { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%' },
  hidden: { opacity: 0 },
})
