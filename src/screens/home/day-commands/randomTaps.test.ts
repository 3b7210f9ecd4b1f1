import * as fc from 'fast-check'
import { expect, test, vi } from 'vitest'

import type { PhaseType } from '@/domain/cycle/phases'
import { day, offsetOf, startCycle } from '@/engine/cycle/testing/startCycle'
import { DAY_MS } from '@/framework/dates/DateTimeUtil'
import type { TestApp } from '@/shell/testing/startTestApp'
import { getFixedT } from '@/texts/AppI18n'

import { getOpBtns } from '../day-drawer/opButtons'
import type { DayAction } from './DayAction'
import { DayCommands, type DayPrompts } from './DayCommands'

interface Entry {
  kind: 'period' | PhaseType
  first: number
  last: number
}

const t = getFixedT('en')

const steps = fc.array(
  fc.record({
    daysPass: fc.constantFrom(0, 0, 0, 1, 4, 25, 250),
    mode: fc.constantFrom<Entry['kind'][]>('period', 'period', 'noPeriod', 'pregnancy'),
    ago: fc.oneof(fc.nat(9), fc.nat(60), fc.nat(250)),
    boundary: fc.constantFrom('start', 'end'),
    merges: fc.boolean(),
    /** So many of the last taps, the latest first. */
    undoes: fc.constantFrom(0, 0, 1, 3),
  }),
  { minLength: 5, maxLength: 14 },
)

function readEntries({ PeriodService: cycle }: TestApp): Entry[] {
  const read = (kind: Entry['kind'], start: string, end: string | null): Entry => ({
    kind,
    first: offsetOf(start),
    last: end ? offsetOf(end) : Infinity,
  })
  return [
    ...cycle.getPeriods().map(({ beginDate, endDate }) => read('period', beginDate, endDate)),
    ...cycle.getRecords('phases').map(({ phaseType, startDate, endDate }) => read(phaseType, startDate, endDate)),
  ].sort((a, b) => a.kind.localeCompare(b.kind) || a.first - b.first)
}

/** The days of births and losses. */
function readPregnancyEnds({ PeriodService: cycle }: TestApp) {
  return cycle.getRecords('phases').flatMap(({ extra, endDate }) => (extra.deliveryType ? [endDate] : []))
}

/** Taps the button and says yes. Whatever she is told instead of what she was offered fails the test. */
async function tap(app: TestApp, on: number, boundary: string, merges: boolean): Promise<DayAction | undefined> {
  vi.setSystemTime(Date.now() + 1000)
  const action = getOpBtns(app, day(on)).find((button) => button.boundary === boundary)?.action
  const refusals: unknown[] = []
  const prompts: DayPrompts = {
    t,
    confirm: (_title, _message, ok) => ok(),
    askNewOrMerge: (_message, separate, merge) => (merges ? merge : separate)(),
    askClockTime: () => {},
    inform: (message) => message === t('home.periodEndDefaultMsg') || refusals.push(message),
    fail: (error) => refusals.push(error),
    openPregnancyStart: () => void app.MemberService.enterPregnancy(app.MemberService.getMe(), { startDate: day(on) }),
  }
  if (action) new DayCommands(app, prompts, day(on)).perform(action)
  await app.phone.settle()
  expect(refusals).toEqual([])
  return action ?? undefined
}

const covers = ({ first, last }: Entry, on: number) => first <= on && on <= last

/** A command speaks of its day and those after it in the same record. Undoing an end speaks of the whole period. */
function findLostDays(before: Entry[], after: Entry[], on: number, today: number, { kind }: DayAction) {
  return before.flatMap((entry) => {
    const end = !covers(entry, on) ? Math.min(entry.last, today) : kind === 'undoPeriodEnd' ? entry.first : on - 1
    const days = Array.from({ length: Math.max(0, end - entry.first + 1) }, (_, index) => entry.first + index)
    const isLost = (lost: number) => !after.some((other) => other.kind === entry.kind && covers(other, lost))
    return days.filter(isLost).map((lost) => [entry.kind, lost])
  })
}

/** A pregnancy may lie over what is recorded as a period, for she can bleed in it. */
function findOverlaps(entries: Entry[]) {
  return entries.flatMap((entry, place) =>
    entries
      .slice(place + 1)
      .filter((other) => entry.kind === other.kind || ![entry.kind, other.kind].includes('pregnancy'))
      .filter((other) => entry.first <= other.last && other.first <= entry.last)
      .map((other) => [entry, other]),
  )
}

/** The others say in their question what becomes of the whole phase. */
function isUndoneExactly({ kind }: DayAction, merges: boolean): boolean {
  if (kind === 'startOrMergePhase') return !merges
  return ['startPeriod', 'startOrMergePeriod', 'stopPeriod', 'startPhase', 'startEarlierPhase'].includes(kind)
}

// TAP_RUNS=5000 npm run test:node -- randomTaps
const numRuns = Number(process.env.TAP_RUNS ?? 30)
const seed = process.env.TAP_RUNS ? Date.now() : 1

test(
  'whatever she taps, she loses no other day, nothing overlaps, and undoing gives back what was',
  {
    timeout: numRuns * 1000,
  },
  async () => {
    const holds = fc.asyncProperty(fc.integer({ min: 2, max: 9 }), steps, async (durationDays, chosen) => {
      const { app, me } = await startCycle({ setting: { durationDays } })
      const setMode = (mode: Entry['kind']) => app.MemberService.updateMemberSetting(me, 'recordMode', mode)
      const undoable: { mode: Entry['kind']; on: number; boundary: string; before: Entry[] }[] = []
      let today = 0
      for (const { daysPass, mode, ago, boundary, merges, undoes } of chosen) {
        vi.setSystemTime(Date.now() + daysPass * DAY_MS)
        today += daysPass
        await setMode(mode)
        const on = today - ago
        const before = readEntries(app)
        const pregnancyEnds = readPregnancyEnds(app)
        const action = await tap(app, on, boundary, merges)
        if (!action) continue

        const after = readEntries(app)
        expect(findLostDays(before, after, on, today, action)).toEqual([])
        expect(findOverlaps(after)).toEqual([])
        if (mode === 'period') expect(readPregnancyEnds(app)).toEqual(pregnancyEnds)
        expect(after.filter(({ first, last }) => first > today || last < first)).toEqual([])

        if (isUndoneExactly(action, merges)) undoable.push({ mode, on, boundary, before })
        else undoable.length = 0
        for (const latest of undoable.splice(-undoes, undoes).reverse()) {
          await setMode(latest.mode)
          await tap(app, latest.on, latest.boundary, merges)
          expect(readEntries(app)).toEqual(latest.before)
        }
      }
      app.manager.destroy()
    })
    await fc.assert(holds, { numRuns, seed })
  },
)
