import { createElement, type ReactElement } from 'react'
import { Image, type ImageProps, type ImageRequireSource, StyleSheet, View, type ViewStyle } from 'react-native'

/**
 * In the browser, an `Image` is three elements, and renders three times while its picture loads. A screen has about a
 * hundred pictures that only decorate. For those, one view with a background is enough.
 */
export function ImageView(props: ImageProps): ReactElement {
  const { source, resizeMode, style, testID } = props
  const isPlain = props['aria-hidden'] && !props.tintColor && !props.onError && !props.onLoad
  if (!isPlain || typeof source !== 'object' || !source || !('uri' in source)) return createElement(Image, props)

  // The first screen is drawn all at once behind the splash. There, this would only request each picture twice.
  if (!document.getElementById('splash')) fetchPicture(source)
  const picture: object = { width: source.width, height: source.height, backgroundImage: `url("${source.uri}")` }
  const fit = resizeMode === 'stretch' || resizeMode === 'cover' ? styles[resizeMode] : styles.contain
  return createElement(View, { 'aria-hidden': true, testID, style: [fit, picture, style] })
}

const fetched = new Set<string>()

/** Otherwise a browser requests all new backgrounds in the frame that first draws them. Each costs a millisecond. */
export function fetchPicture(picture: ImageRequireSource | { uri?: string }): void {
  // In a browser, even a picture of the bundle has an address.
  const { uri } = picture as { uri?: string }
  if (!uri || fetched.has(uri)) return
  fetched.add(uri)
  new window.Image().src = uri
}

// These are CSS properties, which the browser's views pass on but the types do not know.
const fitted = (backgroundSize: string) =>
  ({ backgroundSize, backgroundPosition: 'center', backgroundRepeat: 'no-repeat' }) as ViewStyle

const styles = StyleSheet.create({ contain: fitted('contain'), cover: fitted('cover'), stretch: fitted('100% 100%') })
