import type { BaseRecord } from '@/framework/catalogue'
import { Utils } from '@/framework/util/Utils'

export const toRecordKey = (createTime: number, userId: number): string => `${createTime}@${userId}`

/** The older record first. Unlike the order of the rows, this is the same on all of her phones. */
export const byCreation = (a: BaseRecord, b: BaseRecord): number =>
  a.createTime - b.createTime || Utils.compareStr(a.recordKey, b.recordKey)

/**
 * Hands out the creation times of new records. A record's key is made of that time, so two records must not share one,
 * even when they are built in the same millisecond or the phone's clock has been set back.
 */
export class CreationClock {
  /** A record is built before it is stored, so the store alone cannot tell which times are taken. */
  private readonly handedOut = new Set<number>()

  take(wanted: number, isStored: (createTime: number) => boolean): number {
    let time = wanted
    while (this.handedOut.has(time) || isStored(time)) time++
    this.handedOut.add(time)
    return time
  }
}
