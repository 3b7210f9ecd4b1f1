import { PhaseCommandCode as Code, PhaseType } from '@/domain/cycle/phases'
import type { PhaseCommandResult, PhaseRecord } from '@/domain/records'
import type { Change } from '@/framework/modules/Change'

import type { CycleHistory } from '../CycleHistory'
import type { CycleRecords, MemberKey } from '../CycleRecords'
import { dayOf, type Day } from '../days'
import { setBoundaryTime, type PhaseBoundary } from './phaseEnds'
import { refuse, type PhasePlan } from './phasePlan'
import { findPhaseByKey, findPhaseEndingOn, findPhaseOn, listPhasesStartingOn } from './phases'
import { keepStarted, startPhase, type PhaseStartOptions } from './phaseStarts'

type Planner = (history: CycleHistory) => PhasePlan
type RecordPlanner = (history: CycleHistory, phase: PhaseRecord) => PhasePlan

const NO_BOUNDARY = {
  [PhaseType.Pregnancy]: { start: 'no active pregnancy', end: 'no ended pregnancy on this date' },
  [PhaseType.NoPeriod]: { start: 'no active no-period record', end: 'no ended no-period record on this date' },
}

function byKey(recordKey: string, plan: RecordPlanner): Planner {
  return (history) => {
    const phase = findPhaseByKey(history, recordKey)
    return phase ? plan(history, phase) : refuse(Code.RecordNotFound)
  }
}

/** Carries out the plans of `phaseStarts.ts` and `phaseEnds.ts`. A refusal is an answer; only a failed save throws. */
export class PhaseCommands {
  constructor(private readonly records: CycleRecords) {}

  run(member: MemberKey, plan: Planner): Promise<PhaseCommandResult> {
    return this.records.command(member, (change, history) => this.put(change, history, plan))
  }

  runOn(member: MemberKey, recordKey: string, plan: RecordPlanner): Promise<PhaseCommandResult> {
    return this.run(member, byKey(recordKey, plan))
  }

  async start(member: MemberKey, type: PhaseType, startTime: number, options: PhaseStartOptions) {
    // A phase that is over as soon as it is created is not active, so that alone would not stop a double tap.
    const findCovering = (history: CycleHistory) => findPhaseOn(history, type, dayOf(startTime))
    const wasFree = !findCovering(this.records.getHistory(member))
    return this.run(member, (history) => {
      const startedMeanwhile = wasFree && findCovering(history)
      return startedMeanwhile ? keepStarted(startedMeanwhile) : startPhase(history, type, startTime, options)
    })
  }

  setTime(member: MemberKey, recordKey: string, boundary: PhaseBoundary, time: number): Promise<PhaseCommandResult> {
    const plan = byKey(recordKey, (_, phase) => setBoundaryTime(phase, boundary, time))
    return this.records.command(member, (change, history) => this.put(change, history, plan, { movesDates: false }))
  }

  async setTimeOn(member: MemberKey, type: PhaseType, boundary: PhaseBoundary, day: Day, time: number) {
    const history = this.records.getHistory(member)
    const phase =
      boundary === 'start' ? listPhasesStartingOn(history, type, day)[0] : findPhaseEndingOn(history, type, day)
    if (!phase) throw new Error(NO_BOUNDARY[type][boundary])
    return this.setTime(member, phase.recordKey, boundary, time)
  }

  put(change: Change, history: CycleHistory, plan: Planner, { movesDates = true } = {}): PhaseCommandResult {
    const { records } = this
    const { result, phase, displacedPeriod, displacedNoPeriod } = records.isWritable(history.memberKey)
      ? plan(history)
      : refuse(Code.NotWritable)
    if (!phase) return result
    const record = records.putPhase(change, phase)
    if (displacedPeriod) records.putPeriod(change, displacedPeriod)
    if (displacedNoPeriod) records.putPhase(change, displacedNoPeriod)
    if (movesDates) change.afterCommit(() => records.resetReminders(history.memberKey))
    return result.data?.record === phase ? { ...result, data: { ...result.data, record } } : result
  }
}
