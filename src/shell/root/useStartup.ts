import { useEffect, useState } from 'react'

import { getDeviceLanguage, i18n } from '@/framework/i18n/I18nCore'
import { log } from '@/framework/util/log'
import { host } from '@/platform/host'
import { sqlite } from '@/platform/sqlite'
import { loadFonts } from '@/resources/loadFonts'
import { UnusableFile } from '@/storage/database/damage'

import { application } from '../application'
import { holdRequests } from '../heldFetch'
import { preloadHome } from './preloadHome'

const SPLASH_AT_MOST_MS = 4000

/** "starting" while the splash is up, "waiting" when the splash has gone before the data is loaded. */
type Startup = 'starting' | 'waiting' | 'openElsewhere' | 'failed' | 'unusable' | 'loaded'

/** The database opens while the first views are still being built. If it cannot, `useStartup` tries again and tells her. */
export function openDatabaseAhead(): void {
  application
    .getDatabase()
    .use(() => Promise.resolve())
    .catch((error: unknown) => log.error('the database did not open at once', error))
}

/** Loads her data and the fonts at the same time. The data goes when the root does, and the next root starts locked. */
export function useStartup(): { startup: Startup; retry: () => void } {
  const [startup, setStartup] = useState<Startup>('starting')

  useEffect(() => {
    const splashTimer = setTimeout(() => {
      host.hideSplash()
      setStartup((now) => (now === 'starting' ? 'waiting' : now))
    }, SPLASH_AT_MOST_MS)
    const stopListening = sqlite.onOpenElsewhere(() => void explain('openElsewhere', setStartup))
    void start(setStartup)
    preloadHome()
    return () => {
      clearTimeout(splashTimer)
      stopListening()
      void application.shutDown()
    }
  }, [])

  const isStarting = startup === 'starting'
  useEffect(() => (isStarting ? holdRequests() : undefined), [isStarting])

  const retry = () => {
    sqlite.recover()
    setStartup('waiting')
    void start(setStartup)
  }

  return { startup, retry }
}

/** Leaves the damaged file as it is, and begins with an empty one. */
export async function startOver(): Promise<void> {
  await application.getDatabase().beginAnew()
  host.restart()
}

async function start(show: (startup: Startup) => void): Promise<void> {
  try {
    const drawable = new Promise<void>((resolve, reject) => application.startup(resolve).then(resolve, reject))
    // Without its own fonts the application is still readable.
    await Promise.all([drawable, loadFonts().catch((error: unknown) => log.error('no fonts', error))])
  } catch (error) {
    log.error('ModuleManager init error', error)
    return explain(error instanceof UnusableFile ? 'unusable' : 'failed', show)
  }
  application.services.SettingService.updateGlobalLoading(false)
  show('loaded')
}

export function getFirstRoute(): 'Index' | 'SetupIndex' {
  return application.services.SettingService.isNewInstallation() ? 'SetupIndex' : 'Index'
}

/** Her own choice of language is in the database, which has not opened. So this uses the phone's language. */
async function explain(
  state: 'openElsewhere' | 'failed' | 'unusable',
  show: (startup: Startup) => void,
): Promise<void> {
  await i18n.changeLanguage(getDeviceLanguage())
  show(state)
  host.hideSplash()
}
