import { Children, createContext, type ReactNode, use, useDeferredValue, useEffect, useState } from 'react'

import { takeTurn, Urgency } from './buildTurns'

/** False on a page beside the one she sees. */
export const InViewContext = createContext(true)

interface GraduallyProps {
  /** How many children are there from the beginning. */
  first?: number
  /** How many follow at a time: no more than some hundred views, which a slow phone draws within a frame or two. */
  step?: number
  children: ReactNode
}

/**
 * Builds its children from the top, a few at a time and in the background, so that no frame has to draw a whole screen.
 * Nothing may stand below them that their coming would push away. Once all are there, it adds new ones at once.
 */
export function Gradually({ first = 1, step = 1, children }: GraduallyProps): ReactNode {
  const parts = Children.toArray(children)
  const urgency = use(InViewContext) ? Urgency.InView : Urgency.OutOfSight
  const [asked, ask] = useState(0)
  const [built, setBuilt] = useState(0)
  // A transition would do as well, but React holds those back while any of them waits for the disk.
  const wanted = Math.max(first, useDeferredValue(asked))
  if (wanted > built) setBuilt(wanted >= parts.length ? Infinity : wanted)

  useEffect(() => (built === Infinity ? undefined : takeTurn(urgency, () => ask(built + step))), [built, step, urgency])

  return parts.slice(0, built)
}
