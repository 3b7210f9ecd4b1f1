/*
 * Runs a planner inside a command of the cycle records and saves what it decides. A planner only
 * reads the history and returns a plan; writing is left to `put`, which needs the change and the
 * history of the same command. A preview takes the same lookup and planner but stops before `put`,
 * so it saves nothing.
 */
import { PhaseCommandCode as Code } from '@/domain/cycle/phases'
import type { PhaseCommandResult, PhaseRecord } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'
import type { Change } from '@/framework/modules/Change'

import type { CycleHistory } from '../CycleHistory'
import type { CycleRecords, MemberKey } from '../CycleRecords'
import { getShownKey } from '../twins'
import { refuse, type PhasePlan } from './phasePlan'
import { findPhaseByKey } from './phases'

type Planner = (history: CycleHistory) => PhasePlan
type RecordPlanner = (history: CycleHistory, phase: PhaseRecord) => PhasePlan

function planOn(history: CycleHistory, recordKey: string, plan: RecordPlanner): PhasePlan {
  const phase = findPhaseByKey(history, getShownKey(history, recordKey))
  return phase ? plan(history, phase) : refuse(Code.RecordNotFound)
}

/** Carries out the plans of `phaseStarts.ts` and `phaseEnds.ts`. A refusal is an answer; only a failed save throws. */
export class PhaseCommands {
  constructor(private readonly records: CycleRecords) {}

  run(member: MemberKey, plan: Planner): Promise<PhaseCommandResult> {
    return this.records.command(member, (change, history) => this.put(change, history, plan))
  }

  runOn(member: MemberKey, recordKey: string, plan: RecordPlanner): Promise<PhaseCommandResult> {
    return this.run(member, (history) => planOn(history, recordKey, plan))
  }

  /** What a command would do now. The screen may still hold an earlier version of the phase. */
  preview({ memberKey, recordKey }: PhaseRecord, plan: RecordPlanner): PhasePlan {
    return planOn(this.records.getHistory(memberKey), recordKey, plan)
  }

  /**
   * The plan is not even asked for when the member is not writable. A plan without a phase, such
   * as a refusal or a start that is already so, returns before anything is saved.
   */
  put(change: Change, history: CycleHistory, plan: Planner): PhaseCommandResult {
    const { records } = this
    const { result, phase, movesStart } = records.isWritable(history.memberKey)
      ? plan(history)
      : refuse(Code.NotWritable)
    if (!phase) return result
    const record = records.putEdited(change, history, phase)
    // Both steps work on the record as saved. A deleted phase gives room back but takes none.
    if (movesStart) records.putRoomReturned(change, record)
    if (movesStart && record.status === RecordStatus.Normal) records.putRoomMade(change, record)
    // The answer must carry the saved record, not the planned one.
    return result.data?.record === phase ? { ...result, data: { ...result.data, record } } : result
  }
}
