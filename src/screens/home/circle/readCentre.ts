import { DayType } from '@/domain/cycle/DayType'
import { RecordMode } from '@/domain/members/RecordMode'
import { dayOf } from '@/engine/cycle/days'
import type { Services } from '@/framework/catalogue'
import { KnownLang } from '@/framework/constants'
import { getWeekDayCNName, getWeekDayShortName } from '@/framework/dates/dateNames'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { getLanguage, t } from '@/texts/AppI18n'

import type { Ring } from './readRing'

export interface Centre {
  caption: string
  value: string
  footnote: string
  /** The value is a sentence that stands in for a figure. */
  isHint?: boolean
  /** A tap leads to the start date of her pregnancy. */
  offersStartDate?: boolean
}

type Headline = Omit<Centre, 'footnote'>

const TRIMESTERS = {
  early: 'home.firstTrimester',
  middle: 'home.secondTrimester',
  late: 'home.thirdTrimester',
} as const

/** What the middle of the ring says about one of its days. */
export function readCentre(app: Services, ring: Ring, day: number): Centre {
  const footnote = DateTimeUtil.getFormatDate(day)
  switch (ring.recordMode) {
    case RecordMode.Health:
      return describeDate(new Date(day))
    case RecordMode.Pregnancy:
      return { ...readPregnancy(app, day), footnote }
    case RecordMode.NoPeriod:
      return { ...readNoPeriod(app, day), footnote }
    default:
      return { ...(describePeriod(ring, day) ?? describeOvulation(ring, day) ?? describeWait(ring, day)), footnote }
  }
}

function describeDate(date: Date): Centre {
  const nameWeekday = getLanguage() === KnownLang.en ? getWeekDayShortName : getWeekDayCNName
  return {
    caption: `${date.getFullYear()}`,
    value: DateTimeUtil.getFormatDate(date, false),
    footnote: nameWeekday(date.getDay()),
  }
}

function readPregnancy({ PeriodService: periods, MemberService: members }: Services, day: number): Headline {
  const info = periods.getPregnancyWeekInfoForDate(undefined, day)
  if (info) {
    return {
      caption: t(TRIMESTERS[info.stage]),
      value: t('home.pregnancyWeek', { week: info.week, day: info.dayOfWeek }),
    }
  }
  return {
    caption: t('home.pregnancyRecord'),
    value: t('home.pregnancyStartRequired'),
    isHint: true,
    offersStartDate: !periods.getPregnancyStartDate() && members.isCurMemberWritable(),
  }
}

function readNoPeriod({ PeriodService: periods }: Services, day: number): Headline {
  const caption = t('home.noPeriodPeriod')
  const dayNumber = periods.getNoPeriodDaysForDate(undefined, day)
  return dayNumber > 0
    ? { caption, value: t('home.noPeriodDay', { day: periods.formatNoPeriodDay(dayNumber) }) }
    : { caption, value: t('home.noPeriodStartRequired'), isHint: true }
}

function describePeriod({ days }: Ring, day: number): Headline | undefined {
  const period = days.filter(({ dayType }) => dayType === DayType.Period || dayType === DayType.Predict)
  const [first, last] = [period[0], period.at(-1)]
  if (!first || !last || day < first.time || day > last.time) return undefined
  return {
    caption: t(first.dayType === DayType.Predict ? 'home.circlePredictedPeriod' : 'home.periodShort'),
    value: t('home.circleDayNumber', { day: dayOf(day) - dayOf(first.time) + 1 }),
  }
}

function describeOvulation({ ovulateDays }: Ring, day: number): Headline | undefined {
  const next = ovulateDays.find(({ time }) => time >= day)
  if (!next) return undefined
  const count = dayOf(next.time) - dayOf(day)
  if (count > 0) {
    return {
      caption: t(next.isRecord ? 'home.circleDistanceToMarkedOvulation' : 'home.circleDistanceToPredictedOvulation'),
      value: t('home.circleDaysRemaining', { count }),
    }
  }
  return {
    caption: t(next.isRecord ? 'home.circleMarkedOvulation' : 'home.circlePredictedOvulation'),
    value: t(DateTimeUtil.isSameDay(day, Date.now()) ? 'date.today' : 'home.theDay'),
  }
}

function describeWait({ days, hasNextPeriod }: Ring, day: number): Headline {
  const last = days.at(-1)
  if (!last || !hasNextPeriod) {
    return { caption: t('home.circleDistanceToNextPeriod'), value: t('home.circleDaysRemaining', { count: '?' }) }
  }
  return {
    caption: t('home.circleDistanceToNextMenstruation'),
    value: t('home.circleDaysRemaining', { count: dayOf(last.time) + 1 - dayOf(day) }),
  }
}
