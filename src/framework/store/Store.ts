import type { BaseRecord } from '../catalogue'
import type { ModuleFields } from '../modules/fields'
import { log } from '../util/log'
import { KnownKeys } from './KnownKeys'
import { getInitialState, reduce } from './reducers'
import type { SaveAction, StoreAction, StoreState } from './state'

type Selector<T = unknown> = (state: StoreState) => T
type Reads = Map<string, { selector: Selector; value: unknown }>

type Catalogue = Exclude<keyof ModuleFields, 'name'>

const NO_RECORDS: readonly BaseRecord[] = []

/** Everything the screens draw from: settings, running values and the current user's records. */
export class Store {
  private readonly owners: Readonly<Record<Catalogue, ReadonlyMap<string, string>>>
  private state: StoreState
  private draft: StoreState | undefined
  private readonly listeners = new Set<() => void>()
  private reads: Reads | undefined
  private readonly knownKeys = new Map<string, KnownKeys>()

  constructor(private readonly modules: readonly ModuleFields[]) {
    this.state = getInitialState(modules)
    this.owners = {
      settingFields: mapOwners(modules, 'settingFields'),
      runningFields: mapOwners(modules, 'runningFields'),
      recordFields: mapOwners(modules, 'recordFields'),
    }
  }

  /** Reduces, then calls the listeners in the order in which they subscribed. */
  dispatch(action: StoreAction): void {
    if (this.draft) throw new Error('a command tells nobody before it is stored: use afterCommit')
    log.debug('store', action.type, 'fieldKey' in action ? `${action.module}/${action.fieldKey}` : '')
    this.state = reduce(this.modules, this.state, action)
    if (action.type === 'LoadAllData') this.knownKeys.clear()
    // The row is written by now: a failing listener must not make the save look failed.
    for (const listener of Array.from(this.listeners)) {
      if (this.listeners.has(listener)) log.guard('store listener', listener)
    }
  }

  /**
   * Runs `work` on a draft of the state, which it changes through `stage`. Until it ends, every read answers from the
   * draft. Nobody else sees that, because `work` cannot wait.
   */
  withDraft<T>(work: () => T): { value: T; draft: StoreState | undefined } {
    this.draft = this.state
    try {
      const value = work()
      return { value, draft: this.draft === this.state ? undefined : this.draft }
    } finally {
      this.draft = undefined
    }
  }

  /** Within a command, reads what was there before the command changed anything. */
  beforeDraft<T>(read: () => T): T {
    const { draft } = this
    this.draft = undefined
    try {
      return read()
    } finally {
      this.draft = draft
    }
  }

  stage(action: SaveAction): void {
    if (!this.draft) throw new Error('the command has ended')
    this.draft = reduce(this.modules, this.draft, action)
  }

  readonly subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener)
    return () => void this.listeners.delete(listener)
  }

  /** Everything that the user has recorded is here. */
  isLoaded(): boolean {
    return this.select('loaded', (state) => state.record.loaded === 'all')
  }

  /** The user is known, and her latest records are here: enough for the first screen. */
  isDrawable(): boolean {
    return this.select('drawable', (state) => state.record.loaded !== 'nothing')
  }

  getUnreadable(): readonly string[] {
    return this.select('unreadable', (state) => state.record.unreadable)
  }

  isUnreadable(fieldKey: string): boolean {
    return this.getUnreadable().includes(fieldKey)
  }

  /** How many of her records are damaged, and therefore missing from lists that could be read. */
  countLeftOut(): number {
    return this.select('leftOut', (state) => state.record.leftOut)
  }

  /** The name of the module that declares the key. A key has one type, and so one module. */
  getOwner(catalogue: Catalogue, key: string): string {
    return this.owners[catalogue].get(key) ?? ''
  }

  getSetting(module: string, key: string): unknown {
    return this.select(`setting/${module}/${key}`, (state) => state.setting[module]?.[key])
  }

  getRunning(module: string, key: string): unknown {
    return this.select(`running/${module}/${key}`, (state) => state.running[module]?.[key])
  }

  getRecords(module: string, fieldKey: string): readonly BaseRecord[] {
    return this.select(`record/${module}/${fieldKey}`, (state) => state.record.lists[module]?.[fieldKey] ?? NO_RECORDS)
  }

  /** The records of a list that have one of these keys, the deleted ones too. */
  findRecords(module: string, fieldKey: string, recordKeys: ReadonlySet<string>): BaseRecord[] {
    const list = this.getRecords(module, fieldKey)
    const known = this.knownKeys.get(`${module}/${fieldKey}`) ?? new KnownKeys()
    this.knownKeys.set(`${module}/${fieldKey}`, known)
    return known.mayHoldAny(list, recordKeys) ? list.filter(({ recordKey }) => recordKeys.has(recordKey)) : []
  }

  /** Runs `read` and notes what it asked the store for; `isCurrent` stays true until one of those things changes. */
  track<T>(read: () => T): { value: T; isCurrent: () => boolean } {
    const reads: Reads = new Map()
    this.reads = reads
    try {
      const value = read()
      const noted = [...reads.values()]
      return { value, isCurrent: () => noted.every((seen) => Object.is(seen.selector(this.state), seen.value)) }
    } finally {
      this.reads = undefined
    }
  }

  /**
   * For a read that picks a little out of a long list: `track` notes its answer in place of the list. That answer must
   * be the same object until it changes.
   */
  pick<T>(name: string, read: () => T): T {
    const { reads } = this
    this.reads = undefined
    try {
      const value = read()
      reads?.set(name, { selector: read, value })
      return value
    } finally {
      this.reads = reads
    }
  }

  private select<T>(name: string, selector: Selector<T>): T {
    const value = selector(this.draft ?? this.state)
    this.reads?.set(name, { selector, value })
    return value
  }
}

function mapOwners(modules: readonly ModuleFields[], catalogue: Catalogue): ReadonlyMap<string, string> {
  return new Map(modules.flatMap((module) => module[catalogue].map(({ key }): [string, string] => [key, module.name])))
}
