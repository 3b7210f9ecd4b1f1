/*
 * Describes, as types only, the parts of the phone that are passed into the application's modules,
 * so that they can be replaced as a whole.
 */
import type { AppEvents } from '@/platform/app-events/types'
import type { SystemCalendar } from '@/platform/calendar/types'
import type { Device } from '@/platform/device/types'
import type { Files } from '@/platform/files/types'
import type { KeyValueStore } from '@/platform/key-value/types'
import type { LocalNotifications } from '@/platform/notifications/types'
import type { SecureStore } from '@/platform/secure-store/types'
import type { SignInKits } from '@/platform/sign-in/types'
import type { Sqlite } from '@/platform/sqlite/types'
import type { WidgetStore } from '@/platform/widget-store/types'

/** What the services need of the phone. `application.ts` hands over the real one; a test brings its own. */
export interface Facilities {
  device: Device
  sqlite: Sqlite
  keyValueStore: KeyValueStore
  appEvents: AppEvents
  /**
   * Has the signature of the global function, so a wrapper fits here too, such as one that waits
   * before it sends.
   */
  fetch: typeof fetch
  systemCalendar: SystemCalendar
  localNotifications: LocalNotifications
  widgetStore: WidgetStore
  secureStore: SecureStore
  signInKits: SignInKits
  files: Files
}
