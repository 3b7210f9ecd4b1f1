import { type ReactNode, type Ref, useEffect, useId } from 'react'
import { StyleSheet } from 'react-native'
import Animated, { useAnimatedStyle, useSharedValue, withSequence, withTiming } from 'react-native-reanimated'

import { getBaseFont } from '@/resources/fonts'

import { VeltoText } from '../text/VeltoText'
import { Touchable } from '../touch/Touchable'
import { type ConfirmActions, ConfirmFrame, type ConfirmProps } from './ConfirmFrame'
import type { DialogHandle } from './CuteAlert'
import { DialogBody } from './DialogBody'
import { TickMark } from './TickMark'
import { useDialog } from './useDialog'

export type DoubleConfirmDialogHandle = DialogHandle<
  [title: string, msg: ReactNode, checkMsg: ReactNode, onOK?: () => void, onCancel?: () => void]
>

export interface DoubleConfirmDialogProps extends ConfirmProps {
  ref?: Ref<DoubleConfirmDialogHandle>
  contentHeight?: number
}

interface Question extends ConfirmActions {
  title?: string
  msg?: ReactNode
  checkMsg?: ReactNode
  accepted?: boolean
  refusals?: number
}

const SHAKE_OFFSETS = [10, -10, 10, -10, 0]

/** For what cannot be undone: it is confirmed only after a tick. */
export function DoubleConfirmDialog({ ref, contentHeight, ...props }: DoubleConfirmDialogProps) {
  const { frame, state, update, hide } = useDialog(
    ref,
    {},
    (_held, title, msg, checkMsg, onOK, onCancel): Question => ({ title, msg, checkMsg, onOK, onCancel }),
  )
  const { accepted = false, refusals = 0 } = state

  const onOK = () => {
    if (!accepted) return update({ refusals: refusals + 1 })
    state.onOK?.()
    hide()
  }

  const onCancel = () => {
    hide()
    state.onCancel?.()
  }

  return (
    <ConfirmFrame
      keepShowing
      emphasizeCancel
      {...props}
      ref={frame}
      title={props.title || state.title}
      {...{ onOK, onCancel }}
    >
      <DialogBody height={contentHeight}>
        <VeltoText style={styles.message}>{state.msg}</VeltoText>
        <Agreement accepted={accepted} refusals={refusals} onAccept={() => update({ accepted: !accepted })}>
          {state.checkMsg}
        </Agreement>
      </DialogBody>
    </ConfirmFrame>
  )
}

interface AgreementProps {
  accepted: boolean
  /** The row shakes each time this grows. */
  refusals: number
  onAccept: () => void
  children: ReactNode
}

function Agreement({ accepted, refusals, onAccept, children }: AgreementProps) {
  const id = useId()
  const offset = useSharedValue(0)
  const shake = useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }))

  useEffect(() => {
    if (refusals > 0) offset.set(withSequence(...SHAKE_OFFSETS.map((to) => withTiming(to, { duration: 80 }))))
  }, [refusals, offset])

  return (
    <Animated.View style={[styles.agreement, shake]}>
      <Touchable
        role="checkbox"
        label={typeof children === 'string' ? children : undefined}
        aria-labelledby={id}
        checked={accepted}
        hitSlop={13}
        onPress={onAccept}
        style={styles.tick}
      >
        <TickMark ticked={accepted} size={18} />
      </Touchable>
      <VeltoText id={id} style={styles.checkMsg}>
        {children}
      </VeltoText>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  message: { ...getBaseFont('Font-14N-Gray60'), lineHeight: 24, textAlign: 'left' },
  agreement: { flexDirection: 'row', alignItems: 'flex-start', gap: 10, marginTop: 18 },
  tick: { marginTop: 1 },
  checkMsg: { ...getBaseFont('Font-12N-Gray50'), flex: 1, lineHeight: 20, textAlign: 'left' },
})
