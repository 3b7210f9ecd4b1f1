import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import type { ModuleManager } from '@/framework/modules/ModuleManager'

/**
 * Deletes all that she has on this phone, and fails if a row may be left. `calendarLeft` says that her reminders still
 * stand in the system calendar, because she has taken the access to it away and has not given it back.
 */
export async function clearAllData(app: ModuleManager): Promise<{ calendarLeft: boolean }> {
  const { NotifyService: notify } = app.services
  const calendarLeft = !!notify.getSetting('calendarId') && !(await notify.notificationManager.checkPermissions())
  // Reminders lie outside the database and would go on telling of her cycle. A failure there must not keep her rows.
  try {
    await notify.clearAll()
  } finally {
    await app.clearAllData(notify.getUserId())
  }
  // The setup stays finished for the whole phone, but its answers tell of her last period.
  await notify.updateSetting('initSetting', ({ finished, initTime }) => ({
    ...getDefaultInitSetting(),
    finished,
    initTime,
  }))
  return { calendarLeft }
}
