import type { NotifyEvent } from '@/domain/NotifyRecord'
import type { BaseService } from '@/framework/modules/BaseService'

/** What a delivery needs of the reminder service. */
export interface DeliveryHost extends BaseService {
  getMemberEvents(memberKey: string): NotifyEvent[]
}

/**
 * Keeps what the phone will deliver equal to what the rules say. The service calls these one at a time, and all but
 * `removeAll` only while reminders are permitted; so in here nothing waits for a turn or asks for the permit.
 */
export interface Delivery {
  resetMember(memberKey: string): Promise<void>
  resetAll(): Promise<void>
  removeAll(): Promise<void>
  /** After a time away: rebuilds everything if what the phone holds is used up or gone. */
  refresh(): Promise<void>
}

/** Her own members first, then those shared with her. */
export function getRemindedMemberKeys(host: BaseService): string[] {
  const members = host.getService('MemberService')
  return [...members.getLocalMembers(), ...members.getNetMembers()].map(({ recordKey }) => recordKey)
}
