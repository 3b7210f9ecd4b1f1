/** The one line in which the parts of screens wait to be built: one part at a time, and a frame between any two. */

export const Urgency = { InView: 0, AfterBuilding: 1, OutOfSight: 2 } as const
export type Urgency = (typeof Urgency)[keyof typeof Urgency]

interface Turn {
  urgency: Urgency
  begin: () => void
}

const waiting = new Set<Turn>()
let current: Turn | undefined
let isFrameAsked = false

/** The turn lasts, or waits, until the answer is called. */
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

/** Calls back after the delay, once the page in view is whole: a scroll would stop short before. The answer cancels. */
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
