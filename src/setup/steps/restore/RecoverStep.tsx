/*
 * Shows one restore from the first question to the server up to the result, drawing whatever stage
 * was told last. A `Restore` reports its stages through `setStage`, and the page starts it on
 * mount and hands it the chosen backup. The step from progress to result is taken here, once the
 * figure is full. After a failure a new `Restore` takes the place of the old one.
 */
import { useEffect, useState } from 'react'

import { ContactDialog } from '@/account'
import { useModuleManager } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useMountedDialog } from '@/framework/ui/dialogs/useMountedDialog'
import { LoadingSpinner } from '@/framework/ui/spinner/LoadingSpinner'
import type { BackupInfo } from '@/sync'
import { useTrans } from '@/texts/AppI18n'

import { BaseStep, type StepProps } from '../BaseStep'
import { Restore, type Stage } from './Restore'
import { Backups, Failure, Progress, Result } from './restorePages'

/**
 * Each key needs a twin ending in `Subtitle`, because the subtitle's key is built from the
 * title's.
 */
const TITLES = {
  backupList: 'setup.selectDataToRecover',
  recoverProgress: 'setup.waitRecoverProgress',
  recoverResult: 'setup.dataRecoverSuccess',
  recoverError: 'setup.dataRecoverError',
} as const

/** The last page of restoring: it shows how her records come back, and says that they have only when they are there. */
export function RecoverStep(props: StepProps) {
  const { t } = useTrans()
  const { services } = useModuleManager()
  const [stage, setStage] = useState<Stage>({ name: 'backupList' })
  // Kept in state, so that renders share one restore and replacing it runs the effect below again.
  const [restore, begin] = useState(() => new Restore(services, setStage))
  const [picked, pick] = useState<BackupInfo>()
  const [notice, tell] = useInfoDlg()
  const [contactDialog, contact] = useMountedDialog(ContactDialog, {})
  // On a retry the cleanup abandons the old restore first, so its late stages cannot overwrite
  // those of the new one.
  useEffect(() => {
    void restore.checkBackupData()
    return () => restore.abandon()
  }, [restore])

  const backups = stage.name === 'backupList' ? stage.backups : undefined
  // Until she picks one, the first backup counts as chosen, so Next works without a tap on a card.
  const chosen = picked ?? backups?.[0]
  const isAsking = stage.name === 'backupList' && !backups
  const titles = !isAsking && { title: t(TITLES[stage.name]), subTitle: t(`${TITLES[stage.name]}Subtitle`) }
  // On a failure the two side buttons change their jobs: back opens the contact dialog, and skip
  // tries again.
  const help = stage.name === 'recoverError' && {
    canPrev: true,
    prevTitle: t('setup.contactUs'),
    onPrev: () => contact(),
    canSkip: true,
    skipTitle: t('app.retry'),
    onSkip: retry,
  }

  // The pick is cleared because cards compare backups by identity, and one from the former list
  // may match none of the new.
  function retry() {
    pick(undefined)
    setStage({ name: 'backupList' })
    begin(new Restore(services, setStage))
  }

  function onNext() {
    if (stage.name !== 'backupList') props.onNext()
    else if (chosen) void restore.startRecoverBackup(chosen)
    else tell(t('setup.warmTip'), t('setup.pleaseSelectBackupData'))
  }

  return (
    <>
      <BaseStep
        {...props}
        {...titles}
        {...help}
        isWaiting={isAsking || stage.name === 'recoverProgress'}
        onNext={onNext}
      >
        {backups && <Backups backups={backups} chosen={chosen} onChoose={pick} />}
        {stage.name === 'recoverProgress' && (
          <Progress
            isDone={stage.isDone}
            onFull={() => setStage({ name: 'recoverResult', restored: stage.restored })}
          />
        )}
        {stage.name === 'recoverResult' && <Result restored={stage.restored} />}
        {stage.name === 'recoverError' && <Failure error={stage.error} />}
        {notice}
        {contactDialog}
      </BaseStep>
      <LoadingSpinner visible={isAsking} />
    </>
  )
}
