import type { Ref } from 'react'
import { TextInput, type TextInputInstance, type TextInputProps } from 'react-native'

import { LARGEST } from './VeltoText'

/** The text input of the application. Like `VeltoText`, it stops an iPhone's largest letters from outgrowing its box. */
export function TextField(props: TextInputProps & { ref?: Ref<TextInputInstance> }) {
  return <TextInput maxFontSizeMultiplier={LARGEST} {...props} />
}
