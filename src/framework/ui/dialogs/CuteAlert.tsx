import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from 'react'
import { type ImageSourcePropType, StyleSheet, View } from 'react-native'

import { getBaseColor } from '@/resources/colors'

import { useLayout } from '../layout/useLayout'
import { Overlay } from '../overlay/Overlay'
import { usePresence } from '../overlay/usePresence'
import { type AlertButton, AlertButtons } from './AlertButtons'
import { ALERT_RADIUS, AlertHeader, AlertTitle } from './AlertHead'
import { AlertStage } from './AlertStage'

export interface DialogHandle<Args extends unknown[] = []> {
  show: (...args: Args) => void
  hide: () => void
  isShowing: () => boolean
}

/** What every dialog hands on to its frame. A `title` or `buttons` given here replace the dialog's own. */
export interface FrameProps {
  title?: string
  /** Without buttons, a touch outside the box closes it. */
  buttons?: readonly AlertButton[]
  /** Neither the buttons nor the back key close the frame; its owner does. */
  keepShowing?: boolean
  withoutHeader?: boolean
  headerImage?: ImageSourcePropType
  animationDuration?: number
  cancelBtnColor?: string
  confirmBtnColor?: string
  modalWidth?: number
  /** Runs after the closing animation, whatever closed the frame. */
  onHidden?: () => void
}

interface CuteAlertProps extends FrameProps {
  ref: Ref<DialogHandle>
  /** Mounted anew at every opening, and removed when the frame has closed. */
  children?: ReactNode
}

/** The frame of every dialog. */
export function CuteAlert({ ref, ...props }: CuteAlertProps) {
  const [{ visible, openings }, setState] = useState({ visible: false, openings: 0 })
  // Changes at once. The state above changes only with the next render.
  const showing = useRef(false)

  const handle: DialogHandle = {
    show() {
      if (showing.current) return
      showing.current = true
      setState((state) => ({ visible: true, openings: state.openings + 1 }))
    },
    hide() {
      showing.current = false
      setState((state) => ({ ...state, visible: false }))
    },
    isShowing: () => showing.current,
  }
  useImperativeHandle(ref, () => handle)

  return openings > 0 ? <Frame {...props} {...{ visible, openings, handle }} /> : null
}

interface OpenFrameProps extends Omit<CuteAlertProps, 'ref'> {
  visible: boolean
  openings: number
  handle: DialogHandle
}

function Frame({ visible, openings, handle, children, ...props }: OpenFrameProps) {
  const { title, buttons = [], keepShowing, withoutHeader, headerImage } = props
  const { modalWidth } = useLayout()
  const { present, progress } = usePresence(visible, { duration: props.animationDuration, onHidden: props.onHidden })
  if (!present) return null

  const onBtnPress = ({ onPress }: AlertButton) => {
    // Two fingers, or a busy script thread, can deliver a second press before the frame has been drawn closed.
    if (!handle.isShowing()) return
    onPress?.()
    if (!keepShowing) handle.hide()
  }

  const onHardwareBackPress = () => {
    if (!keepShowing) handle.hide()
    return true
  }

  return (
    <Overlay key={openings} leaving={!visible} onBackKey={onHardwareBackPress}>
      <AlertStage progress={progress} onTouchOutside={buttons.length ? undefined : handle.hide}>
        <View
          role="dialog"
          aria-modal
          aria-label={title}
          onAccessibilityEscape={onHardwareBackPress}
          style={[styles.box, { width: props.modalWidth || modalWidth }]}
        >
          {!withoutHeader && <AlertHeader image={headerImage} />}
          {title ? <AlertTitle title={title} /> : null}
          <View style={styles.content}>
            <View style={styles.strut} />
            <View style={styles.body}>{children}</View>
          </View>
          {buttons.length > 0 && (
            <AlertButtons
              buttons={buttons}
              onPress={onBtnPress}
              cancelBtnColor={props.cancelBtnColor}
              confirmBtnColor={props.confirmBtnColor}
            />
          )}
        </View>
      </AlertStage>
    </Overlay>
  )
}

const styles = StyleSheet.create({
  box: { flexShrink: 1, borderRadius: ALERT_RADIUS, backgroundColor: getBaseColor('White') },
  content: { flexDirection: 'row', flexShrink: 1, overflow: 'hidden' },
  // The strut shrinks when the keyboard leaves less room. A minimum height would not.
  strut: { height: 200 },
  body: { flex: 1, alignItems: 'center' },
})
