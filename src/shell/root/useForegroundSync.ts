import { useEffect } from 'react'

import { log } from '@/framework/util/log'
import { appEvents } from '@/platform/app-events'

import { application } from '../application'

/** Sync has a pass of its own soon after the start. */
const QUIET_AFTER_START_MS = 6000
const SYNC_DELAY_MS = 1000

/** When she comes back to the application, the next sync pass is brought forward, and what has failed is tried again. */
export function useForegroundSync(isLoaded: boolean): void {
  useEffect(() => {
    if (!isLoaded) return undefined
    const loadedTime = Date.now()
    return appEvents.onForeground(() => {
      if (Date.now() - loadedTime <= QUIET_AFTER_START_MS) return
      const { SyncService: sync, MemberService: members } = application.services
      sync.restartTimer(SYNC_DELAY_MS)
      log.guard('telling the server whom she has left', () => members.tellLeaves())
    })
  }, [isLoaded])
}
