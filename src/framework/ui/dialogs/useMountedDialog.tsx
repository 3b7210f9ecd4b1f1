import { type ComponentType, type ReactElement, type Ref, useState } from 'react'

import type { DialogHandle } from './CuteAlert'

/** The element goes anywhere into the screen's tree. The two functions stay the same for the screen's whole life. */
export type MountedDialog<Show> = [element: ReactElement, show: Show, hide: () => void]

type ShowArgs<Props> = Props extends { ref?: Ref<infer Handle> }
  ? Handle extends { show: (...args: infer Args) => void }
    ? Args
    : never
  : never

function createRemote<Args extends unknown[]>(showElsewhere: (...args: Args) => void = () => {}) {
  let dialog: DialogHandle<Args> | null = null
  return {
    connect: (mounted: DialogHandle<Args> | null) => {
      dialog = mounted
    },
    show: (...args: Args) => (dialog ? dialog.show(...args) : showElsewhere(...args)),
    hide: () => dialog?.hide(),
  }
}

/**
 * Mounts any dialog without a ref to manage: `const [dialog, ask] = useMountedDialog(PeriodTimeDialog, {})`. Once the
 * screen has gone, `showElsewhere` gets what the dialog would have been given. Without it, nothing is shown then.
 */
export function useMountedDialog<Props extends { ref?: unknown }>(
  Dialog: ComponentType<Props>,
  props: NoInfer<Props>,
  showElsewhere?: (...args: ShowArgs<Props>) => void,
): MountedDialog<(...args: ShowArgs<Props>) => void> {
  const [{ connect, show, hide }] = useState(() => createRemote(showElsewhere))
  const element = <Dialog {...props} ref={connect} />
  return [element, show, hide]
}
