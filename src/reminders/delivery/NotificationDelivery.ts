import type { NotifyEvent } from '@/domain/NotifyRecord'
import { DAY_MS } from '@/framework/dates/DateTimeUtil'
import type { BaseService } from '@/framework/modules/BaseService'

import type { NotifyTimes } from '../settings'
import { type Delivery, DeliveryInDoubt, type Plans } from './Delivery'
import type { NotificationImpIOS } from './NotificationImpIOS'

/** iOS keeps 64 pending notifications of an application and silently drops the others. */
const MAX_PENDING = 60

const toNote = ({ time, text }: { time: number; text: string }) => `${time} ${text}`
const textOf = ({ alertTitle, alertBody }: NotifyEvent) => `${alertTitle}: ${alertBody}`

/** iOS: the next occurrences of all members are pending as local notifications. */
export class NotificationDelivery implements Delivery {
  /** What is pending may differ from what is noted. */
  private isInDoubt = false

  constructor(
    private readonly host: BaseService,
    private readonly notifications: NotificationImpIOS,
  ) {}

  /** All members share the 60 places, so a change for one member can move another's notifications in or out. */
  async deliver(plans: Plans): Promise<void> {
    const { times = [], texts = [], resetTime = 0, refreshAfter = null } = this.readNotes()
    const now = Date.now()
    const upcoming = this.listUpcoming(plans)
    const pending = times.flatMap((time, index) => (time >= now ? { time, text: texts[index] } : []))

    const isHeld = pending.every(({ time, text }, index) => {
      const event = upcoming[index]
      return event?.fireDate === time && textOf(event) === text
    })
    const isUsedUp = refreshAfter ? now >= refreshAfter : pending.length === 0
    // The notifications that have rung have left places free.
    const added = upcoming.slice(pending.length, MAX_PENDING)
    if (isHeld && added.length === 0 && !this.isInDoubt) return
    try {
      if (!isHeld || isUsedUp || this.isInDoubt) return await this.replaceAll(plans, upcoming)
      const held = [...upcoming.slice(0, pending.length), ...(await this.notifications.schedule(added))]
      const hasMore = upcoming.length > MAX_PENDING
      await this.save(held, {
        rung: this.readNotes().rung,
        resetTime,
        hasMore,
        refreshAfter: refreshAfter ?? halfOf(upcoming),
      })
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
    const listed = this.countListed()
    if (listed > 0 && (await this.notifications.countPending()) < listed) this.isInDoubt = true
  }

  async startAnew(): Promise<void> {
    this.isInDoubt = true
  }

  mayWithdraw(): boolean {
    return this.countListed() > 0
  }

  async withdraw(plans: Plans): Promise<void> {
    await this.notifications.cancelOthers(this.listUpcoming(plans))
  }

  private readNotes(): Partial<NotifyTimes> {
    const stored = this.host.getSetting('notifyTimes')
    return 'times' in stored ? stored : {}
  }

  private countListed(): number {
    return this.readNotes().times?.filter((time) => time >= Date.now()).length ?? 0
  }

  /** In time order. What rang before she set the clock back by hours does not ring again. */
  private listUpcoming(plans: Plans): NotifyEvent[] {
    const now = Date.now()
    const rung = new Set(this.listRung().map(toNote))
    // Two rules of one kind can meet on a day, and the phone keeps one notification for each id.
    const byId = new Map(listBetween(plans, now, Infinity).map((event) => [event.userInfo.id, event]))
    return [...byId.values()].filter((event) => !rung.has(toNote({ time: event.fireDate, text: textOf(event) })))
  }

  /** Nothing if the clock was more than a day ahead: that much is missing, and should ring at its right time. */
  private listRung(): NonNullable<NotifyTimes['rung']> {
    const { rung = [], resetTime = 0 } = this.readNotes()
    return resetTime > Date.now() + DAY_MS ? [] : rung.filter(({ time }) => time >= Date.now())
  }

  private async replaceAll(plans: Plans, upcoming: readonly NotifyEvent[]): Promise<void> {
    const resetTime = Date.now()
    const justRung = listBetween(plans, resetTime - DAY_MS, resetTime)
    const rung = [...this.listRung(), ...justRung.map((event) => ({ time: event.fireDate, text: textOf(event) }))]
    const taken = await this.notifications.resetNotify(upcoming.slice(0, MAX_PENDING))
    if (!taken) throw new Error('notification permission missing')
    this.isInDoubt = false
    await this.save(taken, { rung, resetTime, hasMore: upcoming.length > MAX_PENDING, refreshAfter: halfOf(upcoming) })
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

function listBetween(plans: Plans, from: number, to: number): NotifyEvent[] {
  return [...plans.values()]
    .flatMap((plan) => plan(from))
    .filter(({ fireDate }) => fireDate >= from && fireDate < to)
    .sort((a, b) => a.fireDate - b.fireDate)
}
