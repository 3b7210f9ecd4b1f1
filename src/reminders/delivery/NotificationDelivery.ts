import type { NotifyEvent } from '@/domain/NotifyRecord'
import type { BaseService } from '@/framework/modules/BaseService'

import type { NotifyTimes } from '../settings'
import { compareSince, type Delivery, DeliveryInDoubt, type Plans } from './Delivery'
import type { NotificationImpIOS } from './NotificationImpIOS'

/** iOS keeps 64 pending notifications of an application and silently drops the others. */
const MAX_PENDING = 60

const textOf = ({ alertTitle, alertBody }: NotifyEvent) => `${alertTitle}: ${alertBody}`

/** iOS: the next occurrences of all members are pending as local notifications. */
export class NotificationDelivery implements Delivery {
  constructor(
    private readonly host: BaseService,
    private readonly notifications: NotificationImpIOS,
  ) {}

  /** All members share the 60 places, so a change for one member can move another's notifications in or out. */
  async deliver(plans: Plans): Promise<void> {
    const stored = this.host.getSetting('notifyTimes')
    const { times = [], texts = [], resetTime = 0, refreshAfter = null } = 'times' in stored ? stored : {}
    const now = Math.max(Date.now(), compareSince(resetTime))
    const upcoming = listUpcoming(plans, now)
    const pending = times.flatMap((time, index) => (time >= now ? { time, text: texts[index] } : []))

    const isHeld = pending.every(({ time, text }, index) => {
      const event = upcoming[index]
      return event?.fireDate === time && textOf(event) === text
    })
    const isUsedUp = refreshAfter ? now >= refreshAfter : pending.length === 0
    // The notifications that have rung have left places free.
    const added = upcoming.slice(pending.length, MAX_PENDING)
    if (isHeld && added.length === 0) return
    try {
      if (!isHeld || isUsedUp) return await this.replaceAll(listUpcoming(plans, Date.now()))
      const held = [...upcoming.slice(0, pending.length), ...(await this.notifications.schedule(added))]
      const hasMore = upcoming.length > MAX_PENDING
      await this.save(held, { resetTime, hasMore, refreshAfter: refreshAfter ?? halfOf(upcoming) })
    } catch (error) {
      throw new DeliveryInDoubt(error)
    }
  }

  async removeAll(): Promise<void> {
    await this.notifications.cancelAll()
    await this.save([], { resetTime: Date.now(), hasMore: false, refreshAfter: null })
  }

  /**
   * A phone that was set up from another's backup has the list of what is pending, and nothing pending. And while the
   * clock was set ahead, reminders have rung that are still to come.
   */
  async verify(): Promise<void> {
    const stored = this.host.getSetting('notifyTimes')
    const listed = 'times' in stored ? stored.times.filter((time) => time >= Date.now()).length : 0
    if (listed > 0 && (await this.notifications.countPending()) < listed) {
      await this.save([], { resetTime: 0, hasMore: false, refreshAfter: null })
    }
  }

  private async replaceAll(upcoming: readonly NotifyEvent[]): Promise<void> {
    const resetTime = Date.now()
    const taken = await this.notifications.resetNotify(upcoming.slice(0, MAX_PENDING))
    if (!taken) throw new Error('notification permission missing')
    await this.save(taken, { resetTime, hasMore: upcoming.length > MAX_PENDING, refreshAfter: halfOf(upcoming) })
  }

  private async save(held: readonly NotifyEvent[], state: Omit<NotifyTimes, 'times' | 'texts'>): Promise<void> {
    const times = held.map(({ fireDate }) => fireDate)
    await this.host.saveSetting('notifyTimes', { times, texts: held.map(textOf), ...state })
  }
}

/** When half of the pending ones have rung; null when no others wait. After it, a delivery replaces all. */
function halfOf(upcoming: readonly NotifyEvent[]): number | null {
  return upcoming.length > MAX_PENDING ? (upcoming[MAX_PENDING / 2]?.fireDate ?? null) : null
}

function listUpcoming(plans: Plans, since: number): NotifyEvent[] {
  return [...plans.values()]
    .flatMap((plan) => plan(since))
    .filter(({ fireDate }) => fireDate >= since)
    .sort((a, b) => a.fireDate - b.fireDate)
}
