/*
 * Gathers the platform's facilities into one object and builds the single module manager from it
 * when the module is first evaluated. Later imports get that same manager, so whoever uses it
 * shares its state.
 */
import { AdModule, adPages } from '@/app_modules/ad'
import { createAppConfig } from '@/framework/config'
import { ModuleManager } from '@/framework/modules/ModuleManager'
import { appEvents } from '@/platform/app-events'
import { systemCalendar } from '@/platform/calendar'
import { device } from '@/platform/device'
import { files } from '@/platform/files'
import { keyValueStore } from '@/platform/key-value'
import { localNotifications } from '@/platform/notifications'
import { secureStore } from '@/platform/secure-store'
import { signInKits } from '@/platform/sign-in'
import { sqlite } from '@/platform/sqlite'
import { widgetStore } from '@/platform/widget-store'

import { AppModule } from './AppModule'
import type { Facilities } from './facilities'
import { heldFetch } from './heldFetch'
import { appPages } from './routes'

/**
 * Requests go through `heldFetch`, which waits for a hold if one is set. Both modules below
 * receive this same function, so a hold delays the two alike.
 */
const phone: Facilities = {
  device,
  sqlite,
  keyValueStore,
  appEvents,
  fetch: heldFetch,
  systemCalendar,
  localNotifications,
  widgetStore,
  secureStore,
  signInKits,
  files,
}

/** The application on this phone, shared by the root view and the widget's background task. */
export const application = new ModuleManager({
  modules: [new AdModule(phone.fetch, adPages), new AppModule(phone, appPages)],
  appConfig: createAppConfig(),
})
