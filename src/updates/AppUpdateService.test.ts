/*
 * Pins down which answers of the server count as an update, which translation is shown, how a
 * skipped version is remembered, and what `syncBeforeNewApp` guarantees. The two tables call the
 * plain functions of `offers` directly. The other tests start a whole test app against a test
 * server, then drop, delay, hold or intercept single endpoints to steer the sync.
 */
import { afterEach, describe, expect, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { signInStandInContent } from '@/platform/sign-in/standIn'
import type { History } from '@/shell/testing/History'
import { createTestServer, startTestApp } from '@/shell/testing/startTestApp'
import { startWorld, whileTimePasses } from '@/sync/testing/phones'

import { isUpdateRequired, readUpdateOffer } from './offers'

// Runs after a failed test too, so a faked clock does not leak into the next one.
afterEach(() => void vi.useRealTimers())

// Two valid build numbers outrank the names: 9.0.0 with build 550 is no update for build 550.
// "560a" is not all digits, so the names decide, and 5.9.2 against 5.9.2 is no update either.
test.each<[string, object, boolean]>([
  ['550', { targetVersion: '5.9.2', targetVersionCode: 560 }, true],
  ['550', { targetVersion: '9.0.0', targetVersionCode: '550' }, false],
  ['550', { targetVersion: '5.9.2', targetVersionCode: '560a' }, false],
  ['', { targetVersion: '5.10.0', targetVersionCode: 1 }, true],
  ['', { targetVersion: '6.0-beta' }, true],
  ['', { targetVersion: 'x.99' }, false],
  ['550', { targetVersion: { major: 9 }, targetVersionCode: [999] }, false],
  ['550', {}, false],
])('version 5.9.2, build %j, offered %j: update %s', (versionCode, sent, expected) => {
  expect(isUpdateRequired({ versionName: '5.9.2', versionCode }, readUpdateOffer(sent, 'en')!)).toBe(expected)
})

// Title and content fall back separately. In the `ZH` row the code matches despite its capitals,
// the title comes from the outer offer, and the content "简" from the translation. Values of the
// wrong type count as left out.
test.each([
  [{ zh: { title: '简', content: '简' }, zh_TW: { title: '繁', content: '繁' } }, '繁 繁'],
  [{ ZH: { title: '', content: '简' } }, 'title 简'],
  [{ en: { title: 'other' }, zh: 'broken' }, 'title content'],
  [{ zh: { title: {}, content: ['a'] } }, 'title content'],
])('the texts for traditional Chinese of %j', (i18n, expected) => {
  const offer = readUpdateOffer({ title: 'title', content: 'content', i18n }, 'zh-TW')
  expect(`${offer?.title} ${offer?.content}`).toBe(expected)
})

test('a skipped version is offered again only when it is forced, or has another build', async () => {
  const server = createTestServer()
  const { AppUpdateService: updates, phone } = await startTestApp({ server, history: {} })
  const check = (update: object) => {
    server.storefront.update = { targetVersion: '5.6.0', targetVersionCode: 560, ...update }
    return updates.checkAppUpdate()
  }
  // The first check has to finish before its offer can be skipped, but the two writes then
  // overlap. Both change `newAppCheckState`, so the checks below also prove that neither write
  // loses the other's field.
  await Promise.all([updates.skipUpdate((await check({}))!), updates.ignoreNewApp()])
  expect(await check({})).toBeUndefined()
  expect(await check({ mode: 'force' })).toMatchObject({ isForced: true })
  // The skipped key is "5.6.0:560". Build 561 gives "5.6.0:561", which does not match, so the
  // offer returns. A single package name is read as a list of one.
  expect(await check({ targetVersionCode: 561, storePackages: 'a' })).toMatchObject({ storePackages: ['a'] })
  expect(phone.network.sent('checkAppUpdate')[0]).toMatchObject({
    versionName: '5.5.0',
    versionCode: '550',
    buildChannel: 'general',
    language: 'en',
  })

  expect(await updates.checkNewAppInfo()).toBeUndefined()
  expect(phone.network.sent('checkNewAppInfo')).toEqual([])
})

describe('before the move to a new application', () => {
  const records: History = { periods: [-60, -30], events: [{ day: -1, event: EventType.Weight, value: 55 }] }
  const manyRecords: History = {
    events: Array.from({ length: 1000 }, (_, day) => ({ day: -day, event: EventType.Weight, value: 55 })),
  }

  async function start(history: History) {
    const server = createTestServer()
    server.streams.pageSize = 2
    // A case's own `account` or `settings` are laid over the shared records, so each case starts
    // with the same two periods and one event.
    const app = await startTestApp({ server, history: { ...records, ...history } })
    app.LoginService.setMergeQuestion(async () => true)
    return { app, server, network: app.phone.network }
  }

  test.each<[string, History]>([
    ['she is signed in first', {}],
    ['her sync has long been off', { account: {}, settings: { syncState: { on: false, lastSyncTime: 1 } } }],
  ])('every record reaches a second phone when %s', async (_name, history) => {
    const { app, server } = await start(history)
    await app.AppUpdateService.syncBeforeNewApp()
    // The first phone is gone before the second starts, so the rows found there must have come
    // through the server.
    app.manager.destroy()

    const second = await startTestApp({ server, history: { account: { sync: true } } })
    await second.SyncService.untilSynced()
    expect(second.phone.rows('periods_v2')).toHaveLength(2)
    expect(second.phone.rows('events_v2')).toHaveLength(1)
  })

  test('a cancelled sign-in fails it', async () => {
    const { app, network } = await start({})
    signInStandInContent(app.phone.keyValueStore).write({ outcome: 'cancel' })
    await expect(app.AppUpdateService.syncBeforeNewApp()).rejects.toThrow()
    // Sign-in comes before the first request of the move, so cancelling it leaves `addUpgradeUser`
    // unsent.
    expect(network.sent('addUpgradeUser')).toEqual([])
  })

  test('a round that fails is tried again', async () => {
    const { app, network } = await start({ account: {} })
    vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
    network.drop('pushSyncRecords', { times: 1 })
    const synced = vi.fn()
    void app.AppUpdateService.syncBeforeNewApp().then(synced)
    // Under fake timers `waitFor` moves the clock on by its interval at each check, so the 3000 ms
    // pause before the retry passes in about fifteen steps of 200 ms.
    await vi.waitFor(() => expect(synced).toHaveBeenCalled(), { interval: 200, timeout: 30_000 })
  })

  test.each(['pushSyncRecords', 'auditSyncRecords'])('it outlasts minutes of slow answers to %s', async (endpoint) => {
    const app = await startWorld().addPhone(manyRecords)
    app.phone.network.delay(endpoint, 25_000)
    const began = Date.now()
    await whileTimePasses(app.AppUpdateService.syncBeforeNewApp())
    // The total exceeds the 120 seconds of patience and the call still resolves, because the limit
    // runs from the latest progress and not from the start.
    expect(Date.now() - began).toBeGreaterThan(120_000)
    expect(app.phone.rows('sync_list')).toEqual([])
  })

  test('it gives up on a server that confirms some records, and never the rest', async () => {
    const app = await startWorld().addPhone(manyRecords)
    let asked = 0
    // Calls 1 and 2 get through and call 3 is rejected, then 4, 5 and 6 repeat the pattern.
    app.phone.network.intercept('auditSyncRecords', (send) =>
      ++asked % 3 ? send() : Promise.reject(new Error('lost')),
    )
    await expect(whileTimePasses(app.AppUpdateService.syncBeforeNewApp())).rejects.toThrow('sync timeout')
  })

  test('it gives up after two minutes on a server that takes no record', async () => {
    const { app, network } = await start({ account: {} })
    vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
    network.hold('pushSyncRecords')
    const ended = vi.fn()
    // `ended` takes both outcomes, so resolving too early would be noticed as well as failing too
    // early.
    app.AppUpdateService.syncBeforeNewApp().then(ended, ended)
    await vi.advanceTimersByTimeAsync(119_000)
    expect(ended).not.toHaveBeenCalled()
    await vi.advanceTimersByTimeAsync(1000)
    expect(ended).toHaveBeenCalledWith(new Error('sync timeout'))
  })
})
