export interface PassLock {
  on: boolean
  /** The digest of the pattern, never the pattern. */
  password: string | null
  /** Wrong attempts since the last right one. */
  errorCount: number
}

export const DefaultPassLock: Readonly<PassLock> = { on: false, password: null, errorCount: 0 }

export const LockAction = {
  On: 'on',
  Off: 'off',
  Change: 'change',
  Relogin: 'relogin',
  Forget: 'forget',
  Lock: 'lock',
  ForceUnlock: 'forceUnlock',
} as const
export type LockAction = (typeof LockAction)[keyof typeof LockAction]

export interface LockHistoryEntry {
  key: LockAction
  /** In seconds, unlike every other stored time. */
  time: number
}
