/*
 * Lays out a dialog's buttons in one row of equal cells with dividers between them. A press is
 * handed to the owner together with the button, and the owner decides whether to run the button's
 * own onPress and whether to close. Styles are applied from general to particular: the emphasised
 * or plain look, the row's colour, the dimming, then the button's own textStyle.
 */
import type { ReactNode } from 'react'
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native'

import { getBaseColor } from '@/resources/colors'
import { getBaseFont } from '@/resources/fonts'

import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'

export interface AlertButton {
  text: ReactNode
  /** The emphasised one. */
  default?: boolean
  /**
   * Not called in this row. CuteAlert runs it from its press handler, after checking that the
   * frame is still showing.
   */
  onPress?: () => void
  disabled?: boolean
  textStyle?: StyleProp<TextStyle>
}

interface AlertButtonsProps {
  buttons: readonly AlertButton[]
  onPress: (button: AlertButton) => void
  /**
   * Colours each button that is not the default one, so an ignore button in the middle takes it
   * too.
   */
  cancelBtnColor?: string
  confirmBtnColor?: string
}

export function AlertButtons({ buttons, onPress, cancelBtnColor, confirmBtnColor }: AlertButtonsProps) {
  return (
    <View style={styles.row}>
      {buttons.map((button, index) => {
        // Follows the emphasis, not the position: with emphasizeCancel set in ConfirmFrame, the
        // cancel button gets confirmBtnColor. Left undefined, the colour of the style sheet stays.
        const color = button.default ? confirmBtnColor : cancelBtnColor
        return (
          <View key={index} style={[styles.cell, index > 0 && styles.divided]}>
            <Touchable disabled={button.disabled} onPress={() => onPress(button)} style={styles.button}>
              <VeltoText
                maxFontSizeMultiplier={buttons.length > 2 ? LARGEST_OF_THREE : undefined}
                style={[
                  button.default ? styles.emphasised : styles.plain,
                  color ? { color } : undefined,
                  button.disabled && styles.disabled,
                  button.textStyle,
                ]}
              >
                {button.text}
              </VeltoText>
            </Touchable>
          </View>
        )
      })}
    </View>
  )
}

/** A third of a dialog has no room for a longer word in larger letters. */
const LARGEST_OF_THREE = 1.15

const DIVIDER = getBaseColor('Gray-15')

const styles = StyleSheet.create({
  row: { flexDirection: 'row', minHeight: 46, borderTopWidth: 1, borderColor: DIVIDER },
  cell: { flex: 1 },
  divided: { borderLeftWidth: 1, borderColor: DIVIDER },
  button: { flexGrow: 1, justifyContent: 'center', paddingHorizontal: 6, paddingVertical: 4 },
  plain: { ...getBaseFont('Font-14N-Gray60'), lineHeight: 18 },
  emphasised: { ...getBaseFont('Font-14B-Blue40'), lineHeight: 18, color: '#3DB9DA' },
  disabled: { opacity: 0.4 },
})
