import { type ReactElement, useEffect, useState } from 'react'

import { useRead, useService } from '@/framework/store/hooks'
import { useInfoDlg } from '@/framework/ui/dialogs/DialogHooks'
import { useTrans } from '@/texts/AppI18n'

const COOLING_MS = 2500

/** `onChange` is absent while the switch cannot be used: for a moment after each use, and during the first round. */
export function useSyncSwitch(signedIn: (nextStep: () => void) => void): {
  isOn: boolean
  onChange: ((wanted: boolean) => void) | undefined
  dialog: ReactElement
} {
  const { t } = useTrans()
  const sync = useService('SyncService')
  const isOn = useRead((app) => app.SyncService.isSyncOn())
  const [dialog, inform] = useInfoDlg()
  const [isCooling, setCooling] = useState(false)
  const [isBusy, setBusy] = useState(false)

  useEffect(() => {
    if (!isCooling) return undefined
    const timer = setTimeout(() => setCooling(false), COOLING_MS)
    return () => clearTimeout(timer)
  }, [isCooling])

  const changeSync = async (on: boolean) => {
    setBusy(true)
    await (on ? sync.openSync() : sync.shutdownSync()).catch(() => {
      const text = !on ? 'common.saveFailed' : sync.isSyncOn() ? 'sync.firstRoundFailed' : 'sync.startFailed'
      inform(t('dlg.kindReminder'), t(text))
    })
    setBusy(false)
  }

  const onChange = (wanted: boolean) => {
    if (wanted === isOn) return
    setCooling(true)
    if (wanted) signedIn(() => void changeSync(true))
    else void changeSync(false)
  }

  return { isOn, onChange: isCooling || isBusy ? undefined : onChange, dialog }
}
