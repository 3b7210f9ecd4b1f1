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

  async countPending(): Promise<number> {
    return (await this.notifications.listPending()).length
  }

  /** Needs no permission. What stayed pending without one would appear as soon as she gave it again. */
  async cancelAll(): Promise<void> {
    await this.notifications.cancelAllPending()
    await this.notifications.removeAllDelivered()
  }

  /** Cancels those that none of these events has asked for. That, too, needs no permission. */
  async cancelOthers(events: readonly NotifyEvent[]): Promise<void> {
    for (const id of await this.listOthers(events)) await this.notifications.cancel(id)
  }

  /**
   * Replaces all notifications, pending and delivered, by these, and answers those that the system has taken. Without
   * the permission there is no answer, and only those go that are no longer wanted.
   *
   * The application may be ended at any moment. So each new one comes before an old one goes: iOS has room for a few more.
   */
  async resetNotify(events: readonly NotifyEvent[]): Promise<NotifyEvent[] | undefined> {
    if (!(await this.checkPermissions())) {
      await this.cancelOthers(events)
      return undefined
    }
    const others = await this.listOthers(events)
    const taken: NotifyEvent[] = []
    for (const event of events) {
      taken.push(...(await this.schedule([event])))
      const other = others.shift()
      if (other) await this.notifications.cancel(other)
    }
    for (const other of others) await this.notifications.cancel(other)
    await this.notifications.removeAllDelivered()
    return taken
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

  private async listOthers(events: readonly NotifyEvent[]): Promise<string[]> {
    const wanted = new Set(events.map(({ userInfo }) => userInfo.id))
    return (await this.notifications.listPending()).filter((id) => !wanted.has(id))
  }
}
