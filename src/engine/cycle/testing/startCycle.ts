import { EventType } from '@/domain/events/EventType'
import type { PeriodRecord, PhaseRecord } from '@/domain/records'
import type { EventEntry, History } from '@/shell/testing/History'
import { createTestServer, startTestApp } from '@/shell/testing/startTestApp'

import { dateOf, dayOf, dayOfDate, startOf } from '../days'
import type { PeriodService } from '../PeriodService'

/** No clocks change within two months of it. */
const TODAY = '2026-07-01'
const origin = dayOfDate(TODAY)

// Tests count days from today: -1 is yesterday.
export const day = (offset: number): number => startOf(origin + offset)
export const date = (offset: number): string => dateOf(origin + offset)
export const offsetOf = (when: string | number): number =>
  (typeof when === 'string' ? dayOfDate(when) : dayOf(when)) - origin
export const atHour = (offset: number, hour: number): number => new Date(day(offset)).setHours(hour)
export const ovulation = (offset: number): EventEntry => ({ day: offset, event: EventType.Ovulation, value: 1 })

export function spans(records: readonly (PeriodRecord | PhaseRecord)[]): [number, number | null][] {
  return records.map((record) => [
    offsetOf('beginDate' in record ? record.beginDate : record.startDate),
    record.endDate ? offsetOf(record.endDate) : null,
  ])
}

/** The phases of both types, in the order they were created. */
export function storedPhases(cycle: PeriodService): [number, number | null][] {
  return spans(cycle.getRecords('phases').toSorted((a, b) => a.id - b.id))
}

/** The phase alone, without the change of mode that goes with it on the screens. */
export function startPregnancy(cycle: PeriodService, time: number, member?: string) {
  return cycle.command((change) => cycle.putPhaseStart(change, member, 'pregnancy', time, {}))
}

/** Starts the application at nine in the morning. */
export async function startCycle(history: History = {}, today = TODAY) {
  const app = await startTestApp({
    now: `${today}T09:00`,
    server: history.account && createTestServer(),
    history: { ...history, settings: { backupAlertTimes: {}, ...history.settings } },
  })
  return { app, cycle: app.PeriodService, me: app.MemberService.getCurMemberKey() }
}
