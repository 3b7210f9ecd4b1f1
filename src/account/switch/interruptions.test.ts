import { expect, onTestFinished, test, vi } from 'vitest'

import { alarmsOf, dayBefore, setSystemPermission } from '@/reminders/testing/remindedPhone'
import type { TestApp } from '@/shell/testing/startTestApp'
import { createUnluckyPhone } from '@/shell/testing/unluckyPhone'

import { FIRST, heldBy, holdingsOf, startAccountPhone, tokensOf, twoMembers } from '../testing/accountPhone'

function stateOf(app: TestApp) {
  const login = app.LoginService
  return {
    userId: login.getUserId(),
    isLogin: login.isLogin(),
    tokens: tokensOf(app).length,
    holdings: holdingsOf(app),
    isReminded: alarmsOf(app).length > 0,
  }
}

const anonymous = { userId: 0, isLogin: false, tokens: 0 }
const signedIn = { userId: FIRST, isLogin: true, tokens: 1, holdings: heldBy(FIRST), isReminded: true }
const nothing = { holdings: [], isReminded: false }
/** The server has deleted the account, and the phone could not follow. */
const orphaned = { ...signedIn, isLogin: false, tokens: 0 }

const cases = [
  { operation: 'loginByType', done: signedIn, undone: [{ ...anonymous, holdings: heldBy(0), isReminded: true }] },
  { operation: 'logout', done: { ...anonymous, holdings: heldBy(FIRST), isReminded: false }, undone: [signedIn] },
  { operation: 'cancelAccount', done: { ...anonymous, ...nothing }, undone: [signedIn, orphaned] },
  { operation: 'renewAccount', done: { ...signedIn, ...nothing, userId: FIRST + 1 }, undone: [signedIn, orphaned] },
] as const

test.each(cases.flatMap((each) => (['a failure', 'a kill'] as const).map((mishap) => ({ ...each, mishap }))))(
  '$operation is whole or not at all, with $mishap at any step',
  async ({ operation, done, undone, mishap }) => {
    const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
    onTestFinished(() => logged.mockRestore())

    for (let step = 0, wasReached = true; wasReached; step++) {
      const { phone, luck, killed } = createUnluckyPhone('ios')
      setSystemPermission({ phone }, 'authorized')
      const settings = { notifyPermission: { hasPermission: true } }
      const { app, login } = await startAccountPhone({ phone, history: { ...twoMembers, settings } })
      const once = { ...dayBefore, eventType: 'none', offsetType: 'date', reminderDate: '2026-04-01' } as const
      await app.NotifyService.saveMemberReminder(app.MemberService.getMe().recordKey, 'once', once)
      if (operation !== 'loginByType') await login.loginByType('apple')
      await phone.settle()

      Object.assign(luck, { mishap, stepsLeft: step })
      const running = operation === 'loginByType' ? login.loginByType('apple') : login[operation]()
      const outcome = running.then(
        () => 'succeeded',
        () => 'failed',
      )
      const hasSucceeded = (await Promise.race([outcome, killed])) === 'succeeded'
      await phone.settle()
      wasReached = luck.stepsLeft < 0
      app.manager.destroy()
      if (phone.database.isTransaction) phone.database.exec('rollback')
      luck.stepsLeft = Infinity

      const next = await startAccountPhone({ phone, history: undefined })
      expect(hasSucceeded ? [done] : [done, ...undone], `step ${step}`).toContainEqual(stateOf(next.app))
      next.app.manager.destroy()
    }
  },
)
