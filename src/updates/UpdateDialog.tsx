/*
 * Shows an update offer and carries out her choice: open the store, put it off, skip this version,
 * or refuse a forced one. Each handler hides the dialog first, so with a forced update each way
 * that ends without the store must bring it back through `returnIfForced`.
 */
import { useEffect, useRef } from 'react'

import { useService } from '@/framework/store/hooks'
import type { AlertButton } from '@/framework/ui/dialogs/AlertButtons'
import type { DialogHandle } from '@/framework/ui/dialogs/CuteAlert'
import { StepDialog } from '@/framework/ui/dialogs/StepDialog'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { log } from '@/framework/util/log'
import { URLUtil } from '@/links'
import { appEvents } from '@/platform/app-events'
import { exitApp } from '@/platform/exit'
import { systemAlert } from '@/platform/system-alert'
import { useTrans } from '@/texts/AppI18n'

import type { UpdateOffer } from './offers'

/** Gives the dialog time to close first. */
const CLOSING_MS = 200

/** Offers the store page. The dialog of a forced update comes back whatever she does, until the application ends. */
export function UpdateDialog({ offer }: { offer: UpdateOffer }) {
  const { t } = useTrans()
  const updates = useService('AppUpdateService')
  const showFailure = useFailureNotice()
  const dialog = useRef<DialogHandle>(null)

  // Opens on mounting and again for another offer. When forced, it also opens on each return to
  // the foreground, and the value returned by `onForeground` serves as the effect's cleanup.
  useEffect(() => {
    const open = () => dialog.current?.show()
    open()
    return offer.isForced ? appEvents.onForeground(open) : undefined
  }, [offer])

  const close = () => dialog.current?.hide()

  // Does nothing for an optional update, so the handlers can pass it on without asking which kind
  // they have.
  function returnIfForced() {
    if (offer.isForced) dialog.current?.show()
  }

  function goUpdate() {
    close()
    const openStore = () => void updates.openUpdateStore(offer).catch(onStoreFailed)
    URLUtil.openWithConfirm(t('comps.appMarket'), t('comps.goUpdate'), openStore, returnIfForced)
  }

  // Names the application to search for by hand, using this application's own name if the offer
  // has none.
  function onStoreFailed(error: unknown) {
    log.error('the store did not open', error)
    const hint = t('comps.appMarketSearch', { appName: offer.appName || t('common.appName') })
    systemAlert.show(t('dlg.somethingWrong'), hint, [{ text: t('dlg.known'), onPress: returnIfForced }])
  }

  // Only the forced dialog has this button. After 200 ms the dialog returns on iOS, and elsewhere
  // the application exits.
  function refuse() {
    close()
    // iOS lets no application end itself.
    setTimeout(DeviceUtil.isIOS ? returnIfForced : exitApp, CLOSING_MS)
  }

  function skipUpdate() {
    close()
    updates.skipUpdate(offer).catch(showFailure)
  }

  const accept = { text: t('comps.goUpdate'), default: true, onPress: goUpdate }
  const buttons: AlertButton[] = offer.isForced
    ? [
        { text: t('dlg.cancel'), onPress: refuse },
        { ...accept, textStyle: { color: '#FF7873' } },
      ]
    : [{ text: t('dlg.nextTime'), onPress: close }, { text: t('comps.skipUpdateVersion'), onPress: skipUpdate }, accept]

  return <StepDialog ref={dialog} title={offer.title || t('comps.goUpdate')} text={offer.content} buttons={buttons} />
}
