import { PhaseCommandCode, PhaseType } from '@/domain/cycle/phases'
import type { PeriodRecord, PhaseRecord } from '@/domain/records'
import type { Services } from '@/framework/catalogue'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { Translate } from '@/framework/i18n/table'
import type { TextKey } from '@/texts/AppI18n'

import type { Boundary } from './boundaryLooks'
import type { DayAction } from './DayAction'

/** How the commands speak to her. A question that she cancels calls nothing. */
export interface DayPrompts {
  t: Translate<TextKey>
  confirm(title: string, message: string, onOK: () => void): void
  askNewOrMerge(message: string, onNew: () => void, onMerge: () => void): void
  askClockTime(title: string, onOK: (time: number) => void, onStopAsking: () => void): void
  inform(message: string): void
  fail(error: unknown, message: string): void
  openPregnancyStart(memberKey: string, selectedDate: string): void
}

/** Phase and member commands answer a refusal; period and event commands throw it. */
type Command = () => Promise<{ ok: boolean; code: string } | { recordKey: string } | undefined | void>

export interface DayCommandOptions {
  deletePhaseTitle?: TextKey
  onPhaseChanged?: () => void
}

/** What a period command throws at a second tap, when the first one has done the work but the screen is not yet new. */
const ALREADY_DONE = ['in duration', 'not in duration']

const phaseQuestions = {
  pregnancy: {
    merge: 'home.pregnancyStartMergeMsg',
    delete: 'home.deletePregnancyLifecycleMsg',
    end: 'home.updatePregnancyEndMsg',
  },
  noPeriod: {
    merge: 'home.noPeriodStartMergeMsg',
    delete: 'home.deleteNoPeriodLifecycleMsg',
    end: 'home.confirmNoPeriodRecoverMsg',
  },
} as const satisfies Record<PhaseType, Record<string, TextKey>>

const clockTimes = {
  start: { setting: 'recordBeginTime', title: 'home.recordPeriodStartTimeTitle' },
  end: { setting: 'recordEndTime', title: 'home.recordPeriodEndTimeTitle' },
} as const

/**
 * The way from a tap to a saved change. It asks what must be asked first, checks that she may write, and tells her of a
 * failure. It is made at the tap and keeps that day and member, whatever changes while a question is open.
 */
export class DayCommands {
  readonly memberKey: string
  private readonly date: string
  private readonly periods: Services['PeriodService']
  private readonly members: Services['MemberService']

  constructor(
    app: Services,
    private readonly prompts: DayPrompts,
    private readonly day: number,
    private readonly options: DayCommandOptions = {},
  ) {
    this.periods = app.PeriodService
    this.members = app.MemberService
    this.memberKey = this.members.getCurMemberKey()
    this.date = DateTimeUtil.getFormatDate(day)
  }

  /** Tells her when she may only read. */
  checkWritable(refusal: TextKey = 'home.notWritableMsg'): boolean {
    const member = this.members.getMember(this.memberKey)
    const writable = this.members.isMemberAuthed(member, true)
    // During a sign-in, her members may still be on the way.
    if (!writable) this.prompts.inform(this.prompts.t(member ? refusal : 'login.processing'))
    return writable
  }

  run(command: Command, onDone?: () => void): void {
    if (!this.checkWritable()) return
    const { prompts } = this
    command().then(
      (answer) => {
        if (!answer || !('ok' in answer) || answer.ok) return onDone?.()
        const isReadOnly = answer.code === PhaseCommandCode.NotWritable
        prompts.inform(prompts.t(isReadOnly ? 'home.notWritableMsg' : 'home.operationFailed'))
      },
      (error: unknown) => {
        const isSecondTap = error instanceof Error && ALREADY_DONE.includes(error.message)
        if (!isSecondTap) prompts.fail(error, prompts.t('home.operationFailed'))
      },
    )
  }

  perform(action: DayAction): void {
    switch (action.kind) {
      case 'startPeriod':
        return this.startPeriod(false)
      case 'startOrMergePeriod':
        return this.prompts.askNewOrMerge(
          this.prompts.t('home.startConfirmMsg'),
          () => this.startPeriod(true),
          () => this.startPeriod(false),
        )
      case 'cancelPeriod':
        return this.cancelPeriod()
      case 'stopPeriod':
        return this.ask('home.stopConfirmTitle', 'home.stopConfirmMsg', () => this.stopPeriod())
      case 'undoPeriodEnd':
        return this.undoPeriodEnd(action.period)
      case 'startPhase':
        return this.startPhase(action.phaseType)
      case 'startOrMergePhase':
        return this.startOrMergePhase(action.phase)
      case 'startEarlierPhase':
        return this.ask('dlg.kindReminder', 'home.confirmNoPeriodStartMsg', () => this.startEarlierPhase(action.phase))
      case 'deletePhase':
        return this.deletePhase(action.phase)
      case 'endPhase':
        return this.endPhase(action.phase)
      case 'reopenPhase':
        return this.reopenPhase(action.phase)
    }
  }

  setPeriodTime(boundary: Boundary, time: number): void {
    const update = boundary === 'start' ? 'updatePeriodStartTime' : 'updatePeriodStopTime'
    this.run(() => this.periods[update](this.day, time, this.memberKey))
  }

  setPhaseTime({ recordKey }: PhaseRecord, boundary: Boundary, time: number): void {
    this.runOnPhase(() => this.periods.updatePhaseBoundaryTime(this.memberKey, recordKey, boundary, time))
  }

  private startPeriod(separately: boolean): void {
    this.run(
      () => this.periods.startPeriod(this.day, separately, this.memberKey),
      () => this.offerClockTime('start'),
    )
  }

  private stopPeriod(): void {
    this.run(
      () => this.periods.stopPeriod(this.day, this.memberKey),
      () => this.offerClockTime('end'),
    )
  }

  private cancelPeriod(): void {
    const cancel = () => this.run(() => this.periods.cancelPeriod(this.day, this.memberKey))
    const formerStart = this.periods.getFormerStart(this.day, this.memberKey)
    this.ask(
      'home.cancelConfirm',
      formerStart ? 'home.restorePeriodStartMsg' : 'home.cancelPeriodStartMsg',
      cancel,
      formerStart,
    )
  }

  private undoPeriodEnd(period: PeriodRecord): void {
    const undo = async () => {
      const { endDate } = await this.periods.resetEndTime(period)
      if (endDate === this.date) this.prompts.inform(this.prompts.t('home.periodEndDefaultMsg'))
    }
    // She may expect that the period goes on.
    const formerEnd = this.periods.getFormerEnd(period)
    const isShortened = formerEnd !== undefined && formerEnd < period.endDate
    const question = isShortened ? 'home.restorePeriodEndMsg' : 'home.cancelPeriodEndMsg'
    this.ask('home.cancelConfirm', question, () => this.run(undo), formerEnd)
  }

  private offerClockTime(boundary: Boundary): void {
    const { setting, title } = clockTimes[boundary]
    if (!this.members.getMemberSetting(this.memberKey)[setting]) return
    this.prompts.askClockTime(
      this.prompts.t(title),
      (time) => this.setPeriodTime(boundary, time),
      () => this.run(() => this.members.updateMemberSetting(this.memberKey, setting, false)),
    )
  }

  private startPhase(phaseType: PhaseType): void {
    if (phaseType === PhaseType.Pregnancy) return this.prompts.openPregnancyStart(this.memberKey, this.date)
    this.ask('dlg.kindReminder', 'home.confirmNoPeriodStartMsg', () =>
      this.runOnPhase(() => this.periods.startNoPeriod(this.day, this.memberKey)),
    )
  }

  private startOrMergePhase(next: PhaseRecord): void {
    this.prompts.askNewOrMerge(
      this.prompts.t(phaseQuestions[next.phaseType].merge),
      () => this.startEarlierPhase(next),
      () => this.runOnPhase(() => this.periods.updatePhaseStartDate(this.memberKey, next.recordKey, this.day)),
    )
  }

  private startEarlierPhase({ phaseType, recordKey }: PhaseRecord): void {
    this.runOnPhase(() => this.periods.createHistoricalPhase(this.memberKey, phaseType, this.day, recordKey))
  }

  private deletePhase({ phaseType, recordKey }: PhaseRecord): void {
    this.ask(this.options.deletePhaseTitle ?? 'home.cancelConfirm', phaseQuestions[phaseType].delete, () =>
      this.runOnPhase(() => this.periods.deletePhase(this.memberKey, recordKey)),
    )
  }

  private endPhase({ phaseType, recordKey }: PhaseRecord): void {
    this.ask('dlg.kindReminder', phaseQuestions[phaseType].end, () =>
      this.runOnPhase(() => this.periods.updatePhaseEndDate(this.memberKey, recordKey, this.day)),
    )
  }

  private reopenPhase(phase: PhaseRecord): void {
    const reopen = () => this.runOnPhase(() => this.periods.reopenPhase(this.memberKey, phase.recordKey))
    const end = this.periods.getReopenedEnd(phase)
    if (end === undefined) return this.prompts.inform(this.prompts.t('home.endNotUndoableMsg'))
    if (phase.phaseType === PhaseType.NoPeriod) {
      return end
        ? this.ask('home.cancelConfirm', 'home.extendNoPeriodMsg', reopen, end)
        : this.ask('home.cancelConfirm', 'home.reopenNoPeriodMsg', reopen)
    }
    const { restoreDefault, endDate } = this.periods.getPregnancyReopenInfo(phase)
    const message = restoreDefault ? 'home.reopenPregnancyMsg' : 'home.extendPregnancyMsg'
    this.ask('home.cancelConfirm', message, reopen, DateTimeUtil.getFormatDate(endDate))
  }

  private runOnPhase(command: Command): void {
    this.run(command, this.options.onPhaseChanged)
  }

  private ask(title: TextKey, message: TextKey, onOK: () => void, date = this.date): void {
    this.prompts.confirm(this.prompts.t(title), this.prompts.t(message, { date }), onOK)
  }
}
