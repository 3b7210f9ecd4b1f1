import { PhaseType } from '@/domain/cycle/phases'
import type { PeriodRecord } from '@/domain/records'
import type { Change } from '@/framework/modules/Change'

import type { CycleHistory } from '../CycleHistory'
import type { CycleRecords, MemberKey } from '../CycleRecords'
import type { Day, DaySpan } from '../days'
import { displacePhase } from '../phases/phasePlan'
import { refitRunningPeriod, startPeriod, startsNewPeriod, undoStop } from './periodChanges'
import { mergeImport } from './periodImport'

const START_GUARD_MS = 1000

type Edit = (history: CycleHistory) => PeriodRecord

/** Saves the changes of `periodChanges.ts`, and sees to what follows from them. */
export class PeriodCommands {
  /** Runs while a new period is being created, so that a double tap does not create two. */
  private startGuard: ReturnType<typeof setTimeout> | undefined

  constructor(private readonly records: CycleRecords) {}

  async start(member: MemberKey, day: Day, force: boolean): Promise<PeriodRecord> {
    const guard = startsNewPeriod(this.records.getHistory(member), day, force) ? this.raiseGuard() : undefined
    try {
      return await this.records.command(member, (change, history) => this.putStart(change, history, day, force))
    } finally {
      // After a failure too: her next tap is then a retry, not the second of a double tap.
      if (guard === this.startGuard) this.lowerGuard()
    }
  }

  /** A period ends the phases under it. */
  putStart(change: Change, history: CycleHistory, day: Day, force: boolean): PeriodRecord {
    const period = this.records.putPeriod(change, startPeriod(history, day, force))
    for (const type of [PhaseType.NoPeriod, PhaseType.Pregnancy]) {
      const ended = displacePhase(history, type, day)
      if (ended) this.records.putPhase(change, ended)
    }
    return period
  }

  change(member: MemberKey, edit: Edit): Promise<PeriodRecord> {
    return this.records.command(member, (change, history) => this.records.putPeriod(change, edit(history)))
  }

  putRefit(change: Change, history: CycleHistory): PeriodRecord | undefined {
    const period = refitRunningPeriod(history)
    return period && this.records.putPeriod(change, period)
  }

  undoStop({ memberKey, recordKey }: PeriodRecord): Promise<PeriodRecord> {
    return this.change(memberKey, (history) => undoStop(history, recordKey))
  }

  /** Unlike a start, it ends no phase. */
  importSpans(member: MemberKey, spans: readonly DaySpan[]): Promise<PeriodRecord[]> {
    return this.records.command(member, (change, history) => {
      const changes = mergeImport(history, spans)
      const periods = changes.map(({ period }) => period)
      return this.records.putPeriods(change, periods).filter((_, place) => changes[place]?.isImported)
    })
  }

  lowerGuard(): void {
    clearTimeout(this.startGuard)
    this.startGuard = undefined
  }

  private raiseGuard() {
    if (this.startGuard !== undefined) throw new Error('in precessing')
    return (this.startGuard = setTimeout(() => this.lowerGuard(), START_GUARD_MS))
  }
}
