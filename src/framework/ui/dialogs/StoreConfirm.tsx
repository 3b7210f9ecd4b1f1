/*
 * Asks whether to leave for an app store, and shows the app name with a hint to paste it. Three
 * exported dialogs share one private component and differ in the text keys they pass to it. `show`
 * stores the app name and the two callbacks in the state of `useDialog`, from where they reach the
 * body and the frame.
 */
import type { Ref } from 'react'
import { StyleSheet } from 'react-native'

import { getBaseFont } from '@/resources/fonts'

import { type FrameworkTextKey, useTrans } from '../../i18n/FrameworkI18n'
import { VeltoText } from '../text/VeltoText'
import { type ConfirmActions, ConfirmFrame, type ConfirmProps } from './ConfirmFrame'
import type { DialogHandle } from './CuteAlert'
import { DialogBody } from './DialogBody'
import { useDialog } from './useDialog'

/** The caller copies `appName` to the clipboard before `show`, and opens the store in `onOK`. */
export type StoreConfirmHandle = DialogHandle<[appName: string, onOK?: () => void, onCancel?: () => void]>

export interface StoreConfirmProps extends ConfirmProps {
  ref?: Ref<StoreConfirmHandle>
}

/**
 * Has the same title as `AppStoreConfirm` but another instruction.
 */
export function MiStoreConfirm(props: StoreConfirmProps) {
  return <StoreConfirm {...props} titleKey="dlg.confirmJump" instructionKey="dlg.miStoreJump" />
}

/**
 * Shares its instruction with `StoreJumpConfirm`; their titles differ. The keys stand after the
 * spread, so props cannot change them.
 */
export function AppStoreConfirm(props: StoreConfirmProps) {
  return <StoreConfirm {...props} titleKey="dlg.confirmJump" instructionKey="dlg.appStoreJump" />
}

/** The one that the root mounts on iOS. */
export function StoreJumpConfirm(props: StoreConfirmProps) {
  return <StoreConfirm {...props} titleKey="comps.jumpConfirm" instructionKey="dlg.appStoreJump" />
}

interface Wording {
  titleKey: FrameworkTextKey
  instructionKey: FrameworkTextKey
}

function StoreConfirm({ ref, titleKey, instructionKey, ...props }: StoreConfirmProps & Wording) {
  const { t } = useTrans()
  const { frame, state } = useDialog(
    ref,
    {},
    (_held, appName, onOK, onCancel): ConfirmActions & { appName?: string } => ({ appName, onOK, onCancel }),
  )
  // `appName` is taken out because the rest is spread onto the frame. That rest comes after
  // `props`, so a callback from `show` wins over a prop of the same name.
  const { appName, ...actions } = state
  return (
    <ConfirmFrame {...props} {...actions} ref={frame} title={props.title || t(titleKey)}>
      <DialogBody>
        <VeltoText style={styles.instruction}>{t(instructionKey)}</VeltoText>
        <VeltoText style={styles.appName}>{appName}</VeltoText>
        <VeltoText style={styles.copied}>{t('dlg.copyAndPaste')}</VeltoText>
      </DialogBody>
    </ConfirmFrame>
  )
}

const styles = StyleSheet.create({
  instruction: { ...getBaseFont('Font-14N-Gray55'), lineHeight: 24 },
  appName: { ...getBaseFont('Font-16B-Red50'), marginTop: 10 },
  copied: { ...getBaseFont('Font-12B-Black20'), marginTop: 12 },
})
