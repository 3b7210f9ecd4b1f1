type Callable = (...args: never[]) => unknown

interface Worklet extends Callable {
  __closure?: object
  __initData?: { code: string }
}

const everywhere = new WeakSet<object>()
const copies = new WeakMap<object, object | undefined>()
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
  const known = originals.has(original) ? original : copies.get(original)
  if (known) return known as F
  const { __closure = [], __initData, name }: Worklet = original
  const refuse = () => {
    throw new Error(`The UI thread called "${name}", which is no worklet.`)
  }
  // oxlint-disable-next-line no-eval
  const compiled = __initData && (0, eval)(`(${__initData.code})`)
  const run = (...args: unknown[]) => runThere(() => compiled.apply({ __closure: captured }, args))
  const copy = compiled ? run : refuse
  originals.set(copy, original)
  copies.set(original, copy)
  const captured = copyOf(__closure)
  return copy as Callable as F
}

/** What a worklet hands back. A function that it has made itself is unknown to the script. */
export function onScriptThread(copy: Callable): Callable {
  const original = originals.get(copy)
  if (!original && isUi) throw new Error(`A worklet hands over "${copy.name}", which the script does not have.`)
  return original ?? copy
}

/**
 * The copy is made once: what the script changes in an object after it has handed it over does not reach the UI thread.
 */
function copyOf(value: unknown): unknown {
  if (!(value instanceof Object) || everywhere.has(value)) return value
  if (typeof value === 'function') return onUiThread(value as Callable)
  const copy = copies.get(value) ?? (Array.isArray(value) ? value.map(copyOf) : copyFields(value))
  copies.set(value, copy)
  return copy
}

/** An instance of a class is not copied: the UI thread gets nothing. */
function copyFields(value: object): object | undefined {
  if (Object.getPrototypeOf(value) !== Object.prototype) return undefined
  return Object.fromEntries(Object.entries(value).map(([key, each]) => [key, copyOf(each)]))
}
