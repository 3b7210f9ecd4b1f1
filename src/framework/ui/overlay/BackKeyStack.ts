/** Returns true if it used the key. False passes the key on to the next handler. */
export type BackKeyHandler = () => boolean

/** Each overlay has a level of its own, from `Overlay` upwards in the order of opening. */
export const BackKeyLevel = { Navigator: 0, Screen: 1, Overlay: 2 } as const

/** Asks the highest level first, and within a level the newest handler. */
export class BackKeyStack {
  private entries: readonly { handler: BackKeyHandler; level: number }[] = []

  add(handler: BackKeyHandler, level: number): () => void {
    const entry = { handler, level }
    const above = this.entries.filter((other) => other.level > level)
    this.entries = [...above, entry, ...this.entries.slice(above.length)]
    return () => {
      this.entries = this.entries.filter((other) => other !== entry)
    }
  }

  press = (): boolean => this.entries.some(({ handler }) => handler())
}
