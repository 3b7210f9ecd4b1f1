/*
 * Finds the text that explains why a value may not be saved, or undefined if it may: a customized
 * type needs a value that is not empty, any other a reading.
 */
import { getEventInfo } from '@/domain/events/eventCatalogue'
import { isMissingReading } from '@/domain/events/eventLimits'
import type { EventType } from '@/domain/events/EventType'
import type { EventValue } from '@/domain/records'
import type { TextKey } from '@/texts/AppI18n'

/** Why a value cannot be saved as it stands. */
export function findRefusal(type: EventType, vv: EventValue): TextKey | undefined {
  if (getEventInfo(type)?.isCustomized) return vv.value ? undefined : 'event.needNameToSave'
  return isMissingReading(type, vv) ? 'dlg.pleaseInputNumber' : undefined
}
