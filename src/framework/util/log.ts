/** Log lines hold keys and counts, never health values, names or tokens. */
export const log = {
  debug(message: string, ...details: (string | number | boolean | undefined)[]): void {
    if (__DEV__) console.debug(message, ...details)
  },

  error(message: string, ...details: unknown[]): void {
    console.error(message, ...details)
  },
}
