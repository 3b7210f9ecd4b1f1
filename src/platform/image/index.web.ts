import { createElement, type ReactElement } from 'react'
import { Image, type ImageProps, StyleSheet, View, type ViewStyle } from 'react-native'

/**
 * In the browser, an `Image` is three elements, and renders three times while its picture loads. A screen has about a
 * hundred pictures that only decorate. For those, one view with a background is enough.
 */
export function ImageView(props: ImageProps): ReactElement {
  const { source, resizeMode, style, testID } = props
  const isPlain = props['aria-hidden'] && !props.tintColor && !props.onError && !props.onLoad
  if (!isPlain || typeof source !== 'object' || !source || !('uri' in source)) return createElement(Image, props)

  fetchAhead(source.uri)
  const picture: object = { width: source.width, height: source.height, backgroundImage: `url("${source.uri}")` }
  const fit = resizeMode === 'stretch' || resizeMode === 'cover' ? styles[resizeMode] : styles.contain
  return createElement(View, { 'aria-hidden': true, testID, style: [fit, picture, style] })
}

const fetched = new Set<string>()

/** Otherwise a browser requests all new backgrounds in the frame that first draws them. Each costs a millisecond. */
function fetchAhead(uri: string | undefined): void {
  if (!uri || fetched.has(uri)) return
  fetched.add(uri)
  // The first screen is drawn all at once behind the splash. There, this would only request each picture twice.
  if (!document.getElementById('splash')) new window.Image().src = uri
}

// These are CSS properties, which the browser's views pass on but the types do not know.
const fitted = (backgroundSize: string) =>
  ({ backgroundSize, backgroundPosition: 'center', backgroundRepeat: 'no-repeat' }) as ViewStyle

const styles = StyleSheet.create({ contain: fitted('contain'), cover: fitted('cover'), stretch: fitted('100% 100%') })
