import { getEventInfo, getEventValueInfo } from '@/domain/events/eventCatalogue'
import { type EventType, MinorAvoidEventTypes } from '@/domain/events/EventType'
import type { FocusEvent, MemberSetting } from '@/domain/members/MemberSetting'
import type { MemberRecord } from '@/domain/records'
import type { TextKey } from '@/texts/AppI18n'

/** A null value is the whole event. */
export interface FocusChoice {
  eventType: EventType
  value: NonNullable<FocusEvent['value']> | null
}

/** A tap on what is chosen takes the choice back; any other tap replaces it. */
export function toggleChoice(current: FocusChoice | null, tapped: FocusChoice): FocusChoice | null {
  return current?.eventType === tapped.eventType && current.value === tapped.value ? null : tapped
}

/** The other slots keep their places: filling one pads the list up to it, and clearing one leaves a gap. */
export function withFocusSlot(member: MemberRecord, slotIndex: number, event: FocusEvent | null): MemberRecord {
  const slots = member.setting.focusEvents ?? []
  const length = event ? Math.max(slots.length, slotIndex + 1) : slots.length
  const focusEvents = Array.from({ length }, (_, index) => (index === slotIndex ? event : (slots[index] ?? null)))
  return { ...member, setting: { ...member.setting, focusEvents } }
}

export function getSlotNameKey({ eventType, value }: FocusEvent): TextKey | undefined {
  return (getEventValueInfo(eventType, value) ?? getEventInfo(eventType))?.nameKey
}

export function isHiddenFrom({ isMinor }: Pick<MemberSetting, 'isMinor'>, type: EventType): boolean {
  return isMinor && MinorAvoidEventTypes.includes(type)
}

/** A slot that was filled before she was marked as a minor may have to look empty. */
export function getShownFocusEvents(setting: MemberSetting): MemberSetting['focusEvents'] {
  return setting.focusEvents.map((slot) => (slot && isHiddenFrom(setting, slot.eventType) ? null : slot))
}
