/** Stops waiting for `work` after `ms`, and fails with `message`. The work itself goes on. */
export function withDeadline<T>(work: Promise<T>, ms: number, message = 'timeout'): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(message)), ms)
    work.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}
