import type { Services } from '../catalogue'
import { MainModuleName } from '../constants'
import { getLanguage, i18n } from '../i18n/I18nCore'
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

  /** Texts can change without the store: the next user's settings may already hold the language that she then gets. */
  readonly subscribe = (listener: () => void): (() => void) => {
    const endings = [this.store, i18n].map((source) => source.subscribe(listener))
    return () => endings.forEach((end) => end())
  }

  get(read: Read<T>): T {
    const { last, store } = this
    // During a reload the services answer nothing, so the screens keep what they show until the data is back.
    if (last && (!store.isDrawable() || (last.read === read && last.isCurrent()))) return last.value

    const { value, isCurrent } = store.track(() => {
      // Any read may look at the clock or translate a text without the store seeing it.
      store.getRunning(MainModuleName, 'crossDateCounter')
      store.pick('language', getLanguage)
      return read(this.services)
    })
    this.last = { read, isCurrent, value: last && Utils.deepEqual(last.value, value) ? last.value : value }
    return this.last.value
  }
}
