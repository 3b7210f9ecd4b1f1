import { expect, test } from 'vitest'

import { day, offsetOf, startCycle } from '@/engine/cycle/testing/startCycle'
import type { History } from '@/shell/testing/History'

import { getOpBtns, type OpButton } from './opButtons'

/** A phase is named by its first day. */
function summary({ key, action }: OpButton): string {
  if (!action) return key
  return `${key} ${action.kind}${'phase' in action ? ` ${offsetOf(action.phase.startDate)}` : ''}`
}

async function offered(history: History, on: number) {
  const { app } = await startCycle(history)
  return getOpBtns(app, day(on) + 1).map(summary)
}

test.each([
  ['six days before the first period', -66, 'active startPeriod', 'disable'],
  ['five days before it', -65, 'active startOrMergePeriod', 'disable'],
  ['its first day', -60, 'undo cancelPeriod', 'active stopPeriod'],
  ['a day within', -58, 'disable', 'active stopPeriod'],
  ['its last day', -56, 'disable', 'undo undoPeriodEnd'],
  ['the tenth day after', -46, 'active startPeriod', 'active stopPeriod'],
  ['the eleventh day after', -45, 'active startPeriod', 'disable'],
  ['a period of one day', -30, 'undo cancelPeriod', 'undo undoPeriodEnd'],
  ['a predicted period', 0, 'active startPeriod', 'disable'],
])('period mode, %s', async (_, on, ...buttons) => {
  expect(
    await offered(
      {
        periods: [
          [-60, -56],
          [-30, -30],
        ],
      },
      on,
    ),
  ).toEqual(buttons)
})

const phaseCases = [
  ['before the first phase', -100, 'active startOrMergePhase -90', 'disable'],
  ['its first day', -90, 'undo deletePhase -90', 'active endPhase -90'],
  ['a day within', -80, 'disable', 'active endPhase -90'],
  ['its last day, with another to follow', -70, 'disable', 'disable'],
  ['between two', -50, 'active startOrMergePhase -40', 'active endPhase -90'],
  ['the last day of the last', -20, 'disable', 'undo reopenPhase -40'],
  ['after the last', 0, 'active startPhase', 'active endPhase -40'],
] as const

test.each((['pregnancy', 'noPeriod'] as const).flatMap((mode) => phaseCases.map((row) => [mode, ...row] as const)))(
  '%s mode, %s',
  async (type, _, on, ...buttons) => {
    const phases = [
      { type, start: -90, end: -70 },
      { type, start: -40, end: -20 },
    ]
    expect(await offered({ mode: type, phases }, on)).toEqual(buttons)
  },
)

test.each<[string, start: number, end: number | undefined, on: number, string, string]>([
  ['before it, with a phase after it', -40, undefined, -70, 'active startEarlierPhase -40', 'disable'],
  ['between it and the phase', -40, undefined, -50, 'active startOrMergePhase -40', 'disable'],
  ['after it, with a phase before it', -90, -80, -50, 'active startPhase', 'disable'],
  ['the last day of a phase before it', -90, -80, -80, 'disable', 'undo reopenPhase -90'],
  ['the same on the eve of the period', -90, -61, -61, 'disable', 'disable'],
])('noPeriod mode, with a period: %s', async (_, start, end, on, ...buttons) => {
  const phases: History['phases'] = [{ type: 'noPeriod', start, end }]
  expect(await offered({ mode: 'noPeriod', phases, periods: [-60] }, on)).toEqual(buttons)
})

const due = 279
test.each<[string, start: number, extra: object, on: number, string]>([
  ['the last planned day', -due, {}, 0, 'active endPhase'],
  ['that day, seen later', -due - 3, {}, -3, 'active endPhase'],
  ['the same, once she has recorded a birth on it', -due, { deliveryType: 'birth' }, 0, 'undo reopenPhase'],
])('the end of a pregnancy on %s', async (_, start, extra, on, button) => {
  const phases: History['phases'] = [{ type: 'pregnancy', start, end: start + due, extra }]
  expect((await offered({ mode: 'pregnancy', phases }, on))[1]).toBe(`${button} ${start}`)
})

const shared = (writable: boolean): History => ({
  members: [{ name: 'Ann', current: true, periods: [0], sharedBy: { userName: 'Bea', writable } }],
})
const openPhase: History['phases'] = [{ type: 'noPeriod', start: -9 }]

test.each<[string, History, string[]]>([
  ['an open phase', { mode: 'noPeriod', phases: openPhase }, ['disable', 'active endPhase -9']],
  ['a phase of the other type', { mode: 'pregnancy', phases: openPhase }, ['active startPhase', 'disable']],
  ['health mode', { mode: 'health', periods: [0] }, []],
  ['a shared member she may write', shared(true), ['undo cancelPeriod', 'active stopPeriod']],
  ['a shared member she may only read', shared(false), ['disable', 'disable']],
])('today with %s', async (_, history, buttons) => {
  expect(await offered(history, 0)).toEqual(buttons)
})
