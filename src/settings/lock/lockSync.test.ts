import { expect, test } from 'vitest'

import { joinMember } from '@/engine/members/testing/steps'
import { LoginType } from '@/framework/constants'
import { collectDebugInfo } from '@/framework/modules/debugInfo'
import { signInStandInContent } from '@/platform/sign-in/standIn'
import type { TestApp } from '@/shell/testing/startTestApp'
import { ADA, keyOfMe, passTime, PRIVATE, startWorld, syncAll, tick, whileTimePasses } from '@/sync/testing/phones'

import { digestOf } from './lockRules'

const PATTERN = '7415963'

const isLocked = (app: TestApp) => app.LockService.getRunningState('lockState').locked

async function useUpTries(app: TestApp) {
  tick()
  for (let drawing = 0; drawing < 5; drawing++) await app.LockService.checkPasssword('1234')
}

async function twoLockedPhones() {
  const world = startWorld()
  const [a, b] = [await world.addPhone({ members: [{ name: 'Mia' }] }), await world.addPhone()]
  await a.LockService.setPassword(PATTERN)
  await syncAll(a, b)
  expect(isLocked(b)).toBe(false)
  return { world, a: await a.restart(), b: await b.restart() }
}

test('the lock is set, used up, cleared and turned off on one phone, and is so on the other', async () => {
  const { a, b } = await twoLockedPhones()
  await useUpTries(a)
  await syncAll(a, b)
  expect(await b.LockService.checkPasssword(PATTERN)).toEqual({ pass: false, remain: 0 })

  tick()
  await whileTimePasses(b.LockService.relogin(LoginType.WeChat))
  await syncAll(b, a)
  expect([(await a.LockService.checkPasssword('1')).pass, isLocked(a)]).toEqual([true, false])

  tick()
  await a.LockService.setPassword('1478')
  await syncAll(a, b)
  expect(b.LockService.getRemainCount()).toBe(5)
  tick()
  await b.LockService.turnOffPassword()
  await syncAll(b, a)
  expect(a.LockService.getLock()).toEqual({ on: false, password: '', errorCount: 0 })
  expect(
    a.LockService.getLockActions()
      .map(({ key }) => key)
      .join(' '),
  ).toBe('on change lock relogin on change off')
})

test.each(['on', 'off'])(
  "with sync %s, a stranger's sign-in turns off the lock on none of her phones",
  async (sync) => {
    const { a, b } = await twoLockedPhones()
    const signIn = signInStandInContent(a.phone.keyValueStore)
    if (sync === 'off') await a.SyncService.shutdownSync()
    await useUpTries(a)
    tick()
    signIn.write({ account: 'mallory' })
    await whileTimePasses(a.LockService.relogin(LoginType.WeChat))
    await a.LoginService.logout()
    tick()
    signIn.write({ account: 'ada' })
    await whileTimePasses(a.LoginService.loginByType(LoginType.WeChat))
    await syncAll(a, b)
    expect([a.LockService.getLock().on, b.LockService.getLock().on]).toEqual([true, true])
  },
)

test('a friend whose member she has joined cannot turn her lock off through that stream', async () => {
  const { addPhone, plant } = startWorld()
  const [ada, bea] = [await addPhone(), await addPhone({ account: { name: 'bea' } })]
  const memberKey = keyOfMe(bea)
  await ada.LockService.setPassword(PATTERN)
  await syncAll(bea)
  await ada.ServerService.joinMemberInvite((await bea.ServerService.fetchInviteCode(memberKey))!.inviteCode)
  await ada.SyncService.forceQueryStreams(memberKey)
  await joinMember(ada.MemberService, memberKey)
  await syncAll(ada)

  tick()
  const row = ada.SettingService.getSettingRecord(ADA, 'app', 'passLock')
  plant(memberKey, 'setting', { ...row, memberKey, value: { on: false }, updateTime: Date.now() })
  await whileTimePasses(ada.SyncService.forceQueryStreams(memberKey))
  expect(ada.LockService.getLock().on).toBe(true)
})

test('the digest leaves only on her private stream, and the pattern not at all', async () => {
  const { world, a } = await twoLockedPhones()
  await a.LockService.forgetPassword()
  await useUpTries(a)
  a.phone.failStatements(/^(insert|update).* settings_v2/, { times: 1 })
  await a.LockService.setPassword(PATTERN).catch(() => undefined)
  a.phone.network.refuse('*', 'busy', { times: 3 })
  await passTime(60_000)
  await syncAll(a)

  const holds = (secret: string) => (content: unknown) => JSON.stringify(content).includes(secret)
  const { requests } = a.phone.network
  const elsewhere = [
    world.logged.mock.calls.flat().map(String),
    await collectDebugInfo(a.manager.modules, a.phone.device),
    a.phone.keyValueStore.get('standIn.widget'),
  ]
  expect([...requests, ...elsewhere, a.phone.rows('settings_v2')].filter(holds(PATTERN))).toEqual([])
  expect(elsewhere.filter(holds(digestOf(PATTERN)))).toEqual([])
  expect(new Set(requests.filter(holds(digestOf(PATTERN))).map(({ params }) => params.streamKey))).toEqual(
    new Set([PRIVATE]),
  )
})

test.each(['the tablet', 'her phone'])(
  'a wrong drawing elsewhere leaves a new pattern in force (%s syncs first)',
  async (first) => {
    const { a, b } = await twoLockedPhones()
    const reconnect = a.phone.network.drop('*')
    await a.LockService.setPassword('1478')
    tick()
    await b.LockService.checkPasssword('1234')
    if (first === 'the tablet') await syncAll(b)
    reconnect()
    await syncAll(a, b)
    for (const app of [await a.restart(), await b.restart()]) {
      expect(app.LockService.getRemainCount()).toBe(4)
      expect((await app.LockService.checkPasssword(PATTERN)).pass).toBe(false)
      expect((await app.LockService.checkPasssword('1478')).pass).toBe(true)
    }
  },
)
