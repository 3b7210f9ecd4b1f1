import type { NotifyEvent } from '@/domain/NotifyRecord'
import { log } from '@/framework/util/log'
import type { LocalNotifications, NotificationPermissions } from '@/platform/notifications/types'

const SOON_MS = 2000

const allowsAny = ({ alert, badge, sound }: NotificationPermissions) => alert || badge || sound

/** On iOS every occurrence is a local notification. */
export class NotificationImpIOS {
  readonly os = 'ios'

  constructor(private readonly notifications: LocalNotifications) {}

  /** Shows the system's dialog if it has never been shown. */
  async checkPermissions(): Promise<boolean> {
    try {
      return allowsAny(await this.notifications.requestPermissions())
    } catch (error) {
      log.error('NotificationManager check permissions error!', error)
      return false
    }
  }

  async justCheckPermissions(): Promise<boolean> {
    return allowsAny(await this.notifications.checkPermissions())
  }

  countPending(): Promise<number> {
    return this.notifications.countPending()
  }

  /** Needs no permission. What stayed pending without one would appear as soon as she gave it again. */
  async cancelAll(): Promise<void> {
    await this.notifications.cancelAllPending()
    await this.notifications.removeAllDelivered()
  }

  /**
   * Replaces all notifications, pending and delivered, by these, and answers those that the system has taken. Without
   * the permission nothing changes, and there is no answer.
   */
  async resetNotify(events: readonly NotifyEvent[]): Promise<NotifyEvent[] | undefined> {
    if (!(await this.checkPermissions())) return undefined
    await this.cancelAll()
    return this.schedule(events)
  }

  /** One that the system refuses does not hold up the others. */
  async schedule(events: readonly NotifyEvent[]): Promise<NotifyEvent[]> {
    const taken: NotifyEvent[] = []
    for (const event of events) {
      try {
        // Its time may have come while the others were being scheduled, and one that has passed never rings.
        await this.notifications.schedule({ ...event, fireDate: Math.max(event.fireDate, Date.now() + SOON_MS) })
        taken.push(event)
      } catch (error) {
        log.error('NotificationImpIOS scheduleLocalNotification error!', error)
      }
    }
    return taken
  }
}
