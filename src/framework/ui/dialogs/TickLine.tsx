import { type ReactNode, useId } from 'react'
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native'

import { getBaseFont } from '@/resources/fonts'

import { useTrans } from '../../i18n/FrameworkI18n'
import { Shaking } from '../shake/Shaking'
import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'
import { TickMark } from './TickMark'

export interface TickLineProps {
  accepted: boolean
  /** The line shakes each time this grows. */
  refusals: number
  onAccept: () => void
  /** Shown in place of the dialogs' own tick mark. */
  mark?: ReactNode
  style?: StyleProp<ViewStyle>
  children: ReactNode
}

/** A sentence that she must tick before she may go on. */
export function TickLine({ accepted, refusals, onAccept, mark, style, children }: TickLineProps) {
  const { t } = useTrans()
  const id = useId()
  return (
    <Shaking refusals={refusals} style={[styles.line, style]}>
      <Touchable
        role="checkbox"
        // An iPhone does not follow `aria-labelledby`. There the sentence is read after this name.
        label={typeof children === 'string' ? children : t('a11y.agree')}
        aria-labelledby={id}
        checked={accepted}
        hitSlop={13}
        onPress={onAccept}
        style={styles.tick}
      >
        {mark ?? <TickMark ticked={accepted} size={18} />}
      </Touchable>
      <VeltoText id={id} style={styles.sentence}>
        {children}
      </VeltoText>
    </Shaking>
  )
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: 10, marginTop: 18 },
  tick: { marginTop: 1 },
  sentence: { ...getBaseFont('Font-12N-Gray50'), flexShrink: 1, lineHeight: 20, textAlign: 'left' },
})
