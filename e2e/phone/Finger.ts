import { setTimeout as sleep } from 'node:timers/promises'

import type { CDPSession, Locator, Page } from '@playwright/test'

export interface Point {
  x: number
  y: number
}

/** A place on the screen, or the middle of an element. */
type Target = Locator | Point

const FRAME_MS = 16
const MOVES = 10
const LONG_PRESS_MS = 800
const DIRECTIONS = { left: [-1, 0], right: [1, 0], up: [0, -1], down: [0, 1] } as const

/** Real touches: they go through the browser's own hit testing, scrolling and flinging. */
export class Finger {
  private at: Point = { x: 0, y: 0 }
  /** Touches carry their own times, so a gesture has the same speed on a busy machine as on an idle one. */
  private time = 0

  constructor(
    private readonly page: Page,
    private readonly session: CDPSession,
  ) {}

  /** A quick stroke that is let go while it moves. */
  async swipe(from: Target, direction: keyof typeof DIRECTIONS, distance = 160): Promise<void> {
    const [x, y] = DIRECTIONS[direction]
    await this.down(from)
    await this.moveBy({ x: x * distance, y: y * distance })
    await this.up()
  }

  /** A stroke that comes to rest before it is let go, so nothing flings. `hold` begins it with a long press. */
  async drag(from: Target, to: Locator | { by: Partial<Point> }, { hold = false } = {}): Promise<void> {
    await this.down(from)
    if (hold) await this.rest(LONG_PRESS_MS)
    await ('by' in to ? this.moveBy(to.by) : this.moveTo(to))
    await this.rest(200)
    await this.up()
  }

  async longPress(target: Target): Promise<void> {
    await this.down(target)
    await this.rest(LONG_PRESS_MS)
    await this.up()
  }

  async down(target: Target): Promise<void> {
    // A trial waits until the element stands still and nothing covers it.
    if ('tap' in target) await target.hover({ trial: true })
    this.at = await pointOf(target)
    this.time = Date.now()
    await this.send('touchStart')
  }

  async moveTo(target: Target): Promise<void> {
    const { x, y } = await pointOf(target)
    await this.moveBy({ x: x - this.at.x, y: y - this.at.y })
  }

  async moveBy({ x = 0, y = 0 }: Partial<Point>): Promise<void> {
    for (let move = 0; move < MOVES; move++) {
      this.at = { x: this.at.x + x / MOVES, y: this.at.y + y / MOVES }
      this.time += FRAME_MS
      await this.send('touchMove')
    }
  }

  /** A move so quick that the screen hears only of its end. */
  async jumpTo(target: Target): Promise<void> {
    this.at = await pointOf(target)
    this.time += FRAME_MS
    await this.send('touchMove')
  }

  /** The system takes the touch away, as for a call. */
  async cancel(): Promise<void> {
    await this.send('touchCancel')
  }

  async up(): Promise<void> {
    await this.send('touchEnd')
  }

  private async rest(ms: number): Promise<void> {
    // Counted by the page, so that its own shorter timers have fired by then, however late they run.
    await this.page.evaluate((wait) => new Promise((resolve) => setTimeout(resolve, wait)), ms)
    this.time += ms
  }

  private async send(type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel'): Promise<void> {
    await sleep(Math.max(0, this.time - Date.now()))
    const touchPoints = type === 'touchStart' || type === 'touchMove' ? [this.at] : []
    await this.session.send('Input.dispatchTouchEvent', { type, touchPoints, timestamp: this.time / 1000 })
  }
}

export async function pointOf(target: Target): Promise<Point> {
  if (!('tap' in target)) return target
  const box = await target.boundingBox()
  if (!box) throw new Error(`Not on the screen: ${target.toString()}`)
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 }
}
