/*
 * Shows one dialog whose content follows the step held in `newAppMove`. A button calls the
 * service, the service writes the next step, and that step comes back here as a prop. The path
 * runs from 'offer' over 'signIn' and 'syncing' to 'synced' or 'failed', and a retry leads back to
 * 'signIn'.
 */
import { useEffect, useRef } from 'react'

import { useService } from '@/framework/store/hooks'
import type { DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { type DialogStep, StepDialog } from '@/framework/ui/dialogs/StepDialog'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { URLUtil } from '@/links'
import { type TextKey, useTrans } from '@/texts/AppI18n'

import type { MoveStep, NewAppMove } from './newAppMove'

/** Leads her to the application that this one continues as, and brings her records to the server first. */
export function NewAppWizard({ app, step, isOpen }: NewAppMove) {
  const { t } = useTrans()
  const updates = useService('AppUpdateService')
  const showFailure = useFailureNotice()
  const dialog = useRef<DialogHandle>(null)
  const { appName } = app

  // Depends on `isOpen` alone, so a new step changes the content of the dialog without showing it
  // again.
  useEffect(() => (isOpen ? dialog.current?.show() : dialog.current?.hide()), [isOpen])

  const close = () => updates.closeMove()
  const goSync = () => updates.showMoveStep(app, 'signIn')
  // The promise can be dropped because `moveData` turns a failed sync into the 'failed' step.
  const doSync = () => void updates.moveData(app)

  // Closes without waiting for the choice to be saved; if saving fails, a notice tells her.
  function ignore() {
    updates.ignoreNewApp().catch(showFailure)
    close()
  }

  function goApp() {
    const errorText = t('comps.appMarketSearch', { appName })
    void URLUtil.goAppStorePage(app, errorText, t('comps.appMarket'), t('comps.viewAppInfo'))
    close()
  }

  // Without `onPress` a button has no action here. 'syncing' relies on that: its one button cannot
  // lead away before `moveData` sets the next step.
  const plain = (key: TextKey, onPress?: () => void) => ({ text: t(key), onPress })
  const main = (key: TextKey, onPress: () => void) => ({ text: t(key), onPress, default: true })

  // Typed as a `Record`, so a step added to `MoveStep` does not compile until it has its dialog
  // here.
  const steps: Record<MoveStep, DialogStep> = {
    offer: {
      title: t('comps.appUpgrade'),
      text: t('comps.newAppInfo', { appName: t('common.appName'), newAppName: appName }),
      buttons: [plain('comps.ignoreUpgrade', ignore), plain('dlg.nextTime', close), main('dlg.confirm', goSync)],
    },
    signIn: {
      title: t('comps.loginAndSync'),
      text: t('comps.upgradeLoginTips'),
      buttons: [plain('comps.downloadOnly', goApp), main('dlg.confirm', doSync)],
    },
    syncing: { title: t('comps.loginSyncSuccess'), text: t('comps.syncingData'), buttons: [plain('comps.pleaseWait')] },
    synced: {
      title: t('comps.syncSuccess'),
      text: t('comps.syncSuccessAndDownload', { appName }),
      buttons: [main('dlg.confirm', goApp)],
    },
    failed: {
      title: t('comps.syncFailed'),
      text: t('comps.syncFailedRetryOrDownload', { appName }),
      buttons: [plain('dlg.retry', goSync), main('dlg.continue', goApp)],
    },
  }

  return <StepDialog ref={dialog} {...steps[step]} />
}
