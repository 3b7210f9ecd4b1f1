import { describe, expect, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import { RecordMode } from '@/domain/members/RecordMode'
import { MemberType } from '@/domain/records'
import { newPeriod } from '@/engine/cycle/testing/newPeriod'
import { joinMember } from '@/engine/members/testing/steps'
import { DAY_MS, DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { i18n } from '@/framework/i18n/I18nCore'
import type { TestApp } from '@/shell/testing/startTestApp'

import {
  keyOfMe,
  passTime,
  PRIVATE,
  rename,
  startWorld,
  syncAll,
  syncedRows,
  tick,
  whileTimePasses,
} from './testing/phones'

const { Weight } = EventType
const day = new Date('2026-03-10T10:00').getTime()

function weigh({ EventService: events }: TestApp, value: number, memberKey?: string) {
  tick()
  return events.updateEventValues(Weight, day, [{ time: day, value }], memberKey)
}

const weightOn = (app: TestApp, memberKey?: string) => app.EventService.getEventValues(Weight, day, memberKey)[0]?.value
const namesOn = (app: TestApp) => app.MemberService.getMembers().map(({ name }) => name)
/** What is to go out, without the versions that it replaces. */
const waitingRows = ({ phone }: TestApp) => phone.rows('sync_list').filter(({ status }) => status !== 'base')
const queueOf = (app: TestApp) => waitingRows(app).map((row) => `${row.record_type} on ${row.stream_key}`)
const timesOf = (app: TestApp) => app.SyncService.getSetting('syncState').lastSyncTimes
const period = (recordKey: string, memberKey: string) => ({
  recordKey,
  memberKey,
  beginDate: '2026-01-01',
  endDate: '2026-01-05',
})

/** Two phones of Ada's that are in step, with a weight of 50 and a second member. */
async function startInStep() {
  const world = startWorld()
  const a = await world.addPhone({
    members: [{ name: 'Mia' }],
    events: [{ day: '2026-03-10', event: Weight, value: 50 }],
  })
  const b = await world.addPhone()
  await syncAll(a, b)
  return { ...world, a, b, mia: a.MemberService.getMembers()[1]!.recordKey }
}

type World = Awaited<ReturnType<typeof startInStep>>

/** Ada's phone has joined Bea's own member, while Ada's sync is as given. */
async function startJoined(sync: boolean) {
  const world = startWorld()
  const ada = await world.addPhone({ account: { sync } })
  const bea = await world.addPhone({ account: { name: 'bea' }, name: 'Bea', periods: [-10] })
  await syncAll(ada, bea)
  const shared = keyOfMe(bea)
  const { inviteCode } = (await bea.ServerService.fetchInviteCode(shared))!
  await ada.ServerService.joinMemberInvite(inviteCode)
  await ada.SyncService.forceQueryStreams(shared)
  await joinMember(ada.MemberService, shared)
  await syncAll(ada, bea)
  return { ...world, ada, bea, shared }
}

describe('the queue', () => {
  test('gets a row for every save and stream, together with the record and without a request', async () => {
    const { a, mia } = await startInStep()
    const requests = a.phone.network.requests.length
    tick(60_000)
    await weigh(a, 51)
    await weigh(a, 52)
    await rename(a, mia, 'Mina')
    await a.SettingService.saveSetting('weekStart', 0)
    await a.SettingService.saveSetting('hasShownWechatTips', true)
    const event = `event on ${keyOfMe(a)}`
    expect(queueOf(a)).toEqual([event, event, `member on ${mia}`, `member on ${PRIVATE}`, `setting on ${PRIVATE}`])
    expect(a.phone.network.requests).toHaveLength(requests)

    a.phone.failStatements(/^insert into sync_list/)
    await expect(weigh(a, 53)).rejects.toThrow('full')
    expect(weightOn(await a.restart())).toBe(52)
  })

  test('loses every row of a record that another phone has changed first, however far back it stands', async () => {
    const { a, b } = await startInStep()
    await weigh(b, 51)
    await syncAll(b)
    for (let back = 1; back <= 120; back++) {
      await a.EventService.addEventValue(Weight, DateTimeUtil.addDays(day, -back), { time: day, value: 40 })
    }
    await weigh(a, 52)
    await weigh(a, 53)
    await syncAll(a, b)
    expect([weightOn(a), weightOn(b)]).toEqual([51, 51])
  })

  test('keeps her newer edit when the answer to the push of an older one was lost', async () => {
    const { a, b } = await startInStep()
    await weigh(a, 51)
    a.phone.network.loseAnswer('pushSyncRecords', { times: 1 })
    await expect(a.SyncService.startSync()).rejects.toThrow()
    expect(waitingRows(a)).toMatchObject([{ status: 'sent', retry: 1, send_time: Date.now() }])
    await weigh(a, 52)
    await syncAll(a, b)
    expect([weightOn(a), weightOn(b)]).toEqual([52, 52])
  })
})

test("her edit of a new member outlasts the first version's late arrival on the member's own stream", async () => {
  const { a, b } = await startInStep()
  const { recordKey } = await a.MemberService.saveMember(a.MemberService.newMember(MemberType.Local, 'New'))
  a.phone.network.drop('pushSyncRecords', { skip: 1, times: 1 })
  await expect(a.SyncService.startSync()).rejects.toThrow()
  await b.SyncService.startSync()
  await rename(b, recordKey, 'Nina')
  await a.SyncService.startSync()
  await syncAll(await b.restart(), a)
  expect(a.MemberService.getMember(recordKey)?.name).toBe('Nina')
})

test.each([
  { what: 'comes back from another phone', theirDays: [28] },
  { what: 'has been changed on another phone', theirDays: [33] },
  { what: 'has been changed there more than once', theirDays: [31, 33] },
])('her correction of a new member stays when an earlier version $what', async ({ theirDays }) => {
  const { a, b } = await startInStep()
  const { recordKey } = await a.MemberService.saveMember(a.MemberService.newMember(MemberType.Local, 'New'))
  await rename(a, recordKey, 'Nima')
  // The other phone learns of her from the private stream, before this one has got to her own.
  const reconnect = a.phone.network.drop('pullSyncRecords', { skip: 1 })
  await expect(a.SyncService.startSync()).rejects.toThrow()
  await rename(a, recordKey, 'Nina')
  await b.SyncService.startSync()
  for (const days of theirDays) {
    tick()
    await b.MemberService.updateMemberSetting(recordKey, 'periodDays', days)
    await syncAll(b)
  }
  reconnect()
  await syncAll(a, b)
  const merged = { name: 'Nina', setting: { periodDays: theirDays.at(-1) } }
  for (const { MemberService: members } of [a, b]) expect(members.getMember(recordKey)).toMatchObject(merged)
})

describe('a pull', () => {
  test('that could not be stored leaves the time and the queue, and comes again', async () => {
    const { a, b } = await startInStep()
    await weigh(b, 51)
    await syncAll(b)
    await weigh(a, 52)
    const [times, queue] = [timesOf(a), queueOf(a)]

    const mend = a.phone.failStatements(/^insert or replace into events_v2/)
    await expect(a.SyncService.startSync()).rejects.toThrow('full')
    expect([timesOf(a), queueOf(a), weightOn(a)]).toEqual([times, queue, 52])
    mend()
    await a.SyncService.startSync()
    expect(weightOn(a)).toBe(51)
  })

  test.each([
    ['a new phone', async ({ addPhone }: World) => addPhone()],
    [
      'a phone whose sync was off',
      async ({ b }: World) => {
        await b.SyncService.shutdownSync()
        await b.SyncService.openSync()
        return b
      },
    ],
  ])('of everything gets on although she ends the application after each page: %s', async (_what, begin) => {
    const world = await startInStep()
    const { a, server } = world
    for (let back = 1; back <= 5; back++) {
      await a.EventService.addEventValue(Weight, DateTimeUtil.addDays(day, -back), { time: day, value: 40 })
    }
    await syncAll(a)
    server.streams.pageSize = 1
    let app = await begin(world)
    await app.EventService.addEventValue(EventType.Temper, day, { time: day, value: 36.6 })
    for (let starts = 0; starts < 12; starts++) {
      await app.SyncService.startSync()
      app = await app.restart()
    }
    await syncAll(a)
    for (const { EventService: events } of [app, a]) expect(events.getMemberEvents(keyOfMe(a))).toHaveLength(7)
    expect(syncedRows(app)).toEqual(syncedRows(a))
  })

  test('into a list that could not be read fails, and so does a full send', async () => {
    const { a, b } = await startInStep()
    await weigh(b, 51)
    await syncAll(b)
    a.phone.failStatements(/select .* from events_v2/)
    const { SyncService: sync } = await a.restart()
    await expect(sync.startSync()).rejects.toThrow('events not loaded')
    await sync.shutdownSync()
    await expect(sync.openSync()).rejects.toThrow('events not loaded')
    expect(sync.getSetting('syncState').lastSyncTimes).toEqual({})
  })

  test('skips each bad record alone, and logs it by its key', async () => {
    const { a, plant, logged } = await startInStep()
    const me = keyOfMe(a)
    plant(me, 'period', { ...period('dateless', me), beginDate: undefined })
    plant(me, 'period', { ...period('ownerless', me), ownerId: 0 })
    plant(me, 'period', { ...period('timeless', me), updateTime: JSON.parse('{}') })
    plant(me, 'member', { ...a.MemberService.getMe(), members: 'nobody' })
    plant(me, 'notifyRecord', { recordKey: 'reminder' })
    plant(me, 'period', period('sound', me))
    const cut = { module: 'app', recordType: 'period', recordKey: 'cut', data: '{"note":"secret' }
    const data = JSON.stringify({ ...a.MemberService.getMe(), recordKey: '1@77', extra: {} })
    const misnamed = { module: 'app', recordType: 'member', recordKey: me, data }
    a.phone.network.answer('pullSyncRecords', { records: [null, { data: 5 }, cut, misnamed] }, { times: 1 })

    await syncAll(a)
    expect(a.phone.rows('periods_v2')).toMatchObject([{ record_key: 'sound' }])
    expect([a.MemberService.getMe().members, a.phone.rows('notify_records'), a.phone.rows('pending_records')]).toEqual([
      [],
      [],
      [],
    ])
    expect(JSON.stringify(logged.mock.calls)).toMatch(/cut.*dateless/)
    expect(JSON.stringify(logged.mock.calls)).not.toContain('secret')
  })

  test.each([
    ['a time that is no whole number', 'pullSyncRecords', { lastSyncTime: 1e-7, records: [] }],
    ['no time', 'pullSyncRecords', { records: [] }],
    ['nothing to a push', 'pushSyncRecords', {}],
  ] as const)('goes on after a server has answered %s', async (_what, endpoint, answer) => {
    const { a, b } = await startInStep()
    await a.SyncService.shutdownSync()
    const mend = a.phone.network.answer(endpoint, answer)
    await a.SyncService.openSync().catch(() => undefined)
    await weigh(a, 52)
    await passTime(30_000)
    const queued = queueOf(a).length
    await passTime(30_000)
    expect(queueOf(a)).toHaveLength(queued)
    mend()
    await syncAll(a, b)
    expect(weightOn(b)).toBe(52)
  })

  test('gives a record without a time the same one on all phones', async () => {
    const { a, b, plant } = await startInStep()
    const me = keyOfMe(a)
    plant(me, 'period', { ...period('5@1002', me), createTime: undefined, updateTime: undefined })
    await syncAll(a)
    tick()
    await syncAll(b)
    for (const { phone } of [a, b]) {
      expect(phone.rows('periods_v2')).toMatchObject([{ create_time: 5, update_time: 5 }])
    }
  })

  test('skips a record that is too long to be sent back', async () => {
    const { a, plant } = await startInStep()
    const me = a.MemberService.getMe()
    plant(me.recordKey, 'member', { ...me, name: 'x'.repeat(600_000), updateTime: Date.now() })
    await syncAll(a)
    expect(a.MemberService.getMe().name).toBe(me.name)
  })

  test('takes from a stream only what belongs on it', async () => {
    const { ada, bea, shared, plant } = await startJoined(true)
    const { MemberService: members } = ada
    const { recordKey: mia } = await members.saveMember(members.newMember(MemberType.Local, 'Mia'))
    const setting = (fieldKey: string, value: unknown, recordKey = `app_${fieldKey}`) => ({
      recordKey,
      module: 'app',
      fieldKey,
      value,
    })
    const me = ada.MemberService.getMe()
    const own = await ada.PeriodService.startPeriod(day, false, me.recordKey)
    await syncAll(ada)
    const before = ada.phone.rows('settings_v2').filter(({ field_key }) => field_key !== 'syncState')
    const rows = syncedRows(ada)

    plant(shared, 'setting', setting('passLock', { on: true, password: 'theirs' }))
    plant(shared, 'period', period('forged', me.recordKey))
    plant(shared, 'period', period(own.recordKey, shared))
    plant(shared, 'member', { ...me, status: 0 })
    plant(me.recordKey, 'member', { ...me, status: 0 })
    plant(mia, 'member', { ...members.getMember(mia)!, extra: { initKey: 'me' } })
    plant(mia, 'member', { ...members.getMember(mia)!, ownerId: bea.MemberService.getUserId() })
    plant(mia, 'member', { ...me, status: 0 })
    plant(shared, 'member', { ...me, recordKey: 'another-me' })
    plant(PRIVATE, 'setting', setting('userId', 7))
    plant(PRIVATE, 'setting', setting('weekStart', 3, 'app_loginStatus'))
    plant(PRIVATE, 'period', period('astray', me.recordKey))
    await syncAll(ada)
    expect(syncedRows(ada)).toEqual(rows)
    expect(ada.phone.rows('settings_v2').filter(({ field_key }) => field_key !== 'syncState')).toEqual(before)
  })

  test('fills in what a record of another version lacks', async () => {
    const { a, plant } = await startInStep()
    const { name: _name, sort: _sort, ...bare } = { ...a.MemberService.getMe(), recordKey: '5@1001', extra: {} }
    plant(PRIVATE, 'member', bare)
    await syncAll(a)
    expect(a.MemberService.getMember('5@1001')).toMatchObject({ name: '', sort: 1000 })
  })

  test('parks records of an unknown kind, and a version that knows it stores them', async () => {
    const { a, plant } = await startInStep()
    plant(keyOfMe(a), 'cycle', period('parked', keyOfMe(a)))
    plant(keyOfMe(a), 'dream', { recordKey: 'still-unknown' })
    await syncAll(a)
    a.phone.database.exec("update pending_records set record_type = 'period' where record_type = 'cycle'")
    await syncAll(await a.restart())
    expect(a.phone.rows('periods_v2')).toMatchObject([{ record_key: 'parked' }])
    expect(a.phone.rows('pending_records')).toMatchObject([{ record_key: 'still-unknown' }])
  })

  test('changes the language at once, and moves on from a current member who has been deleted', async () => {
    const { a, b, mia } = await startInStep()
    await a.SettingService.saveSetting('curMemberKey', mia)
    await syncAll(a)
    await b.SettingService.saveSetting('language', 'zh-TW')
    await b.MemberService.deleteMember(b.MemberService.getMember(mia))
    await syncAll(b, a)
    expect([i18n.language, a.SettingService.getSetting('runningLang')]).toEqual(['zh-TW', 'zh-TW'])
    expect(a.MemberService.getCurMemberKey()).toBe(keyOfMe(a))
  })
})

test("another phone's choice of the current member counts from the next start, unless she has chosen since", async () => {
  const { a, b, mia } = await startInStep()
  await b.MemberService.makeCurrent(mia)
  await syncAll(b, a)
  const me = keyOfMe(a)
  expect(a.MemberService.getCurMemberKey()).toBe(me)
  const restarted = await a.restart()
  expect(restarted.MemberService.getCurMemberKey()).toBe(mia)

  await b.MemberService.makeCurrent(me)
  await syncAll(b, restarted)
  expect(restarted.MemberService.getCurMemberKey()).toBe(mia)
  await restarted.MemberService.makeCurrent(me)
  expect(restarted.MemberService.getCurMemberKey()).toBe(me)
  await restarted.MemberService.makeCurrent(mia)
  await syncAll(restarted, b)
  expect((await restarted.restart()).MemberService.getCurMemberKey()).toBe(mia)
})

test('a member whom she adds with her last period reaches her other phone', async () => {
  const { a, b } = await startInStep()
  await a.PeriodService.initSetting({ ...getDefaultInitSetting(), isAddMember: true, memberName: 'Lea' })
  await syncAll(a, b)
  const lea = b.MemberService.getMembers().find(({ name }) => name === 'Lea')
  expect(b.PeriodService.getPeriods(lea?.recordKey)).toHaveLength(1)
})

describe('a phone that is restored in its setup, while the current member is a friend', () => {
  /** She has signed in. With `isLost`, the friend's records could not come. */
  async function startRestoring(isLost: boolean) {
    const { ada, shared, addAnonymousPhone } = await startJoined(true)
    expect(ada.MemberService.getCurMemberKey()).toBe(shared)
    const restored = await addAnonymousPhone({ settings: { initSetting: {} } })
    const mend = restored.phone.network.intercept('pullSyncRecords', (send, { streamKey }) =>
      isLost && streamKey === shared ? Promise.reject(new Error('lost')) : send(),
    )
    await whileTimePasses(restored.LoginService.loginByType('wechat'))
    return { restored, shared, mend }
  }

  test.each([false, true])('opens on the friend, also if her records are late: %s', async (isLost) => {
    const { restored, shared, mend } = await startRestoring(isLost)
    mend()
    await syncAll(restored)
    expect(restored.MemberService.getCurMemberKey()).toBe(shared)
  })

  test('opens on herself if she has not waited for the friend', async () => {
    const { restored } = await startRestoring(true)
    await restored.PeriodService.initSetting({ ...getDefaultInitSetting(), mode: RecordMode.Recovery })
    expect(restored.MemberService.getCurMember()?.name).toBe('Me')
  })
})

test('of a period and a pregnancy that both phones have entered, both show the same one', async () => {
  const { a, b } = await startInStep()
  for (const { PeriodService: periods, MemberService: members } of [a, b]) {
    tick()
    await periods.startPeriod(day - 30 * DAY_MS)
    await members.enterPregnancy(members.getMe(), { startDate: day })
  }
  await syncAll(a, b)
  const shown = ({ PeriodService: periods }: TestApp) => [
    periods.getPeriodByDate(day - 30 * DAY_MS)!.recordKey,
    periods.getActivePhaseRecord(undefined, 'pregnancy')!.recordKey,
  ]
  expect(shown(b)).toEqual(shown(a))
})

describe('switching', () => {
  test('on again keeps her later edits through pages and a restart, and takes those that are later still', async () => {
    const { a, b, mia, server } = await startInStep()
    await a.SettingService.saveSetting('weightUnit', 'lb')
    await syncAll(a, b)
    await a.SyncService.shutdownSync()
    await weigh(a, 51)
    await rename(a, mia, 'Mina')
    await rename(a, keyOfMe(a), 'Early')
    await a.SettingService.saveSetting('weightUnit', 'jin')
    await rename(b, keyOfMe(b), 'Late')
    await syncAll(b)
    expect(queueOf(a)).toEqual([])

    server.streams.pageSize = 1
    await a.SyncService.openSync()
    expect(timesOf(a)).not.toHaveProperty(PRIVATE)
    const restarted = await a.restart()
    await syncAll(restarted, b)
    expect([weightOn(b), namesOn(b), b.SettingService.getSetting('weightUnit')]).toEqual([51, ['Late', 'Mina'], 'jin'])
    expect(syncedRows(restarted)).toEqual(syncedRows(b))
  })

  test('off keeps what is still to go out, and the round under way writes and sends nothing more', async () => {
    const { a, b, plant } = await startInStep()
    plant(PRIVATE, 'dream', { recordKey: 'parked' })
    await weigh(b, 51)
    await syncAll(b)
    await a.PeriodService.startPeriod(day)
    const release = a.phone.network.holdAnswer('pullSyncRecords', { skip: 1 })
    const round = a.SyncService.startSync()
    await a.phone.settle()
    expect(a.phone.rows('pending_records')).toHaveLength(1)

    expect(await a.SyncService.shutdownSync()).toMatchObject({ on: false, lastSyncTime: expect.any(Number) })
    const requests = a.phone.network.requests.length
    release()
    expect(await round).toBe(0)
    expect([weightOn(a), timesOf(a), queueOf(a), a.phone.rows('pending_records')]).toEqual([
      50,
      {},
      [`period on ${keyOfMe(a)}`],
      [],
    ])
    expect(a.phone.network.requests).toHaveLength(requests)
    expect(await a.SyncService.shutdownSync()).toBe('already close')
  })

  test('off that cannot be stored fails, and sync goes on', async () => {
    const { a, b } = await startInStep()
    await weigh(a, 51)
    a.phone.failStatements(/^delete from pending_records/, { times: 1 })
    await expect(a.SyncService.shutdownSync()).rejects.toThrow('full')
    await passTime(30_000)
    expect([a.SyncService.getRunningState('syncProgress').status, weightOn(b)]).toEqual(['success', 51])
  })

  test('on takes the place of the automatic backup once, even if the first round fails', async () => {
    const autoBackupStatus = { inited: true, enable: true, interval: DAY_MS, lastBackupTime: 0 }
    const { addPhone, server } = startWorld()
    vi.spyOn(server, 'answer').mockRejectedValue(new Error('offline'))
    const app = await addPhone({ account: { sync: false }, settings: { autoBackupStatus } })
    expect(await app.SyncService.openSync()).toBe('already open')
    await app.SyncService.shutdownSync()
    expect((await app.restart()).SyncService.isSyncOn()).toBe(false)
  })
})

describe('a change of user', () => {
  test("lets the account's settings win, also where an earlier version has synced it before", async () => {
    const { addPhone, addAnonymousPhone } = startWorld()
    await syncAll(await addPhone({ settings: { weekStart: 3 } }))
    const b = await addAnonymousPhone({ periods: [-30] })
    await b.plantSetting(1001, 'syncState', { on: false, lastSyncTime: 1 })
    tick()
    await b.SettingService.saveSetting('weekStart', 4)
    await whileTimePasses(b.LoginService.loginByType('wechat'))
    expect(b.SettingService.getSetting('weekStart')).toBe(3)
  })

  test.each([true, false])('sends and stores nothing more of the last one, with her sync on: %s', async (sync) => {
    const { ada, bea, shared } = await startJoined(sync)
    await weigh(bea, 60)
    await syncAll(bea)
    await rename(ada, keyOfMe(ada), 'Ada')
    expect(queueOf(ada)).toContain(`member on ${shared}`)
    const release = ada.phone.network.holdAnswer('pullSyncRecords')
    const round = ada.SyncService.startSync()
    await ada.phone.settle()

    await ada.LoginService.logout()
    const requests = ada.phone.network.requests.length
    release()
    await round
    await passTime(60_000)
    expect(ada.phone.rows('events_v2')).toEqual([])
    // They wait for her return, out of the next user's way.
    expect(new Set(ada.phone.rows('sync_list').map(({ stream_key }) => String(stream_key).split('/')[1]))).toEqual(
      new Set(['1001']),
    )
    expect(await ada.SettingService.fetchSettingValue(1001, 'syncState')).toMatchObject({
      on: false,
      lastSyncTimes: {},
    })
    expect(ada.phone.network.requests).toHaveLength(requests)
    expect(await ada.SyncService.openSync()).toBe('not login')
  })

  test.each([
    { trouble: 'none', endpoint: '' },
    { trouble: 'no network at first', endpoint: 'querySyncStreams' },
    { trouble: 'a push that is late', endpoint: 'pushSyncRecords' },
  ])('makes two phones\' "me" one person with all her records (trouble: $trouble)', async ({ endpoint }) => {
    const { addAnonymousPhone, server } = startWorld()
    const a = await addAnonymousPhone({ periods: [-60], settings: { weekStart: 3 } })
    tick(60_000)
    const b = await addAnonymousPhone({ periods: [-30], settings: { weekStart: 4 } })
    const isLate = endpoint === 'pushSyncRecords'
    const release = isLate ? b.phone.network.hold(endpoint) : b.phone.network.drop(endpoint)
    if (!endpoint) await a.LoginService.loginByType('apple')
    const signIn = b.LoginService.loginByType('apple')
    await b.phone.settle()
    await weigh(b, 51)
    if (endpoint) {
      await a.LoginService.loginByType('apple')
      await syncAll(a)
    }
    release()
    await signIn
    tick(30_000)
    await syncAll(b, a)

    expect(syncedRows(b)).toEqual(syncedRows(a))
    expect([namesOn(a), a.PeriodService.getPeriods().length, weightOn(a)]).toEqual([['Me'], 2, 51])
    expect(b.SettingService.getSetting('weekStart')).toBe(3)
    expect(server.records.streamsOf(1001)).toEqual([PRIVATE, keyOfMe(a)])
  })
})

test.each([500, 1])(
  'an account with two "me" keeps each with her records, on every phone (pages of %i)',
  async (pageSize) => {
    const { a, server, plant, addAnonymousPhone } = await startInStep()
    const other = { ...a.MemberService.getMe(), recordKey: '5@1001', createTime: 5, name: 'Other' }
    const me = keyOfMe(a)
    for (const streamKey of [PRIVATE, other.recordKey]) plant(streamKey, 'member', other)
    plant(other.recordKey, 'period', period('7@1001', other.recordKey))
    server.streams.pageSize = pageSize
    const c = await addAnonymousPhone()
    await whileTimePasses(c.LoginService.loginByType('wechat'))
    await syncAll(a, c)
    expect([weightOn(c, me), c.PeriodService.getPeriods(other.recordKey).length]).toEqual([50, 1])
    expect(syncedRows(c)).toEqual(syncedRows(a))
  },
)

test.each([500, 1])(
  'a restored "me" with another key takes the place of hers on every phone (pages of %i)',
  async (pageSize) => {
    const { a, b, server, addAnonymousPhone } = await startInStep()
    server.streams.pageSize = pageSize
    await b.PeriodService.startPeriod(day)
    const me = { ...a.MemberService.getMe(), recordKey: '5@1001', createTime: 5, name: 'Restored' }
    const items = [{ module: 'app', recordType: 'member', record: me }]
    await weigh(a, 51)
    tick()
    await a.SyncService.command((change) => a.SyncService.putRestored(change, items))
    tick(30_000)
    await syncAll(a, b)
    const c = await addAnonymousPhone()
    await whileTimePasses(c.LoginService.loginByType('wechat'))
    await syncAll(c)
    for (const app of [a, b, c])
      expect([namesOn(app), weightOn(app), app.PeriodService.getPeriods().length]).toEqual([['Restored', 'Mia'], 51, 1])
  },
)

describe('a shared member', () => {
  test('is followed with her own sync off, and only "me" goes out, so that the owner sees who has joined', async () => {
    const { ada, bea, shared, server } = await startJoined(false)
    expect(bea.MemberService.getMe().members).toMatchObject([{ recordKey: keyOfMe(ada), userId: 1001 }])
    expect(bea.MemberService.getMember(keyOfMe(ada))).toBeDefined()

    await weigh(bea, 60)
    const restarted = await ada.restart()
    await syncAll(bea, restarted)
    expect(weightOn(restarted, shared)).toBe(60)
    expect(server.records.streamsOf(1001)).toEqual([])
  })

  test('is let go of when the owner ends the share', async () => {
    const { ada, bea, shared } = await startJoined(true)
    await bea.MemberService.removeMember(shared, keyOfMe(ada), 1001)
    await syncAll(bea, ada)
    expect(ada.MemberService.getCurMemberKey()).toBe(keyOfMe(ada))
    const seen = ada.phone.network.sent('pullSyncRecords').length
    await ada.SyncService.startSync()
    expect(ada.phone.network.sent('pullSyncRecords').slice(seen)).not.toContainEqual(
      expect.objectContaining({ streamKey: shared }),
    )
  })

  test('whose stream the server refuses keeps none of hers from going out', async () => {
    const { ada, server, onServer } = await startJoined(true)
    server.database.run('delete from shares')
    const { recordKey } = await ada.MemberService.saveMember(ada.MemberService.newMember('local', 'Mia'))
    await passTime(60_000)
    expect(onServer(recordKey)).toMatchObject([{ name: 'Mia' }])
  })

  test('whom a friend has invented is followed by nobody', async () => {
    const { a, plant } = await startInStep()
    const { MemberService: members } = a
    const me = members.getMe()
    const relation = { recordKey: me.recordKey, userId: 1001, writable: false }
    for (const recordKey of ['5@1002', 'a/5@1002']) {
      plant(me.recordKey, 'member', { ...me, recordKey, ownerId: 1002, members: [relation] })
    }
    await syncAll(a)
    expect([members.isMemberReadable('5@1002'), members.getMember('a/5@1002')]).toEqual([false, undefined])
  })

  test('whom she joins on one phone stays current when the other hears of it', async () => {
    const { a, b, addPhone } = await startInStep()
    const bea = await addPhone({ account: { name: 'bea' } })
    await syncAll(bea)
    const shared = keyOfMe(bea)
    await a.ServerService.joinMemberInvite((await bea.ServerService.fetchInviteCode(shared))!.inviteCode)
    await a.SyncService.forceQueryStreams(shared)
    await joinMember(a.MemberService, shared)
    await a.SyncService.startSync()
    await b.SyncService.startSync()
    await b.SyncService.startSync()
    expect((await b.restart()).MemberService.getCurMember()?.recordKey).toBe(shared)
  })

  test('is pulled by a round of its own, whose failure the caller hears of', async () => {
    const { a } = await startInStep()
    const release = a.phone.network.holdAnswer('pullSyncRecords', { times: 1 })
    void a.SyncService.startSync()
    await a.phone.settle()
    const joining = a.SyncService.forceQueryStreams('1@77')
    release()
    await expect(joining).rejects.toThrow('another account')
  })
})

describe('waiting until all is synced', () => {
  test('takes a round that began afterwards, tells of each page, and fails with a round', async () => {
    const { a, b, server } = await startInStep()
    const release = a.phone.network.holdAnswer('pullSyncRecords', { skip: 2, times: 1 })
    void a.SyncService.startSync()
    await a.phone.settle()
    for (const back of [0, 40, 80]) await b.PeriodService.startPeriod(DateTimeUtil.addDays(day, -back), true)
    await b.SyncService.startSync()
    server.streams.pageSize = 1

    const onProgress = vi.fn()
    const periods = a.SyncService.untilSynced({ onProgress }).then(() => a.PeriodService.getPeriods())
    release()
    await passTime(5000)
    expect(await periods).toHaveLength(3)
    expect(onProgress).toHaveBeenCalledTimes(3)

    a.phone.network.refuse('pullSyncRecords', 'busy')
    await expect(a.SyncService.untilSynced()).rejects.toThrow('busy')
  })

  test('can end with the download, before all of it has been sent back', async () => {
    const { addPhone } = startWorld()
    const events = Array.from({ length: 250 }, (_, back) => ({ day: -back, event: Weight, value: 55 }))
    await syncAll(await addPhone({ events }))
    const app = await addPhone()
    await app.SyncService.untilSynced({ pullOnly: true })
    expect([app.phone.rows('events_v2').length, queueOf(app).length]).toEqual([250, 151])
  })

  test.each([true, false])('by force leaves nothing on the phone alone, with sync on: %s', async (sync) => {
    const { addPhone, onServer } = startWorld()
    let app = await addPhone({ account: { sync } })
    const force = () => Promise.all([app.SyncService.untilSynced({ force: true }), passTime(5000)])
    await force()
    app = await app.restart()
    await weigh(app, 51)
    // As a restored one is stored.
    await app.PeriodService.saveRecord('periods', newPeriod(app.PeriodService, day, day), false)
    await force()

    // The member, the weight and the period.
    expect(onServer(keyOfMe(app))).toHaveLength(3)
    expect(app.SyncService.isSyncOn()).toBe(sync)
  })
})
