import type { System } from '../bundle/build'

/** What a system remembers of a permission. She can change the status in its settings. */
export const unasked = () => ({
  status: 'undetermined',
  /** What she will say to the system's dialog. */
  answer: 'granted',
  refusals: 0,
})

/** The dialog comes until she allows it: on iOS only once, on Android until she has refused twice. */
export function createPermission(os: System, kept: ReturnType<typeof unasked>) {
  const canAskAgain = () => kept.refusals < (os === 'ios' ? 1 : 2)
  const isGranted = () => kept.status === 'granted'
  const read = async () => ({ status: kept.status, granted: isGranted(), canAskAgain: isGranted() || canAskAgain() })
  async function request() {
    if (!isGranted() && canAskAgain()) {
      kept.status = kept.answer
      if (!isGranted()) kept.refusals += 1
    }
    return read()
  }
  return { isGranted, read, request }
}
