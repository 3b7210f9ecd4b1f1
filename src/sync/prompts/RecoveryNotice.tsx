import { useNavigation } from '@react-navigation/native'
import { useEffect, useEffectEvent, useState } from 'react'

import type { SyncRecovery } from '@/domain/account/syncState'
import type { Navigation } from '@/framework/navigation/pages'
import { useRunning, useService, useSetting } from '@/framework/store/hooks'
import { useConfirmDlg, useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { Prompt } from '@/framework/ui/overlay/Prompt'
import { useTrans } from '@/texts/AppI18n'

import { isNoticeDue } from './promptRules'

/**
 * Tells her whom a first sync has brought back, or that it found nothing. It waits for the end of the sign-in, whose
 * spinner would lie over the words.
 */
export function RecoveryNotice() {
  const recovery = useRunning('syncRecovery')
  const isOn = useSetting('syncState').on
  const isSpinning = Boolean(useRunning('globalLoading'))
  const [begun, begin] = useState<number>()
  if (!isOn || !isNoticeDue(recovery)) return null
  // Once open, it stays whatever spins later.
  if (!isSpinning && begun !== recovery.sessionId) begin(recovery.sessionId)
  return begun === recovery.sessionId ? <Notice key={begun} recovery={recovery} /> : null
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

  const show = useEffectEvent((backupCount: number) => {
    const count = restoredMemberKeys.length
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
  const hasRestored = restoredMemberKeys.length > 0
  useEffect(() => {
    if (hasRestored) return show(0)
    let isOpen = true
    void backups.getBackupCount().then((count) => isOpen && show(count))
    return () => {
      isOpen = false
    }
  }, [backups, hasRestored])

  return (
    <Prompt>
      {question}
      {information}
    </Prompt>
  )
}
