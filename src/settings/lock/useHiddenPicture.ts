import { useEffect, useSyncExternalStore } from 'react'

import { useRead, useRunning } from '@/framework/store/hooks'
import { taskSwitcher } from '@/platform/task-switcher'

/**
 * With her lock on, the system's list of recent applications shows no screen of hers. Its picture would still be there
 * when the application has ended and the lock is up again. True while nothing may be drawn.
 */
export function useHiddenPicture(): boolean {
  const isOn = useRead((app) => app.LockService.getLock().on)
  const { locked } = useRunning('lockState')
  const isPictureDue = useSyncExternalStore(taskSwitcher.subscribe, taskSwitcher.isPictureDue)

  useEffect(() => {
    if (!isOn) return undefined
    taskSwitcher.hidePicture(true)
    return () => taskSwitcher.hidePicture(false)
  }, [isOn])

  return isOn && !locked && isPictureDue
}
