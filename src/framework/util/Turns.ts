/** Runs tasks one after another, in the order in which they were given. */
export class Turns {
  private last: Promise<unknown> = Promise.resolve()

  /** A task must not wait for a later one: both would wait for ever. */
  run<T>(task: () => T | Promise<T>): Promise<T> {
    const result = this.last.then(task)
    this.last = result.then(forget, forget)
    return result
  }
}

const forget = () => undefined
