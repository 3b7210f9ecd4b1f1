/*
 * Runs TrackedRead against a whole test application to check when an answer is worked out again
 * and when the old one is handed back. Each test changes a setting, a running value, the language,
 * the user or the loaded data, then reads again. The new answer is compared by value, by object
 * identity or by the number of runs.
 */
import { expect, test } from 'vitest'

import { switchToUser } from '@/account/switch/switchToUser'
import { startTestApp } from '@/shell/testing/startTestApp'

import type { Services } from '../catalogue'
import { t } from '../i18n/FrameworkI18n'
import { TrackedRead } from './TrackedRead'

async function startReading() {
  const app = await startTestApp()
  const tracked = new TrackedRead<{ startsOnSunday: boolean }>(app.manager.store, app.manager.services)
  let runs = 0
  const read = ({ SettingService }: Services) => {
    runs++
    return { startsOnSunday: SettingService.getSetting('weekStart') === 0 }
  }
  // `get` must pass the same `read` each time: TrackedRead compares the function itself, so a
  // fresh closure would raise the count without any change.
  return { ...app, get: () => tracked.get(read), runs: () => runs }
}

test('a read runs again only when something that it asked for changes', async () => {
  const { SettingService: settings, get, runs } = await startReading()
  get()
  await settings.saveSetting('weightUnit', 'lb')
  expect([get(), runs()]).toEqual([{ startsOnSunday: false }, 1])
  await settings.saveSetting('weekStart', 0)
  expect([get(), runs()]).toEqual([{ startsOnSunday: true }, 2])
})

test('a new day or language runs every read again, and an equal answer keeps its identity', async () => {
  const { SettingService: settings, get, runs } = await startReading()
  const first = get()
  settings.updateRunningState('crossDateCounter', 1)
  expect(get()).toBe(first)
  await settings.setLanguage('zh')
  expect(get()).toBe(first)
  // One run each for the first answer, the counter and the language.
  expect(runs()).toBe(3)
})

test('after a change of user all that is shown is in the new language, also if this phone has seen her before', async () => {
  const app = await startTestApp()
  const { manager } = app
  await app.plantSetting(7, 'language', 'zh')
  await app.plantSetting(7, 'runningLang', 'zh')
  const tracked = new TrackedRead<string>(manager.store, manager.services)
  let shown = ''
  // A new closure at each notice, so a drawable store runs it afresh; `shown` keeps the text of
  // the last notice.
  tracked.subscribe(() => (shown = tracked.get(() => t('dlg.close'))))
  for (const [to, text] of [
    [7, '关闭'],
    [0, 'Close'],
  ] as const) {
    await switchToUser(manager, { to })
    expect(shown).toBe(text)
  }
})

test('after a reload that failed, the last answer stands', async () => {
  const { SettingService: settings, manager, phone, get } = await startReading()
  await settings.saveSetting('weekStart', 0)
  const last = get()
  phone.failStatements(/^select/)
  await expect(manager.replaceData(async () => {})).rejects.toThrow('full')
  // While the store is not drawable, `get` returns the kept object before it looks at `read`.
  expect(get()).toBe(last)
  await expect(settings.saveSetting('weekStart', 1)).rejects.toThrow('not loaded')
})
