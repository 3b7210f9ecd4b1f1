/** When the next round runs. */

export const FIRST_INTERVAL_MS = 5000
/** After a change of hers, and while there is more to pull or push. */
export const SOON_MS = 1000
export const PUSH_BATCH_ROWS = 100

const SHORTEST_BACK_OFF_MS = 2500
const LONGEST_BACK_OFF_MS = 30_000
const WINDOW_MS = 300_000
const ROUNDS_IN_WINDOW = 201

export type Pace = 'soon' | 'same' | 'backOff'

/** Backing off runs in a circle, 2500, 5000, 10000, 20000, 2500, so that an idle phone still hears of changes. */
export function getNextInterval(interval: number, pace: Pace): number {
  if (pace === 'soon') return SOON_MS
  if (pace === 'same') return interval
  const doubled = interval * 2
  return doubled < SHORTEST_BACK_OFF_MS || doubled > LONGEST_BACK_OFF_MS ? SHORTEST_BACK_OFF_MS : doubled
}

export interface PassResult {
  /** The server has more, or has refused the push until this phone has pulled. */
  needPull: boolean
  sendCount: number
}

export const hasMoreToDo = ({ needPull, sendCount }: PassResult): boolean => needPull || sendCount >= PUSH_BATCH_ROWS

export function choosePace(passes: readonly PassResult[]): Pace {
  if (passes.some(hasMoreToDo)) return 'soon'
  return passes.some(({ sendCount }) => sendCount > 0) ? 'same' : 'backOff'
}

/** Keeps a phone that has gone wrong from flooding the server. */
export class RateWindow {
  private openedAt = 0
  private rounds = 0

  admit(now: number): boolean {
    // A clock that was set back must not keep the window shut until it has caught up.
    if (Math.abs(now - this.openedAt) > WINDOW_MS) {
      this.openedAt = now
      this.rounds = 0
    }
    return ++this.rounds <= ROUNDS_IN_WINDOW
  }
}

/** The one timer, which each round arms anew. */
export class SyncTimer {
  private interval = FIRST_INTERVAL_MS
  private handle: ReturnType<typeof setTimeout> | undefined

  constructor(private readonly onExpiry: () => void) {}

  restart(pace: Pace, interval?: number): void {
    this.stop()
    this.interval = getNextInterval(interval || this.interval, pace)
    this.handle = setTimeout(this.onExpiry, this.interval)
  }

  stop(): void {
    clearTimeout(this.handle)
  }
}
