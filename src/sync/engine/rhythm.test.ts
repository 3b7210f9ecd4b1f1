import { describe, expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { newPeriod } from '@/engine/cycle/testing/newPeriod'
import { DAY_MS, HOUR_MS, MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import type { TestApp } from '@/shell/testing/startTestApp'

import { keyOfMe, passTime, PRIVATE, startWorld, syncAll, tick } from '../testing/phones'

/** The pause before each round that runs within `ms` from now. */
async function pausesOf({ phone }: TestApp, ms: number): Promise<number[]> {
  const [start, seen] = [Date.now(), phone.network.requests.length]
  await passTime(ms)
  const times = phone.network.requests
    .slice(seen)
    .filter(({ endpoint, params }) => endpoint === 'pullSyncRecords' && params.streamKey === PRIVATE)
    .map(({ time }) => time)
  return times.map((time, place) => time - (times[place - 1] ?? start))
}

const weights = (count: number) =>
  Array.from({ length: count }, (_, day) => ({ day: -day, event: EventType.Weight, value: 55 }))

const reportsOf = ({ phone }: TestApp, name: string) =>
  phone.network
    .sent('saveUserAction')
    .filter(({ action }) => action === name)
    .map(({ args }) => JSON.parse(args!))

const failRound = (app: TestApp) => expect(app.SyncService.startSync()).rejects.toThrow()

describe('the timer', () => {
  test.each([
    ['the last change', (time: number) => time],
    ['its clock', () => Date.now()],
  ])(
    'backs off in a circle while there is nothing to do, and writes and draws nothing, if the server tells the time of %s',
    async (_, tell) => {
      const { addPhone, logged } = startWorld()
      const synced = await addPhone({ periods: [-10] })
      await syncAll(synced)
      const app = await synced.restart()
      app.phone.network.intercept('pullSyncRecords', async (send) => {
        const { data, ...answer } = await (await send()).json()
        return Response.json({ ...answer, data: { ...data, lastSyncTime: tell(data.lastSyncTime) } })
      })
      let notices = 0
      app.manager.store.subscribe(() => notices++)
      app.phone.failStatements(/^(begin|insert|update|delete)/)
      const lists = app.phone.network.sent('querySyncStreams').length

      expect(await pausesOf(app, 75_000)).toEqual([5000, 10_000, 20_000, 2500, 5000, 10_000, 20_000, 2500])
      expect(notices).toBe(0)
      expect(logged).not.toHaveBeenCalled()
      // The list of streams serves for 30 seconds.
      expect(app.phone.network.sent('querySyncStreams')).toHaveLength(lists + 3)
    },
  )

  test('hurries after a full batch, stays after a smaller one, and comes forward for a change', async () => {
    const app = await startWorld().addPhone({ events: weights(230) })
    expect(await pausesOf(app, 26_000)).toEqual([5000, 1000, 1000, 1000, 2500, 5000, 10_000])
    const pushes = app.phone.network.sent('pushSyncRecords').filter(({ streamKey }) => streamKey === keyOfMe(app))
    expect(pushes.map(({ records }) => JSON.parse(records!).length)).toEqual([100, 100, 31])

    await app.SettingService.saveSetting('weekStart', 0)
    expect(await pausesOf(app, 5000)).toEqual([1000, 1000, 2500])
  })

  test('hurries while pages wait, and doubles once for each failed round', async () => {
    const { server, addPhone } = startWorld()
    await syncAll(await addPhone({ events: weights(9) }))
    server.streams.pageSize = 4
    const app = await addPhone()
    expect(await pausesOf(app, 7000)).toEqual([5000, 1000, 1000])

    app.phone.network.drop('pullSyncRecords')
    expect(await pausesOf(app, 20_000)).toEqual([1000, 2500, 5000, 10_000])
  })

  test('goes on after a request that is never answered', async () => {
    const app = await startWorld().addPhone()
    app.phone.network.hold('pullSyncRecords', { times: 1 })
    expect(await pausesOf(app, 50_000)).toEqual([5000, 30_000 + 10_000])
  })

  test('runs 201 rounds in five minutes, unless she joins a member', async () => {
    const { SyncService: sync, phone } = await startWorld().addPhone()
    const countRounds = () => phone.network.sent('pullSyncRecords').filter((sent) => sent.streamKey === PRIVATE).length
    for (let round = 0; round < 205; round++) await sync.startSync()
    expect(countRounds()).toBe(201)
    await sync.forceQueryStreams('1@1001')
    expect(countRounds()).toBe(202)
  })
})

describe('the audit', () => {
  test('queues what the server lacks, every third day, 200 records to a request', async () => {
    const { addPhone, onServer } = startWorld()
    const app = await addPhone({ events: weights(449) })
    const { SyncService: sync, PeriodService: periods, phone } = app
    const audits = () => phone.network.sent('auditSyncRecords').filter(({ streamKey }) => streamKey === keyOfMe(app))
    await syncAll(app)
    expect(audits().map(({ digests }) => JSON.parse(digests!).length)).toEqual([200, 200, 50])

    const { recordKey } = await periods.saveRecord('periods', newPeriod(periods, Date.now(), Date.now()), false)
    tick(2 * DAY_MS)
    await sync.startSync()
    expect(audits()).toHaveLength(3)

    tick(DAY_MS)
    phone.network.drop('auditSyncRecords', { skip: 2, times: 1 })
    await syncAll(app)
    expect(onServer(keyOfMe(app)).at(-1)).toMatchObject({ recordKey })
    expect(sync.getSetting('syncGuard')?.auditStates[keyOfMe(app)]?.pushCount).toBe(1)
  })

  test('that fails after its start fails no round, and is tried again after an hour', async () => {
    const app = await startWorld().addPhone()
    const { SyncService: sync, phone } = app
    await sync.startSync()
    const mend = phone.failStatements(/^insert or replace into settings_v2/, { skip: 1, times: 1 })
    await sync.startSync()
    mend()
    const countAudits = () => phone.network.sent('auditSyncRecords').filter((sent) => sent.streamKey === PRIVATE).length

    tick(59 * MINUTE_MS)
    await sync.startSync()
    expect(countAudits()).toBe(1)
    tick(MINUTE_MS)
    await sync.startSync()
    expect(countAudits()).toBe(2)
  })
})

describe('failures', () => {
  test('are counted until a quiet round, and reported sparingly', async () => {
    const app = await startWorld().addPhone()
    const { SyncService: sync, phone } = app
    const mend = phone.network.refuse('pushSyncRecords', 'x'.repeat(150))
    for (let round = 0; round < 12; round++) {
      await failRound(app)
      tick(round < 9 ? 8 * HOUR_MS : MINUTE_MS)
    }
    const failures = {
      count: 12,
      streamKey: PRIVATE,
      error: 'x'.repeat(100),
      isExplained: true,
      totalPostTime: 3 * DAY_MS + 2 * MINUTE_MS,
    }
    expect(sync.getSetting('syncGuard')?.retryState).toMatchObject(failures)
    expect(reportsOf(app, 'SyncStreamError')).toHaveLength(10)
    expect(reportsOf(app, 'SyncStreamFailed')).toMatchObject([{ streamKey: PRIVATE, retryState: { count: 10 } }])

    mend()
    await sync.startSync()
    expect(sync.getSetting('syncGuard')?.retryState.count).toBe(12)
    await sync.startSync()
    expect(sync.getSetting('syncGuard')?.retryState).toMatchObject({ count: 0, totalPostTime: 0, error: null })
  })

  test("a row that was sent more than 50 times is reported once an hour, without the lock's digest", async () => {
    const app = await startWorld().addPhone()
    await syncAll(app)
    await app.SettingService.saveSetting('passLock', { on: true, password: 'the-digest', errorCount: 0 })
    app.phone.network.refuse('pushSyncRecords')
    for (let round = 0; round < 51; round++) await failRound(app)
    expect(reportsOf(app, 'PushRecordError')).toEqual([])

    await failRound(app)
    await failRound(app)
    const [report, ...more] = reportsOf(app, 'PushRecordError')
    expect(more).toEqual([])
    expect(JSON.parse(report.record).value).toEqual({ on: true, password: null, errorCount: 0 })
    tick(HOUR_MS + 1)
    await failRound(app)
    expect(reportsOf(app, 'PushRecordError')).toHaveLength(2)
  })
})
