import type { Ref } from 'react'

import { useService } from '@/framework/store/hooks'
import type { AlertButton } from '@/framework/ui/dialogs/AlertButtons'
import { CuteAlert, type DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { DialogBody, DialogMessage } from '@/framework/ui/dialogs/DialogBody'
import { useDialog } from '@/framework/ui/dialogs/useDialog'
import { Utils } from '@/framework/util/Utils'
import { useTrans } from '@/texts/AppI18n'

interface Restore {
  backupId: number
  /** Counts the openings, so that a restore left running cannot put its result into a later one. */
  opening: number
  phase: 'init' | 'pending' | 'result'
  failure?: string
}

const CLOSED: Restore = { backupId: 0, opening: 0, phase: 'init' }

/** Asks, restores, and tells how it went. She may close it while the restore runs on. */
export function RecoverDialog({ ref }: { ref?: Ref<DialogHandle<[backupId: number]>> }) {
  const { t } = useTrans()
  const backups = useService('BackupService')
  const { frame, state, update, hide } = useDialog(ref, CLOSED, ({ opening }, backupId): Restore => ({
    backupId,
    opening: opening + 1,
    phase: 'init',
  }))

  const restore = () => {
    const end = (failure?: string) =>
      update(({ opening }) => (opening === state.opening ? { phase: 'result', failure } : {}))
    update({ phase: 'pending' })
    backups.recoverFromServer(state.backupId).then(
      () => end(),
      (error: unknown) => end(Utils.getErrorMsg(error)),
    )
  }

  const gotIt = [{ text: t('backup.gotIt'), default: true, onPress: hide }]
  const pages: Record<Restore['phase'], [title: string, message: string, buttons: AlertButton[]]> = {
    init: [
      t('sync.notice'),
      t('sync.mergeConfirmContent'),
      [
        { text: t('dlg.cancel'), onPress: hide },
        { text: t('dlg.confirm'), default: true, onPress: restore },
      ],
    ],
    pending: [t('sync.restoring'), t('sync.restoringTips'), [{ text: t('sync.notRestoreNow'), onPress: hide }]],
    result:
      state.failure === undefined
        ? [t('sync.restoreSuccess'), t('sync.restoreSuccessDesc'), gotIt]
        : [t('sync.notice'), `${t('sync.restoreFailedContent')}【${state.failure}】`, gotIt],
  }
  const [title, message, buttons] = pages[state.phase]

  return (
    <CuteAlert ref={frame} title={title} buttons={buttons} keepShowing>
      <DialogBody>
        <DialogMessage>{message}</DialogMessage>
      </DialogBody>
    </CuteAlert>
  )
}
