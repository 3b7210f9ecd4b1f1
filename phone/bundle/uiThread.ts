type Callable = (...args: never[]) => unknown

interface Worklet extends Callable {
  __closure?: object
  __initData?: { code: string }
}

const everywhere = new WeakSet<object>()
const originals = new WeakMap<object, Callable>()

let isUi = false
export const isOnUiThread = () => isUi

/** Runs a function that the UI thread already has. */
export function runThere<Result>(call: () => Result): Result {
  const before = isUi
  isUi = true
  try {
    return call()
  } finally {
    isUi = before
  }
}

/** Marks what both threads share: the library's own functions, and shared values. */
export function onBothThreads<T extends object>(value: T): T {
  everywhere.add(value)
  return value
}

/**
 * A function as the UI thread has it: made anew from its compiled text, over a copy of what it has captured.
 * As on a phone, one that is no worklet can only be handed back to the script's thread, and throws when called.
 */
export function onUiThread<F extends Callable>(original: F): F {
  const { __closure = {}, __initData, name }: Worklet = original
  const refuse = () => {
    throw new Error(`The UI thread called "${name}", which is no worklet.`)
  }
  // oxlint-disable-next-line no-eval
  const compiled = __initData && (0, eval)(`(${__initData.code})`)
  const run = (...args: unknown[]) => runThere(() => compiled.apply({ __closure: copyOf(__closure) }, args))
  const copy = compiled ? run : refuse
  originals.set(copy, original)
  return copy as Callable as F
}

export const onScriptThread = (copy: Callable): Callable => originals.get(copy) ?? copy

function copyOf(value: unknown): unknown {
  if (Object(value) !== value || everywhere.has(value as object)) return value
  if (typeof value === 'function') return onUiThread(value as Callable)
  if (Array.isArray(value)) return value.map(copyOf)
  if (Object.getPrototypeOf(value) !== Object.prototype) return value
  return Object.fromEntries(Object.entries(value as object).map(([key, each]) => [key, copyOf(each)]))
}
