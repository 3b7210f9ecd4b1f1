import type { NotifyEvent } from '@/domain/NotifyRecord'

import { type Delivery, type DeliveryHost, getRemindedMemberKeys } from './Delivery'
import type { NotificationImpIOS } from './NotificationImpIOS'

/** iOS keeps 64 pending notifications of an application and silently drops the others. */
const MAX_PENDING = 60

/** iOS: the next occurrences of all members are pending as local notifications. */
export class NotificationDelivery implements Delivery {
  constructor(
    private readonly host: DeliveryHost,
    private readonly notifications: NotificationImpIOS,
  ) {}

  /** The members share the room, so a change for one can move any other's notifications in or out. */
  resetMember(): Promise<void> {
    return this.resetAll()
  }

  async resetAll(): Promise<void> {
    const now = Date.now()
    const upcoming = getRemindedMemberKeys(this.host)
      .flatMap((memberKey) => this.host.getMemberEvents(memberKey))
      .filter(({ fireDate }) => fireDate >= now)
      .sort((a, b) => a.fireDate - b.fireDate)
    if (!(await this.schedule(upcoming))) throw new Error('notification permission missing')
  }

  async removeAll(): Promise<void> {
    await this.notifications.cancelAll()
    await this.host.saveSetting('notifyTimes', { times: [], resetTime: Date.now(), hasMore: false, refreshAfter: null })
  }

  async refresh(): Promise<void> {
    const stored = this.host.getSetting('notifyTimes')
    const refreshAfter = 'hasMore' in stored && stored.hasMore && stored.refreshAfter
    if (refreshAfter && Date.now() >= refreshAfter) await this.resetAll()
  }

  private async schedule(upcoming: readonly NotifyEvent[]): Promise<boolean> {
    const taken = upcoming.slice(0, MAX_PENDING)
    if (!(await this.notifications.resetNotify(taken))) return false

    const times = taken.map(({ fireDate }) => fireDate)
    const hasMore = upcoming.length > MAX_PENDING
    const refreshAfter = hasMore ? (times[MAX_PENDING / 2] ?? null) : null
    await this.host.saveSetting('notifyTimes', { times, resetTime: Date.now(), hasMore, refreshAfter })
    return true
  }
}
