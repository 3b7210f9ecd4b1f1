import { useNavigation } from '@react-navigation/native'
import { useEffect, useEffectEvent, useState } from 'react'

import type { SyncRecovery } from '@/domain/account/syncState'
import type { Navigation } from '@/framework/navigation/pages'
import { useRunning, useService, useSetting } from '@/framework/store/hooks'
import { useConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { Prompt, useIsUncovered } from '@/framework/ui/overlay/Prompt'
import { useTrans } from '@/texts/AppI18n'

import { isNoticeDue } from './promptRules'

/** The dialog for which she has signed in opens a moment after the sign-in. */
const SETTLING_MS = 500

/**
 * Tells her whom a first sync has brought back, or that it found nothing. It waits for the end of the sign-in, whose
 * spinner would lie over the words, and of the dialog for which she has signed in.
 */
export function RecoveryNotice() {
  const recovery = useRunning('syncRecovery')
  const isOn = useSetting('syncState').on
  return isOn && isNoticeDue(recovery) ? <Notice key={recovery.sessionId} recovery={recovery} /> : null
}

function Notice({ recovery: { sessionId, restoredMemberKeys } }: { recovery: SyncRecovery }) {
  const { t } = useTrans()
  const navigation = useNavigation<Navigation>()
  const sync = useService('SyncService')
  const backups = useService('BackupService')
  // Only once the dialog has gone: clearing the notice takes it off the screen.
  const onHidden = () => sync.clearSyncRecovery(sessionId)
  const [question, ask] = useConfirmDlg({ onHidden })
  const [information, inform] = useInfoDlg({ onHidden })

  const count = restoredMemberKeys.length
  const [backupCount, setBackupCount] = useState<number>()
  useEffect(() => {
    if (!count) void backups.getBackupCount().then(setBackupCount)
  }, [backups, count])

  // What she restores while her first records are being sent could meet them on their way back.
  const isSending = useRunning('syncProgress').mode === 'initial'
  const isKnown = count > 0 || backupCount === 0 || (backupCount !== undefined && !isSending)
  const isSpinning = Boolean(useRunning('globalLoading'))
  const isUncovered = useIsUncovered()
  const show = useEffectEvent(() => {
    if (count) {
      ask(t('sync.restoredMembersTitle'), t('sync.restoredMembersMessage', { count }), () =>
        navigation.navigate('SettingIndex', { tabKey: 'GeneralSetting' }),
      )
    } else if (backupCount) {
      ask(t('sync.recoverOldBackup'), t('sync.oldBackupsMessage'), () => navigation.navigate('BackupList'))
    } else {
      inform(t('sync.noRemoteTitle'), t('sync.noRemoteMessage'))
    }
  })
  const isDue = isKnown && isUncovered && !isSpinning
  useEffect(() => {
    if (!isDue) return undefined
    const timer = setTimeout(() => show(), SETTLING_MS)
    return () => clearTimeout(timer)
  }, [isDue])

  return (
    <Prompt>
      {question}
      {information}
    </Prompt>
  )
}
