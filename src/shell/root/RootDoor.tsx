import { type ReactNode, useEffect, useLayoutEffect, useState } from 'react'

interface Root {
  enter: () => void
  leave: () => void
}

let inside: Root | undefined
let waiting: Root | undefined

/**
 * Mounts one root at a time. Android can make a new window, with a root of its own, while the script goes on. It may
 * unmount the old root only later, which would clear what the new one has set, such as the navigation and the root's
 * dialogs.
 */
export function RootDoor({ children }: { children: ReactNode }) {
  const [isOpen, setOpen] = useState(false)

  useLayoutEffect(() => {
    const root = { enter: () => setOpen(true), leave: () => setOpen(false) }
    waiting = root
    inside?.leave()
    letIn()
    return () => {
      if (waiting === root) waiting = undefined
    }
  }, [])

  return isOpen && <Inside>{children}</Inside>
}

/** Its effect ends in the same step as those of its children. The next root is rendered only after that step. */
function Inside({ children }: { children: ReactNode }) {
  useEffect(
    () => () => {
      inside = undefined
      letIn()
    },
    [],
  )
  return children
}

function letIn(): void {
  if (inside || !waiting) return
  inside = waiting
  waiting = undefined
  inside.enter()
}
