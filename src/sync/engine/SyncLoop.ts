import { log } from '@/framework/util/log'

import { Round, type SyncParts } from './Round'
import { accountFailure, type RoundResult, runRound } from './runRound'
import { choosePace, type Pace, RateWindow, SyncTimer } from './timing'

export interface WaitOptions {
  /** Does not wait for the pushes. After a first download they take five times as long as the download itself. */
  pullOnly?: boolean
  /** Called whenever records have arrived, left or been confirmed. */
  onProgress?: () => void
  /**
   * Asked at the same moments. Once it answers true, the wait is over, also in the middle of a round. It waits for what a
   * round brings, so the one under way counts too.
   */
  isEnough?: () => boolean
}

interface Waiter extends WaitOptions {
  /** Rounds that were under way when she began to wait do not count. */
  afterRound: number
  resolve: () => void
  reject: (error: unknown) => void
}

/** Runs one user's rounds, one at a time, on a timer that each round arms for the next. */
export class SyncLoop {
  readonly timer = new SyncTimer(() => log.guard('a scheduled sync', () => this.start()))
  private window = new RateWindow()
  private running: { round: Round; ended: Promise<unknown> } | undefined
  private roundCount = 0
  private readonly waiters = new Set<Waiter>()
  private isStopped = false

  constructor(readonly parts: SyncParts) {}

  /** Runs a round now if it can, and answers how many rows that has sent. */
  async start(): Promise<number> {
    if (this.isStopped) return 0
    if (this.running) return this.skip('same')
    // Her account may have ended meanwhile.
    if (!this.parts.app.isLogin()) this.dismissWaiters()
    if (!this.parts.app.isLogin() || !this.window.admit(Date.now())) return this.skip('backOff')

    const round = new Round(this.parts, () => this.tellProgress())
    const sent = this.run(round, ++this.roundCount)
    this.running = { round, ended: sent.catch(() => 0) }
    return sent
  }

  /** Runs a new round for somebody who waits, with a new list of the server's streams. */
  async startAfresh(): Promise<number> {
    await this.untilIdle()
    this.parts.streams.expireServerList()
    this.window = new RateWindow()
    return this.start()
  }

  async untilIdle(): Promise<void> {
    while (this.running) await this.running.ended
  }

  untilSynced(options: WaitOptions): Promise<void> {
    return new Promise((resolve, reject) => {
      const afterRound = options.isEnough ? this.roundCount - 1 : this.roundCount
      const waiter = { ...options, afterRound, resolve, reject }
      this.waiters.add(waiter)
      log.guard('a sync that is waited for', async () => {
        await this.untilIdle()
        if (this.waiters.has(waiter)) await this.startAfresh()
      })
    })
  }

  /** The round under way ends at its next step. The next round does not wait for that. */
  abandonRound(): void {
    if (!this.running) return
    this.running.round.isAbandoned = true
    this.running = undefined
    this.timer.restart('same')
  }

  dismissWaiters(): void {
    for (const waiter of this.takeWaiters(() => true)) waiter.reject(new Error('sync closed'))
  }

  stop(): void {
    this.isStopped = true
    this.abandonRound()
    this.timer.stop()
    this.dismissWaiters()
  }

  private skip(pace: Pace): number {
    this.timer.restart(pace)
    return 0
  }

  private async run(round: Round, number: number): Promise<number> {
    try {
      const result = await runRound(round)
      return round.isAbandoned ? 0 : this.finish(result, number)
    } catch (error) {
      // This logs its own failures. It throws only when the round has been abandoned meanwhile.
      if (!round.isAbandoned) await accountFailure(round, error).catch(() => undefined)
      if (round.isAbandoned) return 0
      this.running = undefined
      this.timer.restart('backOff')
      for (const waiter of this.takeWaiters(({ afterRound }) => afterRound < number)) waiter.reject(error)
      throw error
    }
  }

  private finish({ passes, isPulled, isComplete }: RoundResult, number: number): number {
    const sendCount = passes.reduce((sum, pass) => sum + pass.sendCount, 0)
    // A stream is audited only by a pass that has nothing to push.
    const isProven = isComplete && !sendCount
    const isServed = ({ afterRound, pullOnly }: Waiter) => afterRound < number && (pullOnly ? isPulled : isProven)
    for (const waiter of this.takeWaiters(isServed)) waiter.resolve()
    this.running = undefined
    this.timer.restart(this.waiters.size ? 'soon' : choosePace(passes))
    return sendCount
  }

  private takeWaiters(isDue: (waiter: Waiter) => boolean): Waiter[] {
    const due = [...this.waiters].filter(isDue)
    for (const waiter of due) this.waiters.delete(waiter)
    return due
  }

  private tellProgress(): void {
    for (const { onProgress } of this.waiters) log.guard('telling the progress of sync', () => onProgress?.())
    for (const waiter of this.takeWaiters(({ isEnough }) => isEnough?.() === true)) waiter.resolve()
  }
}
