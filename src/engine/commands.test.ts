/*
 * Checks that a command is stored whole or leaves no trace, and that values logged amid reloads
 * and changes of user end up with the right user. The first test breaks one write after another,
 * compares the tables with those from before, then repeats the command and compares with an app
 * where nothing failed. The second starts randomly chosen operations without waiting for them and
 * compares the stored values with those whose commands were answered.
 */
import * as fc from 'fast-check'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import { GlobalUserId } from '@/framework/constants'
import type { History } from '@/shell/testing/History'
import { startTestApp, type TestApp } from '@/shell/testing/startTestApp'

import { day } from './cycle/testing/startCycle'
import { newEventRecord } from './events/testing/newEventRecord'

const now = '2026-07-01T09:00'
const TABLES = ['settings_v2', 'periods_v2', 'events_v2', 'members_v2', 'phases']
/**
 * Includes begin and commit, so a command is also interrupted at the edges of its transaction.
 */
const WRITES = /^(begin|insert|update|delete|commit)/

/**
 * Gives the commands something to run into: the period at -3 falls after the start of the phase at
 * -20, and the pregnancy at -38 begins two days after the period at -40.
 */
const history: History = {
  periods: [-40],
  phases: [{ type: 'noPeriod', start: -20 }],
  events: [-2, -1].map((day) => ({ day, event: EventType.CustomFood, value: 'Soup' })),
  members: [{ name: 'Mia', current: true, periods: [-1] }],
}
const me = (app: TestApp) => app.MemberService.getMe()
const answers = () => ({ ...getDefaultInitSetting(), lastStartTime: { value: day(-3), unknown: false } })

const commands: Record<string, (app: TestApp) => Promise<unknown>> = {
  'a period that ends a phase': (app) => app.PeriodService.startPeriod(day(-3), true, me(app).recordKey),
  'a pregnancy that cuts a period': async (app) => {
    const { ok, code } = await app.MemberService.enterPregnancy(me(app), { startDate: day(-38) })
    // A refusal comes back as a result, but the test below recognises failure by a rejection.
    if (!ok) throw new Error(code)
  },
  'a new member with her period': (app) => app.PeriodService.initSetting({ ...answers(), isAddMember: true }),
  'the setup': (app) => app.PeriodService.initSetting(answers()),
  'deleting the current member': (app) => app.MemberService.deleteMember(app.MemberService.getCurMember()),
  'a period length that moves the running period': (app) => app.PeriodService.changeDurationDays(3),
  'renaming an item': (app) =>
    app.EventService.replaceEventsValue(app.EventService.getRecords('events'), 'Soup', 'Tea'),
}

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // Tables of separate apps are compared as text, so whatever is drawn from Math.random has to
  // come out alike.
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
})
afterEach(() => void vi.restoreAllMocks())

/** Leaves out what differs between two tries: a failed try uses up a creation time, and so a key. */
function readTables({ phone }: TestApp): string {
  const rows = TABLES.map((table) =>
    phone.rows(table).filter((row) => !['userUUID', 'runningLang'].includes(String(row.field_key))),
  )
  // Cuts times in milliseconds to their first 11 digits: 1782896400000 and 1782896400001 both
  // become 17828964000.
  return JSON.stringify(rows).replaceAll(/(\d{11})\d\d/g, '$1')
}

test.each(Object.entries(commands))('%s is stored whole or not at all, and can be given again', async (_, give) => {
  const undisturbed = await startTestApp({ now, history })
  await give(undisturbed)

  // Each round lets one more write through before the failure, in a fresh app. Once the command
  // succeeds, its writes have been exhausted and the loop ends; success with a skip below 3 fails
  // the test, so a pattern that matches nothing cannot pass unnoticed.
  for (let skip = 0; ; skip++) {
    const app = await startTestApp({ now, history })
    const before = readTables(app)
    const mend = app.phone.failStatements(WRITES, { skip })
    if (
      await give(app).then(
        () => true,
        () => false,
      )
    )
      return expect(skip).toBeGreaterThan(2)
    mend()
    expect(readTables(app)).toBe(before)

    // Odd rounds repeat the command after a restart, from what is stored; even rounds stay in the
    // running app, whose memory must not have kept anything of the failed try.
    await give(skip % 2 ? await app.restart() : app)
    expect(readTables(app)).toBe(readTables(undisturbed))
  }
})

test('among reloads, changes of user and merges, no answered value is lost or stored for another user', async () => {
  const step = fc.record({
    kind: fc.constantFrom('log', 'log', 'reload', 'switch', 'merge'),
    userId: fc.constantFrom(0, 7),
    pause: fc.nat(40),
  })
  await fc.assert(
    fc.asyncProperty(fc.array(step, { minLength: 10, maxLength: 30 }), async (steps) => {
      const app = await startTestApp({ history: {} })
      const { manager, EventService: events, SettingService: settings } = app
      for (const ownerId of [0, 7]) {
        // Both users get a member with the same key, so a value filed under the wrong user still
        // finds a member, and the user id alone gives it away.
        await manager.getTable('members').setPatch(ownerId, [{ ...me(app), ownerId, recordKey: 'her', extra: {} }])
      }
      await app.reload()
      const answered: string[] = []
      const running: Promise<unknown>[] = []
      for (const [value, { kind, userId, pause }] of steps.entries()) {
        // Read before the command starts, because the user may change while it is waiting.
        const givenFor = events.getUserId()
        const note = () => answered.push(`${givenFor}:${value}`)
        const record = { ...newEventRecord(EventType.Height, Date.now(), 'her'), recordKey: `pulled${value}` }
        const pulled = { recordType: 'event', record: { ...record, detail: { values: [{ time: value, value }] } } }
        const start = {
          log: () => events.addEventValue(EventType.Weight, undefined, { time: value, value }, 'her').then(note),
          merge: () =>
            events.command((change) => manager.modules.at(-1)!.mergeSyncRecords(change, [pulled])).then(note),
          reload: () => app.reload(),
          switch: () => manager.replaceData((to) => settings.writeSettingRow(to, GlobalUserId, 'userId', userId)),
        }[kind]
        // Not awaited, so that operations overlap. A change of user may reject a command, whose
        // value is then not noted and must not be stored; another error fails the test.
        running.push(start().catch((error: Error) => expect(error.message).toBe('user changed')))
        // Lets up to 40 microtasks run, so the next step cuts into the earlier ones at varying
        // points.
        for (let turn = 0; turn < pause; turn++) await Promise.resolve()
      }
      await Promise.all(running)

      const stored: string[] = app.phone
        .rows('events_v2')
        .flatMap(({ user_id, detail }) =>
          JSON.parse(String(detail)).values.map(({ value }: { value: number }) => `${user_id}:${value}`),
        )
      // The step's index is its value, so entries such as 7:3 are unique and a lost, doubled or
      // misfiled one breaks the equality. Sorting is needed because commands may finish in another
      // order than the rows have.
      expect(stored.sort()).toEqual(answered.sort())
    }),
    { numRuns: 40 },
  )
})
