import { afterEach, describe, expect, test, vi } from 'vitest'

import { PhaseType } from '@/domain/cycle/phases'
import { EventGroup, EventType, PeriodEventTypes } from '@/domain/events/EventType'
import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import { getDefaultTheme } from '@/domain/theme/ThemeConfig'
import { startTestApp } from '@/shell/testing/startTestApp'
import { keyOfMe, passTime, rename, startWorld, syncAll, whileTimePasses } from '@/sync/testing/phones'

import { day, spans, startCycle, storedPhases } from '../testing/startCycle'

const now = '2026-07-01T09:00'

afterEach(() => void vi.restoreAllMocks())

test('the period setup takes what she knows, and records her last period', async () => {
  const app = await startTestApp({ now })
  await app.PeriodService.initSetting({
    ...getDefaultInitSetting(),
    periodDays: { value: 40, unknown: true },
    durationDays: { value: 7, unknown: false },
    lastStartTime: { value: day(-3), unknown: false },
    isMinor: true,
  })
  const { PeriodService, MemberService } = await app.restart()
  expect(MemberService.getMembers()).toMatchObject([{ setting: { periodDays: 28, durationDays: 7, isMinor: true } }])
  expect(spans(PeriodService.getPeriods())).toEqual([[-3, 3]])
  expect(PeriodService.getSetting('initSetting')).toMatchObject({ finished: true, initTime: Date.now() })
})

test('a skipped setup records no period', async () => {
  const { PeriodService } = await startTestApp({ now })
  await PeriodService.initSetting({
    ...getDefaultInitSetting(),
    lastStartTime: { value: day(0), unknown: false, skip: true },
  })
  expect(PeriodService.getPeriods()).toEqual([])
})

test.each([
  { mode: 'period', failing: 'members_v2' },
  { mode: 'period', failing: 'periods_v2' },
  { mode: 'period', failing: 'settings_v2' },
  { mode: 'health', failing: 'settings_v2' },
] as const)(
  'a $mode setup that failed at $failing leaves nothing in the way of the next',
  async ({ mode, failing }) => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    const { PeriodService, MemberService, phone } = await startTestApp({ now })
    const startedOn = (value: number) => ({ ...getDefaultInitSetting(), lastStartTime: { value, unknown: false } })
    await phone.settle()
    const mend = phone.failStatements(new RegExp(`^(insert|update).* ${failing}`))
    await expect(PeriodService.initSetting({ ...startedOn(day(-20)), mode })).rejects.toThrow()
    expect(PeriodService.getSetting('initSetting').finished).toBeUndefined()

    mend()
    await PeriodService.initSetting(startedOn(day(-3)))

    expect(PeriodService.getSetting('initSetting').finished).toBe(true)
    expect(spans(PeriodService.getPeriods())).toEqual([[-3, 1]])
    expect(MemberService.getMembers()).toMatchObject([{ setting: { recordMode: 'period', closedEvents: [] } }])
  },
)

test('a period that she has already is not recorded again', async () => {
  const startedOn = (value: number) => ({ ...getDefaultInitSetting(), lastStartTime: { value, unknown: false } })
  const { cycle } = await startCycle({ periods: [-4], settings: { initSetting: {} } })
  await cycle.initSetting(startedOn(day(-3)))
  expect([cycle.getPeriods().length, cycle.getSetting('initSetting').finished]).toEqual([1, true])
})

describe('a setup answered after her account has brought her back', () => {
  const restored = { account: {}, settings: { initSetting: {} } }
  const answered = (lastStart: number) => ({
    ...getDefaultInitSetting(),
    durationDays: { value: 3, unknown: false },
    lastStartTime: { value: day(lastStart), unknown: false },
  })

  test.each([
    { lastStart: -32, periods: [[-30, -24]] },
    { lastStart: 0, periods: [[-30, -24]] },
    {
      lastStart: -4,
      periods: [
        [-30, -24],
        [-4, -2],
      ],
    },
  ])('takes only what is news (last start $lastStart)', async ({ lastStart, periods }) => {
    const setting = { periodDays: 35, durationDays: 7, isMinor: true }
    const { app, cycle } = await startCycle({ ...restored, setting, periods: [-30] })
    await cycle.initSetting(answered(lastStart))
    expect(app.MemberService.getMemberSetting()).toMatchObject({ ...setting, durationDays: 3 })
    expect(spans(cycle.getPeriods())).toEqual(periods)
  })

  test('in the health mode leaves off what she had switched off', async () => {
    const setting = { closedEvents: [EventType.Sleep, EventType.Head] }
    const { app, cycle } = await startCycle({ ...restored, setting })
    await cycle.initSetting({ ...getDefaultInitSetting(), mode: 'health' })
    expect(app.MemberService.getMemberSetting().closedEvents).toEqual([...setting.closedEvents, ...PeriodEventTypes])
  })

  test.each(['period', 'health'] as const)('in the %s mode leaves her pregnancy running', async (mode) => {
    const { app, cycle } = await startCycle({
      ...restored,
      mode: 'pregnancy',
      phases: [{ type: PhaseType.Pregnancy, start: -60 }],
    })
    await cycle.initSetting({ ...answered(0), mode })
    expect([app.MemberService.getMemberSetting().recordMode, storedPhases(cycle)]).toEqual(['pregnancy', [[-60, null]]])
    expect(cycle.getSetting('initSetting').finished).toBe(true)
  })
})

test('a member added for her health keeps what was chosen, and does not become current', async () => {
  const { app, cycle, me } = await startCycle()
  const answers = { eventTypes: [EventType.Weight, EventType.Sleep], eventGroups: [EventGroup.Medicine] }
  await cycle.initSetting({ ...answers, mode: 'health', isAddMember: true, memberName: 'Mia' })
  const mia = app.MemberService.getMembers()[1]
  const { Temper, Height, Flow, Ovulation, Sex, Abdomen, Weight, Sleep } = EventType
  expect(mia).toMatchObject({ name: 'Mia', setting: { recordMode: 'health' } })
  const isClosed = (type: EventType) => mia?.setting.closedEvents?.includes(type)
  expect([Temper, Height, Flow, Ovulation, Sex, Abdomen].every(isClosed)).toBe(true)
  expect([Weight, Sleep].some(isClosed)).toBe(false)
  expect(app.EventService.getSortedEventTypes(mia?.recordKey, EventGroup.Medicine)).not.toEqual([])
  expect(app.MemberService.getCurMemberKey()).toBe(me)
  expect(cycle.getSetting('initSetting').mode).toBe('period')
})

test('the pregnancy setup starts one', async () => {
  const { PeriodService } = await startTestApp({ now })
  await PeriodService.initSetting({ mode: 'pregnancy', lastStartTime: { value: day(-30), unknown: false } })
  expect(PeriodService.getPregnancyStartDate()).toBe(day(-30))
})

test('a pregnancy that is refused fails the setup', async () => {
  const shared = { name: 'Ann', current: true, sharedBy: { userName: 'Ann', writable: false } }
  const { cycle } = await startCycle({ members: [shared], settings: { initSetting: {} } })
  await expect(cycle.initSetting({ mode: 'pregnancy' })).rejects.toThrow('notWritable')
  expect(cycle.getSetting('initSetting')).toEqual({})
})

describe('following a friend', () => {
  async function follow(inviteCode: string) {
    const { app, cycle } = await startCycle()
    vi.spyOn(app.ServerService, 'joinMemberInvite').mockImplementation(async (code) =>
      code === 'AB12' ? '1@7' : undefined,
    )
    vi.useRealTimers()
    vi.useFakeTimers()
    const outcome = cycle.initSetting({ mode: 'friend', inviteCode }).catch((error: Error) => error.message)
    return { members: app.MemberService, outcome }
  }

  test('waits for her member to arrive, then joins it', async () => {
    const { members, outcome } = await follow(' ab12 ')
    await vi.advanceTimersByTimeAsync(30_000)
    await members.saveRecord('members', { ...members.newMember('local', 'Ann'), recordKey: '1@7', ownerId: 7 }, false)
    await vi.advanceTimersByTimeAsync(2000)
    expect(await outcome).toBeUndefined()
    expect(members.getNetMembers()).toEqual([members.getCurMember()])
  })

  test.each([false, true])(
    'outlasts a long download that ends with the member (second try: %s)',
    async (isSecondTry) => {
      const { addPhone, server } = startWorld()
      const bea = await addPhone({ account: { name: 'bea' }, periods: Array.from({ length: 180 }, (_, n) => -30 * n) })
      await syncAll(bea)
      await rename(bea, keyOfMe(bea), 'Beatrice')
      await syncAll(bea)
      const { inviteCode } = (await bea.ServerService.fetchInviteCode(keyOfMe(bea)))!
      const app = await addPhone()
      server.streams.pageSize = 1
      if (isSecondTry) await app.MemberService.saveRecord('members', { ...bea.MemberService.getMe(), id: 0 }, false)

      await whileTimePasses(app.PeriodService.initSetting({ mode: 'friend', inviteCode }))
      await passTime(60_000)
      expect(app.MemberService.getNetMembers()).toEqual([app.MemberService.getCurMember()])
    },
  )

  test.each([
    ['wrong', 'Invite code is invalid or expired, please check it~'],
    ['AB12', 'Failed to get user data'],
  ])('with the code %s and no member it fails', async (code, message) => {
    const { outcome } = await follow(code)
    await vi.advanceTimersByTimeAsync(40_000)
    expect(await outcome).toBe(message)
  })
})

test.each([
  ['cat', 'koala'],
  ['plant-2', 'plant-2'],
  ['gone', 'bunny'],
])('the home pattern %s of an older version leaves her with %s', async (oldHomeIconKey, homeIcon) => {
  const { cycle } = await startCycle({
    settings: { oldHomeIconKey, theme: { ...getDefaultTheme(), homeIcon: 'koala' } },
  })
  expect([cycle.getSetting('theme').homeIcon, cycle.getSetting('oldHomeIconKey')]).toEqual([homeIcon, null])
})

test.each([0, 1])('her old home pattern survives a failure of write %i of its upgrade', async (skip) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const { app, cycle } = await startCycle({ settings: { theme: { ...getDefaultTheme(), homeIcon: 'koala' } } })
  await cycle.saveSetting('oldHomeIconKey', 'plant-2')
  app.phone.failStatements(/^(insert|update).* settings_v2/, { skip, times: 1 })
  cycle.checkHomeIconUpgrade()

  const { PeriodService } = await app.restart()
  expect(PeriodService.getSetting('theme').homeIcon).toBe('plant-2')
})
