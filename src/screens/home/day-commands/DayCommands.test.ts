import { expect, test, vi } from 'vitest'

import type { PeriodService } from '@/engine/cycle/PeriodService'
import { atHour, date, day, spans, startCycle, storedPhases } from '@/engine/cycle/testing/startCycle'
import type { History } from '@/shell/testing/History'
import { getFixedT } from '@/texts/AppI18n'

import { getOpBtns } from '../day-drawer/opButtons'
import { DayCommands, type DayPrompts } from './DayCommands'

const t = getFixedT('en')

/** The day's two buttons, with a list of what she was asked and told in the place of the dialogs. */
async function openDay(history: History, on: number) {
  const { app, cycle } = await startCycle(history)
  const said: string[] = []
  let answers: Record<string, () => void> = {}
  const say = (text: string, choices = {}) => {
    said.push(text)
    answers = choices
  }
  const prompts: DayPrompts = {
    t,
    confirm: (_title, message, ok) => say(message, { ok }),
    askNewOrMerge: (message, separate, merge) => say(message, { separate, merge }),
    askClockTime: (title, onOK, stopAsking) => say(title, { atSix: () => onOK(atHour(0, 6)), stopAsking }),
    inform: say,
    fail: (_error, message) => say(message),
    openPregnancyStart: (_member, selectedDate) => say(`pregnancy start on ${selectedDate}`),
  }
  return {
    app,
    cycle,
    said,
    answer: (choice: string) => answers[choice]!(),
    tap: (boundary: string) => {
      const { action } = getOpBtns(app, day(on)).find((button) => button.boundary === boundary)!
      new DayCommands(app, prompts, day(on)).perform(action!)
    },
  }
}

const pregnant = (start: number, end: number, extra = {}): History => ({
  mode: 'pregnancy',
  phases: [{ type: 'pregnancy', start, end, extra }],
})
const paused = (start: number, end?: number): History => ({
  mode: 'noPeriod',
  phases: [{ type: 'noPeriod', start, end }],
})

test.each<[string, History, number, string, string, string, unknown[]]>([
  ['moves a later start', paused(-5), -9, 'start', 'merge', t('home.noPeriodStartMergeMsg'), [[-9, null]]],
  [
    'adds an earlier phase',
    pregnant(-5, 274),
    -90,
    'start',
    'separate',
    t('home.pregnancyStartMergeMsg'),
    [
      [-5, 274],
      [-90, -6],
    ],
  ],
  ['deletes a phase', pregnant(-5, 274), -5, 'start', 'ok', `start on ${date(-5)} also deletes`, []],
  ['ends a pregnancy', pregnant(-50, 229), -1, 'end', 'ok', `end date to ${date(-1)}`, [[-50, -1]]],
  ['restores forty weeks', pregnant(-50, -1), -1, 'end', 'ok', `40-week end date to ${date(229)}`, [[-50, 229]]],
  [
    'adds a week',
    pregnant(-280, -1, { deliveryType: 'birth' }),
    -1,
    'end',
    'ok',
    `one week to ${date(6)}`,
    [[-280, 6]],
  ],
  ['reopens a pause', paused(-50, -1), -1, 'end', 'ok', t('home.reopenNoPeriodMsg'), [[-50, null]]],
  [
    'lengthens one up to the next period',
    { ...paused(-50, -30), periods: [-9] },
    -30,
    'end',
    'ok',
    `last until ${date(-10)}`,
    [[-50, -10]],
  ],
  [
    'adds an earlier pause where a period lies between',
    { ...paused(-5), periods: [-20] },
    -50,
    'start',
    'ok',
    `stopped since ${date(-50)}`,
    [
      [-5, null],
      [-50, -21],
    ],
  ],
])('a phase button %s after its question', async (_, history, on, button, choice, question, phases) => {
  const { cycle, said, tap, answer } = await openDay(history, on)
  tap(button)
  answer(choice)
  await vi.waitFor(() => expect(storedPhases(cycle)).toEqual(phases))
  expect(said).toEqual([expect.stringContaining(question)])
})

test('a first pregnancy is left to its own screen', async () => {
  const { said, tap } = await openDay({ mode: 'pregnancy' }, -3)
  tap('start')
  expect(said).toEqual([`pregnancy start on ${date(-3)}`])
})

test('a double tap starts one period and asks once for its time', async () => {
  const { cycle, said, tap, answer } = await openDay({ setting: { recordBeginTime: true } }, -1)
  tap('start')
  tap('start')
  await vi.waitFor(() => expect(said).toEqual(['Log Period Start Time']))
  answer('atSix')
  await vi.waitFor(() => expect(cycle.getPeriods()).toMatchObject([{ extra: { beginTime: atHour(-1, 6) } }]))
})

test('she can switch the question for the end time off', async () => {
  const { app, said, tap, answer } = await openDay({ periods: [-2], setting: { recordEndTime: true } }, 0)
  tap('end')
  answer('ok')
  await vi.waitFor(() => expect(said.at(-1)).toBe('Log Period End Time'))
  answer('stopAsking')
  await vi.waitFor(() => expect(app.MemberService.getMemberSetting().recordEndTime).toBe(false))
})

test.each<[string, move: (cycle: PeriodService) => Promise<unknown>, on: number, string, string]>([
  ['a start', async () => {}, -9, 'start', `Remove period log starting ${date(-9)}?`],
  ['a start that has only moved', (cycle) => cycle.startPeriod(day(-12)), -12, 'start', `start back to ${date(-9)}?`],
  ['an end', (cycle) => cycle.stopPeriod(day(-7)), -7, 'end', 'Remove period end date?'],
  ['an end that was put off', (cycle) => cycle.stopPeriod(day(0)), 0, 'end', `end back to ${date(-5)}?`],
])('before undoing %s she is asked for what will happen', async (_, move, on, boundary, question) => {
  const { cycle, said, tap } = await openDay({ periods: [-9] }, on)
  await move(cycle)
  tap(boundary)
  expect(said).toEqual([expect.stringContaining(question)])
})

test('an end that is the usual one cannot be undone, and she is told why', async () => {
  const { cycle, said, tap, answer } = await openDay({ periods: [[-9, -5]] }, -5)
  tap('end')
  answer('ok')
  await vi.waitFor(() => expect(said.at(-1)).toBe(t('home.periodEndDefaultMsg')))
  expect(spans(cycle.getPeriods())).toEqual([[-9, -5]])
})

test('a failed save is shown, and a retry straight after it works', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { app, cycle, said, tap } = await openDay({}, 0)
  app.phone.failStatements(/^insert.* periods_v2/, { times: 1 })
  tap('start')
  await vi.waitFor(() => expect(said).toEqual([t('home.operationFailed')]))
  tap('start')
  await vi.waitFor(() => expect(spans(cycle.getPeriods())).toEqual([[0, 4]]))
})

test('a phase that went away while she was asked is a failure, not a success', async () => {
  const { cycle, said, tap, answer } = await openDay(paused(-9), 0)
  tap('end')
  await cycle.deletePhase(null, cycle.getRecords('phases')[0]!.recordKey)
  answer('ok')
  await vi.waitFor(() => expect(said.at(-1)).toBe(t('home.operationFailed')))
})

test('a write right that was withdrawn while she was asked saves nothing', async () => {
  const ann = { name: 'Ann', current: true, periods: [0], sharedBy: { userName: 'Bea', writable: true } }
  const { app, cycle, said, tap, answer } = await openDay({ members: [ann] }, 0)
  tap('start')
  const member = app.MemberService.getCurMember()!
  await app.MemberService.saveRecord('members', { ...member, members: [{ ...member.members[0]!, writable: false }] })
  answer('ok')
  await app.phone.settle()
  expect(said.at(-1)).toBe(t('home.notWritableMsg'))
  expect(cycle.getPeriods()).toHaveLength(1)
})
