import { type Ref, useImperativeHandle, useRef, useState } from 'react'

import type { DialogHandle } from './CuteAlert'

/**
 * The common part of all dialogs: it offers `show`, `hide` and `isShowing` through `ref`, and keeps what `show` gets.
 * `open` turns the arguments of `show` into that state; `frame` goes to the dialog's `CuteAlert` as its ref.
 *
 * A dialog with wheels answers from `getLatest()`. A busy script can get her press on OK before it has drawn what she
 * has just chosen, and `state` is then still the old one.
 *
 *     const { frame, state, update } = useDialog(ref, { days: 1 }, (_held, days: number) => ({ days }))
 */
export function useDialog<State extends object, Args extends unknown[]>(
  ref: Ref<DialogHandle<Args>> | undefined,
  initial: State | (() => State),
  open: (held: State, ...args: Args) => State,
) {
  const frame = useRef<DialogHandle>(null)
  const [state, setState] = useState(initial)
  const latest = useRef(state)

  const hold = (next: State) => {
    latest.current = next
    setState(next)
  }
  const hide = () => frame.current?.hide()
  const update = (change: Partial<State> | ((held: State) => Partial<State>)) => {
    const held = latest.current
    hold({ ...held, ...(typeof change === 'function' ? change(held) : change) })
  }

  useImperativeHandle(ref, () => ({
    show(...args) {
      hold(open(latest.current, ...args))
      frame.current?.show()
    },
    hide,
    isShowing: () => frame.current?.isShowing() ?? false,
  }))

  return { frame, state, getLatest: () => latest.current, update, hide }
}
