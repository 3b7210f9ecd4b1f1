import { useNavigation } from '@react-navigation/native'
import { type Ref, useImperativeHandle, useRef, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { MemberRecord } from '@/domain/records'
import { linkMember, redeemCode } from '@/engine/members/joining'
import { describeFailure } from '@/framework/i18n/describeFailure'
import type { Navigation } from '@/framework/navigation/pages'
import { useModuleManager } from '@/framework/store/hooks'
import { ConfirmFrame } from '@/framework/ui/dialogs/ConfirmFrame'
import type { DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { DialogBody, DialogError, DialogMessage, DialogSpinner } from '@/framework/ui/dialogs/DialogBody'
import { useNotice } from '@/framework/ui/dialogs/useNotice'
import { LoadingSpinner } from '@/framework/ui/spinner/LoadingSpinner'
import { useAnnouncement } from '@/framework/ui/useAnnouncement'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { CodeField } from './CodeField'

type Stage =
  | { step: 'input'; value: string; refusal?: string; isChecking?: boolean }
  | { step: 'loading' | 'error'; text: string }
  | { step: 'success'; text: string; needCheckNotify: boolean }

const TITLES = {
  input: 'member.inputInviteCode',
  loading: 'member.inputInviteCode',
  error: 'member.searchInviteCodeFailed',
  success: 'member.searchInviteCodeSuccess',
} satisfies Record<Stage['step'], TextKey>

const EMPTY: Stage = { step: 'input', value: '' }

/**
 * The dialog in which she enters a friend's invite code. Closing it does not stop a join that is under way: she then
 * reads on whatever screen she is how it has ended.
 */
export function SearchInvite({ ref }: { ref?: Ref<Pick<DialogHandle, 'show'>> }) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const app = useModuleManager().services
  const frame = useRef<DialogHandle>(null)
  /** New at every opening, so that the outcome of an earlier one changes nothing. */
  const opening = useRef({ isChecking: false })
  const [stage, setStage] = useState(EMPTY)
  const [entries, setEntries] = useState(0)
  const hide = () => frame.current?.hide()
  const tell = useNotice()
  useAnnouncement(stage.step === 'input' ? undefined : stage.text)

  function reenter() {
    setStage(EMPTY)
    setEntries((count) => count + 1)
  }

  useImperativeHandle(ref, () => ({
    show() {
      opening.current = { isChecking: false }
      reenter()
      frame.current?.show()
    },
  }))

  function join(value: string) {
    const mine = opening.current
    if (mine.isChecking) return
    mine.isChecking = true
    const isOpen = () => opening.current === mine && !!frame.current?.isShowing()
    const editEntry = (change: { refusal?: string; isChecking: boolean }) =>
      opening.current === mine && setStage((held) => (held.step === 'input' ? { ...held, ...change } : held))

    const onLinked = (member: MemberRecord) => {
      const text = t('member.joinFriendSuccess', { name: app.MemberService.getMemberName(member, true) })
      if (!isOpen()) return tell('join', { title: t(TITLES.success), message: text })
      if (app.MemberService.isMemberHealthMode(member.recordKey))
        return setStage({ step: 'success', text, needCheckNotify: false })
      setStage({ step: 'success', text: `${text}\n\n${t('member.setFriendPeriodReminder')}`, needCheckNotify: true })
    }
    const onLinkFailed = (error: unknown) => {
      const text = t('member.searchFriendFailed', { err: describeFailure(error) })
      if (isOpen()) setStage({ step: 'error', text })
      else tell('join', { title: t(TITLES.error), message: text })
    }

    editEntry({ isChecking: true })
    redeemCode(app, value).then(
      (memberKey) => {
        if (isOpen()) setStage({ step: 'loading', text: t('member.loadingAndWait') })
        linkMember(app, memberKey).then(onLinked, onLinkFailed)
      },
      (error: unknown) => {
        mine.isChecking = false
        editEntry({ refusal: describeFailure(error), isChecking: false })
      },
    )
  }

  function openReminders() {
    hide()
    navigation.navigate('SettingIndex', { tabKey: 'NotifySetting' }, { pop: true })
  }

  const cancel = { text: t('dlg.cancel'), onPress: hide }
  const main = { text: t('dlg.confirm'), default: true }
  const known = [{ ...main, text: t('dlg.known'), onPress: hide }]
  const isRefused = stage.step === 'input' && !!stage.refusal
  const onSubmit = () => stage.step === 'input' && join(stage.value)
  const buttons = {
    input: [
      cancel,
      isRefused ? { ...main, text: t('member.reenter'), onPress: reenter } : { ...main, onPress: onSubmit },
    ],
    loading: [cancel],
    error: known,
    success: stage.step === 'success' && stage.needCheckNotify ? [cancel, { ...main, onPress: openReminders }] : known,
  }

  return (
    <ConfirmFrame keepShowing ref={frame} title={t(TITLES[stage.step])} buttons={buttons[stage.step]}>
      <DialogBody>
        {stage.step === 'input' ? (
          <View style={styles.entry}>
            <CodeField
              hint={t('member.inputInviteCode')}
              key={entries}
              value={stage.value}
              onChange={(value) => setStage({ step: 'input', value, isChecking: opening.current.isChecking })}
              onSubmit={onSubmit}
            />
            <View style={styles.refusal}>
              <DialogError>{stage.refusal}</DialogError>
              <LoadingSpinner visible={stage.isChecking} />
            </View>
          </View>
        ) : (
          <>
            <DialogMessage>{stage.text}</DialogMessage>
            {stage.step === 'loading' && <DialogSpinner />}
          </>
        )}
      </DialogBody>
    </ConfirmFrame>
  )
}

const styles = StyleSheet.create({
  entry: { gap: 8, paddingTop: 36 },
  // Room for two lines, so that the field stays where it is.
  refusal: { minHeight: 40 },
})
