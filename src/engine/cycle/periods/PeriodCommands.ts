import { PhaseType } from '@/domain/cycle/phases'
import type { PeriodRecord } from '@/domain/records'
import { log } from '@/framework/util/log'

import type { CycleHistory } from '../CycleHistory'
import type { CycleRecords, MemberKey } from '../CycleRecords'
import type { Day } from '../days'
import { displacePhase } from '../phases/phasePlan'
import { refitRunningPeriod, startPeriod, startsNewPeriod, undoStop } from './periodChanges'
import { beginOf } from './periods'

const START_GUARD_MS = 1000

type Change = (history: CycleHistory) => PeriodRecord

/** Saves the changes of `periodChanges.ts`, and sees to what follows from them. */
export class PeriodCommands {
  /** Runs while a new period is being created, so that a double tap does not create two. */
  private startGuard: ReturnType<typeof setTimeout> | undefined

  /** Keys of periods that were saved while the phases under them could not be ended. A repeat finishes the start. */
  private readonly halfStarted = new Set<string>()

  constructor(private readonly records: CycleRecords) {}

  async start(member: MemberKey, day: Day, force: boolean): Promise<PeriodRecord> {
    const { records } = this
    const memberKey = records.resolve(member)
    const guard = startsNewPeriod(records.getHistory(memberKey), day, force) ? this.raiseGuard() : undefined
    try {
      const saved = await records.inTurn(memberKey, (history) => this.saveStart(history, day, force))
      this.resetRemindersUnawaited(memberKey)
      return saved
    } finally {
      // After a failure too: her next tap is then a retry, not the second of a double tap.
      if (guard === this.startGuard) this.lowerGuard()
    }
  }

  /** For a change that moves no date, and so no reminder. */
  async change(member: MemberKey, change: Change): Promise<PeriodRecord> {
    return this.records.inTurn(this.records.resolve(member), (history) => this.records.savePeriod(change(history)))
  }

  async changeDates(member: MemberKey, change: Change): Promise<PeriodRecord> {
    const saved = await this.change(member, change)
    this.resetRemindersUnawaited(saved.memberKey)
    return saved
  }

  async refitRunning(member: MemberKey): Promise<PeriodRecord | undefined> {
    const memberKey = this.records.resolve(member)
    const saved = await this.records.inTurn(memberKey, async (history) => {
      const period = refitRunningPeriod(history)
      return period && this.records.savePeriod(period)
    })
    await this.records.resetReminders(memberKey)
    return saved
  }

  async undoStop({ memberKey, recordKey }: PeriodRecord): Promise<PeriodRecord> {
    const saved = await this.change(memberKey, (history) => undoStop(history, recordKey))
    await this.records.resetReminders(memberKey)
    return saved
  }

  lowerGuard(): void {
    clearTimeout(this.startGuard)
    this.startGuard = undefined
  }

  private async saveStart(history: CycleHistory, day: Day, force: boolean): Promise<PeriodRecord> {
    const period =
      history.periods.find((stored) => this.halfStarted.has(stored.recordKey) && beginOf(stored) === day) ??
      (await this.records.savePeriod(startPeriod(history, day, force)))
    this.halfStarted.add(period.recordKey)
    for (const type of [PhaseType.NoPeriod, PhaseType.Pregnancy]) {
      const ended = displacePhase(this.records.getHistory(history.memberKey), type, day)
      if (ended) await this.records.savePhase(ended)
    }
    this.halfStarted.delete(period.recordKey)
    return period
  }

  private raiseGuard() {
    if (this.startGuard !== undefined) throw new Error('in precessing')
    return (this.startGuard = setTimeout(() => this.lowerGuard(), START_GUARD_MS))
  }

  private resetRemindersUnawaited(memberKey: string): void {
    this.records
      .resetReminders(memberKey)
      .catch((error: unknown) => log.error('reset period notify error', memberKey, error))
  }
}
