import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import { DefaultUserId, GlobalUserId } from '@/framework/constants'
import type { ModuleManager } from '@/framework/modules/ModuleManager'
import { isDamage } from '@/storage/database/damage'

/**
 * Deletes all that she has, in her account and on this phone, and fails if a row may be left. `calendarLeft` says that
 * her reminders still stand in the system calendar.
 * `accountLeft` says that the server may still hold the records of an account that this phone was signed in to before.
 */
export async function clearAllData(app: ModuleManager): Promise<{ calendarLeft: boolean; accountLeft?: boolean }> {
  const { LoginService: login, NotifyService: notify, SettingService: settings } = app.services
  const calendarLeft = await notify.isCalendarOutOfReach()
  const current = login.getUserId()
  // At the server, the records of an account that she is signed in to go too, or have gone before.
  const isCurrentCleared = login.isLogin() || !!login.getSetting('accountEnd')
  const users = await app
    .getDatabase()
    .use((connection) => app.listUsers(connection))
    .catch((error: unknown) => {
      // A damaged file cannot tell. It goes as a whole.
      if (isDamage(error)) return new Set([current])
      throw error
    })
  // The setup stays finished for the whole phone, but its answers tell of her last period.
  const { initTime } = settings.getSetting('initSetting')
  const unanswered = { ...getDefaultInitSetting(), finished: !settings.isNewInstallation(), initTime }
  await login.renewAccount((connection) =>
    settings.writeSettingRow(connection, GlobalUserId, 'initSetting', unanswered),
  )
  const accountLeft = [...users].some((userId) => userId !== DefaultUserId && !(userId === current && isCurrentCleared))
  return accountLeft ? { calendarLeft, accountLeft } : { calendarLeft }
}
