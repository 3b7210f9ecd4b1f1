/*
 * Frames a value page and runs its way out: saving, deleting or leaving with unsaved edits. Saving
 * and deleting both go through finishWith, whose stage the leave guard consults, so that the
 * question on leaving does not get in the way of a write. The draft is only read here; the
 * children passed in change it.
 */
import { useNavigation } from '@react-navigation/native'
import { type ReactNode, useEffectEvent, useLayoutEffect } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import type { Navigation } from '@/framework/navigation/pages'
import { useLeaveGuard } from '@/framework/navigation/useLeaveGuard'
import { useWriteOnce } from '@/framework/navigation/useWriteOnce'
import { useService } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { useConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { VeltoText } from '@/framework/ui/text/VeltoText'
import { Touchable } from '@/framework/ui/touch/Touchable'
import { BaseStyles } from '@/resources/BaseStyles'
import { getFont } from '@/resources/fonts'
import { useTrans } from '@/texts/AppI18n'

import { pageStyles } from '../pageStyles'
import { saveValue } from './saveValue'
import type { ValueDraft } from './useValueDraft'

interface ValuePageProps {
  draft: Omit<ValueDraft, 'edit'>
  title: string
  /** Why the value cannot be saved as it stands. */
  refusal?: string
  /** Writes what else the page holds. The save does not wait for it. */
  saveExtras?: () => Promise<unknown>
  memberKey: string
  children: ReactNode
}

/** What the value pages share: the column, saving, deleting, and the question before edits are lost. */
export function ValuePage({ draft, title, refusal, saveExtras, memberKey, children }: ValuePageProps) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const events = useService('EventService')
  const showFailure = useFailureNotice()
  // Cancelling this question means discarding the edits, not staying on the page.
  const [leaveQuestion, askToSave] = useConfirmDlg({
    cancelText: t('event.discardChanges'),
    confirmText: t('common.save'),
  })
  const [deleteQuestion, askToDelete] = useConfirmDlg()
  const [notice, inform] = useInfoDlg()
  const { finishWith, getStage } = useWriteOnce()
  // For a new value there is no old one, and so no delete button either.
  const { type, old } = draft

  // A refusal comes first, also when she chose to save from the question on leaving; she then
  // stays on the page, as leave is not passed on. The extras are started but not awaited, so their
  // failure needs its own catch here and does not fail the save.
  function onSave(leave?: () => void) {
    if (refusal) return inform(t('dlg.kindReminder'), refusal)
    finishWith(() => {
      saveExtras?.().catch(showFailure)
      return saveValue(events, type, draft, old, memberKey)
    }, leave)
  }

  // Removes the value as it was stored, not the draft, so edits made before deleting make no
  // difference.
  const onDelete = useEffectEvent(() => {
    if (!old) return
    askToDelete(t('dlg.deleteConfirm'), t('event.confirmDeleteRecord'), () =>
      finishWith(() => events.removeEventValue(type, old.day, old.vv, memberKey)),
    )
  })

  // Once the value is written, the draft still counts as changed. Without the check for 'written'
  // she would be asked about edits that are already saved.
  useLeaveGuard({
    holds: () => draft.changed && getStage() !== 'written',
    ask(proceed) {
      // A write that is under way closes the page by itself.
      if (getStage() === 'writing') return
      // Confirming saves and hands proceed on as the way to leave; cancelling calls proceed at
      // once and the edits are lost.
      askToSave(t('dlg.kindReminder'), t('event.unsavedChanges'), () => onSave(proceed), proceed)
    },
  })

  // A layout effect runs before the screen is painted, so the title and the button do not appear
  // late.
  useLayoutEffect(() => {
    navigation.setOptions({ title, headerRight: old && (() => <DeleteButton onPress={() => onDelete()} />) })
  }, [navigation, title, old])

  return (
    <View style={BaseStyles.basePage}>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={pageStyles.column}>
        {children}
      </ScrollView>
      <BottomBtn title={t('common.save')} onPress={() => onSave()} />
      {leaveQuestion}
      {deleteQuestion}
      {notice}
    </View>
  )
}

function DeleteButton({ onPress }: { onPress: () => void }) {
  const { t } = useTrans()
  return (
    <Touchable style={styles.deleteButton} onPress={onPress}>
      <VeltoText allowFontScaling={false} style={styles.deleteText}>
        {t('event.deleteRecord')}
      </VeltoText>
    </Touchable>
  )
}

const styles = StyleSheet.create({
  deleteButton: { flexShrink: 1, height: '100%', justifyContent: 'center', paddingLeft: 12, paddingRight: 12 },
  deleteText: { ...getFont('Font-14B-Red40'), lineHeight: 17, textAlign: 'right' },
})
