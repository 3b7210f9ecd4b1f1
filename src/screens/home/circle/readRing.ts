import type { RecordMode } from '@/domain/members/RecordMode'
import { getRecordModeTheme } from '@/domain/theme/recordModeTheme'
import type { OvulateDay } from '@/engine/cycle/marks/ovulationDays'
import type { Services } from '@/framework/catalogue'

import type { DayMarking } from '../day/DayMarking'
import { readPhaseMarkings, seenInMode } from '../day/modeMarkings'

/** The last cycle, this one or the next; in the health mode, months. */
export type PeriodOffset = -1 | 0 | 1

export interface RingDay extends DayMarking {
  /** The start of the day. */
  time: number
}

export interface Ring {
  recordMode: RecordMode
  days: RingDay[]
  /** Ascending. */
  ovulateDays: OvulateDay[]
  hasNextPeriod: boolean
}

/** One cycle of the current member. The selection is no part of it, so that a tap on a day asks the engine nothing. */
export function readRing({ PeriodService: periods, MemberService: members }: Services, offset: PeriodOffset): Ring {
  const setting = members.getMemberSetting()
  const { recordMode } = setting
  const selectionTheme = getRecordModeTheme(periods.getSetting('theme'), recordMode).selected
  const { days, ovulateDays = [], nextPeriod } = periods.getPeriodMarkedDates(offset)
  const [first, last] = [days[0], days.at(-1)]
  const phaseDays = first && last ? readPhaseMarkings(periods, setting, first.time, last.time) : {}

  return {
    recordMode,
    days: days.map(({ date: _date, dateStr, ...day }) => ({
      ...seenInMode(day, recordMode),
      time: day.time,
      phases: phaseDays[dateStr]?.phases,
      selectionTheme,
    })),
    ovulateDays,
    hasNextPeriod: !!nextPeriod,
  }
}

/** The day that the pointer and the centre speak of: the selected one where it is on the ring, else the first. */
export function getShownDay(days: readonly RingDay[], selectedDay: number, today: number): number {
  return days.some(({ time }) => time === selectedDay) ? selectedDay : (days[0]?.time ?? today)
}
