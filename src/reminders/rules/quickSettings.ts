import type { RecordMode } from '@/domain/members/RecordMode'

import { getBuiltInQuickSettings, isBuiltInKey } from '../catalogue/BuiltInQuickSettings'
import { fitsRecordMode } from '../catalogue/NotifyCatalog'
import type { QuickSetting } from '../catalogue/Reminder'
import { putByKey } from './notifySetting'

export interface NotifyQuickSettings {
  /** Her own presets, and her edited copies of built-in ones, which keep the built-in's key. */
  presets: readonly QuickSetting[]
  /** The built-in presets she deleted. */
  hiddenBuiltInKeys: readonly string[]
}

export function readQuickSettings(stored: Partial<NotifyQuickSettings> | null): NotifyQuickSettings {
  return { presets: stored?.presets ?? [], hiddenBuiltInKeys: stored?.hiddenBuiltInKeys ?? [] }
}

/** The built-in presets, each replaced by her copy of it, and then her own. */
export function presetsOfMode({ presets, hiddenBuiltInKeys }: NotifyQuickSettings, mode: RecordMode): QuickSetting[] {
  const leading = getBuiltInQuickSettings(mode)
    .filter(({ key }) => !hiddenBuiltInKeys.includes(key))
    .map((builtIn) => presets.find(({ key }) => key === builtIn.key) ?? builtIn)
  const others = presets.filter((preset) => !leading.includes(preset))
  return [...leading, ...others].filter((preset) => fitsRecordMode(mode, preset))
}

export function toStoredPreset(preset: QuickSetting): QuickSetting {
  const { key, nameKey, eventType, offsetType, offsetDays, reminderDate, template } = preset
  const name = preset.name?.trim()
  return {
    key,
    ...(name ? { name } : nameKey && { nameKey }),
    eventType,
    offsetType,
    offsetDays,
    ...(eventType === 'none' && reminderDate !== undefined && { reminderDate }),
    content: preset.content ?? '',
    ...(template && { template }),
    times: [...(preset.times ?? [])],
  }
}

export function withPreset(state: NotifyQuickSettings, preset: QuickSetting): NotifyQuickSettings {
  return { ...state, presets: putByKey(state.presets, preset) }
}

export function withoutPreset({ presets, hiddenBuiltInKeys }: NotifyQuickSettings, key: string): NotifyQuickSettings {
  return {
    presets: presets.filter((preset) => preset.key !== key),
    hiddenBuiltInKeys: isBuiltInKey(key) ? [...new Set([...hiddenBuiltInKeys, key])] : hiddenBuiltInKeys,
  }
}
