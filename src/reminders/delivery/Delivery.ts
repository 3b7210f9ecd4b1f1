import type { NotifyEvent } from '@/domain/NotifyRecord'
import { DAY_MS } from '@/framework/dates/DateTimeUtil'

/** One member's occurrences from a moment on. */
export type Plan = (since: number) => NotifyEvent[]

/** By the member's record key: her own members first, then those shared with her. */
export type Plans = ReadonlyMap<string, Plan>

/**
 * A failure after which the phone may hold more, or less, than is noted. After any other failure, the notes are right.
 */
export class DeliveryInDoubt extends Error {
  constructor(cause: unknown) {
    super(cause instanceof Error ? cause.message : String(cause), { cause })
  }
}

/**
 * Keeps what the phone will deliver equal to the plans. The service calls these one at a time, and all but `removeAll`
 * only while reminders are permitted; so in here nothing waits for a turn or asks for the permit.
 */
export interface Delivery {
  /** Writes to the phone only where it does not yet hold what is planned. */
  deliver(plans: Plans): Promise<void>
  removeAll(): Promise<void>
  /** Runs after a start or a new permit: checks whether the phone still has what was delivered. */
  verify(): Promise<void>
  /** Nobody knows what the phone holds. After this, `deliver` leaves only what is planned. */
  startAnew(): Promise<void>
  /** Whether the phone may hold reminders that can be taken back without the permission. */
  mayWithdraw(): boolean
  /** Takes back what is no longer planned, and adds nothing. */
  withdraw(plans: Plans): Promise<void>
}

/**
 * A plan is compared with what was written at `time`, from that time on. What has rung since then is in both, so it is
 * no difference. This also holds after the clock has been set back by hours: otherwise those would ring again. If the
 * clock was more than a day ahead, reminders are missing, so the comparison starts now.
 */
export function compareSince(time: number): number {
  const now = Date.now()
  return time > now + DAY_MS ? now : time
}
