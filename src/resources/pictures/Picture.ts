import type { ImageRequireSource } from 'react-native'

/** A picture of the bundle, to be handed to an image as its source. Whoever draws it gives its size. */
export type Picture = ImageRequireSource
