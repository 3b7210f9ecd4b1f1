import { afterEach, expect, test, vi } from 'vitest'

import { Utils } from '@/framework/util/Utils'
import { createTestServer, startTestApp, type TestApp } from '@/shell/testing/startTestApp'

import { VeltoApps } from './catalogue/VeltoApps'
import type { AdPos } from './rankings'

afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})

const listed = (app: TestApp, adPos: AdPos = 'appHome') => app.AdService.getVeltoApps(adPos).map(({ appKey }) => appKey)

/** Reloads, and waits until both lists have been asked for and answered. */
async function refresh(app: TestApp) {
  await app.reload()
  await Utils.sleep(100)
}

async function startRanked() {
  const server = createTestServer()
  server.storefront.rankings = { appHome: ['words', 'baby', 'period'], appDetail: ['sleep'] }
  const app = await startTestApp({ server, history: { members: [{ name: 'Mia', setting: { isMinor: true } }] } })
  await expect.poll(() => listed(app)).toEqual(['words', 'baby', 'period'])
  return { app, server, network: app.phone.network }
}

test('without a network every application is listed', async () => {
  expect(listed(await startTestApp({ history: {} }))).toEqual(VeltoApps.map(({ appKey }) => appKey))
})

test('settings, lists and running values read the same in every service', async () => {
  const { AdService: ads, MemberService: members } = await startTestApp()
  expect([ads.getSetting('weekStart'), ads.getRecords('members')]).toEqual([1, [members.getMe()]])
  expect(members.getRunningState('veltoApps')).toBe(ads.getRunningState('veltoApps'))
})

test('a list is ordered by weight, and what makes no sense in it is dropped', async () => {
  const { app, network } = await startRanked()
  const entry = (appKey: string, weight: unknown) => ({ appKey, weight })
  const sound = [entry('days', '900'), entry('focus', 5), entry('water', 5), entry('focus', 99), entry('pills', -1)]
  network.answer('getVeltoApps', { veltoApps: [null, 'baby', entry('constructor', 7), ...sound] })
  await app.reload()
  await expect.poll(() => listed(app)).toEqual(['focus', 'water', 'days', 'pills'])
})

test.each([null, {}, { veltoApps: 'none' }])('both lists stay when one answer is %j', async (data) => {
  const { app, server, network } = await startRanked()
  server.storefront.rankings = { appHome: [], appDetail: [] }
  network.answer('getVeltoApps', data, { skip: 1, times: 1 })
  await refresh(app)
  expect([listed(app), listed(app, 'appDetail')]).toEqual([['words', 'baby', 'period'], ['sleep']])

  await app.reload()
  await expect.poll(() => listed(app)).toEqual([])
})

test('the Google channel lists two applications, and a minor is not shown the one for pregnancy', async () => {
  const { app } = await startRanked()
  vi.spyOn(Utils, 'isGoogleChannel').mockReturnValue(true)
  expect(listed(app)).toEqual(['baby', 'period'])
  const mia = app.MemberService.getRecords('members').find(({ name }) => name === 'Mia')
  await app.MemberService.saveSetting('curMemberKey', mia!.recordKey)
  expect(listed(app)).toEqual(['period'])
})

test("a store link is the server's, and the usual one when the server fails or keeps her waiting", async () => {
  const { app, server, network } = await startRanked()
  server.storefront.linkType = 'StoreSearch'
  const appName = 'Tessamoor 喝水'
  expect(await app.AdService.getAppStoreDeeplink('12')).toMatchObject({ appName, linkType: 'StoreSearch' })
  expect(network.sent('getAppStoreDeeplink')).toMatchObject([{ target: 'water', device: 'Generic-Browser' }])
  expect(await app.AdService.getAppStoreDeeplink(99)).toEqual({
    linkType: 'AppDetail',
    link: expect.stringMatching(/id=99$/),
  })

  network.answer('getMiStoreDeeplink', {})
  expect(await app.AdService.getMiStoreDeeplink('com.harrowdel.water')).toEqual({
    appName,
    linkType: 'StoreHome',
    link: '',
  })

  vi.useFakeTimers()
  network.hold('getAppStoreDeeplink')
  const link = app.AdService.getAppStoreDeeplink(12)
  await vi.advanceTimersByTimeAsync(4000)
  expect(await link).toEqual({ appName, linkType: 'AppDetail', link: expect.stringMatching(/id=12$/) })
})
