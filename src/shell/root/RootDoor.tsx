import { type ReactNode, useEffect, useLayoutEffect, useState } from 'react'

interface Root {
  enter: () => void
  leave: () => void
}

let inside: Root | undefined
let waiting: Root | undefined

/**
 * Lets one root in at a time. Android makes the window anew, with a root of its own, while the script goes on, and may
 * end the old one later: that would clear what the new one has set, such as the navigation and the root's dialogs.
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

/** All that its children have set is cleared when its own effect ends. */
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
