/*
 * Runs each edit inside `records.command`, which hands it the open change and the member's
 * history. A function without side effects works out the changed copy from that history, and only
 * then is the copy put into the change, so a refusal comes before the period is put. The `put...`
 * methods take a change that is already open, which lets a caller join them with other writes.
 */
import type { PeriodRecord } from '@/domain/records'
import type { Change } from '@/framework/modules/Change'

import type { CycleHistory } from '../CycleHistory'
import type { CycleRecords, MemberKey } from '../CycleRecords'
import type { Day, DaySpan } from '../days'
import { cancelPeriod, refitRunningPeriod, startPeriod, undoStop } from './periodChanges'
import { mergeImport } from './periodImport'

type Edit = (history: CycleHistory) => PeriodRecord

/** Saves the changes of `periodChanges.ts`, and the changes of other records that follow from them. */
export class PeriodCommands {
  constructor(private readonly records: CycleRecords) {}

  start(member: MemberKey, day: Day, force: boolean): Promise<PeriodRecord> {
    return this.records.command(member, (change, history) => this.putStart(change, history, day, force))
  }

  putStart(change: Change, history: CycleHistory, day: Day, force: boolean): PeriodRecord {
    const period = this.records.putPeriod(change, startPeriod(history, day, force))
    this.records.putRoomMade(change, period)
    return period
  }

  cancel(member: MemberKey, day: Day): Promise<PeriodRecord> {
    return this.records.command(member, (change, history) => {
      const period = this.records.putPeriod(change, cancelPeriod(history, day))
      this.records.putRoomReturned(change, period)
      return period
    })
  }

  change(member: MemberKey, edit: Edit): Promise<PeriodRecord> {
    return this.records.command(member, (change, history) => this.records.putPeriod(change, edit(history)))
  }

  putRefit(change: Change, history: CycleHistory): PeriodRecord | undefined {
    const period = refitRunningPeriod(history)
    // With nothing to refit, nothing is put and the caller gets undefined.
    return period && this.records.putPeriod(change, period)
  }

  undoStop({ memberKey, recordKey }: PeriodRecord): Promise<PeriodRecord> {
    // Only the key of the given record is used; the period itself is looked up in the history, so
    // an outdated copy does no harm.
    return this.change(memberKey, (history) => undoStop(history, recordKey))
  }

  /** Unlike a start, it ends no phase. */
  importSpans(member: MemberKey, spans: readonly DaySpan[]): Promise<PeriodRecord[]> {
    return this.records.command(member, (change, history) => {
      const changes = mergeImport(history, spans)
      const periods = changes.map(({ period }) => period)
      // The deleted periods are put as well but left out of the answer. They are matched by place,
      // so `putPeriods` must answer in the order of `changes`.
      return this.records.putPeriods(change, periods).filter((_, place) => changes[place]?.isImported)
    })
  }
}
