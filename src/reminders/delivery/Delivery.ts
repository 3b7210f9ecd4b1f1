import type { NotifyEvent } from '@/domain/NotifyRecord'
import { DAY_MS } from '@/framework/dates/DateTimeUtil'

/** One member's occurrences from a moment on. */
export type Plan = (since: number) => NotifyEvent[]

/** By the member's record key: her own members first, then those shared with her. */
export type Plans = ReadonlyMap<string, Plan>

/** A failure after which the phone may hold more, or less, than is noted. After any other, what is noted is true. */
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
  /** Asks nothing of the phone where it holds what is planned. */
  deliver(plans: Plans): Promise<void>
  removeAll(): Promise<void>
  /** After a time away: finds out whether what was delivered still stands. */
  verify(): Promise<void>
}

/**
 * From when on a plan is compared with what was written at `time`: what has rung since then is over, and no difference.
 * That holds for a clock set back by hours too, or it would all ring again; one that was days ahead has hidden reminders.
 */
export function compareSince(time: number): number {
  const now = Date.now()
  return time > now + DAY_MS ? now : time
}
