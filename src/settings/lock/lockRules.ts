import { LockAction, type LockHistoryEntry, type PassLock } from '@/domain/account/lock'
import { isNumber, isObject, isText } from '@/framework/util/shapes'
import { Utils } from '@/framework/util/Utils'

/** The wrong drawings that she is allowed. */
export const MaxErrorCount = 5

const ENTRIES_KEPT = 200

/** A stored lock may come from another phone or version. One that is on stays on, whatever else is wrong with it. */
export function readLock(stored: Partial<PassLock> | null): PassLock {
  const { on, password, errorCount } = stored ?? {}
  return {
    ...stored,
    on: Boolean(on),
    password: isText(password) ? password : null,
    errorCount: isNumber(errorCount) ? Math.max(0, Math.floor(errorCount)) : 0,
  }
}

export const digestOf = (pattern: string): string => Utils.md5(pattern)

export const opensLock = (pattern: string, { password }: PassLock): boolean =>
  password?.toLowerCase() === digestOf(pattern)

type Log = readonly LockHistoryEntry[]

/** Only the entry "lock" keeps the fraction of its second, and only "forget" shortens the log. */
export function withActions(log: Log, actions: readonly LockAction[], now: number): Log {
  const kept = actions.includes(LockAction.Forget) ? log.slice(-ENTRIES_KEPT) : log
  const seconds = now / 1000
  return [...kept, ...actions.map((key) => ({ key, time: key === LockAction.Lock ? seconds : Math.floor(seconds) }))]
}

/** The entries that can be shown, newest first. Earlier versions wrote the kind as `type`. */
export function readHistory(log: readonly unknown[]): LockHistoryEntry[] {
  return log
    .filter(isObject)
    .flatMap(({ key, type, time }) => {
      const kind = Object.values(LockAction).find((action) => action === (key || type))
      return kind && isNumber(time) ? [{ key: kind, time }] : []
    })
    .reverse()
}
