import type { BaseRecord } from '../catalogue'

/**
 * Every key that one list has held. A first download adds page after page to a list of thousands; this tells that a
 * page is all new without a look at each record.
 */
export class KnownKeys {
  private list: readonly BaseRecord[] = []
  private readonly keys = new Set<string>()

  mayHoldAny(list: readonly BaseRecord[], wanted: Iterable<string>): boolean {
    if (list !== this.list) this.follow(list)
    for (const key of wanted) if (this.keys.has(key)) return true
    return false
  }

  private follow(list: readonly BaseRecord[]): void {
    let seen = 0
    while (seen < this.list.length && this.list[seen] === list[seen]) seen++
    for (const { recordKey } of list.slice(seen)) this.keys.add(recordKey)
    this.list = list
  }
}
