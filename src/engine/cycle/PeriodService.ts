import { DayType } from '@/domain/cycle/DayType'
import { PhaseType, type PhaseDayMarker, type PregnancyStartInfo } from '@/domain/cycle/phases'
import type { PredictionMethod } from '@/domain/cycle/prediction'
import { EventType } from '@/domain/events/EventType'
import { RecordMode } from '@/domain/members/RecordMode'
import type { MemberRecord, PeriodRecord, PhaseCommandResult, PhaseRecord } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'
import { DateTimeUtil, type Time } from '@/framework/dates/DateTimeUtil'
import { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'
import { collectDebugInfo } from '@/framework/modules/debugInfo'
import { log } from '@/framework/util/log'
import type { AppEvents } from '@/platform/app-events/types'
import type { Device } from '@/platform/device/types'
import { dumpOldTables } from '@/storage/previousTables'

import type { CycleHistory } from './CycleHistory'
import { CycleRecords, type MemberKey } from './CycleRecords'
import { dateOf, dayOf, dayOfDate, spanOf, startOf } from './days'
import { DayWatch } from './DayWatch'
import { type CycleEntry, kindOf, listBeside } from './displacement'
import { getFertilityMarkers } from './fertility/conception'
import { buildFertilityContext, isFertilityAvailable } from './fertility/FertilityContext'
import { listPastCycles, type FertilityCycle } from './fertility/fertilityCycles'
import { getCycleMarks, type PeriodMarkedDates } from './marks/cycleMarks'
import { gatherDayTypeInput, getDayType } from './marks/dayType'
import { getMonthMarks, getSpanMarks, type MarkedDates } from './marks/monthMarks'
import { getOvulateDays, type OvulateDay } from './marks/ovulationDays'
import { followPhases, getModeTime, inOrderOfStart, isImported, isModeInUse } from './meeting'
import { getLongestCycle, getLongestPeriod, getPeriodLength } from './periods/lengths'
import * as periodChanges from './periods/periodChanges'
import { getLongestImport, mergeImport } from './periods/periodImport'
import * as periods from './periods/periods'
import { PhaseCommands } from './phases/PhaseCommands'
import * as phaseDays from './phases/phaseDays'
import { moveEnd, reopen, setBoundaryTime, type PhaseBoundary } from './phases/phaseEnds'
import * as phases from './phases/phases'
import { addEarlierPhase, deletePhase, moveStart, startPhase, type PhaseStartOptions } from './phases/phaseStarts'
import { getCycleLength, getPredictionStats, type PredictionStats } from './prediction/predictionStats'
import { listWithPredicted, predictPeriods } from './prediction/predictPeriods'
import { getStartMarkers } from './prediction/startMarkers'
import { findGuessedPeriod, hasPast, isLatest } from './setup/guessedPeriod'
import { runSetup } from './setup/runSetup'
import type { SetupAnswers } from './setup/setupAnswers'
import { upgradeHomeIcon } from './setup/upgradeHomeIcon'
import { getBackupAlert, noBackupAlert, type BackupAlert, type OwnRecords } from './status/backupAlert'
import { getDaysToStart, getTodayStatus, type TodayStatusInfo } from './status/todayStatus'
import { getShownKey } from './twins'

declare module '@/framework/catalogue' {
  interface Services {
    PeriodService: PeriodService
  }
}

type MaybePeriod = PeriodRecord | null | undefined
type MaybeTime = Time | null | undefined
type Answer = Promise<PhaseCommandResult>

const { Pregnancy, NoPeriod } = PhaseType

const dayStartOrNow = (day: MaybeTime) => (day ? DateTimeUtil.getTodayTime(day) : Date.now())

/**
 * The entrance to the cycle engine. It holds no rule: each operation gathers one member's records and hands them to
 * the calculation in the folder of its topic. A `day` is any time of that day, and an absent `member` the current one.
 */
export class PeriodService extends BaseService {
  private readonly records = new CycleRecords(this)
  private readonly phaseCommands = new PhaseCommands(this.records)
  private readonly device: Device
  private readonly dayWatch: DayWatch

  constructor({ device, appEvents }: { device: Device; appEvents: AppEvents }) {
    super('PeriodService')
    this.device = device
    this.dayWatch = new DayWatch(appEvents, () => this.updateRunningState('crossDateCounter', Date.now()))
  }

  override onDataLoaded(): void {
    this.checkHomeIconUpgrade()
    this.dayWatch.start()
  }

  override destroy(): void {
    super.destroy()
    this.dayWatch.stop()
    this.records.forecasts.clear()
  }

  // ── Periods: commands ──

  /** A period that begins within the next five days is moved to the day, unless `force` asks for a new one. */
  startPeriod(day: Time, force = false, member?: MemberKey): Promise<PeriodRecord> {
    return this.records.command(member, (change, history) => this.putStart(change, history, day, force))
  }

  /** Always starts a new period, even when the next one begins soon. */
  putPeriodStart(change: Change, day: Time, member: MemberKey): PeriodRecord {
    return this.putStart(change, this.records.getHistoryToChange(member), day, true)
  }

  stopPeriod(day: Time, member?: MemberKey): Promise<PeriodRecord> {
    return this.editPeriod(member, (history) => periodChanges.stopPeriod(history, dayOf(day)))
  }

  cancelPeriod(day: Time, member?: MemberKey): Promise<PeriodRecord> {
    return this.records.command(member, (change, history) => {
      const period = this.records.putEdited(change, history, periodChanges.cancelPeriod(history, dayOf(day)))
      this.records.putRoomReturned(change, period)
      return period
    })
  }

  updatePeriodStartTime(day: Time, time: Time, member?: MemberKey): Promise<PeriodRecord> {
    return this.editPeriod(member, (history) => periodChanges.setStartTime(history, dayOf(day), time))
  }

  updatePeriodStopTime(day: Time, time: Time, member?: MemberKey): Promise<PeriodRecord> {
    return this.editPeriod(member, (history) => periodChanges.setStopTime(history, dayOf(day), time))
  }

  /** Saves her period length, and fits the estimated end of the running period to it. */
  changeDurationDays(durationDays: number, member?: MemberKey): Promise<void> {
    return this.records.command(member, (change, { memberKey }) => {
      this.getService('MemberService').putSettingChanges(change, memberKey, { durationDays })
      const history = this.history(memberKey)
      const period = periodChanges.refitRunningPeriod(history)
      if (period) this.records.putEdited(change, history, period)
    })
  }

  /** Undoes the end of a period. */
  resetEndTime({ memberKey, recordKey }: PeriodRecord): Promise<PeriodRecord> {
    return this.editPeriod(memberKey, (history) => periodChanges.undoStop(history, getShownKey(history, recordKey)))
  }

  /**
   * Merges past periods into hers, all or none. Answers the stored periods that now contain at least one of them.
   * Unlike a start, it ends no phase.
   */
  importPeriods(
    ranges: readonly { beginDate: string; endDate: string }[],
    member?: MemberKey,
  ): Promise<PeriodRecord[]> {
    const spans = ranges.map(({ beginDate, endDate }) => ({ start: dayOfDate(beginDate), end: dayOfDate(endDate) }))
    return this.records.command(member, (change, history) => {
      const changes = mergeImport(history, spans)
      const merged = changes.map(({ period }) => period)
      return this.records.putPeriods(change, merged).filter((_, place) => changes[place]?.isImported)
    })
  }

  // ── Periods: queries ──

  getPeriods(member?: MemberKey): readonly PeriodRecord[] {
    return this.records.getPeriods(member)
  }

  getPeriodByDate(day: Time, member?: MemberKey): PeriodRecord | null {
    return periods.findPeriodOn(this.getPeriods(member), dayOf(day)) ?? null
  }

  getContextPeriodsByDate(day: Time, member?: MemberKey, withPredicted = false): periods.ContextPeriods {
    const list = withPredicted ? listWithPredicted(this.history(member)) : this.getPeriods(member)
    return periods.getPeriodContext(list, dayOf(day))
  }

  canStart(cur: MaybePeriod, day: Time, member?: MemberKey): boolean {
    return !cur && periodChanges.canStartOn(this.history(member), dayOf(day))
  }

  canStop(cur: MaybePeriod, day: Time, member?: MemberKey): boolean {
    const period = cur ?? periodChanges.findPeriodToEnd(this.history(member), dayOf(day))
    return !!period && periods.endOf(period) !== dayOf(day)
  }

  canCancel(cur: MaybePeriod, day: Time, member?: MemberKey): boolean {
    const period = cur ?? this.getPeriodByDate(day, member)
    return !!period && periods.beginOf(period) === dayOf(day)
  }

  canCancelStop(cur: MaybePeriod, day: Time): boolean {
    return !!cur && periods.endOf(cur) === dayOf(day)
  }

  /** The first day that the period gets back when its start on this day is undone; none when that deletes it. */
  getFormerStart(day: Time, member?: MemberKey): string | undefined {
    if (!this.canCancel(null, day, member)) return undefined
    const { status, beginDate } = periodChanges.cancelPeriod(this.history(member), dayOf(day))
    return status === RecordStatus.Normal ? beginDate : undefined
  }

  /** The last day that a stored period gets when its end is undone. */
  getFormerEnd({ memberKey, recordKey }: PeriodRecord): string | undefined {
    const history = this.history(memberKey)
    const shownKey = getShownKey(history, recordKey)
    if (!history.periods.some((shown) => shown.recordKey === shownKey)) return undefined
    return periodChanges.undoStop(history, shownKey).endDate
  }

  /** True when a start on this day would move the next period. She should then be asked whether she wants a new one. */
  inPreDuration(next: MaybePeriod, day: MaybeTime): boolean {
    return !!next && !!day && periodChanges.canBeginEarlier(this.history(next.memberKey), next, dayOf(day))
  }

  /** The cycle length in use. */
  getPeriodDays(member?: MemberKey): number {
    return getCycleLength(this.history(member))
  }

  /** The period length. */
  getDurationDays(member?: MemberKey): number {
    return getPeriodLength(this.history(member).setting)
  }

  getMaxPeriodDays(member?: MemberKey): number {
    return getLongestCycle(this.history(member).setting)
  }

  getMaxDurationDays(member?: MemberKey): number {
    return getLongestPeriod(this.history(member).setting)
  }

  getMaxImportDays(member?: MemberKey): number {
    return getLongestImport(this.history(member))
  }

  // ── Day marks ──

  /** The types of many days at once, from the given periods only. */
  getDayTypes(days: readonly Time[], list: readonly PeriodRecord[], member?: MemberKey): DayType[] {
    const history = this.history(member)
    const input = gatherDayTypeInput(history, list, getOvulateDays(history, list))
    return days.map((day) => getDayType(input, dayOf(day)))
  }

  getOvulateDays(list: readonly PeriodRecord[] = [], member?: MemberKey): OvulateDay[] {
    return getOvulateDays(this.history(member), list)
  }

  getMonthMarkedDates(time: Time): MarkedDates {
    return getMonthMarks(this.history(), this.records.getEventLookup(), time)
  }

  getSpanMarkedDays(from: Time, to: Time): MarkedDates {
    return getSpanMarks(this.history(), this.records.getEventLookup(), from, to)
  }

  getPeriodMarkedDates(offset = 0, member?: MemberKey): PeriodMarkedDates {
    return getCycleMarks(this.history(member), this.records.getEventLookup(member), offset)
  }

  // ── Prediction ──

  getPredictPeriods(count = 1, member?: MemberKey, clamped = true): PeriodRecord[] {
    return predictPeriods(this.history(member), count, clamped)
  }

  getPredictionStats(member?: MemberKey, method?: PredictionMethod): PredictionStats {
    return getPredictionStats(this.history(member), method)
  }

  getPeriodProbabilityMarkers(from: Time, to: Time, member?: MemberKey): Record<string, string> {
    return from && to ? getStartMarkers(this.history(member), spanOf(from, to)) : {}
  }

  // ── Fertility ──

  isFertilityAvailable(member?: MemberKey): boolean {
    return isFertilityAvailable(this.history(member).setting)
  }

  getFertilityDayMarkers(from: Time, to: Time, member?: MemberKey): Record<string, string> {
    const context = this.fertility(member, from, to)
    return context ? getFertilityMarkers(context) : {}
  }

  getFertilityListCycles(member: MemberKey, from: Time, to: Time): FertilityCycle[] {
    const context = this.fertility(member, from, to)
    return context ? listPastCycles(context, this.records.getEventLookup(member)) : []
  }

  // ── Phases: queries ──

  getPhaseRecords(member: MemberKey, type: PhaseType): PhaseRecord[] {
    return phases.listPhases(this.history(member), type)
  }

  getActivePhaseRecord(member: MemberKey, type: PhaseType): PhaseRecord | null {
    return phases.findActivePhase(this.history(member), type) ?? null
  }

  getPhaseContextByDate(member: MemberKey, type: PhaseType, day: Time): phases.PhaseContext {
    return phases.getPhaseContext(this.history(member), type, dayOf(day))
  }

  getPhaseDays(member: MemberKey, type: PhaseType, from: Time, to: Time): Record<string, PhaseDayMarker> {
    return phaseDays.getPhaseDays(this.history(member), type, spanOf(from, to))
  }

  getPregnancyStartDate(member?: MemberKey): Time | null {
    return this.getActiveStart(member, Pregnancy)
  }

  getPregnancyWeekInfo(member?: MemberKey, time = Date.now()): phaseDays.PregnancyWeekInfo | null {
    return phaseDays.getActivePregnancyWeek(this.history(member), dayOf(time))
  }

  getPregnancyWeekInfoForDate(member?: MemberKey, day = Date.now()): phaseDays.PregnancyWeekInfo | null {
    return phaseDays.getPregnancyWeekOn(this.history(member), dayOf(day))
  }

  /** False when the day belongs to a phase of this type already, or one is active. */
  canStartPhase(member: MemberKey, type: PhaseType, day: Time): boolean {
    return startPhase(this.history(member), type, day, {}).phase !== undefined
  }

  /** False when something that is recorded between the day and the phase prevents it. */
  canMovePhaseStart(phase: PhaseRecord, day: Time): boolean {
    return this.phaseCommands.preview(phase, (history, shown) => moveStart(history, shown, dayOf(day), {})).result.ok
  }

  /** False when the phase would have to end sooner. */
  canMovePhaseEnd(phase: PhaseRecord, day: Time): boolean {
    const { phase: moved } = this.phaseCommands.preview(phase, (history, shown) => moveEnd(history, shown, dayOf(day)))
    return moved?.endDate === dateOf(dayOf(day))
  }

  /** The end that the phase gets when its end is undone: null for an open phase, undefined when it cannot be undone. */
  getReopenedEnd(phase: PhaseRecord): string | null | undefined {
    return this.phaseCommands.preview(phase, reopen).phase?.endDate
  }

  getPregnancyReopenInfo(pregnancy: PhaseRecord): phaseDays.PregnancyReopenInfo {
    return phaseDays.getPregnancyReopenInfo(pregnancy)
  }

  getNoPeriodStartDate(member?: MemberKey): Time | null {
    return this.getActiveStart(member, NoPeriod)
  }

  getNoPeriodDays(member?: MemberKey, time = Date.now()): number {
    return phaseDays.getDayNumber(phases.findActivePhase(this.history(member), NoPeriod), dayOf(time))
  }

  getNoPeriodDaysForDate(member?: MemberKey, day = Date.now()): number {
    return phaseDays.getDayNumber(phases.findPhaseOn(this.history(member), NoPeriod, dayOf(day)), dayOf(day))
  }

  formatNoPeriodDay(dayNumber: number): string {
    return phaseDays.formatNoPeriodDay(dayNumber)
  }

  // ── Phases: commands ──

  putPregnancyStart(
    change: Change,
    memberKey: string,
    { startDate, ...options }: PregnancyStartInfo,
  ): PhaseCommandResult {
    return this.putPhaseStart(change, memberKey, Pregnancy, startDate, options)
  }

  putPhaseStart(
    change: Change,
    member: MemberKey,
    type: PhaseType,
    day: MaybeTime,
    options: PhaseStartOptions,
  ): PhaseCommandResult {
    return this.phaseCommands.put(change, this.records.getHistoryToChange(member), (history) =>
      startPhase(history, type, dayStartOrNow(day), options),
    )
  }

  /** Her periods and phases of another kind that share days with `entry`. */
  listEntriesBeside(entry: CycleEntry): CycleEntry[] {
    return listBeside(entry, this.records.listEntries(entry))
  }

  /** For two entries that were made on two phones at once. */
  putRoomBetween(change: Change, own: CycleEntry, { recordKey }: CycleEntry): void {
    const pulled = this.records.listEntries(own).find((entry) => entry.recordKey === recordKey)
    if (!pulled || !this.records.isWritable(own.memberKey)) return
    const [earlier, later] = inOrderOfStart(own, pulled)
    if (isImported(later)) return
    const { recordMode } = this.getService('MemberService').getMemberSetting(own.memberKey)
    // A pregnancy ends a time without periods only where its mode has stayed too.
    if ('phaseType' in earlier && kindOf(later) === Pregnancy && recordMode !== Pregnancy) return
    this.records.putRoomBetween(change, later, [earlier])
  }

  /** Call this when records have arrived. One phone may have deleted what others still made room for on another. */
  putRoomOfDeleted(change: Change, memberKey: string): void {
    if (this.records.isWritable(memberKey)) this.records.putRoomOfDeleted(change, memberKey)
  }

  /**
   * Call this when records of a member have joined others that she has entered without them. `versions` are those that
   * her own record has had since the server last heard of it.
   */
  putMeetings(change: Change, memberKey: string, versions: readonly MemberRecord[] = []): void {
    if (!this.records.isWritable(memberKey)) return
    const history = this.history(memberKey)
    this.records.putMeetings(change, history)
    this.putModeInUse(change, memberKey, versions, history)
  }

  isModeInUse(memberKey: string): boolean {
    const { recordMode } = this.getService('MemberService').getMemberSetting(memberKey)
    // Sync asks at each page of a download, and a new history goes through all her events.
    return recordMode === RecordMode.Period || isModeInUse(this.history(memberKey))
  }

  /** Lets her mode follow what she has recorded, on whatever phone. */
  putModeInUse(
    change: Change,
    memberKey: string,
    versions: readonly MemberRecord[],
    before = this.history(memberKey),
  ): void {
    const members = this.getService('MemberService')
    const member = members.getMember(memberKey)
    if (!member || !this.records.isWritable(memberKey)) return
    const after = this.history(memberKey)
    // The period that she has only tapped past in the setup says nothing.
    const guess = this.findGuess(memberKey)
    const periods = after.periods.filter(({ recordKey }) => recordKey !== guess?.recordKey)
    const mode = followPhases(before, { ...after, periods }, getModeTime([...versions, member]))
    members.putRecordMode(change, memberKey, mode)
  }

  startNoPeriod(day?: MaybeTime, member?: MemberKey, options: PhaseStartOptions = {}): Answer {
    return this.phaseCommands.run(member, (history) => startPhase(history, NoPeriod, dayStartOrNow(day), options))
  }

  createHistoricalPhase(
    member: MemberKey,
    type: PhaseType,
    day: Time,
    nextKey?: string | null,
    options: PhaseStartOptions = {},
  ): Answer {
    return this.phaseCommands.run(member, (history) =>
      addEarlierPhase(history, type, dayOf(day), nextKey && getShownKey(history, nextKey), options),
    )
  }

  updatePhaseStartDate(member: MemberKey, recordKey: string, day: Time, options: PhaseStartOptions = {}): Answer {
    return this.phaseCommands.runOn(member, recordKey, (history, phase) =>
      moveStart(history, phase, dayOf(day), options),
    )
  }

  updatePhaseEndDate(member: MemberKey, recordKey: string, day: Time): Answer {
    return this.phaseCommands.runOn(member, recordKey, (history, phase) => moveEnd(history, phase, dayOf(day)))
  }

  reopenPhase(member: MemberKey, recordKey: string): Answer {
    return this.phaseCommands.runOn(member, recordKey, reopen)
  }

  deletePhase(member: MemberKey, recordKey: string): Answer {
    return this.phaseCommands.runOn(member, recordKey, (_, phase) => deletePhase(phase))
  }

  updatePhaseBoundaryTime(member: MemberKey, recordKey: string, boundary: PhaseBoundary, time: Time): Answer {
    return this.phaseCommands.runOn(member, recordKey, (_, phase) => setBoundaryTime(phase, boundary, time))
  }

  // ── Status and setup ──

  getTodayStatusInfo(day: Time, member?: MemberKey): TodayStatusInfo {
    return getTodayStatus(this.history(member), dayOf(day))
  }

  /** Days to the next recorded or predicted start, negative when it is overdue. On a first day, to the start after. */
  getDaysToStart(day: Time, member?: MemberKey): number {
    return getDaysToStart(this.history(member), dayOf(day)) ?? 0
  }

  getOwnRecords(): OwnRecords | undefined {
    return this.records.getOwnRecords()
  }

  needAlertBackup(): BackupAlert {
    const own = this.getOwnRecords()
    if (!own || this.hasLoadFailed('settings') || this.isSyncOn()) return noBackupAlert()
    return getBackupAlert(own, this.getSetting('backupAlertTimes'), Date.now())
  }

  async initSetting(answers: SetupAnswers | null | undefined): Promise<void> {
    if (answers) await runSetup(this, answers)
  }

  /**
   * Call this before records of the member that her account has brought are stored. They may be as new as the guess, so
   * it stays if she has gone on from it.
   */
  putGuessAway(change: Change, memberKey: string): void {
    if (!this.getSetting('initSetting').isGuessTaken) this.putGuessAwayIf(isLatest, change, memberKey)
  }

  /** Call this when a backup's records of the member have been stored. */
  putGuessAwayForPast(change: Change, memberKey: string): void {
    this.putGuessAwayIf(hasPast, change, memberKey)
  }

  /** Call this when her account has brought all that it holds of the member, before hers goes there. */
  putGuessTaken(change: Change, memberKey: string): void {
    if (this.getSetting('initSetting').isGuessTaken) return
    this.putGuessAwayForPast(change, memberKey)
    if (this.findGuess(memberKey)) {
      change.saveSetting('initSetting', { ...this.getSetting('initSetting'), isGuessTaken: true })
    }
  }

  checkHomeIconUpgrade(): void {
    upgradeHomeIcon(this).catch((error: unknown) => log.error('could not upgrade the home pattern', error))
  }

  /** Sends all her records to the server, so call it only when she asks for it. Answers whether they have arrived. */
  async uploadDebugInfo(): Promise<unknown> {
    const manager = this.getModuleManager()
    const recordsV1 = await dumpOldTables(manager.getDatabase())
    const info = { ...(await collectDebugInfo(manager.modules, this.device)), recordsV1 }
    return this.getService('ServerService').saveUserAction('UploadDebugInfo', info)
  }

  private history(member?: MemberKey) {
    return this.records.getHistory(member)
  }

  private putStart(change: Change, history: CycleHistory, day: Time, force: boolean): PeriodRecord {
    const period = this.records.putEdited(change, history, periodChanges.startPeriod(history, dayOf(day), force))
    this.records.putRoomMade(change, period)
    return period
  }

  private editPeriod(member: MemberKey, edit: (history: CycleHistory) => PeriodRecord): Promise<PeriodRecord> {
    return this.records.command(member, (change, history) => this.records.putEdited(change, history, edit(history)))
  }

  private listShown(memberKey: string): CycleEntry[] {
    return [...this.getRecords('periods'), ...this.getRecords('phases')].filter(
      (entry) => entry.memberKey === memberKey,
    )
  }

  private findGuess(memberKey: string): PeriodRecord | undefined {
    const { guessedPeriod } = this.getSetting('initSetting')
    return guessedPeriod && findGuessedPeriod(this.listShown(memberKey), guessedPeriod)
  }

  private putGuessAwayIf(isWrong: typeof hasPast, change: Change, memberKey: string): void {
    const guess = this.findGuess(memberKey)
    if (!guess || !isWrong(this.listShown(memberKey), guess) || this.hasLoggedBleeding(guess)) return
    this.records.putRoomReturned(change, this.records.putPeriod(change, { ...guess, status: RecordStatus.Deleted }))
  }

  private hasLoggedBleeding({ memberKey, beginDate, endDate }: PeriodRecord): boolean {
    const events = this.records.getEventLookup(memberKey)({ start: dayOfDate(beginDate), end: dayOfDate(endDate) })
    return events.some(({ eventType }) => eventType === EventType.Flow || eventType === EventType.FlowColor)
  }

  private fertility(member: MemberKey, from: Time, to: Time) {
    return from && to ? buildFertilityContext(this.history(member), spanOf(from, to)) : undefined
  }

  private getActiveStart(member: MemberKey, type: PhaseType): Time | null {
    const phase = this.getActivePhaseRecord(member, type)
    return phase && startOf(phases.firstDayOf(phase))
  }
}
