import { EventType } from './EventType'

export type CustomValueSetting = 'customFood' | 'customMedicine' | 'customSymptom' | 'customSport' | 'customStatus'

const SETTINGS: Partial<Record<EventType, CustomValueSetting>> = {
  [EventType.CustomFood]: 'customFood',
  [EventType.CustomMedicine]: 'customMedicine',
  [EventType.CustomSymptom]: 'customSymptom',
  [EventType.OtherSport]: 'customSport',
  [EventType.OtherStatus]: 'customStatus',
}

/** The setting that lists her own names for a type; null for a type with fixed values. */
export function getCustomValueSetting(type: EventType): CustomValueSetting | null {
  return SETTINGS[type] ?? null
}
