import { expect, test } from 'vitest'

import type { DayType } from '@/domain/cycle/DayType'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { History } from '@/shell/testing/History'
import { startTestApp } from '@/shell/testing/startTestApp'

import type { NotifyEventType } from '../catalogue/NotifyCatalog'
import { getIntervalRanges } from './anchors'
import { readCycleFacts } from './readCycleFacts'

const { addDaysStr, parseDateStr } = DateTimeUtil

/** By what her calendar shows: events, and how it marks their days. */
const SHOWN: Record<'ovulation' | 'luteal', [NotifyEventType, DayType][]> = {
  ovulation: [
    ['menstruation', 'predictPeriod'],
    ['ovulation', 'ovulation'],
  ],
  luteal: [
    ['follicular', 'follicular'],
    ['luteal', 'luteal'],
  ],
}

const histories: Record<string, History> = {
  'a period': { periods: [-6] },
  'an overdue period': { periods: [-200, -40] },
  'a birth': { periods: [-330], phases: [{ type: 'pregnancy', start: -290, end: -9 }] },
  'a time without periods': { periods: [-100], phases: [{ type: 'noPeriod', start: -80, end: -1 }] },
}

test.each(
  Object.keys(histories).flatMap((last) => (['ovulation', 'luteal'] as const).map((display) => ({ last, display }))),
)('after $last she is reminded on the days that the calendar marks ($display)', async ({ last, display }) => {
  const history = { ...histories[last], setting: { ovulationType: display } }
  const { PeriodService: cycle, MemberService: members } = await startTestApp({ now: '2026-03-10T10:00', history })
  const facts = readCycleFacts(cycle, members.getCurMemberKey())

  const dates = Array.from({ length: 90 }, (_, index) => addDaysStr('2026-03-11', index))
  const marks = cycle.getSpanMarkedDays(parseDateStr(dates[0]!), parseDateStr(dates.at(-1)!))
  for (const [event, dayType] of SHOWN[display]) {
    const ranges = getIntervalRanges(event, facts)
    const isReminded = (day: number) => ranges.some(([first, end]) => first <= day && day <= end)
    const marked = dates.filter((date) => marks[date]?.dayType === dayType)
    expect(
      dates.filter((date) => isReminded(parseDateStr(date))),
      event,
    ).toEqual(marked)
  }
})
