import { Turns } from '@/framework/util/Turns'
import type { KeyValueStore } from '@/platform/key-value/types'

import { DeliveryInDoubt } from './Delivery'

const MARK = 'rebuildingReminders'

/** Runs deliveries one at a time. Two at once would each forget the other's events, or each make a calendar. */
export class DeliveryTurns {
  private readonly turns = new Turns()

  constructor(
    private readonly marks: KeyValueStore,
    private readonly reminders: { startAnew(): Promise<void>; rebuild(): Promise<void> },
  ) {}

  run(task: () => Promise<void>): Promise<void> {
    return this.turns.run(task)
  }

  /** Makes the next delivery start from nothing, in this run of the application or another. */
  mark(): void {
    this.marks.set(MARK, 'true')
  }

  /**
   * Runs a task that writes to the phone. If the application is killed meanwhile, the phone may hold other alarms than
   * the records list. The mark is then still set, and the next delivery starts from nothing.
   */
  async guard(task: () => Promise<unknown>): Promise<void> {
    const wasCutOff = this.marks.get(MARK) === 'true'
    this.mark()
    if (wasCutOff) await this.reminders.startAnew()
    try {
      if (wasCutOff) await this.reminders.rebuild()
      await task()
    } catch (error) {
      if (!(error instanceof DeliveryInDoubt)) this.marks.set(MARK, 'false')
      throw error
    }
    this.marks.set(MARK, 'false')
  }
}
