import { onTestFinished, vi } from 'vitest'

import type { Services, SettingKey, SettingValues } from '@/framework/catalogue'
import type { AppConfig } from '@/framework/config'
import type { ModuleManager } from '@/framework/modules/ModuleManager'

import type { History } from './History'
import { launch } from './launch'
import { storeHistory } from './storeHistory'
import { TestPhone, type TestPhoneOptions } from './TestPhone'

export { createTestServer } from '../../../server/testing/testServer'

export interface TestAppOptions extends TestPhoneOptions {
  /** Stops the clock at a local time ("2026-03-10T09:00"); `vi.setSystemTime` moves it. Timers stay real. */
  now?: string
  /** A phone that already holds something, in place of a new one. */
  phone?: TestPhone
  /** What the phone holds before the start. */
  history?: History
  config?: Partial<AppConfig>
}

export type TestApp = Services & {
  manager: ModuleManager
  phone: TestPhone
  /** Loads the data anew, as a change of user does. */
  reload(): Promise<void>
  /** Writes any user's setting to the table, past the store and sync. */
  plantSetting<K extends SettingKey>(userId: number, key: K, value: SettingValues[K]): Promise<void>
  /** Ends this run and starts another on the same phone. */
  restart(): Promise<TestApp>
}

/** Starts the application for one test, on real services and SQLite: `app.PeriodService`, `app.phone.rows('phases')`. */
export async function startTestApp({
  now,
  phone: given,
  history,
  config,
  ...options
}: TestAppOptions = {}): Promise<TestApp> {
  if (now) {
    if (!vi.isFakeTimers()) vi.useFakeTimers({ toFake: ['Date'] })
    vi.setSystemTime(new Date(now))
    onTestFinished(() => void vi.useRealTimers())
  }
  const phone = given ?? new TestPhone(options)
  if (history) await storeHistory(phone, history)
  const manager = await launch(phone, config)
  onTestFinished(() => manager.destroy())
  return {
    ...manager.services,
    manager,
    phone,
    reload: () => manager.replaceData(async () => {}),
    plantSetting: (...row) =>
      manager.writeTables((connection) => manager.services.SettingService.writeSettingRow(connection, ...row)),
    async restart() {
      await phone.settle()
      manager.destroy()
      return startTestApp({ phone, config })
    },
  }
}
