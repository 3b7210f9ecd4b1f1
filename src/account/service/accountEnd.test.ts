import { beforeEach, describe, expect, test, vi } from 'vitest'

import { clearAllData } from '@/settings/general/clearAllData'
import type { TestApp } from '@/shell/testing/startTestApp'

import { FIRST, heldBy, holdingsOf, kitsOf, startAccountPhone, tokensOf, twoMembers } from '../testing/accountPhone'

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))

const account = { provider: 'apple' } as const
const fay = { name: 'Fay', sharedBy: { userName: 'Bea', writable: false }, periods: ['2026-02-10'] }

function usersOf({ phone }: TestApp) {
  const tables = ['settings_v2', 'members_v2', 'periods_v2', 'events_v2', 'phases']
  return new Set(tables.flatMap((table) => phone.rows(table).map((row) => row.user_id)))
}

/** Signed in, with a friend's member beside her own, when the account is deleted elsewhere. */
async function startOrphanedPhone({ isTold }: { isTold: boolean }) {
  const history = { ...twoMembers, account, members: [...twoMembers.members, fay] }
  const started = await startAccountPhone({ history })
  started.server.database.run('delete from accounts')
  if (isTold) await hearOfTheEnd(started.app)
  return started
}

async function hearOfTheEnd(app: TestApp) {
  await expect(app.ServerService.querySyncStreams()).rejects.toThrow('unknown accessToken')
  await vi.waitFor(() => expect(app.LoginService.isLogin()).toBe(false))
}

const namesOf = ({ MemberService: members }: TestApp) => members.getReadableMembers().map(({ name }) => name)

test('her other phone signs her out, asks her, and takes what she keeps into her next account', async () => {
  const first = await startAccountPhone({ history: twoMembers })
  await first.login.loginByType('apple')
  await first.app.SyncService.untilSynced()
  const second = await startAccountPhone({ server: first.server })
  await second.login.loginByType('apple')
  await second.app.SyncService.untilSynced()
  await clearAllData(first.app.manager)

  await expect(second.app.SyncService.untilSynced()).rejects.toThrow()
  await vi.waitFor(() => expect(second.login.isLogin()).toBe(false))
  const app = await second.app.restart()
  const { LoginService: login, MemberService: members } = app
  expect([login.getSetting('accountEnd'), login.isSyncOn(), tokensOf(app)]).toEqual(['new', false, []])
  await app.PeriodService.startPeriod(Date.parse('2026-01-02T10:00'), true, members.getMe().recordKey)

  login.setMergeQuestion(async () => true)
  await login.loginByType('apple')
  await first.app.SyncService.untilSynced()
  for (const phone of [app, first.app]) {
    expect(holdingsOf(phone).sort()).toEqual([...heldBy(FIRST + 1), `${FIRST + 1}: periods_v2 of Me`].sort())
  }
})

describe('after the end of her account', () => {
  test.each([
    { merges: true, userId: FIRST + 1 },
    { merges: false, userId: 0 },
  ])('what is hers goes to user $userId when "merge" is answered with $merges', async ({ merges, userId }) => {
    const { app, login } = await startOrphanedPhone({ isTold: true })
    expect(namesOf(app)).toEqual(['Me', 'Mia'])
    login.setMergeQuestion(async () => merges)
    await login.loginByType('apple')
    expect([holdingsOf(app), login.getUserId()]).toEqual([heldBy(userId), FIRST + 1])
    expect([usersOf(app).has(FIRST), login.getSetting('accountEnd')]).toEqual([false, null])
    expect(app.phone.rows('sync_list').filter(({ stream_key }) => /@(0|1001)$/.test(String(stream_key)))).toEqual([])
  })

  test.each([true, false])('all that she clears or deletes is gone, whether she has been told: %s', async (isTold) => {
    const clearing = await startOrphanedPhone({ isTold })
    expect(await clearAllData(clearing.app.manager)).toEqual({ calendarLeft: false })
    const deleting = await startOrphanedPhone({ isTold })
    expect(await deleting.login.cancelAccount()).toBe('ended')
    for (const { app, login } of [clearing, deleting]) {
      expect([usersOf(app), login.getUserId(), tokensOf(app)]).toEqual([new Set([-1, 0]), 0, []])
    }
  })

  test('a kill before its token has gone leaves that only until the next start', async () => {
    const { app } = await startOrphanedPhone({ isTold: false })
    vi.spyOn(app.phone.secureStore, 'remove').mockReturnValueOnce(new Promise(() => {}))
    await hearOfTheEnd(app)
    expect(tokensOf(app)).toHaveLength(1)
    await app.restart()
    await app.phone.settle()
    expect(tokensOf(app)).toEqual([])
  })

  test('what only friends have shared with her is nothing to ask about', async () => {
    const { app, login, server } = await startAccountPhone({ history: { account, members: [fay] } })
    server.database.run('delete from accounts')
    await hearOfTheEnd(app)
    const ask = vi.fn(async () => true)
    login.setMergeQuestion(ask)
    await login.loginByType('apple')
    expect(ask).not.toHaveBeenCalled()
  })

  test('signing out, as from a screen that does not know of it yet, leaves her what is hers', async () => {
    const { app, login } = await startOrphanedPhone({ isTold: true })
    await login.logout()
    expect([holdingsOf(app), login.getUserId(), login.getRecords('periods').length]).toEqual([heldBy(0), 0, 2])
  })

  test.each(['phases', 'members_v2'])(
    'a sign-in elsewhere leaves her all that is not in the unreadable %s',
    async (table) => {
      const { app: first, server } = await startAccountPhone({ history: { ...twoMembers, account } })
      server.database.run('delete from accounts')
      await hearOfTheEnd(first)
      const readAgain = first.phone.failStatements(new RegExp(` ${table}`))
      const { LoginService: login, phone } = await first.restart()
      await login.loginByType('apple')
      await login.logout()
      expect(login.getRecords('periods')).toHaveLength(2)
      readAgain()
      expect(new Set(phone.rows(table).map((row) => row.user_id))).toEqual(new Set([FIRST]))
    },
  )

  test('a server that had only lost her sign-in finds all as it was', async () => {
    const { app, login, server } = await startOrphanedPhone({ isTold: false })
    server.database.run('insert into accounts values (?)', FIRST)
    server.database.run("insert into sign_ins values ('apple', 'ada', ?, '{}', null, 0)", FIRST)
    await hearOfTheEnd(app)
    await login.loginByType('apple')
    expect([login.getUserId(), login.getSetting('accountEnd'), namesOf(app)]).toEqual([
      FIRST,
      null,
      ['Me', 'Mia', 'Fay'],
    ])
  })
})

test('Google asks again which account she means, however the last one was left', async () => {
  const { app, login, server } = await startAccountPhone()
  Object.assign(app.phone.device, { distChannel: 'google' })
  const signInAs = async (account: string) => {
    kitsOf(app).write({ account })
    await login.loginByType('google')
    return login.getLoginInfoByType('google').userInfo.id
  }
  expect(await signInAs('ada')).toBe('ada')
  server.database.run('delete from accounts')
  await hearOfTheEnd(app)
  expect(await signInAs('bea')).toBe('bea')

  // An earlier version stayed signed in to Google until she left.
  kitsOf(app).write({ googleAccount: 'bea' })
  await login.logout()
  expect(kitsOf(app).read().googleAccount).toBeUndefined()

  await login.loginByType('apple')
  await expect(signInAs('bea')).rejects.toThrow('此登录方式已经存在关联账号')
  expect(await signInAs('mia')).toBe('mia')
})

test('a clearing whose answer is lost succeeds at the second try, and she stays signed in', async () => {
  const { app, login, network } = await startAccountPhone({ history: { ...twoMembers, account } })
  network.loseAnswer('renewAccount', { times: 1 })
  await expect(clearAllData(app.manager)).rejects.toThrow()
  expect(holdingsOf(app)).toEqual(heldBy(FIRST))
  expect(await clearAllData(app.manager)).toEqual({ calendarLeft: false })
  await app.SyncService.untilSynced()
  expect([holdingsOf(app), login.isLogin()]).toEqual([[], true])
})

test('clearing takes the rows of accounts that she has signed out of, and says that the server keeps its own', async () => {
  const { app, login } = await startAccountPhone({ history: { ...twoMembers, account } })
  await login.logout()
  await app.phone.settle()
  expect(await clearAllData(app.manager)).toEqual({ calendarLeft: false, accountLeft: true })
  expect(usersOf(app)).toEqual(new Set([-1, 0]))
})
