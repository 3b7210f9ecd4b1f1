import type { Services } from '../catalogue'
import { MainModuleName } from '../constants'
import { Utils } from '../util/Utils'
import type { Store } from './Store'

export type Read<T> = (app: Services) => T

/** The answer of one reading hook, worked out again only when something that it rests on has changed. */
export class TrackedRead<T> {
  private last: { read: Read<T>; value: T; isCurrent: () => boolean } | undefined

  constructor(
    private readonly store: Store,
    private readonly services: Services,
  ) {}

  get(read: Read<T>): T {
    const { last, store } = this
    // During a reload the services answer nothing, so the screens keep what they show until the data is back.
    if (last && (!store.isDrawable() || (last.read === read && last.isCurrent()))) return last.value

    const { value, isCurrent } = store.track(() => {
      // Any read may look at the clock or translate a text without the store seeing it.
      store.getRunning(MainModuleName, 'crossDateCounter')
      store.getSetting(MainModuleName, 'runningLang')
      return read(this.services)
    })
    this.last = { read, isCurrent, value: last && Utils.deepEqual(last.value, value) ? last.value : value }
    return this.last.value
  }
}
