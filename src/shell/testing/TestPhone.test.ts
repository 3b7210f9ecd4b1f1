/*
 * Checks the test phones themselves: that network faults strike at the right point, that phones
 * sharing a server stay separate, and that a given history produces the promised state. Each test
 * creates one server and starts two applications against it.
 */
import { expect, onTestFinished, test, vi } from 'vitest'

import { newLoginTypeInfo } from '@/domain/account/login'

import { createTestServer, startTestApp, type TestApp } from './startTestApp'

const signIn = (app: TestApp) =>
  app.ServerService.updateLoginInfo('apple', { ...newLoginTypeInfo('apple'), isLogin: true, userInfo: { user: 'ann' } })

test('two phones reach one server under faked timers, each through a network of its own', async () => {
  // `settle` still works, because it waits with a `setImmediate` taken before any timers were
  // faked.
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const server = createTestServer()
  const [first, second] = [await startTestApp({ server }), await startTestApp({ server })]
  const accounts = () => server.database.all('select id from accounts')

  // A dropped request never reaches the server, so no account exists afterwards.
  first.phone.network.drop('*', { times: 1 })
  await expect(signIn(first)).rejects.toThrow('Network connection failed')
  expect(accounts()).toHaveLength(0)

  // Here the server does its work and only the answer is lost. The caller sees the same error, but
  // the account is there.
  first.phone.network.loseAnswer('updateLoginInfo', { times: 1 })
  await expect(signIn(first)).rejects.toThrow('Network connection failed')
  expect(accounts()).toHaveLength(1)

  // While the first phone's answer is held, the second signs in completely, which shows that a
  // fault affects one phone only.
  const release = first.phone.network.holdAnswer('updateLoginInfo')
  const answered = vi.fn()
  void signIn(first).then(answered)
  const { userId } = (await signIn(second)).loginStatus
  await first.phone.settle()
  expect(answered).not.toHaveBeenCalled()
  release()
  await first.phone.settle()
  expect(answered.mock.lastCall).toMatchObject([{ loginStatus: { userId } }])
  // The first phone's three are the lost, the held and also the dropped request.
  expect([first, second].map(({ phone }) => phone.network.sent('updateLoginInfo').length)).toEqual([3, 1])
})

test('a history starts signed in, and two phones of one account have only "me" in common', async () => {
  // The period starts 30 days before the given date, on 13 February 2026.
  const start = { server: createTestServer(), now: '2026-03-15T10:00', history: { account: {}, periods: [-30] } }
  const [first, second] = [await startTestApp(start), await startTestApp(start)]

  expect(first.LoginService.isWechatLogin()).toBe(true)
  await expect(first.ServerService.shouldForceUnlock()).resolves.toBe(false)
  expect(second.MemberService.getCurMemberKey()).toBe(first.MemberService.getCurMemberKey())
  const periods = [first, second].flatMap((app) => app.PeriodService.getRecords('periods'))
  // One record per phone with differing keys gives 2; a shared key would give 1.
  expect(new Set(periods.map(({ recordKey }) => recordKey)).size).toBe(2)
})
