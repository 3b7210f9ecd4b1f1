import { useNavigation } from '@react-navigation/native'
import { useEffect } from 'react'

import type { Navigation } from '@/framework/navigation/pages'
import { useModuleManager } from '@/framework/store/hooks'
import { useConfirmDlg } from '@/framework/ui/dialogs/DialogHooks'
import { Prompt } from '@/framework/ui/overlay/Prompt'
import { log } from '@/framework/util/log'
import { t } from '@/texts/AppI18n'

/** Lets her see what she has just recorded before she is asked. */
const DELAY_MS = 500

/** At a milestone of her records, reminds her that without sync they exist on this phone alone. */
export function BackupReminder() {
  const navigation = useNavigation<Navigation>()
  const { store, services } = useModuleManager()
  const [dialog, ask] = useConfirmDlg()

  useEffect(() => {
    const periods = services.PeriodService
    const remind = () => {
      const { needAlert, alertMsg, alertTimes } = periods.needAlertBackup()
      if (!needAlert || !navigation.isFocused()) return
      log.guard('noting the backup reminder', () => periods.saveSetting('backupAlertTimes', alertTimes))
      ask(t('home.backupTitle'), alertMsg + t('home.backupMsg'), () => navigation.navigate('SyncIndex'))
    }

    let seen: unknown[] = []
    let timer: ReturnType<typeof setTimeout> | undefined
    const onChange = () => {
      // Under the lock it would be used up unseen, or tell of her records to a stranger who signs in. And at the start it
      // has to wait for all that it counts.
      if (periods.getRunningState('lockState').locked || !periods.isDataLoaded()) {
        seen = []
        return clearTimeout(timer)
      }
      const lists = [periods.getRecords('periods', true), periods.getRecords('events', true)]
      if (lists.every((list, place) => list === seen[place])) return
      seen = lists
      clearTimeout(timer)
      if (navigation.isFocused()) timer = setTimeout(remind, DELAY_MS)
    }
    onChange()
    const unsubscribe = store.subscribe(onChange)
    return () => {
      unsubscribe()
      clearTimeout(timer)
    }
  }, [store, services, navigation, ask])

  return <Prompt>{dialog}</Prompt>
}
