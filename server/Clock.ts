export const DAY_MS = 86_400_000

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
