import { useEffect } from 'react'

import { appEvents } from '@/platform/app-events'

import { application } from '../application'

/** Sync has a pass of its own soon after the start. */
const QUIET_AFTER_START_MS = 6000
const SYNC_DELAY_MS = 1000

/** When she comes back to the application, the next sync pass is brought forward. */
export function useForegroundSync(isLoaded: boolean): void {
  useEffect(() => {
    if (!isLoaded) return undefined
    const loadedTime = Date.now()
    return appEvents.onForeground(() => {
      if (Date.now() - loadedTime <= QUIET_AFTER_START_MS) return
      application.services.SyncService.restartTimer(SYNC_DELAY_MS)
    })
  }, [isLoaded])
}
