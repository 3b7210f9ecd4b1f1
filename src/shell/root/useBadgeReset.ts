import { useEffect } from 'react'

import { DeviceUtil } from '@/framework/util/DeviceUtil'
import { log } from '@/framework/util/log'
import { appEvents } from '@/platform/app-events'
import { localNotifications } from '@/platform/notifications'

/** On iOS a delivered reminder puts a badge on the icon. It goes when she opens the application or returns to it. */
export function useBadgeReset(): void {
  useEffect(() => {
    if (!DeviceUtil.isIOS) return undefined
    const reset = () =>
      void localNotifications.setBadgeNumber(0).catch((error) => log.error('reset badge error', error))
    reset()
    return appEvents.onForeground(reset)
  }, [])
}
