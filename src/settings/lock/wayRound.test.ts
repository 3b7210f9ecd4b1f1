import { beforeEach, describe, expect, test, vi } from 'vitest'

import { LoginType } from '@/framework/constants'
import { secureStoreStandInContent } from '@/platform/secure-store/standIn'
import { signInStandInContent } from '@/platform/sign-in/standIn'
import { createTestServer, startTestApp, type TestApp } from '@/shell/testing/startTestApp'

const HERS = '12369'
const HIS = '1478'

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))

const isLocked = (app: TestApp) => app.LockService.getRunningState('lockState').locked
const seesHerRecords = (app: TestApp) => !isLocked(app) && app.LockService.getRecords('periods').length === 2

async function hearOfTheEnd({ ServerService: server, LoginService: login }: TestApp) {
  await expect(server.querySyncStreams()).rejects.toThrow('unknown accessToken')
  await vi.waitFor(() => expect(login.isLogin()).toBe(false))
}

/** What has happened to her account when a stranger picks up her locked phone. */
const accounts = {
  'is in use': async () => {},
  'has no token on this new phone': async ({ phone }) =>
    secureStoreStandInContent(phone.keyValueStore).write({ secrets: {} }),
  'was deleted': async (app) => {
    app.phone.server!.database.run('delete from accounts')
    await hearOfTheEnd(app)
  },
  'was deleted, and she has signed out': async (app) => {
    await accounts['was deleted'](app)
    await app.LoginService.logout()
  },
  'was deleted, which this phone has not heard': async ({ phone }) => {
    phone.server!.database.run('delete from accounts')
  },
  'was cleared on her other phone': async (app) => {
    const other = await startTestApp({
      os: 'ios',
      server: app.phone.server!,
      history: { account: { provider: 'apple' } },
    })
    await other.LoginService.renewAccount()
    await hearOfTheEnd(app)
  },
} satisfies Record<string, (app: TestApp) => Promise<void>>

async function findLockedPhone(account: keyof typeof accounts) {
  const history = { periods: ['2026-02-01', '2026-03-01'], account: { provider: 'apple' as const } }
  const app = await startTestApp({ os: 'ios', now: '2026-03-10T10:00', server: createTestServer(), history })
  await app.LockService.setPassword(HERS)
  await accounts[account](app)
  return restart(app)
}

async function restart(app: TestApp) {
  const next = await app.restart()
  await next.phone.settle()
  next.LoginService.setMergeQuestion(async () => true)
  return next
}

const opensWith = async (app: TestApp, pattern: string) => (await app.LockService.checkPasssword(pattern)).pass

/** On the re-login screen, if the lock is up, and otherwise on the account screen. */
async function signInAs(account: string, app: TestApp) {
  signInStandInContent(app.phone.keyValueStore).write({ account })
  if (isLocked(app)) await app.LockService.relogin(LoginType.AppleID)
  else await app.LoginService.loginByType(LoginType.AppleID)
  await app.phone.settle()
  return app
}

const signOut = async (app: TestApp) => {
  await app.LoginService.logout()
  return app
}

const steps = {
  'he signs in': (app: TestApp) => signInAs('mallory', app),
  'signs out': signOut,
  async 'deletes his account'(app: TestApp) {
    await app.LoginService.cancelAccount()
    return app
  },
  restart,
}

const round = ['he signs in', 'signs out'] as const
const sequences: (keyof typeof steps)[][] = [
  [],
  [...round, ...round],
  [...round, 'restart', ...round, 'restart', ...round],
  ['he signs in', 'restart', 'signs out', 'restart'],
  ['he signs in', 'deletes his account', 'he signs in', 'deletes his account', 'restart'],
]

describe.each(Object.keys(accounts) as (keyof typeof accounts)[])('her account %s', (account) => {
  test.each(sequences.map((sequence) => ({ sequence, name: sequence.join(', ') || 'nobody else has tried' })))(
    '$name: no step shows her records, and her own sign-in does',
    async ({ sequence }) => {
      let app = await findLockedPhone(account)
      for (const step of sequence) {
        app = await steps[step](app)
        expect(seesHerRecords(app), step).toBe(false)
      }
      expect(seesHerRecords(await signInAs('ada', app))).toBe(true)
      expect(seesHerRecords(await restart(app))).toBe(true)
    },
  )
})

test('after he has come and gone, her pattern still opens what she has kept', async () => {
  const app = await signOut(await signInAs('mallory', await findLockedPhone('was deleted')))
  expect([await opensWith(app, HERS), seesHerRecords(app)]).toEqual([true, true])
})

test('a stranger who signs out while his sign-in waits for his account does not open her lock with it', async () => {
  const app = await findLockedPhone('was deleted')
  const release = app.phone.network.hold('pullSyncRecords')
  const signedIn = signInAs('mallory', app)
  await vi.waitFor(() => expect(app.LoginService.isLogin()).toBe(true))
  await signOut(app)
  release()
  await signedIn.catch(() => {})
  expect(isLocked(app)).toBe(true)
})

test('neither the pattern nor the sign-in of his own account, once that has ended too, opens her records', async () => {
  const app = await signInAs('mallory', await findLockedPhone('was deleted'))
  await app.LockService.setPassword(HIS)
  await accounts['was deleted, and she has signed out'](app)
  expect(await opensWith(app, HIS)).toBe(false)
  await signOut(await signInAs('mallory', app))
  expect(isLocked(app)).toBe(true)
  expect(await opensWith(app, HERS)).toBe(true)
})

test('while the server cannot say whether her account has ended, nobody gets in, and her records are not set aside', async () => {
  const app = await findLockedPhone('was deleted, which this phone has not heard')
  const mend = app.phone.network.drop('querySyncStreams')
  for (const account of ['mallory', 'ada']) await expect(signInAs(account, app)).rejects.toThrow()
  expect(isLocked(app)).toBe(true)
  mend()
  expect(seesHerRecords(await signInAs('ada', app))).toBe(true)
})

test('if she would rather not have them in her new account, they are open once she signs out', async () => {
  const app = await findLockedPhone('was deleted')
  app.LoginService.setMergeQuestion(async () => false)
  await signInAs('ada', app)
  expect(seesHerRecords(app)).toBe(false)
  expect(seesHerRecords(await signOut(app))).toBe(true)
})

test('a lock whose owner nobody knows opens to any sign-in, or she could be shut out for good', async () => {
  const settings = { passLock: { on: true, password: null, errorCount: 5 } }
  const history = { periods: ['2026-02-01', '2026-03-01'], settings }
  const app = await startTestApp({ os: 'ios', now: '2026-03-10T10:00', server: createTestServer(), history })
  expect(seesHerRecords(await signOut(await signInAs('ada', app)))).toBe(true)
})

describe('an account with her e-mail', () => {
  const byEmail = (app: TestApp, password: string) => app.LockService.reloginByEmail('Ada@example.com', password)

  async function findPhone(...others: LoginType[]) {
    const history = { periods: ['2026-02-01', '2026-03-01'] }
    const app = await startTestApp({ os: 'ios', now: '2026-03-10T10:00', server: createTestServer(), history })
    app.LoginService.setMergeQuestion(async () => true)
    await app.LoginService.loginByEmail('ada@example.com', 'hers')
    for (const type of others) await app.LoginService.loginByType(type)
    await app.LockService.setPassword(HERS)
    return restart(app)
  }

  test('and nothing else opens to it, also once it has been deleted, and to no provider', async () => {
    const inUse = await findPhone()
    await byEmail(inUse, 'hers')
    expect(seesHerRecords(inUse)).toBe(true)

    const app = await findPhone()
    await accounts['was deleted'](app)
    expect(seesHerRecords(await signOut(await signInAs('mallory', app)))).toBe(false)
    await byEmail(app, 'a new one')
    expect(seesHerRecords(app)).toBe(true)
  })

  test('and a provider opens to her password: her next phone may not offer that provider', async () => {
    const app = await findPhone(LoginType.AppleID)
    expect(app.LoginService.isOwnedByEmail()).toBe(true)
    await expect(byEmail(app, 'his')).rejects.toThrow('wrong password')
    expect(seesHerRecords(app)).toBe(false)
    await byEmail(app, 'hers')
    expect(seesHerRecords(app)).toBe(true)
  })

  test.each([
    { end: 'was deleted', isOffered: false },
    { end: 'was deleted, which this phone has not heard', isOffered: true },
  ] as const)(
    'and a provider, which $end, stays shut: her address gets anybody a new one',
    async ({ end, isOffered }) => {
      const app = await findPhone(LoginType.AppleID)
      await accounts[end](app)
      expect(app.LoginService.isOwnedByEmail()).toBe(isOffered)
      await byEmail(app, 'his')
      expect(seesHerRecords(await signOut(app))).toBe(false)
    },
  )
})
