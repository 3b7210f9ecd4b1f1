/** Stops waiting for `work` after `ms`, and fails with `failure`. The work itself goes on. */
export function withDeadline<T>(work: Promise<T>, ms: number, failure = new Error('timeout')): Promise<T> {
  return withPatience(() => work, ms, failure)
}

/** The same for work of any length: the time counts anew whenever it tells of progress. */
export function withPatience<T>(work: (onProgress: () => void) => Promise<T>, ms: number, failure: Error): Promise<T> {
  return new Promise((resolve, reject) => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const renew = () => {
      clearTimeout(timer)
      timer = setTimeout(() => reject(failure), ms)
    }
    renew()
    work(renew)
      .then(resolve, reject)
      .finally(() => clearTimeout(timer))
  })
}
