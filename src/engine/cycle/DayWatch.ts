import type { AppEvents } from '@/platform/app-events/types'

const POLL_MS = 10_000

/**
 * Notices a new day by looking at the clock. A timer set for midnight would fail after sleep or a change of time zone.
 */
export class DayWatch {
  private lastDate = new Date().toDateString()
  private end = () => {}

  constructor(
    private readonly appEvents: AppEvents,
    private readonly onNewDay: () => void,
  ) {}

  start(): void {
    this.stop()
    const check = () => this.check()
    const timer = setInterval(check, POLL_MS)
    // While an Android phone sleeps, the time of its timers stands still.
    const stopListening = this.appEvents.onForeground(check)
    this.end = () => {
      clearInterval(timer)
      stopListening()
    }
  }

  stop(): void {
    this.end()
  }

  private check(): void {
    const date = new Date().toDateString()
    if (date === this.lastDate) return
    this.lastDate = date
    this.onNewDay()
  }
}
