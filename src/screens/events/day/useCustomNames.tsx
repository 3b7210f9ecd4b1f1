/*
 * Links the prompt, notice and confirmation dialogs with the stored list of own names for an event
 * type. An action only opens a dialog; on confirming, the change is passed on as a function of the
 * stored list instead of a finished list. A rename can lead to a second question, whether records
 * that carry the old name should be rewritten too. The caller has to render the returned dialogs,
 * or no action can show anything.
 */
import type { ReactNode } from 'react'

import type { EventType } from '@/domain/events/EventType'
import { useService } from '@/framework/store/hooks'
import { useConfirmDlg, useInfoDlg, usePromptDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { useTrans } from '@/texts/AppI18n'

import { MAX_CUSTOM_NAMES, replaceName, withName } from '../customNames'

/**
 * Each of these opens a dialog and returns at once; nothing is changed unless she confirms.
 */
export interface CustomNameActions {
  onAddCustomValue: (type: EventType) => void
  onEditCustomValue: (type: EventType, oldName: string) => void
  onRemoveCustomValue: (type: EventType, name: string) => void
}

/** Rewriting up to this many records ends before a spinner could be seen. */
const QUICK_REWRITE = 50

/** The dialogs by which she adds, renames and removes her own names. Each reads the list when she confirms. */
export function useCustomNames(): [dialogs: ReactNode, actions: CustomNameActions] {
  const { t } = useTrans()
  const events = useService('EventService')
  const showFailure = useFailureNotice()
  const [promptDialog, prompt] = usePromptDlg()
  const [infoDialog, inform] = useInfoDlg()
  const [confirmDialog, confirm] = useConfirmDlg()

  // The checks here decide what she is told: a name already there ends in silence, a full list in
  // a notice. `withName` applies both rules again to the list as stored when the change is made.
  function add(type: EventType, name: string) {
    const names = events.getCustomValues(type)
    if (names.includes(name)) return
    if (names.length >= MAX_CUSTOM_NAMES) inform(t('dlg.kindReminder'), t('event.maxCustomItemsMsg'))
    else events.changeCustomValues(type, (stored) => withName(stored, name)).catch(showFailure)
  }

  // Looks the records up anew, since some time may pass before she confirms. 50 records are
  // rewritten without a spinner, 51 with one.
  function renameInRecords(type: EventType, oldName: string, newName: string) {
    const records = events.getMyEventsByValue(type, oldName)
    const rewriting = events.replaceEventsValue(records, oldName, newName)
    void (records.length > QUICK_REWRITE ? events.spinUntilDone(rewriting) : rewriting).catch(showFailure)
  }

  // Without a record under the old name there is nothing to ask. If she declines, the list keeps
  // the new name and the records the old one.
  function checkUsedCustomValue(type: EventType, oldValue: string, newValue: string) {
    if (events.getMyEventsByValue(type, oldValue).length === 0) return
    confirm(t('event.renameOldCustomTitle'), t('event.renameOldCustomMsg', { oldValue, newValue }), () =>
      renameInRecords(type, oldValue, newValue),
    )
  }

  // The new name may already be in the list: renaming "a" to "b" in ["a", "b"] gives ["b", "b"].
  function rename(type: EventType, oldName: string, newName: string) {
    if (newName === oldName || !events.getCustomValues(type).includes(oldName)) return
    // The question about records waits for the list to be saved; after a failed save she sees the
    // failure and is not asked.
    events
      .changeCustomValues(type, (stored) => replaceName(stored, oldName, newName))
      .then(() => checkUsedCustomValue(type, oldName, newName), showFailure)
  }

  const placeholder = t('event.inputName')
  const actions: CustomNameActions = {
    onAddCustomValue: (type) => prompt({ title: placeholder, placeholder, onOK: (text) => add(type, text.trim()) }),
    onEditCustomValue: (type, oldName) =>
      prompt({
        title: t('event.editCustomNameTitle'),
        placeholder,
        value: oldName,
        // Trimmed before comparing, so "Tea " for "Tea" counts as no change.
        onOK: (text) => rename(type, oldName, text.trim()),
      }),
    // Takes the name off the list only; no record is rewritten from here.
    onRemoveCustomValue: (type, name) =>
      confirm(t('dlg.deleteConfirm'), t('event.deleteCustomConfirm', { value: name }), () => {
        events.changeCustomValues(type, (stored) => replaceName(stored, name)).catch(showFailure)
      }),
  }

  const dialogs = (
    <>
      {promptDialog}
      {infoDialog}
      {confirmDialog}
    </>
  )
  return [dialogs, actions]
}
