/*
 * Connects the stored draft of a note with the question asked on leaving its page. The guard holds
 * while a draft exists; the answer either saves it or drops it, and then lets the navigation
 * proceed.
 */
import type { ReactNode } from 'react'
import { Keyboard } from 'react-native'

import type { LeaveGuard } from '@/framework/navigation/useLeaveGuard'
import { useModuleManager } from '@/framework/store/hooks'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useTrans } from '@/texts/AppI18n'

import { getDraft, type NotePlace, saveNote, setDraft } from './noteDrafts'

/** Asks on leaving whether the unsaved text of the day's note is to be saved or dropped. */
export function useNoteGuard(place: NotePlace): [dialog: ReactNode, guard: LeaveGuard] {
  const { t } = useTrans()
  const app = useModuleManager().services
  const showFailure = useFailureNotice()
  const [dialog, confirm] = useConfirmDlg({ cancelText: t('event.discardChanges'), confirmText: t('common.save') })

  function ask(proceed: () => void) {
    const save = () => {
      // Read when she answers, not when she is asked. If the draft has gone by then, there is
      // nothing to write; if the save fails, she gets the notice and stays on the page.
      const draft = getDraft(app, place)
      if (draft === undefined) proceed()
      else saveNote(app, place, draft).then(proceed, showFailure)
    }
    const drop = () => {
      setDraft(app, place, null)
      proceed()
    }
    Keyboard.dismiss()
    confirm(t('dlg.kindReminder'), t('event.diaryUnsavedMsg'), save, drop)
  }

  // An emptied note still holds her back, since its draft is an empty string and not undefined.
  return [dialog, { holds: () => getDraft(app, place) !== undefined, ask }]
}
