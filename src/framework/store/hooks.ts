import { createContext, use, useState, useSyncExternalStore } from 'react'

import type { RunningKey, RunningValues, Services, SettingKey, SettingValues } from '../catalogue'
import { DateTimeUtil } from '../dates/DateTimeUtil'
import type { ModuleManager } from '../modules/ModuleManager'
import { type Read, TrackedRead } from './TrackedRead'

export const ModuleManagerContext = createContext<ModuleManager | null>(null)

export function useModuleManager(): ModuleManager {
  const manager = use(ModuleManagerContext)
  if (!manager) throw new Error('not init')
  return manager
}

/** A service, for commands in event handlers. What a component draws comes from the reading hooks below. */
export function useService<K extends keyof Services>(name: K): Services[K] {
  return useModuleManager().services[name]
}

/**
 * Reads through the services and draws again when the answer changes:
 *
 *     const marks = useRead((app) => app.PeriodService.getMonthMarkedDates(time))
 *
 * `read` runs again only when a setting, running value or record list that it asked for changes, or the day or the
 * language does. While the answers are equal, it goes on returning the first one, so an effect can depend on it.
 */
export function useRead<T>(read: Read<T>): T {
  const { store, services } = useModuleManager()
  const [tracked] = useState(() => new TrackedRead<T>(store, services))
  return useSyncExternalStore(tracked.subscribe, () => tracked.get(read))
}

export function useSetting<K extends SettingKey>(key: K): SettingValues[K] {
  const { store } = useModuleManager()
  // The catalogue fixes the type of each key, and every write is checked against it.
  return useRead(() => store.getSetting(store.getOwner('settingFields', key), key)) as SettingValues[K]
}

export function useRunning<K extends RunningKey>(key: K): RunningValues[K] {
  const { store } = useModuleManager()
  // As for settings. Running values go on changing during a reload, so they are followed directly.
  const module = store.getOwner('runningFields', key)
  return useSyncExternalStore(store.subscribe, () => store.getRunning(module, key)) as RunningValues[K]
}

/** The start of the current day in milliseconds; changes at midnight. */
export function useToday(): number {
  return useRead(readToday)
}

const readToday = () => DateTimeUtil.getTodayTime()
