import { Children, createContext, type ReactNode, use, useDeferredValue, useEffect, useState } from 'react'

import { takeTurn, Urgency } from './buildTurns'

/** False on a page beside the one she sees. */
export const InViewContext = createContext(true)

interface GraduallyProps {
  /** How many children the first render draws. */
  first?: number
  /** How many children are added at a time. A slow phone draws about a hundred views within a frame or two. */
  step?: number
  children: ReactNode
}

/**
 * Builds its children from the top, a few at a time and in the background, so that no frame has to draw a whole screen.
 * Put nothing below them: it would be pushed down as they appear. Once all are there, new children appear at once.
 */
export function Gradually({ first = 1, step = 1, children }: GraduallyProps): ReactNode {
  const parts = Children.toArray(children)
  const urgency = use(InViewContext) ? Urgency.InView : Urgency.OutOfSight
  const [asked, ask] = useState(0)
  const [built, setBuilt] = useState(0)
  // Not a transition: React holds back all transitions while one of them waits for the disk.
  const wanted = Math.max(first, useDeferredValue(asked))
  if (wanted > built) setBuilt(wanted >= parts.length ? Infinity : wanted)

  useEffect(() => (built === Infinity ? undefined : takeTurn(urgency, () => ask(built + step))), [built, step, urgency])

  return parts.slice(0, built)
}
