import { PhaseCommandCode as Code, PhaseType } from '@/domain/cycle/phases'
import type { PeriodRecord, PhaseCommandResult, PhaseRecord } from '@/domain/records'
import { log } from '@/framework/util/log'

import type { CycleHistory } from '../CycleHistory'
import type { CycleRecords, MemberKey } from '../CycleRecords'
import { dayOf, type Day } from '../days'
import { setBoundaryTime, type PhaseBoundary } from './phaseEnds'
import { acceptStart, refuse, type PhasePlan } from './phasePlan'
import { findPhaseByKey, findPhaseEndingOn, findPhaseOn, listPhasesStartingOn } from './phases'
import { deletePhase, keepStarted, startPhase, type PhaseStartOptions } from './phaseStarts'

type Planner = (history: CycleHistory) => PhasePlan
type RecordPlanner = (history: CycleHistory, phase: PhaseRecord) => PhasePlan

/** What a new phase has cut short or deleted, as it was before. */
interface Displaced {
  byPhase: string
  period: PeriodRecord | undefined
  noPeriod: PhaseRecord | undefined
}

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
  /** The answers owed for new phases that were saved while what lay under them could not be ended, by record key. */
  private readonly halfStarted = new Map<string, PhaseCommandResult>()
  /** Of each member's latest start, which is the only one that is ever rolled back. */
  private readonly displaced = new Map<string, Displaced>()

  constructor(private readonly records: CycleRecords) {}

  run(member: MemberKey, plan: Planner): Promise<PhaseCommandResult> {
    return this.execute(member, this.ifWritable(plan))
  }

  runOn(member: MemberKey, recordKey: string, plan: RecordPlanner): Promise<PhaseCommandResult> {
    return this.run(member, byKey(recordKey, plan))
  }

  async start(member: MemberKey, type: PhaseType, startTime: number, options: PhaseStartOptions) {
    // A phase that is over as soon as it is created is not active, so that alone would not stop a double tap.
    const findCovering = (history: CycleHistory) => findPhaseOn(history, type, dayOf(startTime))
    const wasFree = !findCovering(this.records.getHistory(member))
    return this.create(member, type, dayOf(startTime), (history) => {
      const startedMeanwhile = wasFree && findCovering(history)
      return startedMeanwhile ? keepStarted(startedMeanwhile) : startPhase(history, type, startTime, options)
    })
  }

  /** For a plan that creates a phase. Repeated after a failed save, it finishes what the first attempt began. */
  create(member: MemberKey, type: PhaseType, day: Day, plan: Planner): Promise<PhaseCommandResult> {
    return this.run(member, (history) => {
      const record = listPhasesStartingOn(history, type, day).at(-1)
      const owed = record && this.halfStarted.get(record.recordKey)
      return owed ? acceptStart(history, owed.code, record, { ...owed.data, record }) : plan(history)
    })
  }

  /** Undoes the start that has just been made, and gives back the days that it took from other records. */
  async rollback({ memberKey, recordKey }: PhaseRecord): Promise<void> {
    const displaced = this.displaced.get(memberKey)
    const { period, noPeriod }: Partial<Displaced> = displaced?.byPhase === recordKey ? displaced : {}
    await this.execute(
      memberKey,
      byKey(recordKey, (_, phase) => ({ ...deletePhase(phase), displacedPeriod: period, displacedNoPeriod: noPeriod })),
    )
  }

  setTime(member: MemberKey, recordKey: string, boundary: PhaseBoundary, time: number): Promise<PhaseCommandResult> {
    const plan = byKey(recordKey, (_, phase) => setBoundaryTime(phase, boundary, time))
    return this.execute(member, this.ifWritable(plan), { movesDates: false })
  }

  async setTimeOn(member: MemberKey, type: PhaseType, boundary: PhaseBoundary, day: Day, time: number) {
    const history = this.records.getHistory(member)
    const phase =
      boundary === 'start' ? listPhasesStartingOn(history, type, day)[0] : findPhaseEndingOn(history, type, day)
    if (!phase) throw new Error(NO_BOUNDARY[type][boundary])
    return this.setTime(member, phase.recordKey, boundary, time)
  }

  private ifWritable(plan: Planner): Planner {
    return (history) => (this.records.isWritable(history.memberKey) ? plan(history) : refuse(Code.NotWritable))
  }

  private async execute(member: MemberKey, planner: Planner, { movesDates = true } = {}): Promise<PhaseCommandResult> {
    const memberKey = this.records.resolve(member)
    const { result, phase } = await this.records.inTurn(memberKey, (history) => this.save(history, planner(history)))
    if (phase && movesDates) {
      await this.records.resetReminders(memberKey).catch((error: unknown) => {
        log.error('reset phase notify error', memberKey, error)
      })
    }
    return result
  }

  private async save(history: CycleHistory, plan: PhasePlan): Promise<PhasePlan> {
    const { result, phase, displacedPeriod, displacedNoPeriod } = plan
    if (!phase) return plan
    const record = await this.records.savePhase(phase)
    if (result.code === Code.Started) {
      this.halfStarted.set(record.recordKey, result)
      this.displaced.set(record.memberKey, {
        byPhase: record.recordKey,
        period: history.periods.find(({ recordKey }) => recordKey === displacedPeriod?.recordKey),
        noPeriod: history.phases.find(({ recordKey }) => recordKey === displacedNoPeriod?.recordKey),
      })
    }
    if (displacedPeriod) await this.records.savePeriod(displacedPeriod)
    if (displacedNoPeriod) await this.records.savePhase(displacedNoPeriod)
    this.halfStarted.delete(record.recordKey)
    return result.data?.record === phase ? { ...plan, result: { ...result, data: { ...result.data, record } } } : plan
  }
}
