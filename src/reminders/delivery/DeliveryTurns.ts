import { Turns } from '@/framework/util/Turns'
import type { KeyValueStore } from '@/platform/key-value/types'

import { DeliveryInDoubt } from './Delivery'

const MARK = 'rebuildingReminders'

/** Overlapping deliveries would each write their own events and forget the other's, or each make a calendar. */
export class DeliveryTurns {
  private readonly turns = new Turns()

  constructor(
    private readonly marks: KeyValueStore,
    private readonly reminders: { removeAll(): Promise<void>; rebuild(): Promise<void> },
  ) {}

  run(task: () => Promise<void>): Promise<void> {
    return this.turns.run(task)
  }

  /** Has the next delivery begin from nothing, in this run of the application or another. */
  mark(): void {
    this.marks.set(MARK, 'true')
  }

  /**
   * For a turn that writes to the phone. One that is killed can leave alarms there that no record lists, or take away
   * some that one does; the mark outlives that.
   */
  async guard(task: () => Promise<unknown>): Promise<void> {
    const wasCutOff = this.marks.get(MARK) === 'true'
    this.mark()
    if (wasCutOff) await this.reminders.removeAll()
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
