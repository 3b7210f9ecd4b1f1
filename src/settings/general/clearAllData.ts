import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import { GlobalUserId } from '@/framework/constants'
import type { ModuleManager } from '@/framework/modules/ModuleManager'

/**
 * Deletes all that she has, in her account and on this phone, and fails if a row may be left. `calendarLeft` says that
 * her reminders still stand in the system calendar, because she has taken the access to it away and has not given it back.
 */
export async function clearAllData(app: ModuleManager): Promise<{ calendarLeft: boolean }> {
  const { LoginService: login, NotifyService: notify, SettingService: settings } = app.services
  const calendarLeft = !!notify.getSetting('calendarId') && !(await notify.notificationManager.checkPermissions())
  // The setup stays finished for the whole phone, but its answers tell of her last period.
  const { finished, initTime } = settings.getSetting('initSetting')
  const unanswered = { ...getDefaultInitSetting(), finished, initTime }
  await login.renewAccount((connection) =>
    settings.writeSettingRow(connection, GlobalUserId, 'initSetting', unanswered),
  )
  return { calendarLeft }
}
