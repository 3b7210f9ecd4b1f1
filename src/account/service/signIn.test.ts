import { describe, expect, onTestFinished, test, vi } from 'vitest'

import { describeFailure } from '@/framework/i18n/describeFailure'
import { Utils } from '@/framework/util/Utils'
import { clearAllData } from '@/settings/general/clearAllData'
import type { History } from '@/shell/testing/History'
import { createTestServer, startTestApp, type TestApp } from '@/shell/testing/startTestApp'
import { TestPhone } from '@/shell/testing/TestPhone'
import { oldData, storeOldData } from '@/sync/previous-version/testing/oldData'

import { openSession } from '../../../server/testing/testServer'
import {
  FIRST,
  heldBy,
  holdingsOf,
  kitsOf,
  secureStoreOf,
  startAccountPhone,
  tokensOf,
  twoMembers,
} from '../testing/accountPhone'

const settingRows = ({ phone }: TestApp) => phone.rows('settings_v2')
const boundTypes = ({ LoginService: login }: TestApp) =>
  Object.values(login.getLoginInfo()).flatMap(({ isLogin, loginType }) => (isLogin ? [loginType] : []))
const confirmed = { isLogin: true, userId: 7, accessToken: 'secret' }

describe('signing in', () => {
  test('lasts over a restart, and no credential reaches the database or the log', async () => {
    const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
    onTestFinished(() => logged.mockRestore())
    const { app, login, network } = await startAccountPhone()
    const outcome = await login.loginByEmail('ada@example.com', 'her-password')
    await login.loginByType('apple')
    await expect(login.loginByEmail('ada@example.com', 'her-password-mistyped')).rejects.toThrow('wrong password')

    const token = login.getUserAccessToken()
    expect(tokensOf(app)).toEqual([token])
    expect(outcome).toMatchObject({
      loginInfo: { userInfo: { email: 'ada@example.com' } },
      loginStatus: { isLogin: true, userId: FIRST },
    })
    const [first, second] = network.sent('updateLoginInfo')
    expect(first?.loginInfo).toContain('her-password')
    expect([first?.accessToken, second?.accessToken]).toEqual([undefined, token])
    expect(second?.userUUID).toBe(first?.userUUID)
    const written = JSON.stringify([settingRows(app), outcome, logged.mock.calls.flat().map(String)])
    expect(written).not.toMatch(new RegExp(`her-password|stand-in-proof|${token}`))

    const again = await app.restart()
    expect([again.LoginService.getUserAccessToken(), boundTypes(again)]).toEqual([token, ['apple', 'email']])
  })

  test('that fails says why: in the words of the server, or else in her language', async () => {
    const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
    onTestFinished(() => logged.mockRestore())
    const { app, login, network } = await startAccountPhone()
    await login.loginByEmail('ada@example.com', 'pw')
    await login.logout()
    await app.SettingService.setLanguage('zh')
    const reasonOf = (signIn: Promise<unknown>) => signIn.then(String, (error: unknown) => describeFailure(error))

    expect(await reasonOf(login.loginByEmail('ada@example.com', 'mistyped'))).toBe('wrong password')
    kitsOf(app).write({ outcome: 'cancel' })
    expect(await reasonOf(login.loginByType('apple'))).toBe('操作已取消')
    network.drop('*')
    expect(await reasonOf(login.loginByEmail('ada@example.com', 'pw'))).toBe('网络连接失败，请稍后重试')
  })

  test('on a second phone finds the account with all that is bound to it', async () => {
    const { login, server } = await startAccountPhone()
    await login.loginByType('apple')
    await login.loginByEmail('ada@example.com', 'pw')
    const second = await startAccountPhone({ server })
    await second.login.loginByType('apple')
    expect([second.login.getUserId(), boundTypes(second.app)]).toEqual([FIRST, ['apple', 'email']])
  })

  const answer = (loginStatus: unknown) => Response.json({ code: 0, data: { userLoginInfo: { loginStatus } } })
  const NO_NETWORK = 'Network connection failed. Please try again later.'
  type Case = [name: string, respond: () => Response | Promise<Response>, text: string]
  test.each<Case>([
    ['a refusal', () => Response.json({ code: 1, msg: 'not today' }), 'not today'],
    ['no network', () => Promise.reject(new TypeError('offline')), NO_NETWORK],
    ['a page of a hotspot', () => new Response('<html>'), NO_NETWORK],
    ['no data', () => Response.json({ code: 0 }), 'get response error'],
    ['no status', () => answer(null), 'get response error'],
    ['no confirmation', () => answer({ ...confirmed, isLogin: false }), 'get response error'],
    ['no token', () => answer({ ...confirmed, accessToken: '' }), 'get response error'],
    ['a token that is no text', () => answer({ ...confirmed, accessToken: {} }), 'get response error'],
    ...[0, -1, 1.5, '7', null].map((userId): Case => [
      `the user ${userId}`,
      () => answer({ ...confirmed, userId }),
      'get response error',
    ]),
  ])('with %s fails and stores nothing', async (_name, respond, text) => {
    const { app, login, network } = await startAccountPhone({ history: twoMembers })
    const before = settingRows(app)
    network.intercept('updateLoginInfo', async () => respond())
    expect(await login.loginByType('apple').catch(Utils.getErrorMsg)).toEqual(text)
    expect([settingRows(app), tokensOf(app), login.isLogin()]).toEqual([before, [], false])
  })

  test("takes from the server's list only bound entries of known providers, without their credentials", async () => {
    const { app, login, network } = await startAccountPhone()
    const loginTypeInfo = [
      null,
      'google',
      { loginType: 'constructor', isLogin: true },
      { loginType: 'google', isLogin: false },
      { loginType: 'apple', isLogin: true, userInfo: '{broken' },
      { loginType: 'qq', isLogin: true, userInfo: '{"nickname":"Q"}', authInfo: '{"code":"leak"}', token: 'leak' },
    ]
    network.answer('updateLoginInfo', { userLoginInfo: { loginStatus: confirmed, loginTypeInfo } })
    network.drop('querySyncStreams')
    await login.loginByType('apple')
    expect(boundTypes(app)).toEqual(['apple', 'qq'])
    expect(login.getLoginInfo()).toMatchObject({
      apple: { userInfo: { user: 'ada' } },
      qq: { userInfo: { nickname: 'Q' } },
    })
    expect(JSON.stringify(settingRows(app))).not.toContain('leak')
  })

  test("to prove who she is never binds: a stranger's provider leads to his own account", async () => {
    const { app, login, network } = await startAccountPhone()
    await login.loginByEmail('ada@example.com', 'pw')
    kitsOf(app).write({ account: 'stranger' })

    const mend = network.answer('updateLoginInfo', { userLoginInfo: { loginStatus: { isLogin: false } } })
    await expect(login.reloginByType('apple')).rejects.toThrow('get response error')
    mend()
    expect(await login.reloginByType('apple')).toMatchObject({ userId: FIRST + 1, isOwner: false })
    expect(network.sent('updateLoginInfo').map(({ accessToken }) => accessToken)).toEqual(Array(3).fill(undefined))
    expect([boundTypes(app), tokensOf(app)]).toEqual([['apple'], [login.getUserAccessToken()]])
  })
})

test('sync that she has switched off stays off until another account signs in', async () => {
  const { app, login } = await startAccountPhone({ history: twoMembers })
  const isSyncOn = () => app.SyncService.isSyncOn()
  await login.loginByType('apple')
  expect(isSyncOn()).toBe(true)

  await app.SyncService.shutdownSync()
  const steps = {
    binding: () => login.loginByType('wechat'),
    'a new sign-in': () => login.reloginByType('wechat'),
    'a renewal': () => login.renewAccount(),
  }
  for (const [name, step] of Object.entries(steps)) {
    await step()
    expect(isSyncOn(), name).toBe(false)
  }
  await login.logout()
  await login.loginByType('apple')
  expect(isSyncOn()).toBe(true)
})

test('a sign-in that is cut short before its first sync is finished at the next start', async () => {
  const { app, login } = await startAccountPhone({ history: twoMembers })
  const openSync = vi.spyOn(app.SyncService, 'openSync').mockReturnValue(new Promise(() => {}))
  // The restart may cut it short with an error.
  login.loginByType('wechat').catch(() => {})
  await vi.waitFor(() => expect(openSync).toHaveBeenCalled())
  expect(app.SyncService.isSyncOn()).toBe(false)

  const next = await app.restart()
  await vi.waitFor(() =>
    expect([next.SyncService.isSyncOn(), next.LoginService.getUserInfo().name]).toEqual([true, 'ada']),
  )
  await next.phone.settle()
  await next.SyncService.shutdownSync()
  const last = await next.restart()
  await last.phone.settle()
  expect(last.SyncService.isSyncOn()).toBe(false)
})

test.each<[endpoint: string, account: History['account'], call: (app: TestApp) => Promise<unknown>]>([
  ['updateLoginInfo', undefined, ({ LoginService }) => LoginService.loginByType('wechat')],
  ['cancelAccount', {}, ({ LoginService }) => LoginService.cancelAccount()],
  ['renewAccount', {}, ({ manager }) => clearAllData(manager)],
])('on a slow network, a second tap gets the outcome of the first: %s', async (endpoint, account, call) => {
  const { app, network } = await startAccountPhone({ history: { ...twoMembers, account } })
  const release = network.hold(endpoint)
  const taps = Promise.all([call(app), call(app)])
  await app.phone.settle()
  release()
  const [first, second] = await taps
  expect([second, network.sent(endpoint).length]).toEqual([first, 1])
})

describe('leaving', () => {
  test('unbinding keeps her signed in; a refusal keeps the provider; one that is not bound asks nobody', async () => {
    const { app, login, network } = await startAccountPhone()
    await login.loginByType('apple')
    await login.loginByEmail('ada@example.com', 'pw')
    expect(await login.logoutByType('email')).toMatchObject({ loginStatus: { isLogin: true } })
    await expect(login.logoutByType('apple')).rejects.toThrow('last sign-in')
    expect(await login.logoutByType('email')).toBe('success')
    expect([boundTypes(app), network.sent('updateLoginInfo').length]).toEqual([['apple'], 4])
  })

  test("signing out needs no network, removes the token and keeps only Apple's profile", async () => {
    const { app, login, network } = await startAccountPhone()
    await login.loginByType('apple')
    await login.loginByEmail('ada@example.com', 'pw')
    network.drop('*')
    await login.logout()

    expect([login.getUserId(), login.isLogin(), tokensOf(app)]).toEqual([0, false, []])
    const status = await app.SettingService.fetchSettingValue(FIRST, 'loginStatus')
    expect(status).toEqual({ isLogin: false, accessToken: null, loginTime: 0, logoutTime: Date.now() })
    const entries = await app.SettingService.fetchSettingValue(FIRST, 'loginTypeInfo')
    expect(entries?.apple).toMatchObject({ isLogin: false, userInfo: { user: 'ada' } })
    expect(entries?.email?.userInfo).toEqual({})
  })

  test('signing out again while the first is under way is no failure', async () => {
    const { login } = await startAccountPhone()
    await login.loginByType('apple')
    await Promise.all([login.logout(), login.logout()])
    expect(login.isLogin()).toBe(false)
  })

  test('a provider that never answers does not keep her from it', async () => {
    const { app, login } = await startAccountPhone()
    await login.loginByType('apple')
    vi.spyOn(app.phone.signInKits.wechat, 'sendAuthRequest').mockReturnValue(new Promise(() => {}))
    void login.loginByType('wechat')
    await login.logout()
    expect(login.isLogin()).toBe(false)
  })

  test('operations wait for each other, and one that was meant for the user before is refused', async () => {
    const { app, login, network } = await startAccountPhone({ history: twoMembers })
    login.setMergeQuestion(async () => false)
    await login.loginByType('apple')
    const release = network.hold('cancelAccount')
    const outcomes = Promise.allSettled([login.cancelAccount(), login.renewAccount()])
    await app.phone.settle()
    expect(network.sent('renewAccount')).toEqual([])
    release()
    expect(await outcomes).toMatchObject([{ status: 'fulfilled' }, { reason: { message: 'user changed' } }])
    expect(login.getRecords('periods')).toHaveLength(2)
  })
})

describe('the token', () => {
  test('is missing on a new phone: she is signed out, keeps her records, and a sign-in takes effect at once', async () => {
    const first = await startAccountPhone({ history: twoMembers })
    await first.login.loginByType('apple')
    secureStoreOf(first.app).write({ secrets: {} })
    const app = await first.app.restart()
    const login = app.LoginService
    const state = () => [login.isLogin(), boundTypes(app), login.getRecords('periods').length]
    expect(state()).toEqual([false, [], 2])

    const mend = app.phone.failStatements(/settings_v2/)
    await expect(login.loginByType('apple')).rejects.toThrow('full')
    expect(state()).toEqual([false, [], 2])
    mend()
    const drawn = app.manager.store.track(() => login.isLogin())
    await login.loginByType('apple')
    expect([state(), drawn.isCurrent()]).toEqual([[true, ['apple'], 2], false])
  })

  test('is missing on a new phone: what she sees there can move into another account', async () => {
    const first = await startAccountPhone({ history: { ...twoMembers, account: { provider: 'apple' } } })
    secureStoreOf(first.app).write({ secrets: {} })
    first.app.phone.database.exec(
      "update settings_v2 set value=json_set(value, '$.accessToken', null) where field_key='loginStatus'",
    )
    const app = await first.app.restart()
    app.LoginService.setMergeQuestion(async () => true)
    await app.LoginService.loginByType('wechat')
    expect([holdingsOf(app), app.LoginService.getUserId()]).toEqual([heldBy(FIRST + 1), FIRST + 1])
  })

  test('is missing: sync counts as off, and what she records meanwhile goes out after the sign-in', async () => {
    const first = await startAccountPhone({ history: twoMembers })
    await first.login.loginByType('apple')
    secureStoreOf(first.app).write({ secrets: {} })
    const {
      LoginService: login,
      SyncService: sync,
      PeriodService: periods,
      MemberService: members,
    } = await first.app.restart()
    await periods.startPeriod(Date.parse('2026-01-02T10:00'), true, members.getMe().recordKey)
    expect(sync.isSyncOn()).toBe(false)

    await login.loginByType('apple')
    await sync.startSync()
    expect([
      sync.isSyncOn(),
      first.network.sent('pushSyncRecords').some(({ records }) => records?.includes('2026-01-02')),
    ]).toEqual([true, true])
  })

  test('that cannot be read signs her out for this run only', async () => {
    const { app, login } = await startAccountPhone()
    await login.loginByType('apple')
    secureStoreOf(app).write({ broken: true })
    const locked = await app.restart()
    expect(locked.LoginService.isLogin()).toBe(false)
    secureStoreOf(app).write({ broken: false })
    expect((await locked.restart()).LoginService.isLogin()).toBe(true)
  })

  test("leaves the previous version's table too, with the password, and the rest of it stays", async () => {
    const phone = new TestPhone({ server: createTestServer() })
    const { userId, accessToken } = openSession(phone.server!)
    const email = {
      loginType: 'email',
      isLogin: true,
      authInfo: { password: 'her-password' },
      userInfo: { email: 'a@b.c' },
    }
    const settings = {
      loginStatus: { isLogin: true, userId, accessToken },
      loginTypeInfo: { email },
      weightUnit: 'jin',
    }
    storeOldData(phone, { ...oldData, settings })
    secureStoreOf({ phone }).write({ broken: true })
    const first = await startTestApp({ phone })
    await phone.settle()
    secureStoreOf({ phone }).write({ broken: false })

    const app = await first.restart()
    await phone.settle()
    expect([app.LoginService.getUserAccessToken(), tokensOf(app)]).toEqual([accessToken, [accessToken]])
    const old = phone.database.prepare('select key, value from setting').all()
    expect(old.map(({ key, value }) => [key, JSON.parse(String(value))])).toEqual([
      ['loginStatus', { isLogin: true, userId, accessToken: null }],
      ['loginTypeInfo', { email: { ...email, authInfo: null } }],
      ['weightUnit', 'jin'],
    ])
  })

  test('of an earlier version leaves its row, but only once the secure store has it', async () => {
    const { app, login } = await startAccountPhone()
    await app.plantSetting(-1, 'userId', 7)
    const apple = { ...login.getLoginInfoByType('apple'), isLogin: true, authInfo: { identityToken: 'secret' } }
    for (const userId of [7, 8]) {
      await app.plantSetting(userId, 'loginStatus', { ...confirmed, loginTime: 1, logoutTime: 0 })
      await app.plantSetting(userId, 'loginTypeInfo', { apple })
    }

    secureStoreOf(app).write({ broken: true })
    const second = await app.restart()
    expect(second.LoginService.getUserAccessToken()).toBe('secret')
    secureStoreOf(app).write({ broken: false })
    const third = await second.restart()
    expect([third.LoginService.getUserAccessToken(), tokensOf(app)]).toEqual(['secret', ['secret']])
    expect(boundTypes(third)).toEqual(['apple'])
    expect(JSON.stringify(settingRows(app))).not.toContain('secret')
  })
})
