/**
 * The reminders that she should get, worked out a second time. This shares no code with the reminders, so it cannot
 * share their mistakes. A day is a number, counted from 1 January 1970.
 */
import { DAY_MS } from '@/framework/dates/DateTimeUtil'
import type { TestApp } from '@/shell/testing/startTestApp'
import { getFixedT, type TextKey } from '@/texts/AppI18n'

export interface TestRule {
  key: string
  on: boolean
  eventType: string
  offsetType: string
  offsetDays: number
  reminderDate: string
  name: string
  /** Of the application's own texts only that of the coming period is known here. */
  content: string
  times: string[]
}

type Language = 'en' | 'zh' | 'zh-TW'
type Span = [first: number, last: number]

const PERIOD_SOON: Record<Language, (days: number) => string> = {
  en: (days) =>
    `Your period is expected to start ${days === 1 ? 'tomorrow' : `in ${days} days`}. Consider preparing period products.`,
  zh: (days) => `距离经期开始还有${days}天，可以提前备好卫生用品。`,
  'zh-TW': (days) => `距離經期開始還有${days}天，可以提前備好衛生用品。`,
}

export const LABELS: Record<string, TextKey> = {
  menstruation: 'notify.periodEvent',
  predictOvulation: 'notify.predictOvulationDay',
  ovulation: 'notify.ovulationPeriod',
  fertile: 'notify.easyPregnant',
  follicular: 'notify.follicularPhase',
  luteal: 'notify.lutealPhase',
  earlyPregnancy: 'notify.earlyPregnancy',
  midPregnancy: 'notify.midPregnancy',
  latePregnancy: 'notify.latePregnancy',
  dueDate: 'notify.dueDate',
}
const RELATIONS: Record<string, TextKey> = {
  before: 'notify.beforeDays',
  after: 'notify.afterDays',
  every: 'notify.everyDays',
  nth: 'notify.nthDay',
  lastNth: 'notify.lastNthDay',
  on: 'notify.theDay',
}
const MODE_OF: Record<string, string> = {
  earlyPregnancy: 'pregnancy',
  midPregnancy: 'pregnancy',
  latePregnancy: 'pregnancy',
  dueDate: 'pregnancy',
}

const dayOf = (date: string) => Date.parse(date) / DAY_MS
const localDay = (time: number) => {
  const date = new Date(time)
  return Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY_MS
}

/** The name that the application gives a rule. */
export function nameFor({ eventType, offsetType, offsetDays, reminderDate }: TestRule, language: Language): string {
  if (eventType === 'none') return reminderDate
  const t = getFixedT(language)
  return t('notify.reminderName', {
    event: t(LABELS[eventType]!),
    relation: t(RELATIONS[offsetType]!, { count: offsetDays }),
  })
}

/** As "YYYY-MM-DD HH:MM text", those from now on, in time order. */
export function expectedAlarms(app: TestApp, rulesOf: ReadonlyMap<string, readonly TestRule[]>): string[] {
  const { MemberService: members } = app
  const language = members.getSetting('runningLang') as Language
  const readable = members.getReadableMembers()
  return readable
    .flatMap((member) => {
      const mode = members.getMemberSetting(member.recordKey).recordMode
      const suffix = readable.length > 1 ? ` @${members.getMemberName(member, true)}` : ''
      return (rulesOf.get(member.recordKey) ?? [])
        .filter(({ on, eventType }) => on && (eventType === 'none' || (MODE_OF[eventType] ?? 'period') === mode))
        .flatMap((rule) =>
          daysOf(app, member.recordKey, rule).flatMap(([day, number]) =>
            rule.times.map((clock) => alarmAt(day, clock, textOf(rule, number, language) + suffix)),
          ),
        )
    })
    .filter(({ time }) => time >= Date.now())
    .sort((a, b) => a.time - b.time)
    .map(({ text }) => text)
}

function alarmAt(day: number, clock: string, text: string) {
  const [hour = 0, minute = 0] = clock.split(':').map(Number)
  const date = new Date(day * DAY_MS)
  const time = new Date(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate(), hour, minute).getTime()
  const shown = new Date(time - new Date(time).getTimezoneOffset() * 60_000).toISOString()
  return { time, text: `${shown.slice(0, 10)} ${shown.slice(11, 16)} ${text}` }
}

function textOf(rule: TestRule, number: number, language: Language): string {
  const isDated = rule.eventType === 'none'
  const isGenerated = (['en', 'zh', 'zh-TW'] as const).some((each) => nameFor(rule, each) === rule.name)
  return (rule.content || PERIOD_SOON[language](number))
    .replaceAll('#A#', rule.name && !isGenerated ? rule.name : nameFor(rule, language))
    .replaceAll('#B#', isDated ? '' : getFixedT(language)(LABELS[rule.eventType]!))
    .replaceAll('#C#', isDated ? rule.reminderDate : String(number))
}

/** The days on which the rule reminds, each with the number that its text shows. */
function daysOf(
  app: TestApp,
  memberKey: string,
  { eventType, offsetType, offsetDays: n, reminderDate }: TestRule,
): Span[] {
  if (eventType === 'none') return [[dayOf(reminderDate), 0]]
  return spansOf(app, memberKey, eventType).flatMap(([first, last]): Span[] => {
    switch (offsetType) {
      case 'before':
        return [[first - n, n]]
      case 'after':
        return [[last + n, n]]
      case 'on':
        return [[first, 0]]
      case 'nth':
        return first + n - 1 <= last ? [[first + n - 1, n]] : []
      case 'lastNth':
        return last - n + 1 >= first ? [[last - n + 1, n]] : []
      default:
        return Array.from({ length: Math.max(0, Math.floor((last - first) / n) + 1) }, (_, i) => [
          first + i * n,
          i * n + 1,
        ])
    }
  })
}

function spansOf(app: TestApp, memberKey: string, eventType: string): Span[] {
  return MODE_OF[eventType] ? pregnancySpan(app, memberKey, eventType) : cycleSpans(app, memberKey, eventType)
}

function pregnancySpan({ PeriodService: cycle }: TestApp, memberKey: string, eventType: string): Span[] {
  const pregnancy = cycle.getPhaseRecords(memberKey, 'pregnancy').at(-1)
  if (!pregnancy || pregnancy.extra.endTime) return []
  const start = dayOf(pregnancy.startDate)
  const due = start + 280
  const spans: Record<string, Span> = {
    earlyPregnancy: [start, start + 90],
    midPregnancy: [start + 91, start + 195],
    latePregnancy: [start + 196, due],
    dueDate: [due, due],
  }
  return [spans[eventType]!]
}

function cycleSpans({ PeriodService: cycle }: TestApp, memberKey: string, eventType: string): Span[] {
  const predicted = cycle.getPredictPeriods(6, memberKey)
  const recorded = cycle
    .getPeriods(memberKey)
    .filter(({ beginDate }) => !predicted.some((each) => each.beginDate === beginDate))
  const all = [...recorded, ...predicted].sort((a, b) => dayOf(a.beginDate) - dayOf(b.beginDate))
  const periods = all.map(({ beginDate, endDate }): Span => [dayOf(beginDate), dayOf(endDate)])
  if (eventType === 'menstruation') return periods
  if (eventType === 'predictOvulation') {
    const days = predicted.map(({ beginDate }) => dayOf(beginDate) - 14)
    return days.filter((day) => day <= localDay(Date.now()) + 200).map((day) => [day, day])
  }

  const ovulations = cycle.getOvulateDays(all, memberKey).map((each) => ({ ...each, day: localDay(each.time) }))
  return periods
    .map(([begin], index): Span => {
      const assumedBegin = begin - cycle.getPeriodDays(memberKey)
      const previous = periods[index - 1] ?? [-Infinity, 0]
      const isOneCycle = begin - previous[0] <= cycle.getMaxPeriodDays(memberKey)
      const previousEnd = isOneCycle ? previous[1] : assumedBegin + cycle.getDurationDays(memberKey) - 1
      const between = ovulations.filter(({ day }) => day > previousEnd && day < begin)
      const ovulation = (between.find(({ isRecord }) => isRecord) ?? between[0])?.day ?? begin - 14
      const around = (after: number): Span => [
        Math.max(previousEnd + 1, ovulation - 5),
        Math.min(begin - 1, ovulation + after),
      ]
      const spans: Record<string, Span> = {
        ovulation: around(4),
        fertile: around(0),
        follicular: [previousEnd + 1, ovulation - 1],
        luteal: [ovulation, begin - 1],
      }
      return spans[eventType]!
    })
    .filter(([first, last]) => first <= last)
}
