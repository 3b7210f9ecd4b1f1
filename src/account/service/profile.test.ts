import { expect, onTestFinished, test, vi } from 'vitest'

import { getDefaultUserInfo, getDefaultUserName, getSystemAvatar } from '@/domain/account/profile'
import { MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import { FILES_STAND_IN_KEY } from '@/platform/files/standIn'
import type { TestApp } from '@/shell/testing/startTestApp'
import { passTime, startWorld, whileTimePasses } from '@/sync/testing/phones'

import { FIRST, startAccountPhone } from '../testing/accountPhone'

const AVATAR = 'https://example.com/avatars/132'
const picture = async () => new Response('picture', { headers: { 'content-type': 'image/png' } })
const copiesOn = ({ phone }: TestApp) => Object.keys(JSON.parse(phone.keyValueStore.get(FILES_STAND_IN_KEY) ?? '{}'))

async function startWithWechat() {
  const started = await startAccountPhone({ history: { periods: [-5] } })
  started.server.signIns.chatProfiles.set('ada', { nickname: 'Ada', headimgurl: AVATAR })
  started.network.intercept('132', picture)
  await started.login.loginByType('wechat')
  return started
}

async function startWithApple() {
  const started = await startAccountPhone({ history: { periods: [-5] } })
  await started.login.loginByType('apple')
  return started
}

test("WeChat's name and picture are shown, to her and on her members, only once they have passed", async () => {
  const { app, login } = await startWithWechat()
  const face = () => app.MemberService.getMe().networkInfo
  expect(face()).toEqual({ userId: FIRST, userName: getDefaultUserName(), avatarUri: null })
  expect(login.getUserAvatar()).toBe(getSystemAvatar())

  await login.updateUserInfoReviewStatus()
  expect(face()).toEqual({ userId: FIRST, userName: 'Ada', avatarUri: AVATAR })
  expect(login.getUserAvatar()).toBe(`data:image/png;base64,${btoa('picture')}`)
})

test("Google's are public at once", async () => {
  const { app, login, network } = await startAccountPhone()
  Object.assign(app.phone.device, { distChannel: 'google' })
  vi.spyOn(app.phone.signInKits.google, 'signIn').mockResolvedValue({
    idToken: 't',
    id: 'a',
    displayName: 'Ada',
    profileUri: AVATAR,
  })
  await login.loginByType('google')
  expect([login.getUserName(), login.getUserAvatar(), network.sent('queryReviewStatus')]).toEqual(['Ada', AVATAR, []])
})

test('the review is asked about every five minutes, also after a restart, until both have passed', async () => {
  vi.useFakeTimers({ toFake: ['Date', 'setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  const { app: first, network } = await startWithWechat()
  const app = await first.restart()
  async function queriesAfter(ms: number) {
    await vi.advanceTimersByTimeAsync(ms)
    await app.phone.settle()
    return network.sent('queryReviewStatus').length
  }
  expect([await queriesAfter(299_999), await queriesAfter(1), await queriesAfter(900_000)]).toEqual([2, 4, 4])
  expect(app.LoginService.getUserName()).toBe('Ada')
})

test('a rejected name gives way to the default one', async () => {
  const { login, server } = await startWithApple()
  server.reviews.rejected.add('Rude')
  await login.updateUserName('Rude')
  await login.updateUserInfoReviewStatus()
  expect([login.getUserNameStatus(), login.getUserName()]).toEqual(['rejected', getDefaultUserName()])
})

test('a late answer does not undo a newer name', async () => {
  const { app, login, network } = await startWithApple()
  await login.updateUserName('First')
  const release = network.holdAnswer('queryReviewStatus', { times: 1 })
  const late = login.updateUserInfoReviewStatus()
  await app.phone.settle()
  await login.updateUserName('Second')
  release()
  await late
  expect(login.getUserInfo()).toMatchObject({ name: 'Second', nameStatus: 'reviewing' })
})

test('an answer that means nothing changes nothing', async () => {
  const { login, network } = await startWithApple()
  await login.updateUserName('Ada')
  const before = login.getUserInfo()
  network.answer('queryReviewStatus', { reviewStatus: { content: {}, status: 'approved', contentId: 'x' } })
  await login.updateUserInfoReviewStatus()
  expect(login.getUserInfo()).toEqual(before)
})

test.each(['queryReviewStatus', '132'])('what %s answers after she has left reaches nobody else', async (endpoint) => {
  const { app, login, network } = await startWithWechat()
  const { promise: arrival, resolve: release } = Promise.withResolvers<void>()
  network.intercept(endpoint, (send) => arrival.then(endpoint === '132' ? picture : send))
  const late = login.updateUserInfoReviewStatus()
  await app.phone.settle()
  await login.logout()
  release()
  await late
  expect([login.getSetting('userInfo'), login.getSetting('avatarLocalUri')]).toEqual([null, null])
  expect(copiesOn(app)).toEqual([])
})

test.each(['cancelAccount', 'renewAccount'] as const)('%s removes the copies of her avatar', async (operation) => {
  const { app, login, network } = await startWithWechat()
  network.intercept('132?small', picture)
  await login.updateUserInfoReviewStatus()
  await login.downlodaAvatar('https://example.com/earlier/132?small')
  expect(copiesOn(app)).toHaveLength(2)

  await login[operation]()
  expect(copiesOn(app)).toEqual([])
})

test("a change of user forgets the avatar's copy, and a start fetches one that is missing", async () => {
  const { app, login, network } = await startWithWechat()
  const mend = network.intercept('132', async () => new Response('gone', { status: 404 }))
  await login.updateUserInfoReviewStatus()
  expect([login.getUserAvatarStatus(), login.getUserAvatar()]).toEqual(['passed', getSystemAvatar()])
  mend()

  const again = (await app.restart()).LoginService
  await expect.poll(() => again.getSetting('avatarLocalUri')).toMatch(/^\/avatar_url2_\d+_132$/)
  await again.logout()
  expect(again.getSetting('avatarLocalUri')).toBeNull()
})

test('a new avatar reaches her other phone, also when it had passed before that phone heard of it', async () => {
  const first = await startWithWechat()
  await first.login.updateUserInfoReviewStatus()
  const second = await startAccountPhone({ server: first.server })
  second.network.intercept('132', picture)
  second.network.intercept('new', async () => new Response('new picture', { headers: { 'content-type': 'image/png' } }))
  await second.login.loginByType('wechat')
  await second.login.updateUserInfoReviewStatus()
  const shown = ({ login }: typeof first) => atob(String(login.getUserAvatar()).split(',')[1] ?? '')
  await vi.waitFor(() => expect(shown(second)).toBe('picture'))

  first.server.signIns.chatProfiles.set('ada', { nickname: 'Ada', headimgurl: 'https://example.com/avatars/new' })
  await first.login.refreshLoginInfo()
  await first.login.updateUserInfoReviewStatus()
  await first.app.SyncService.untilSynced()
  await second.app.SyncService.untilSynced()
  await vi.waitFor(() => expect(shown(second)).toBe('new picture'))
})

test('an avatar that is reviewed again in the same run is shown again', async () => {
  const { login, network } = await startWithWechat()
  network.answer('queryReviewStatus', { reviewStatus: { contentId: 7, status: 'passed' } })
  await login.updateUserInfoReviewStatus()
  await login.refreshLoginInfo()
  expect([login.getUserAvatarStatus(), login.getUserAvatar()]).toEqual([
    'passed',
    `data:image/png;base64,${btoa('picture')}`,
  ])
})

test('an avatar that passes at once and never arrives does not hold up the sign-in', async () => {
  const { server, addAnonymousPhone } = startWorld()
  const { LoginService: login, phone } = await addAnonymousPhone()
  server.signIns.chatProfiles.set('ada', { headimgurl: AVATAR })
  phone.network.answer('queryReviewStatus', { reviewStatus: { contentId: 1, status: 'passed' } })
  let signal: AbortSignal | null | undefined
  phone.files.download = (_url, _path, given) => new Promise(() => (signal = given))
  await whileTimePasses(login.loginByType('wechat'))
  expect([login.getUserAvatarStatus(), login.getUserAvatar()]).toEqual(['passed', getSystemAvatar()])
  await passTime(MINUTE_MS)
  expect(signal?.aborted).toBe(true)
})

test('an address chooses neither the folder of its copy nor a file of the phone', async () => {
  const { login, network } = await startAccountPhone()
  network.intercept('*', picture)
  const path = await login.downlodaAvatar('https://example.com/..%2F..\\main.db?x=1')
  expect(path).toBe(`/avatar_url2_${Date.now()}_..2F..main.dbx1`)
  expect(await login.downlodaAvatar('file:///data/main.db')).toBeNull()
})

test("a refresh takes WeChat's present profile, or asks for a new sign-in", async () => {
  const { login, network, server } = await startWithWechat()
  server.signIns.chatProfiles.set('ada', { nickname: 'Ada L.' })
  await login.refreshLoginInfo()
  expect(network.sent('refreshLoginInfo')).toMatchObject([{ unionId: 'union-ada' }])
  expect(login.getUserInfo()).toMatchObject({ name: 'Ada L.', nameStatus: 'reviewing', avatarUrl: null })

  for (const data of [{ needLogin: true }, { userLoginInfo: {} }]) {
    network.answer('refreshLoginInfo', data)
    await expect(login.refreshLoginInfo()).rejects.toThrow('relogin')
  }
})

test("a start fills a missing profile from WeChat's, and publishes one from before the versions", async () => {
  const { app, login } = await startWithWechat()
  await login.saveSetting('userInfo', null)
  const second = await app.restart()
  expect([second.LoginService.getUserName(), second.LoginService.getUserAvatar()]).toEqual(['Ada', AVATAR])

  const old = { ...getDefaultUserInfo(), name: 'Old', avatarUrl: AVATAR, avatarStatus: 'passed', version: 0 } as const
  await second.LoginService.saveSetting('userInfo', old)
  app.phone.network.drop('queryReviewStatus')
  const third = await second.restart()
  expect(third.LoginService.getUserInfo().version).toBe(1)
  expect(third.MemberService.getMe().networkInfo).toMatchObject({ userName: 'Old', avatarUri: AVATAR })
})
