import type { ComponentType } from 'react'
import { Image, type ImageProps } from 'react-native'

export const ImageView: ComponentType<ImageProps> = Image
