import type { Ref } from 'react'

import { describeFailure } from '@/framework/i18n/describeFailure'
import { useService } from '@/framework/store/hooks'
import type { DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { type DialogStep, StepDialog } from '@/framework/ui/dialogs/StepDialog'
import { useDialog } from '@/framework/ui/dialogs/useDialog'
import { useNotice } from '@/framework/ui/dialogs/useNotice'
import { Refusal } from '@/framework/util/Refusal'
import { useTrans } from '@/texts/AppI18n'

import { describeCounts } from './backupInfos'

interface Restore {
  backupId: number
  /** Counts how often the dialog has opened. A restore shows its result in its own opening, or else as a notice. */
  opening: number
  phase: 'init' | 'pending' | 'success' | 'failure'
  /** What was restored, or why nothing was. */
  result?: string
}

const CLOSED: Restore = { backupId: 0, opening: 0, phase: 'init' }

/** Asks, restores, and tells how it went. She may close it while the restore runs on. */
export function RecoverDialog({ ref }: { ref?: Ref<DialogHandle<[backupId: number]>> }) {
  const { t } = useTrans()
  const backups = useService('BackupService')
  const tell = useNotice()
  const { frame, state, getLatest, update, hide } = useDialog(ref, CLOSED, ({ opening }, backupId): Restore => ({
    backupId,
    opening: opening + 1,
    phase: 'init',
  }))

  const restore = () => {
    const end = (phase: 'success' | 'failure', result: string) => {
      if (frame.current?.isShowing() && getLatest().opening === state.opening) update({ phase, result })
      else tell('restore', { title: steps[phase].title, message: result })
    }
    update({ phase: 'pending' })
    backups.recoverFromServer(state.backupId).then(
      (restored) => end('success', `${t('sync.restoreSuccessDesc')}\n${describeCounts(restored).join(' / ')}`),
      (error: unknown) => {
        const reason = describeFailure(error)
        // It would fail again.
        end('failure', error instanceof Refusal ? reason : `${t('sync.restoreFailedContent')}【${reason}】`)
      },
    )
  }

  const gotIt = [{ text: t('backup.gotIt'), default: true, onPress: hide }]
  const steps: Record<Restore['phase'], DialogStep> = {
    init: {
      title: t('sync.notice'),
      text: t('sync.mergeConfirmContent'),
      buttons: [
        { text: t('dlg.cancel'), onPress: hide },
        { text: t('dlg.confirm'), default: true, onPress: restore },
      ],
    },
    pending: {
      title: t('sync.restoring'),
      text: t('sync.restoringTips'),
      buttons: [{ text: t('sync.notRestoreNow'), onPress: hide }],
      isWaiting: true,
    },
    success: { title: t('sync.restoreSuccess'), text: state.result ?? '', buttons: gotIt },
    failure: { title: t('sync.notice'), text: state.result ?? '', buttons: gotIt },
  }

  return <StepDialog ref={frame} {...steps[state.phase]} />
}
