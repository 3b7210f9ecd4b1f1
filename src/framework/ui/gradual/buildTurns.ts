/** The parts of all screens wait in one queue to be built: one part at a time, with a frame between two parts. */

export const Urgency = { InView: 0, AfterBuilding: 1, OutOfSight: 2 } as const
export type Urgency = (typeof Urgency)[keyof typeof Urgency]

interface Turn {
  urgency: Urgency
  begin: () => void
}

const waiting = new Set<Turn>()
let current: Turn | undefined
let isFrameAsked = false

/** Calls `begin` when the turn comes. Call the returned function to end the turn, or to leave the queue before it. */
export function takeTurn(urgency: Urgency, begin: () => void): () => void {
  const turn = { urgency, begin }
  waiting.add(turn)
  askForFrame()
  return () => {
    waiting.delete(turn)
    if (current === turn) current = undefined
    askForFrame()
  }
}

/**
 * Calls back after the delay, once the page in view is fully built: before that, a scroll could stop too early. The
 * returned function cancels.
 */
export function afterBuilding(callback: () => void, delayMs: number): () => void {
  let endTurn: (() => void) | undefined
  const timer = setTimeout(() => {
    endTurn = takeTurn(Urgency.AfterBuilding, () => {
      endTurn?.()
      callback()
    })
  }, delayMs)
  return () => {
    clearTimeout(timer)
    endTurn?.()
  }
}

function askForFrame(): void {
  if (isFrameAsked || current || waiting.size === 0) return
  isFrameAsked = true
  requestAnimationFrame(() => {
    isFrameAsked = false
    current = [...waiting].sort((a, b) => a.urgency - b.urgency)[0]
    current?.begin()
  })
}
