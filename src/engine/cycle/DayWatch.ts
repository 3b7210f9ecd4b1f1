const POLL_MS = 10_000

/**
 * Notices a new day by looking at the clock. A timer set for midnight would fail after sleep or a change of time zone.
 */
export class DayWatch {
  private lastDate = new Date().toDateString()
  private timer: ReturnType<typeof setInterval> | undefined

  constructor(private readonly onNewDay: () => void) {}

  start(): void {
    this.stop()
    this.timer = setInterval(() => this.check(), POLL_MS)
  }

  stop(): void {
    clearInterval(this.timer)
    this.timer = undefined
  }

  private check(): void {
    const date = new Date().toDateString()
    if (date === this.lastDate) return
    this.lastDate = date
    this.onNewDay()
  }
}
