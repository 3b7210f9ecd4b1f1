import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { getFieldStyle } from '@/framework/ui/text/getFieldStyle'
import { TextField } from '@/framework/ui/text/TextField'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { BaseStyles } from '@/resources/BaseStyles'
import { getColor } from '@/resources/colors'
import { getFont } from '@/resources/fonts'

import { MAX_CODE_LENGTH, readCode } from './readCode'

interface CodeFieldProps {
  /** The field reads it only when it is mounted. To empty the field, give it a new `key`. */
  value: string
  /** Shown while the field is empty, and its name. */
  hint: string
  /** Gets the code alone. */
  onChange: (value: string) => void
  onSubmit: () => void
}

/**
 * Always shows capitals. Keyboards make mistakes when the text changes while she types, so she types into an invisible
 * field.
 */
export function CodeField({ value, hint, onChange, onSubmit }: CodeFieldProps) {
  const [firstValue] = useState(value)
  const [text, setText] = useState(value)
  const isBlank = !value.trim()
  // An empty field takes a pasted invitation of any length. From then on there is room for a whole code, and no more.
  const maxLength = text ? text.length - value.length + MAX_CODE_LENGTH : undefined

  function change(next: string) {
    setText(next)
    onChange(readCode(next))
  }

  return (
    <View style={styles.box}>
      <VeltoText aria-hidden numberOfLines={1} allowFontScaling={false} style={isBlank ? styles.hint : styles.code}>
        {isBlank ? hint : value.toUpperCase()}
      </VeltoText>
      <TextField
        autoFocus
        caretHidden
        aria-label={hint}
        autoCapitalize="characters"
        autoComplete="off"
        autoCorrect={false}
        enterKeyHint="done"
        keyboardType={DeviceUtil.isIOS ? 'ascii-capable' : 'email-address'}
        maxLength={maxLength}
        defaultValue={firstValue}
        onChangeText={change}
        onSubmitEditing={onSubmit}
        style={[StyleSheet.absoluteFill, styles.input]}
      />
    </View>
  )
}

const CODE_FONT = getFont('Font-20B-Black20')

const styles = StyleSheet.create({
  box: { ...BaseStyles.flexColumnCenter, height: 52, borderRadius: 14, backgroundColor: getColor('Gray-08') },
  hint: getFont('Font-14N-Gray40'),
  code: { ...CODE_FONT, letterSpacing: 4, paddingLeft: 4 },
  // Android reads "transparent" as "no colour given".
  input: { ...getFieldStyle(CODE_FONT), textAlign: 'center', color: 'rgba(255,255,255,0)' },
})
