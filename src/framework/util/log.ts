/** Log lines hold keys and counts, never health values, names or tokens. */
export const log = {
  debug(message: string, ...details: (string | number | boolean | undefined)[]): void {
    if (__DEV__) console.debug(message, ...details)
  },

  error(message: string, ...details: unknown[]): void {
    console.error(message, ...details)
  },

  /** Runs a step whose failure must not stop the steps after it, and logs that failure. */
  guard(what: string, step: () => unknown): void {
    const report = (error: unknown) => log.error(`${what} failed`, error)
    try {
      const result = step()
      if (result instanceof Promise) result.catch(report)
    } catch (error) {
      report(error)
    }
  },
}
