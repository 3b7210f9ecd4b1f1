import type { JSHandle, Page } from '@playwright/test'

/** Stands between the running application and its database, to make the disk slow or full. A restart ends that. */
export class Disk {
  private constructor(
    private readonly page: Page,
    private readonly state: JSHandle<ReturnType<typeof intercept>>,
  ) {}

  static async of(page: Page): Promise<Disk> {
    return new Disk(page, await page.evaluateHandle(intercept))
  }

  /** Nothing reaches the database until `release`. */
  async hold(): Promise<void> {
    await this.state.evaluate((state) => void (state.held = []))
  }

  async release(): Promise<void> {
    await this.state.evaluate((state) => {
      const { held = [] } = state
      state.held = undefined
      for (const send of held) send()
    })
  }

  /** From now on every statement on that table fails. Without a table, none fails any more. */
  async fail(table?: string): Promise<void> {
    await this.state.evaluate((state, name) => void (state.failing = name), table)
  }

  /** Waits until the database has answered all that it was asked. */
  async idle(): Promise<void> {
    await this.page.waitForFunction((state) => state.unanswered.size === 0, this.state)
  }

  /** When the database last answered, on the page's `performance` clock. */
  lastAnswerTime(): Promise<number> {
    return this.state.evaluate((state) => state.answeredAt)
  }
}

interface Request {
  id: number
  data?: { source?: string }
}

/** Runs in the page, whose SQLite lives in a worker. */
function intercept() {
  const state: { unanswered: Set<number>; answeredAt: number; held?: (() => void)[]; failing?: string } = {
    unanswered: new Set(),
    answeredAt: 0,
  }
  const onAnswer = ({ data }: MessageEvent<Request>) => {
    state.unanswered.delete(data.id)
    state.answeredAt = performance.now()
  }
  const post: (this: Worker, request: Request) => void = Reflect.get(Worker.prototype, 'postMessage')
  Worker.prototype.postMessage = function (request: Request) {
    this.addEventListener('message', onAnswer)
    state.unanswered.add(request.id)
    const send = () => {
      if (state.failing && request.data?.source?.includes(state.failing)) request.data.source = 'select * from nowhere'
      post.call(this, request)
    }
    if (state.held) state.held.push(send)
    else send()
  }
  return state
}
