import { describe, expect, test, vi } from 'vitest'

import { DAY_MS } from '@/framework/dates/DateTimeUtil'
import { alarmsOf, dayBefore, setSystemPermission } from '@/reminders/testing/remindedPhone'
import type { History } from '@/shell/testing/History'
import type { TestApp } from '@/shell/testing/startTestApp'

import { FIRST, heldBy, holdingsOf, startAccountPhone, tokensOf, twoMembers } from '../testing/accountPhone'

describe('the question', () => {
  test.each<[string, History, number]>([
    ['only settings and herself', { settings: { weekStart: 0 } }, 0],
    ['a period', { periods: [-3] }, 1],
    ['another member', { members: [{ name: 'Mia' }] }, 1],
  ])('with %s', async (_name, history, asked) => {
    const { login } = await startAccountPhone({ history })
    const ask = vi.fn(async () => true)
    login.setMergeQuestion(ask)
    await login.loginByType('apple')
    await login.logout()
    expect(ask).toHaveBeenCalledTimes(asked)
  })

  test('is not put to somebody who only proves who she is', async () => {
    const { app, login } = await startAccountPhone({ history: twoMembers })
    await login.reloginByType('apple')
    expect(holdingsOf(app)).toEqual(heldBy(0))
  })

  test('declined, her records stay behind and are there again when she signs out', async () => {
    const { app, login } = await startAccountPhone({ history: twoMembers })
    login.setMergeQuestion(async () => false)
    await login.loginByType('apple')
    expect([login.getRecords('periods'), holdingsOf(app)]).toEqual([[], heldBy(0)])
    await login.logout()
    expect(login.getRecords('periods')).toHaveLength(2)
  })
})

describe('the move', () => {
  test('takes records, settings, reminders and drafts along under the keys of the account', async () => {
    const history = { ...twoMembers, settings: { weekStart: 0, hasShownWechatTips: true } }
    const { app, login } = await startAccountPhone({ history })
    const mia = app.MemberService.getCurMemberKey()
    const entry = { on: true, times: [] }
    await login.saveSetting('notifySetting', { members: { [mia]: entry, gone: entry }, version: 3 })
    await login.saveSetting('noteDrafts', { [`${mia}/2026-03-09`]: 'half a thought' })
    login.updateRunningState('typedNotes', { [`${mia}/2026-03-09`]: 'half a thought' })
    await login.saveRecord('periods', { ...login.getRecords('periods')[0]!, status: 0 })
    await login.loginByType('apple')

    const moved = mia.replace('@0', `@${FIRST}`)
    expect(holdingsOf(app)).toEqual(heldBy(FIRST))
    expect(app.MemberService.getCurMember()).toMatchObject({ name: 'Mia', recordKey: moved, ownerId: FIRST })
    const [phase] = login.getRecords('phases')
    expect(phase?.recordKey).toBe(`noPeriod_${phase?.createTime}@${FIRST}`)
    expect(login.getSetting('notifySetting')).toEqual({ members: { [moved]: entry }, version: 3 })
    expect(login.getSetting('noteDrafts')).toEqual({ [`${moved}/2026-03-09`]: 'half a thought' })
    expect(login.getRunningState('typedNotes')).toEqual({})
    expect([login.getSetting('weekStart'), login.getSetting('hasShownWechatTips')]).toEqual([0, false])

    await login.logout()
    expect([login.getSetting('weekStart'), login.getSetting('noteDrafts')]).toEqual([1, {}])
  })

  test.each<[string, History, (app: TestApp) => Promise<unknown>, (app: TestApp) => Promise<unknown>]>([
    [
      'the period that her pregnancy has displaced',
      { periods: [-30] },
      ({ MemberService: members }) => members.enterPregnancy(members.getMe(), { startDate: Date.now() - 30 * DAY_MS }),
      ({ PeriodService: periods }) =>
        periods.deletePhase(null, periods.getPhaseRecords(null, 'pregnancy')[0]!.recordKey),
    ],
    [
      'the pause that her period has ended',
      { phases: [{ type: 'noPeriod', start: -30 }] },
      ({ PeriodService: periods }) => periods.startPeriod(Date.now()),
      ({ PeriodService: periods }) => periods.cancelPeriod(Date.now()),
    ],
  ])('leaves her the way back to %s', async (_what, history, act, undo) => {
    const { app, login } = await startAccountPhone({ history })
    const look = () =>
      (['periods', 'phases'] as const).flatMap((list) => login.getRecords(list).map(({ endDate }) => [list, endDate]))
    const before = look()
    await act(app)
    expect(look()).not.toEqual(before)
    await login.loginByType('apple')
    await undo(app)
    expect(look()).toEqual(before)
  })

  test('into an account that is on the phone already leaves her one person, under the name she has there', async () => {
    const { app, login, network } = await startAccountPhone({ history: twoMembers })
    const members = app.MemberService
    // Otherwise the server's versions would decide.
    network.drop('querySyncStreams')
    await login.loginByType('apple')
    const { recordKey } = members.getMe()
    await members.updateMember(recordKey, (me) => ({ ...me, name: 'Ada' }))
    await login.logout()
    await app.phone.settle()
    await app.PeriodService.startPeriod(Date.parse('2026-01-02T10:00'))
    await login.loginByType('apple')

    expect(
      members
        .getMembers()
        .map(({ name }) => name)
        .sort(),
    ).toEqual(['Ada', 'Mia'])
    expect(members.getCurMemberKey()).toBe(recordKey)
    expect(holdingsOf(app).filter((record) => record.includes('periods'))).toEqual(
      Array(3).fill(`${FIRST}: periods_v2 of Ada`),
    )
  })

  test('into an account of another phone ends with one "me" and all records on both', async () => {
    const first = await startAccountPhone({ history: twoMembers })
    await first.login.loginByType('apple')
    await first.app.SyncService.untilSynced()
    const { server } = first
    const second = await startAccountPhone({ server, now: '2026-03-11T10:00', history: { periods: ['2026-01-02'] } })
    await second.login.loginByType('apple')

    for (const { app } of [second, first]) {
      await app.SyncService.untilSynced()
      expect(holdingsOf(app).sort()).toEqual([...heldBy(FIRST), `${FIRST}: periods_v2 of Me`].sort())
      expect(app.MemberService.getMembers()).toHaveLength(2)
    }
  })

  test('keeps two records of one millisecond apart', async () => {
    const { app: first } = await startAccountPhone({ history: twoMembers })
    first.phone.database.exec('update periods_v2 set create_time = 5; update members_v2 set create_time = 5')
    const app = await first.restart()
    app.LoginService.setMergeQuestion(async () => true)
    await app.LoginService.loginByType('apple')
    expect(holdingsOf(app)).toEqual(heldBy(FIRST))
  })

  test('with a list that could not be read fails the sign-in, and moves nothing', async () => {
    const { app: first } = await startAccountPhone({ history: { periods: [-3] } })
    first.phone.failStatements(/^select.* periods_v2/, { times: 1 })
    const app = await first.restart()
    app.LoginService.setMergeQuestion(async () => true)
    await expect(app.LoginService.loginByType('apple')).rejects.toThrow('periods not loaded')
    expect([holdingsOf(app), tokensOf(app), app.LoginService.getUserId()]).toEqual([['0: periods_v2 of Me'], [], 0])
  })

  test.each([
    { table: 'periods_v2', shown: 0, unreadable: / periods_v2/ },
    { table: 'events_v2', shown: 1, unreadable: /^select \* from events_v2|as can$/ },
  ])('leaves $table behind if it can no longer be read in whole', async ({ table, shown, unreadable }) => {
    const { app: first } = await startAccountPhone({ history: twoMembers })
    const readAgain = first.phone.failStatements(unreadable)
    const app = await first.restart()
    expect(app.EventService.getRecords(table === 'events_v2' ? 'events' : 'periods')).toHaveLength(shown)
    app.LoginService.setMergeQuestion(async () => true)
    await app.LoginService.loginByType('apple')
    readAgain()
    for (const each of ['periods_v2', 'events_v2', 'phases']) {
      const owners = new Set(app.phone.rows(each).map((row) => row.user_id))
      expect([each, ...owners]).toEqual([each, each === table ? 0 : FIRST])
    }
  })
})

describe.each(['android', 'ios'] as const)('the reminders on %s', (os) => {
  async function start() {
    const started = await startAccountPhone({ os, history: twoMembers })
    const { app } = started
    setSystemPermission(app, 'authorized')
    await app.NotifyService.saveNotifyPermission(true)
    await app.NotifyService.saveMemberReminder(app.MemberService.getMe().recordKey, 'soon', dayBefore)
    const alarms = alarmsOf(app)
    expect(alarms).not.toEqual([])
    return { ...started, alarms, signIn: () => started.login.loginByEmail('ada@example.com', 'pw') }
  }

  test('are always those of the current user, also after a failure', async () => {
    const { app, login, network, alarms, signIn } = await start()
    const mend = app.phone.failStatements(/^delete from phases/)
    await expect(signIn()).rejects.toThrow('full')
    expect(alarmsOf(app)).toEqual(alarms)
    mend()

    for (const step of [signIn, () => login.loginByType('wechat'), () => login.logoutByType('wechat')]) {
      await step()
      expect(alarmsOf(app)).toEqual(alarms)
    }
    await login.logout()
    expect(alarmsOf(app)).toEqual([])
    await signIn()
    network.refuse('renewAccount')
    await expect(login.renewAccount()).rejects.toThrow('refused')
    expect(alarmsOf(app)).toEqual(alarms)
  })

  test('that cannot be removed do not hold her in the account, and go at the next start', async () => {
    const { app, login, signIn } = await start()
    await signIn()
    const { systemCalendar, localNotifications } = app.phone
    const spy =
      os === 'ios' ? vi.spyOn(localNotifications, 'cancelAllPending') : vi.spyOn(systemCalendar, 'removeCalendar')
    spy.mockRejectedValue(new Error('busy'))
    await login.logout()
    expect(login.isLogin()).toBe(false)
    await app.phone.settle()
    spy.mockRestore()
    expect(alarmsOf(await app.restart())).toEqual([])
  })
})

describe('the end of an account', () => {
  const usersOf = ({ phone }: Awaited<ReturnType<typeof startAccountPhone>>['app']) =>
    new Set(['settings_v2', 'members_v2', 'periods_v2'].flatMap((table) => phone.rows(table).map((row) => row.user_id)))

  test.each([
    { operation: 'cancelAccount', userId: 0, users: [-1, 0] },
    { operation: 'renewAccount', userId: FIRST + 1, users: [-1, FIRST + 1] },
  ] as const)('$operation removes its rows once the server has agreed', async ({ operation, userId, users }) => {
    const { app, login, network } = await startAccountPhone({ history: twoMembers })
    await login.loginByType('apple')
    network.refuse(operation, 'not now', { times: 1 })
    await expect(login[operation]()).rejects.toThrow('not now')
    expect([holdingsOf(app), login.isLogin()]).toEqual([heldBy(FIRST), true])

    await login[operation]()
    expect([holdingsOf(app), login.getUserId(), usersOf(app)]).toEqual([[], userId, new Set(users)])
    expect([login.getLoginInfoByType('apple').isLogin, tokensOf(app).length]).toEqual(userId ? [true, 1] : [false, 0])
  })

  test('leaves the records of her sister, who has signed out on the same phone', async () => {
    const { app, login } = await startAccountPhone({ history: twoMembers })
    await login.loginByType('apple')
    await login.logout()
    await login.loginByEmail('bea@example.com', 'pw')
    await login.cancelAccount()
    expect([holdingsOf(app), usersOf(app)]).toEqual([heldBy(FIRST), new Set([-1, 0, FIRST])])
  })

  test('whose answer is lost removes nothing, and her second try ends it', async () => {
    const { app, login, network } = await startAccountPhone({ history: twoMembers })
    await login.loginByType('apple')
    network.loseAnswer('cancelAccount', { times: 1 })
    await expect(login.cancelAccount()).rejects.toThrow()
    await expect(app.ServerService.querySyncStreams()).rejects.toThrow('unknown accessToken')
    expect(holdingsOf(app)).toEqual(heldBy(FIRST))

    await login.cancelAccount()
    expect([usersOf(app), tokensOf(app)]).toEqual([new Set([-1, 0]), []])
  })

  test('whose rows cannot be removed is a failure, and she can still clear them', async () => {
    const { app, login } = await startAccountPhone({ history: twoMembers })
    await login.loginByType('apple')
    const drawn = app.manager.store.track(() => login.isLogin())
    app.phone.failStatements(/^delete from phases/, { times: 1 })
    await expect(login.cancelAccount()).rejects.toThrow('full')
    expect([holdingsOf(app), login.isLogin(), drawn.isCurrent()]).toEqual([heldBy(FIRST), false, false])

    await (await app.restart()).LoginService.renewAccount()
    expect(usersOf(app)).toEqual(new Set([-1, 0]))
  })
})
