import { type Ref, useEffect, useEffectEvent, useRef } from 'react'
import { StyleSheet, View, type ViewInstance } from 'react-native'

import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { InviteCodeInfo } from '@/framework/server/wire'
import { Share } from '@/framework/share/Share'
import { CuteAlert, type DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { useDialog } from '@/framework/ui/dialogs/useDialog'
import { useLayout } from '@/framework/ui/layout/useLayout'
import { LoadingSpinner } from '@/framework/ui/spinner/LoadingSpinner'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { log } from '@/framework/util/log'
import { clipboard } from '@/platform/clipboard'
import { systemAlert } from '@/platform/system-alert'
import { concealed } from '@/platform/visibility'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'
import { useOperationFailed } from '@/texts/useOperationFailed'

import { InviteCard } from './InviteCard'
import { InviteCode } from './InviteCode'

const MARGIN = 12

type ShareArgs = [memberName: string, fetchCode: () => Promise<InviteCodeInfo>]

interface Shown {
  memberName: string
  /** Until it is answered or she closes the dialog. */
  request?: Promise<InviteCodeInfo>
  shareCode: string
  date: string
  hasCopied: boolean
}

const CLOSED: Shown = { memberName: '', shareCode: '', date: '', hasCopied: false }

/**
 * Shows a member's invite code, to be copied or sent as a picture. It opens before the code is there: one that came up
 * later could open over whatever she has gone on to.
 */
export function ShareInviteCode({ ref }: { ref?: Ref<DialogHandle<ShareArgs>> }) {
  const { t } = useTrans()
  const onFailure = useOperationFailed()
  const { modalWidth } = useLayout()
  const card = useRef<ViewInstance>(null)
  const isCapturing = useRef(false)
  const { frame, state, update, hide } = useDialog(ref, CLOSED, (_held, memberName, fetchCode): Shown => {
    const request = fetchCode()
    // It can fail at once, before the effect below listens, and would then count as an uncaught error.
    request.catch(() => {})
    return { ...CLOSED, memberName, request }
  })
  const { memberName, request, shareCode, date, hasCopied } = state
  const appName = t('app.appName')
  const validity = t('member.validBefore', { date })

  function close() {
    update({ request: undefined })
    hide()
  }

  const onAnswer = useEffectEvent(({ inviteCode, validTime }: InviteCodeInfo) =>
    update({ request: undefined, shareCode: inviteCode, date: toMinute(validTime || Date.now()) }),
  )
  const onRefusal = useEffectEvent((error: unknown) => {
    close()
    onFailure(error)
  })
  useEffect(() => {
    let isWaiting = true
    request?.then(
      (answer) => isWaiting && onAnswer(answer),
      (error: unknown) => isWaiting && onRefusal(error),
    )
    return () => {
      isWaiting = false
    }
  }, [request])

  function copy() {
    const invitation = t('member.quorvaneInviteCode', { appName, inviteCode: shareCode })
    clipboard.copy(invitation).then(() => update({ hasCopied: true }), onFailure)
  }

  function sharePicture() {
    if (!card.current || isCapturing.current) return
    isCapturing.current = true
    void DeviceUtil.takeSnapshot(card.current)
      .then(send, onCaptureFailed)
      .finally(() => (isCapturing.current = false))
  }

  function send(url: string) {
    const title = t('member.shareInviteTitle', { appName })
    Share.share({ url, title }, t('member.shareInviteCodeRequest')).catch(() => log.debug('the invite was not shared'))
  }

  function onCaptureFailed(error: unknown) {
    log.error('could not capture the invite card', error)
    systemAlert.show(t('member.generateImageFailed'), '', [{ text: t('dlg.known') }])
  }

  const closeButton = { text: t('dlg.close'), onPress: close }
  const codeButtons = [
    { text: t('dlg.copy'), onPress: copy },
    { text: t('common.share'), default: true, onPress: sharePicture },
  ]
  const buttons = shareCode ? [closeButton, ...codeButtons] : [closeButton]
  return (
    <>
      {shareCode ? <InviteCard ref={card} code={shareCode} validity={validity} /> : null}
      <CuteAlert keepShowing ref={frame} title={t('member.inviteCodeOfMember', { memberName })} buttons={buttons}>
        {shareCode ? (
          <View style={styles.content}>
            <InviteCode code={shareCode} size={42} room={modalWidth - 2 * MARGIN} />
            <VeltoText style={getFont('Font-12N-Gray50')}>{validity}</VeltoText>
            <VeltoText aria-hidden={!hasCopied} style={[styles.copied, !hasCopied && concealed]}>
              {t('member.inviteCodeCopied')}
            </VeltoText>
          </View>
        ) : (
          <LoadingSpinner visible />
        )}
      </CuteAlert>
    </>
  )
}

function toMinute(time: number): string {
  return `${DateTimeUtil.getFormatDate(time)} ${DateTimeUtil.getFormatTime(time, true, true, false)}`
}

const styles = StyleSheet.create({
  content: { ...BaseStyles.flexColumnCenter, flexGrow: 1, alignSelf: 'stretch', padding: MARGIN },
  copied: { ...getFont('Font-12N-Green40'), marginTop: 18 },
})
