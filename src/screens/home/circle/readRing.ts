import { RecordMode } from '@/domain/members/RecordMode'
import { getRecordModeTheme } from '@/domain/theme/recordModeTheme'
import { dateOf, dayOf, daysOf, startOf } from '@/engine/cycle/days'
import type { PeriodMarkedDates } from '@/engine/cycle/marks/cycleMarks'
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

/** One cycle of the current member. It does not say which day is selected, so a tap does not ask the engine again. */
export function readRing({ PeriodService: periods, MemberService: members }: Services, offset: PeriodOffset): Ring {
  const setting = members.getMemberSetting()
  const { recordMode } = setting
  const selectionTheme = getRecordModeTheme(periods.getSetting('theme'), recordMode).selected
  const {
    days,
    ovulateDays = [],
    nextPeriod,
  } = recordMode === RecordMode.Health ? periods.getPeriodMarkedDates(offset) : readCycle(periods, offset)
  const [first, last] = [days[0], days.at(-1)]
  const phaseDays = first && last ? readPhaseMarkings(periods, setting, first.time, last.time) : {}

  return {
    recordMode,
    days: days.map((day) => ({
      ...seenInMode(day, recordMode),
      time: day.time,
      phases: phaseDays[day.dateStr]?.phases,
      selectionTheme,
    })),
    ovulateDays,
    hasNextPeriod: !!nextPeriod,
  }
}

interface Cycle extends Pick<PeriodMarkedDates, 'ovulateDays' | 'nextPeriod'> {
  days: (RingDay & { dateStr: string })[]
}

/**
 * While a pregnancy or a pause lasts, her last cycle may have ended months ago and her next lie months ahead. The ring
 * then shows stretches of one cycle length, counted from her last period or else from the start of the phase.
 */
function readCycle(periods: Services['PeriodService'], offset: PeriodOffset): Cycle {
  const current = periods.getPeriodMarkedDates(0)
  const today = dayOf(Date.now())
  const phaseStart = current.period ? null : (periods.getPregnancyStartDate() ?? periods.getNoPeriodStartDate())
  const isUsable = phaseStart === null && current.days.some(({ time }) => dayOf(time) === today)
  // While nothing is predicted, the next cycle has no day to begin on.
  const isKnown = offset < 1 || current.nextPeriod
  if (isUsable && isKnown) return offset === 0 ? current : periods.getPeriodMarkedDates(offset)

  const length = periods.getPeriodDays()
  const begin = dayOf(phaseStart ?? current.days[0]?.time ?? Date.now())
  const start = begin + (Math.floor((today - begin) / length) + offset) * length
  const end = start + length - 1
  const marks = periods.getSpanMarkedDays(startOf(start), startOf(end))
  return {
    days: daysOf({ start, end }).map((day) => ({ ...marks[dateOf(day)], dateStr: dateOf(day), time: startOf(day) })),
  }
}

/** The day that the pointer and the centre speak of: the selected one where it is on the ring, else the first. */
export function getShownDay(days: readonly RingDay[], selectedDay: number, today: number): number {
  return days.some(({ time }) => time === selectedDay) ? selectedDay : (days[0]?.time ?? today)
}
