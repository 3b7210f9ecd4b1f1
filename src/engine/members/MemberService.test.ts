import { beforeEach, describe, expect, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import type { MemberRecord, MemberRelation, NetworkInfo } from '@/domain/records'
import { i18n } from '@/framework/i18n/I18nCore'
import { startTestApp, type TestApp } from '@/shell/testing/startTestApp'

import { startPregnancy } from '../cycle/testing/startCycle'
import { getOrCreateMe, joinMember } from './testing/steps'

const now = '2026-03-10T09:00'
const MEMBER_WRITES = /^(insert|update).* members_v2/
const SETTING_WRITES = /^(insert|update).* settings_v2/

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))

/** Signs her in without a server, and notes whose reminders are switched off. */
function standIn(app: TestApp, face?: NetworkInfo) {
  if (face) {
    vi.spyOn(app.LoginService, 'getUserAccessToken').mockReturnValue('token')
    vi.spyOn(app.LoginService, 'getNetworkInfo').mockReturnValue(face)
  }
  return vi.spyOn(app.NotifyService, 'restoreDefaultMemberNotify').mockResolvedValue()
}

async function start() {
  const app = await startTestApp({ now })
  const members = app.MemberService
  const add = (name: string) => members.saveMember(members.newMember('local', name))
  return { app, members, me: members.getMe(), add, reminders: standIn(app) }
}

describe('her own member', () => {
  test('is created at the first start, is current, and is the same after a restart', async () => {
    const { app, members, me } = await start()
    expect(me).toMatchObject({ recordKey: `${Date.now()}@0`, extra: { initKey: 'me' } })
    expect(members.getSetting('curMemberKey')).toBe(me.recordKey)
    expect(await members.checkAndCreateDefaultMember()).toBeNull()

    const again = await app.restart()
    expect(again.MemberService.getMembers().map(({ recordKey }) => recordKey)).toEqual([me.recordKey])
  })

  test('is created once for callers that ask together, and afresh after a failure', async () => {
    const { app, members, me } = await start()
    await members.saveMember({ ...me, status: 0 })
    app.phone.failStatements(MEMBER_WRITES, { times: 1 })
    await expect(getOrCreateMe(members)).rejects.toThrow('full')

    const [first, second] = await Promise.all([getOrCreateMe(members), getOrCreateMe(members)])
    expect(second).toBe(first)
    expect(members.getMembers()).toEqual([first])
  })

  test('is not created while the member list cannot be read', async () => {
    const { app, me } = await start()
    const repair = app.phone.failStatements(/^select.* members_v2/)
    const blind = await app.restart()
    await expect(getOrCreateMe(blind.MemberService)).rejects.toThrow('members not loaded')
    await blind.EventService.addEventValue(EventType.Weight, Date.now(), { time: 1, value: 60 })

    repair()
    const mended = await blind.restart()
    expect(app.phone.rows('members_v2')).toHaveLength(1)
    expect(mended.MemberService.getCurMemberKey()).toBe(me.recordKey)
    expect(mended.EventService.getEventsByDate()).toHaveLength(1)
  })

  test('has a name that follows the language until she changes it', async () => {
    const { members, me, add } = await start()
    await i18n.changeLanguage('zh')
    expect(members.getMemberName({ ...me, name: 'Me' })).toBe('我')
    expect(members.getMemberName({ ...me, name: 'Ann' })).toBe('Ann')
    expect(members.getMemberName(await add('Me'))).toBe('Me')
    expect(members.getMemberName(await add(''))).toBe('Tessamoor')
  })
})

describe('several members', () => {
  test('stand in the order of their creation, also within one millisecond', async () => {
    const { members, me, add } = await start()
    const added = [await add('Ann'), await add('Bea')]
    expect(members.getMembers()).toEqual([me, ...added])
  })

  test('take their reminders with them when they go', async () => {
    const { members, me, add, reminders } = await start()
    const [ann, bea] = [await add('Ann'), await add('Bea')]
    await members.deleteMember(me)
    await members.deleteMember(ann)
    expect(reminders.mock.calls.flat()).toEqual([me.recordKey, ann.recordKey])
    expect(members.getCurMember()).toBe(bea)
  })

  test.each([
    { step: 'the deletion', pattern: MEMBER_WRITES, skip: 0 },
    { step: 'the new own member', pattern: MEMBER_WRITES, skip: 1 },
    { step: 'the current member', pattern: SETTING_WRITES, skip: 0 },
  ])('deleting the only one can be repeated after saving $step failed', async ({ pattern, skip }) => {
    const { app, members, me } = await start()
    app.phone.failStatements(pattern, { skip, times: 1 })
    await expect(members.deleteMember(me)).rejects.toThrow('full')

    await members.deleteMember(me)
    expect(members.getMember(me.recordKey)?.status).toBe(0)
    expect(members.getMembers()).toEqual([members.getCurMember()])
    expect(members.isMe(members.getCurMember())).toBe(true)
  })
})

describe('the member setting', () => {
  test.each([
    { stored: {}, read: { periodDays: 28, recordMode: 'period', ovulationType: 'none', ovulationMinor: false } },
    { stored: { showOvulation: true, periodDays: 30 }, read: { periodDays: 30, ovulationType: 'ovulation' } },
    { stored: JSON.parse('{"__proto__":{},"periodDays":30}'), read: { periodDays: 30 } },
  ])('stored as $stored is read complete', async ({ stored, read }) => {
    const { members, me } = await start()
    await members.saveMember({ ...me, setting: stored })
    expect(members.getMemberSetting()).toMatchObject(read)
  })

  test('keeps every one of several changes started together', async () => {
    const { app, members, me } = await start()
    const close = (type: EventType) =>
      members.updateMemberSettings(null, ({ closedEvents }) => ({ closedEvents: [...closedEvents, type] }))
    await Promise.all([
      members.updateMemberSetting(null, 'periodDays', 31),
      close(EventType.Weight),
      close(EventType.Height),
      app.EventService.saveSortedEventTypes(undefined, [EventType.Pain, EventType.Flow]),
      members.changeRecordMode(me, 'health'),
    ])
    expect((await app.restart()).MemberService.getMemberSetting()).toMatchObject({
      periodDays: 31,
      recordMode: 'health',
      sortedEvents: [5, 4],
      closedEvents: [1, 13, 4, 12, 5, 17],
    })
  })

  test('is not saved when nothing changes', async () => {
    const { members, me } = await start()
    await members.updateMemberSettings(null, { periodDays: 28, closedEvents: [] })
    expect(await members.changeRecordMode(me, 'period')).toEqual({ ok: true, code: 'unchanged' })
    expect(members.getMe()).toBe(me)
  })

  test('stays as it was when the write fails', async () => {
    const { app, members, me } = await start()
    app.phone.failStatements(MEMBER_WRITES, { times: 1 })
    await expect(members.changeRecordMode(me, 'health')).rejects.toThrow('full')
    expect(members.isCurMemberHealthMode()).toBe(false)
    expect(await members.changeRecordMode(me, 'health')).toEqual({ ok: true, code: 'updated' })
  })
})

describe('entering a pregnancy', () => {
  const startDate = new Date('2026-02-01T00:00').getTime()

  test('starts the phase and switches the mode', async () => {
    const { members, me } = await start()
    expect(await members.enterPregnancy(me, { startDate, startSource: 'lmp' })).toMatchObject({
      ok: true,
      code: 'started',
    })
    expect(members.getRecords('phases')).toMatchObject([{ startDate: '2026-02-01', extra: { startSource: 'lmp' } }])
    expect(members.getMemberSetting().recordMode).toBe('pregnancy')
  })

  test('leaves the mode alone when the phase cannot be saved', async () => {
    const { app, members, me } = await start()
    app.phone.failStatements(/^insert.* phases/)
    expect(await members.enterPregnancy(me, { startDate })).toMatchObject({ ok: false })
    expect(members.getMemberSetting().recordMode).toBe('period')
  })

  test.each([
    { name: 'stores no phase', wasOpen: false, phasesLeft: 0 },
    { name: 'keeps one that was open before', wasOpen: true, phasesLeft: 1 },
  ])('$name when the mode cannot be saved, and can be repeated', async ({ wasOpen, phasesLeft }) => {
    const { app, members, me } = await start()
    if (wasOpen) await startPregnancy(app.PeriodService, startDate)
    app.phone.failStatements(MEMBER_WRITES, { times: 1 })
    expect(await members.enterPregnancy(me, { startDate })).toMatchObject({ ok: false, code: 'recordModeUpdateFailed' })
    expect(members.getRecords('phases')).toHaveLength(phasesLeft)
    expect(members.getMemberSetting().recordMode).toBe('period')

    expect(await members.enterPregnancy(me, { startDate })).toMatchObject({ ok: true })
    expect(members.getRecords('phases')).toHaveLength(1)
  })

  test('leaves the period and the phase that it would displace when the mode cannot be saved', async () => {
    const app = await startTestApp({
      now,
      history: { periods: ['2026-02-01'], phases: [{ type: 'noPeriod', start: '2026-01-01' }] },
    })
    app.phone.failStatements(MEMBER_WRITES)
    await app.MemberService.enterPregnancy(app.MemberService.getMe(), { startDate, startSource: 'lmp' })
    expect(app.PeriodService.getPeriods()).toMatchObject([{ beginDate: '2026-02-01', endDate: '2026-02-05' }])
    expect(app.PeriodService.getRecords('phases')).toMatchObject([{ phaseType: 'noPeriod', endDate: null }])
  })
})

describe('sharing', () => {
  const face: NetworkInfo = { userId: 7, userName: 'Zoe', avatarUri: null }
  const ownerFace: NetworkInfo = { userId: 9, userName: 'Ida', avatarUri: 'https://example.test/ida.png' }

  /** Signed in as user 7, with the own member of user 9 on the phone. */
  async function startSignedIn(relations: (me: MemberRecord) => MemberRelation[] = () => []) {
    const server = { isUp: true, calls: [] as Record<string, string | undefined>[] }
    const app = await startTestApp({
      now,
      fetch: async (url, init) => {
        const request = new Request(url, init)
        if (!server.isUp) throw new Error('offline')
        const params = Object.fromEntries(new URLSearchParams(await request.text()))
        if (params.memberKey) server.calls.push({ endpoint: request.url.split('/').pop(), ...params })
        return Response.json({ code: 0, data: { res: 1 } })
      },
    })
    const members = app.MemberService
    const reminders = standIn(app, face)
    await members.saveSetting('userId', face.userId)
    await app.reload()
    await members.checkAndCreateDefaultMember()
    const me = members.getMe()
    const shared = await members.saveRecord('members', {
      ...members.newMember('local', 'Mum'),
      recordKey: '1@9',
      ownerId: 9,
      networkInfo: ownerFace,
      members: relations(me),
    })
    return { app, members, me, shared, server, reminders }
  }

  test.each([
    { name: 'not named', relation: { recordKey: '5@5', userId: 5, writable: true }, read: false, write: false },
    { name: 'named by user id', relation: { recordKey: '', userId: 7, writable: true }, read: true, write: true },
    { name: 'named by her own member', relation: { writable: false }, read: true, write: false },
  ])('$name, she may read: $read, write: $write', async ({ relation, read, write }) => {
    const { members, shared } = await startSignedIn(({ recordKey }) => [{ recordKey, ...relation }])
    expect(members.getNetMembers().includes(shared)).toBe(read)
    expect(members.isMemberAuthed(shared, true)).toBe(write)
    expect((await members.changeRecordMode(shared, 'health')).code).toBe(write ? 'updated' : 'notWritable')
  })

  test("a shared member shows with her owner's name and avatar", async () => {
    const { members, me, shared } = await startSignedIn()
    expect(members.getMemberName(shared, true)).toBe('Mum@Ida')
    expect(members.getMemberAvatarUri(shared)).toBe(ownerFace.avatarUri)
    expect(members.getMemberOwnerName(me)).toBeNull()
  })

  test('she joins once, to read only, and the member becomes current', async () => {
    const { members, me } = await startSignedIn()
    await Promise.all([joinMember(members, '1@9'), joinMember(members, '1@9')])
    expect(members.getCurMember()?.members).toEqual([
      { recordKey: me.recordKey, userId: 7, writable: false, networkInfo: face },
    ])

    await members.saveSetting('curMemberKey', me.recordKey)
    await joinMember(members, '1@9')
    expect(members.getCurMemberKey()).toBe(me.recordKey)
  })

  test('deleting a shared member leaves her, and the server is told', async () => {
    const { members, me, shared, server, reminders } = await startSignedIn()
    await joinMember(members, '1@9')
    await members.deleteMember(shared)
    expect(members.getMember('1@9')).toMatchObject({ status: 1, members: [] })
    expect(members.getCurMemberKey()).toBe(me.recordKey)
    expect(server.calls).toMatchObject([{ endpoint: 'quitMemberInvite', memberKey: '1@9' }])
    expect(reminders).toHaveBeenCalledWith('1@9')
  })

  test('with the server gone she hears of it, and has left on this phone', async () => {
    const { members, shared, server } = await startSignedIn()
    await joinMember(members, '1@9')
    server.isUp = false
    await expect(members.deleteMember(shared)).rejects.toThrow()
    expect(members.getReadableMembers()).toEqual([members.getCurMember()])
  })

  test('the owner grants the right to write and removes a sharer; nobody else does', async () => {
    const sharer = { recordKey: '5@5', userId: 5, writable: false, networkInfo: { userId: 5 } }
    const { members, me, shared, server } = await startSignedIn(() => [sharer])
    expect(await members.updateMemberWritable('1@9', '5@5', true, 5)).toBe(shared)
    expect(await members.removeMember('1@9', '5@5', 5)).toBe(shared)

    await members.saveMember({ ...me, members: [sharer] })
    expect((await members.updateMemberWritable(me.recordKey, '5@5', true))?.members).toMatchObject([{ writable: true }])
    expect((await members.removeMember(me.recordKey, '5@5', 5))?.members).toEqual([])
    expect(server.calls).toMatchObject([{ endpoint: 'removeMemberInvite', memberKey: me.recordKey, memberId: '5' }])
  })

  test('her new name reaches her own members and her relations', async () => {
    const { members } = await startSignedIn(({ recordKey }) => [{ recordKey, userId: 7, writable: false }])
    const networkInfo = { ...face, userName: 'Zoë' }
    await members.command((change) => members.putNetworkInfo(change, networkInfo))
    expect(members.getMembers()).toMatchObject([
      { networkInfo },
      { networkInfo: ownerFace, members: [{ networkInfo }] },
    ])
  })

  test('loading completes what earlier versions left out', async () => {
    const { app, members, me } = await startSignedIn()
    await members.saveRecord('members', { ...me, networkInfo: {}, members: [{ recordKey: '1@9', writable: false }] })
    await app.reload()
    await app.phone.settle()
    expect(members.getMe()).toMatchObject({ networkInfo: face, members: [{ userId: 9, networkInfo: ownerFace }] })
  })
})
