import { useEffect, useSyncExternalStore } from 'react'

import { followRoute, navigationRef } from '@/framework/navigation/navigationRef'
import { useModuleManager, useRunning, useService } from '@/framework/store/hooks'
import { useOverlayLayers } from '@/framework/ui/overlay/OverlayLayers'
import { log } from '@/framework/util/log'
import { appEvents } from '@/platform/app-events'
import { timeZone } from '@/platform/time-zone'

/** Takes over what has changed on the phone while the application was away: its language, and the time zone. */
export function PhoneFollower() {
  useSystemLanguage()
  const isElsewhere = useSyncExternalStore(appEvents.onForeground, timeZone.hasChanged)
  return isElsewhere && <TimeZoneChange />
}

function useSystemLanguage(): void {
  const settings = useService('SettingService')
  useEffect(() => {
    const resolve = () =>
      log.guard('following the language', () => settings.setLanguage(settings.getSetting('language')))
    // The widget's task may have loaded the data days ago.
    resolve()
    return appEvents.onForeground(resolve)
  }, [settings])
}

/** A new time zone needs a restart of the script. This waits until she is not in the middle of anything. */
function TimeZoneChange() {
  const manager = useModuleManager()
  const isAtRest = useIsAtRest()
  useEffect(() => {
    if (!isAtRest) return undefined
    let isStillAtRest = true
    void manager.whenWritten().then(() => isStillAtRest && timeZone.adopt())
    return () => void (isStillAtRest = false)
  }, [manager, isAtRest])
  return null
}

function isOnMainTabs(): boolean {
  const routes = navigationRef.isReady() && navigationRef.getRootState()?.routes
  return !!routes && routes.length === 1 && routes[0]?.name === 'Index'
}

/** Only the main tabs are open, with no dialog or drawer over them, and no sign-in or the like is under way. */
function useIsAtRest(): boolean {
  const overlays = useOverlayLayers()
  const isBusy = Boolean(useRunning('globalLoading'))
  const isCovered = useSyncExternalStore(overlays.subscribe, () =>
    // The lock screen comes back after the restart.
    overlays.getLayers().some(({ modal, circle }) => modal && circle !== 'lock'),
  )
  return useSyncExternalStore(followRoute, isOnMainTabs) && !isCovered && !isBusy
}
