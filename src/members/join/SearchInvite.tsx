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
import { DialogBody, DialogError, DialogMessage } from '@/framework/ui/dialogs/DialogBody'
import { useAnnouncement } from '@/framework/ui/useAnnouncement'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import { CodeField } from './CodeField'

type Stage =
  | { step: 'input'; value: string; refusal?: string }
  | { step: 'loading' | 'error'; text: string }
  | { step: 'success'; text: string; needCheckNotify: boolean }

const TITLES = {
  input: 'member.inputInviteCode',
  loading: 'member.inputInviteCode',
  error: 'member.searchInviteCodeFailed',
  success: 'member.searchInviteCodeSuccess',
} satisfies Record<Stage['step'], TextKey>

const EMPTY: Stage = { step: 'input', value: '' }

/** The dialog in which she enters a friend's invite code. Closing it does not stop a join that is under way. */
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

  function describeSuccess(member: MemberRecord): Stage {
    const text = t('member.joinFriendSuccess', { name: app.MemberService.getMemberName(member, true) })
    return app.MemberService.isMemberHealthMode(member.recordKey)
      ? { step: 'success', text, needCheckNotify: false }
      : { step: 'success', text: `${text}\n\n${t('member.setFriendPeriodReminder')}`, needCheckNotify: true }
  }

  function join(value: string) {
    const mine = opening.current
    if (mine.isChecking) return
    mine.isChecking = true
    const go = (next: Stage | ((held: Stage) => Stage)) => opening.current === mine && setStage(next)

    const link = (memberKey: string) => {
      go({ step: 'loading', text: t('member.loadingAndWait') })
      linkMember(app, memberKey).then(
        (member) => go(describeSuccess(member)),
        (error: unknown) =>
          go({ step: 'error', text: t('member.searchFriendFailed', { err: describeFailure(error) }) }),
      )
    }
    redeemCode(app, value).then(link, (error: unknown) => {
      mine.isChecking = false
      go((held) => (held.step === 'input' ? { ...held, refusal: describeFailure(error) } : held))
    })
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
              onChange={(value) => setStage({ step: 'input', value })}
              onSubmit={onSubmit}
            />
            <View style={styles.refusal}>
              <DialogError>{stage.refusal}</DialogError>
            </View>
          </View>
        ) : (
          <DialogMessage>{stage.text}</DialogMessage>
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
