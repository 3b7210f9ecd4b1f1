export const DAY_MS = 86_400_000

/** "YYYY-MM-DD" in this machine's time zone, which is also that of the phones it serves. */
export function dateOf(time: number): string {
  return new Date(time - new Date(time).getTimezoneOffset() * 60_000).toISOString().slice(0, 10)
}

/** The machine's clock, until a test moves it. */
export class Clock {
  private offset = 0

  now(): number {
    return Date.now() + this.offset
  }

  /** It runs on from there. */
  set(time: number): void {
    this.offset = time - Date.now()
  }
}
