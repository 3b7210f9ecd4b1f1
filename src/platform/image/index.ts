import type { ComponentType } from 'react'
import { Image, type ImageProps, type ImageRequireSource } from 'react-native'

export const ImageView: ComponentType<ImageProps> = Image

/** Nothing to do: a phone has the pictures in its bundle. */
export function fetchPicture(_picture: ImageRequireSource): void {}
