import { describe, expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { MemberType } from '@/domain/records'
import { linkMember, redeemCode } from '@/engine/members/joining'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { widgetStandInContent } from '@/platform/widget-store/standIn'
import { alarmsOf, dayBefore, setSystemPermission } from '@/reminders/testing/remindedPhone'
import type { TestApp } from '@/shell/testing/startTestApp'
import { keyOfMe, passTime, rename, startWorld, syncAll, tick, whileTimePasses } from '@/sync/testing/phones'

import { listFriends } from './friends/listFriends'
import { fetchCode, remove, setRight, share } from './testing/sharing'

const READ_ONLY = 'Your friend has set you as read-only'
const day = DateTimeUtil.parseDateStr

/** Ada keeps the records of her daughter Mia. Bea and Cleo have accounts of their own. */
async function startFriends(sync = true) {
  const world = startWorld()
  const ada = await world.addPhone({ periods: ['2026-02-20'], members: [{ name: 'Mia', periods: ['2026-03-01'] }] })
  const bea = await world.addPhone({ periods: ['2026-02-10'], account: { name: 'bea', sync } })
  const cleo = await world.addPhone({ account: { name: 'cleo', sync } })
  await syncAll(ada, bea, cleo)
  const mia = ada.MemberService.getMembers()[1]!.recordKey
  const friends = () =>
    listFriends(ada.MemberService, mia).map(({ face, relation }) => [face.userName, relation.writable])
  const periodsOn = (app: TestApp) => app.PeriodService.getPeriods(mia).map(({ beginDate }) => beginDate)
  const leave = (app: TestApp) => app.MemberService.deleteMember(app.MemberService.getMember(mia))
  return { ...world, ada, bea, cleo, mia, friends, periodsOn, leave }
}

const namesOn = ({ MemberService: members }: TestApp) =>
  members.getNetMembers().map((member) => members.getMemberName(member, true))

describe.each([true, false])('with the sync of the friends on: %s', (sync) => {
  test('a reader sees the member and no other, a writer records too, and the right can be taken back', async () => {
    const { ada, bea, cleo, mia, friends, periodsOn, onServer } = await startFriends(sync)
    await share(ada, bea, mia)
    await share(ada, cleo, mia)
    expect([namesOn(bea), bea.MemberService.getCurMemberKey()]).toEqual([['Mia@ada'], mia])
    expect(bea.PeriodService.getPeriods(keyOfMe(ada))).toEqual([])
    expect(ada.PeriodService.getPeriods(keyOfMe(bea))).toEqual([])
    expect(ada.MemberService.getMember(keyOfMe(bea))?.networkInfo.userName).toBe('bea')
    expect(namesOn(ada)).toEqual([])
    expect(onServer(keyOfMe(bea)).length > 0).toBe(sync)
    await expect(bea.PeriodService.startPeriod(day('2026-02-01'))).rejects.toThrow(READ_ONLY)

    await setRight(ada, bea, mia, true)
    await syncAll(ada, bea)
    await bea.PeriodService.startPeriod(day('2026-02-01'))
    await bea.EventService.addEventValue(EventType.Weight, undefined, { time: Date.now(), value: 41 })
    await bea.MemberService.updateMemberSetting(mia, 'periodDays', 30)
    await syncAll(bea, ada, cleo)
    for (const app of [ada, cleo]) {
      expect(periodsOn(app)).toEqual(['2026-02-01', '2026-03-01'])
      expect(app.EventService.getLastEvent(EventType.Weight, mia)).toMatchObject({
        detail: { values: [{ value: 41 }] },
      })
      expect(app.MemberService.getMemberSetting(mia).periodDays).toBe(30)
    }
    expect(friends()).toEqual([
      ['bea', true],
      ['cleo', false],
    ])

    await setRight(ada, bea, mia, false)
    await syncAll(ada)
    await bea.PeriodService.startPeriod(day('2026-01-01'))
    await syncAll(bea, ada)
    expect(periodsOn(ada)).toHaveLength(2)
    await expect(bea.PeriodService.cancelPeriod(day('2026-02-01'))).rejects.toThrow(READ_ONLY)
  })

  test.each(['is removed', 'leaves'])(
    'who %s gets nothing more, and misses nothing when she joins again',
    async (how) => {
      const { ada, bea, cleo, mia, friends, periodsOn, leave } = await startFriends(sync)
      await share(ada, bea, mia)
      await share(ada, cleo, mia)
      await setRight(ada, bea, mia, true)
      await syncAll(ada, bea)

      await (how === 'leaves' ? leave(bea) : remove(ada, bea, mia))
      await ada.PeriodService.startPeriod(day('2026-02-01'), false, mia)
      await syncAll(ada, bea, cleo)
      expect([namesOn(bea), bea.MemberService.getCurMemberKey()]).toEqual([[], keyOfMe(bea)])
      expect([periodsOn(bea).length, periodsOn(cleo).length]).toEqual([1, 2])
      expect(friends()).toEqual([['cleo', false]])

      const again = await bea.restart()
      await share(ada, again, mia)
      expect([namesOn(again), periodsOn(again).length]).toEqual([['Mia@ada'], 2])
      expect(friends()).toEqual([
        ['cleo', false],
        ['bea', false],
      ])
    },
  )

  type World = Awaited<ReturnType<typeof startFriends>>
  test.each<[string, (world: World) => Promise<unknown>]>([
    ['removes her', ({ ada, bea, mia }) => remove(ada, bea, mia)],
    ['deletes the member', ({ ada, leave }) => leave(ada).then(() => syncAll(ada))],
    ['deletes her account', ({ ada }) => ada.LoginService.cancelAccount()],
    ['renews her account', ({ ada }) => ada.LoginService.renewAccount()],
  ])('when the owner %s, the reminders and the widget let go of the member', async (_, end) => {
    const world = await startFriends(sync)
    const { ada, bea, mia, logged } = world
    const held = () => [alarmsOf(bea).join(), JSON.stringify(widgetStandInContent(bea.phone.keyValueStore).read())]
    await share(ada, bea, mia)
    await setRight(ada, bea, mia, true)
    await syncAll(ada, bea)
    setSystemPermission(bea, 'authorized')
    await bea.NotifyService.saveNotifyPermission(true)
    await bea.NotifyService.saveMemberReminder(mia, 'soon', dayBefore)
    await passTime(5000)
    for (const text of held()) expect(text).toContain('Mia')

    await whileTimePasses(end(world))
    await passTime(60_000)
    expect([namesOn(bea), bea.MemberService.getCurMemberKey()]).toEqual([[], keyOfMe(bea)])
    for (const text of held()) expect(text).not.toContain('Mia')
    await expect(bea.PeriodService.startPeriod(day('2026-02-01'), false, mia)).rejects.toThrow(READ_ONLY)
    await syncAll(bea)
    expect(logged).not.toHaveBeenCalled()
  })

  test('a join that the network has broken off is finished without her', async () => {
    const { ada, bea, mia, friends } = await startFriends(sync)
    const memberKey = await redeemCode(bea, await fetchCode(ada, mia))
    const reconnect = bea.phone.network.drop('*')
    await expect(whileTimePasses(linkMember(bea, memberKey))).rejects.toThrow(/./)
    reconnect()
    const again = await bea.restart()
    await passTime(60_000)
    await syncAll(ada)
    expect([namesOn(again), again.MemberService.getCurMemberKey()]).toEqual([['Mia@ada'], keyOfMe(again)])
    expect(friends()).toEqual([['bea', false]])
  })

  test('who is removed before the owner has heard of her joining keeps nothing of the member', async () => {
    const { ada, bea, mia } = await startFriends(sync)
    await whileTimePasses(linkMember(bea, await redeemCode(bea, await fetchCode(ada, mia))))
    await ada.ServerService.removeMemberInvite(mia, bea.MemberService.getUserId())
    await passTime(60_000)
    expect([namesOn(bea), bea.MemberService.getCurMemberKey()]).toEqual([[], keyOfMe(bea)])
  })

  test('a friend who deletes her account leaves the list', async () => {
    const { ada, bea, mia, friends } = await startFriends(sync)
    await share(ada, bea, mia)
    await whileTimePasses(bea.LoginService.cancelAccount())
    await syncAll(ada)
    expect(friends()).toEqual([])
  })
})

test('her other phone follows her into a share, out of it and in again', async () => {
  const { ada, bea, mia, addPhone, leave } = await startFriends()
  const tablet = await addPhone({ account: { name: 'bea' } })
  await share(ada, bea, mia)
  await syncAll(tablet)
  expect([namesOn(tablet), tablet.MemberService.getCurMemberKey()]).toEqual([['Mia@ada'], keyOfMe(bea)])
  await whileTimePasses(linkMember(tablet, await redeemCode(tablet, await fetchCode(ada, mia))))
  expect(tablet.MemberService.getCurMemberKey()).toBe(mia)
  const restarted = await tablet.restart()
  expect(restarted.MemberService.getCurMemberKey()).toBe(mia)
  await leave(bea)
  await syncAll(bea, restarted)
  expect([namesOn(restarted), restarted.MemberService.getCurMemberKey()]).toEqual([[], keyOfMe(bea)])

  tick(31_000)
  await share(ada, bea, mia)
  await syncAll(restarted)
  expect(namesOn(restarted)).toEqual(['Mia@ada'])
})

test('a member whom she has left on one phone and joins again on the other shows on both', async () => {
  const { ada, bea, mia, addPhone, leave } = await startFriends()
  const tablet = await addPhone({ account: { name: 'bea' } })
  await syncAll(tablet)
  await share(ada, tablet, mia)
  await syncAll(ada, bea, tablet)
  tick(31_000)
  await leave(tablet)
  await syncAll(ada, bea, tablet)
  await share(ada, bea, mia)
  tick(31_000)
  await syncAll(tablet)
  expect(namesOn(tablet)).toEqual(['Mia@ada'])
})

test('her other phone may look while she is joining, before the member names her', async () => {
  const { ada, bea, mia, addPhone } = await startFriends()
  const tablet = await addPhone({ account: { name: 'bea' } })
  const memberKey = await redeemCode(bea, await fetchCode(ada, mia))
  await syncAll(tablet)
  await whileTimePasses(linkMember(bea, memberKey))
  tick(31_000)
  await syncAll(bea, tablet)
  expect(namesOn(tablet)).toEqual(['Mia@ada'])
})

test('every command refuses a reader, but for the order of her list', async () => {
  const { ada, bea, mia } = await startFriends()
  await share(ada, bea, mia)
  await setRight(ada, bea, mia, true)
  await syncAll(ada, bea)
  const { EventService: events, MemberService: members, PeriodService: periods } = bea
  const tea = { time: Date.now(), value: 'tea' }
  const logged = await events.addEventValue(EventType.Diary, undefined, tea)
  await syncAll(bea, ada)
  await setRight(ada, bea, mia, false)
  await syncAll(ada, bea)

  const stored = () => ['members_v2', 'periods_v2', 'events_v2'].map((table) => bea.phone.rows(table))
  const before = stored()
  for (const command of [
    () => events.addEventValue(EventType.Weight, undefined, { time: Date.now(), value: 41 }),
    () => events.removeEventValue(EventType.Diary, Date.now(), tea),
    () => events.saveSortedEventTypes(mia, [EventType.Weight]),
    () => periods.stopPeriod(day('2026-03-03')),
    () => periods.updatePeriodStartTime(day('2026-03-01'), Date.now()),
    () => members.updateMemberSetting(mia, 'isMinor', true),
  ]) {
    await expect(command()).rejects.toThrow(READ_ONLY)
  }
  await events.replaceEventsValue([logged!], 'tea', 'coffee')
  expect(stored()).toEqual(before)
  await members.saveSortKey(mia, 1)
  expect(members.getReadableMembers()[0]?.recordKey).toBe(mia)
})

test('a friend stays listed until the server has removed her', async () => {
  const { ada, bea, mia, friends } = await startFriends()
  await share(ada, bea, mia)
  ada.phone.network.drop('removeMemberInvite', { times: 1 })
  await expect(remove(ada, bea, mia)).rejects.toThrow(/./)
  expect(friends()).toHaveLength(1)
  await remove(ada, bea, mia)
  expect(friends()).toEqual([])
})

test('a friend who leaves without the server is told, stays out, and can still be removed', async () => {
  const { ada, bea, mia, friends, periodsOn, leave } = await startFriends()
  await share(ada, bea, mia)
  bea.phone.network.drop('quitMemberInvite')
  await expect(leave(bea)).rejects.toThrow(/./)
  await rename(ada, mia, 'Mimi')
  await ada.PeriodService.startPeriod(day('2026-02-01'), false, mia)
  await syncAll(ada, bea, ada)
  expect([namesOn(bea), periodsOn(bea), friends()]).toEqual([[], ['2026-03-01'], [['bea', false]]])
  await remove(ada, bea, mia)
  expect(friends()).toEqual([])
})

test.each(['starts again', 'joins again'])(
  'the server hears of a leave without a network when the friend %s',
  async (how) => {
    const { ada, bea, mia, friends, leave } = await startFriends()
    await share(ada, bea, mia)
    const reconnect = bea.phone.network.drop('*')
    await expect(leave(bea)).rejects.toThrow(/./)
    reconnect()
    const startsAgain = how === 'starts again'
    const app = startsAgain ? await bea.restart() : bea
    if (startsAgain) {
      await app.phone.settle()
      await syncAll(ada)
      expect(friends()).toEqual([])
    }
    await share(ada, app, mia)
    await (await app.restart()).phone.settle()
    await syncAll(ada)
    expect(friends()).toEqual([['bea', false]])
    expect(bea.phone.network.sent('quitMemberInvite')).toHaveLength(2)
  },
)

describe('joining', () => {
  test('a code is sent trimmed and in capitals, and a blank, a wrong and her own one are refused', async () => {
    const { ada, bea, mia } = await startFriends()
    const code = await fetchCode(ada, mia)
    await expect(redeemCode(bea, '  ')).rejects.toThrow('Enter the invite code~')
    expect(bea.phone.network.sent('joinMemberInvite')).toEqual([])
    await expect(redeemCode(bea, 'NOPE')).rejects.toThrow('invalid or expired')
    await expect(redeemCode(ada, code)).rejects.toThrow('your own invitation')
    expect(await redeemCode(bea, ` ${code.toLowerCase()} `)).toBe(mia)
  })

  test('the code of a member whom she follows already switches to that member', async () => {
    const { ada, bea, mia } = await startFriends()
    await share(ada, bea, mia)
    await bea.MemberService.saveSetting('curMemberKey', keyOfMe(bea))
    await share(ada, bea, mia)
    expect(bea.MemberService.getCurMemberKey()).toBe(mia)
  })

  test('it takes one pause when the member arrives at once, and is given up after ten', async () => {
    const { ada, bea, cleo, mia } = await startFriends()
    const code = await fetchCode(ada, mia)
    const timeOf = async (work: Promise<unknown>, start = Date.now()) => work.then(() => Date.now() - start)
    expect(await whileTimePasses(timeOf(linkMember(bea, await redeemCode(bea, code))))).toBe(2000)

    await ada.SyncService.shutdownSync()
    const unsent = await ada.MemberService.saveMember(ada.MemberService.newMember(MemberType.Local, 'Zoe'))
    const link = linkMember(cleo, await redeemCode(cleo, await fetchCode(ada, unsent.recordKey)))
    expect(await whileTimePasses(timeOf(link.catch(() => undefined)))).toBe(20_000)
    await expect(link).rejects.toThrow('Failed to get user data')
  })

  test('a member whom she had left counts only when all that she has missed is there', async () => {
    const { ada, bea, mia, server, leave, periodsOn } = await startFriends()
    await share(ada, bea, mia)
    await leave(bea)
    for (const month of ['05', '06', '07', '08', '09', '10']) {
      await ada.PeriodService.startPeriod(day(`2025-${month}-01`), true, mia)
    }
    await syncAll(ada)
    server.streams.pageSize = 1
    tick()
    await whileTimePasses(linkMember(bea, await redeemCode(bea, await fetchCode(ada, mia))))
    expect([namesOn(bea), periodsOn(bea).length]).toEqual([['Mia@ada'], 7])
  })

  test('who does not know yet that she was removed joins again', async () => {
    const { ada, bea, mia, server, friends, periodsOn } = await startFriends()
    await share(ada, bea, mia)
    await remove(ada, bea, mia)
    for (const month of ['05', '06', '07', '08', '09', '10']) {
      await ada.PeriodService.startPeriod(day(`2025-${month}-01`), true, mia)
    }
    await syncAll(ada)
    server.streams.pageSize = 1
    await whileTimePasses(linkMember(bea, await redeemCode(bea, await fetchCode(ada, mia))))
    await passTime(60_000)
    await syncAll(ada)
    expect([namesOn(bea), periodsOn(bea).length, friends()]).toEqual([['Mia@ada'], 7, [['bea', false]]])
  })

  test('the wait goes on for as long as records are arriving', async () => {
    const { addPhone, bea, server } = await startFriends()
    const dora = await addPhone({ periods: Array.from({ length: 30 }, (_, n) => -30 * n), account: { name: 'dora' } })
    await syncAll(dora)
    await rename(dora, keyOfMe(dora), 'Dora')
    await syncAll(dora)
    server.streams.pageSize = 1
    await share(dora, bea, keyOfMe(dora))
    expect(namesOn(bea)).toEqual(['Dora@dora'])
  })

  test('without a member of her own she gets one, under which she joins', async () => {
    const { ada, bea, mia } = await startFriends(false)
    await bea.MemberService.saveMember(bea.MemberService.newMember(MemberType.Local, 'Zoe'))
    await bea.MemberService.deleteMember(bea.MemberService.getMe())
    await share(ada, bea, mia)
    const [relation] = ada.MemberService.getMember(mia)!.members
    expect(bea.MemberService.isMe(bea.MemberService.getMember(relation?.recordKey))).toBe(true)
  })

  test('her relation survives a change of the member that overtakes it', async () => {
    const { ada, bea, mia, friends } = await startFriends()
    const memberKey = await redeemCode(bea, await fetchCode(ada, mia))
    const link = linkMember(bea, memberKey)
    await passTime(1900)
    await rename(ada, mia, 'Mimi')
    await ada.SyncService.startSync()
    await whileTimePasses(link)
    await passTime(30_000)
    expect([namesOn(bea), friends()]).toEqual([['Mimi@ada'], [['bea', false]]])
  })

  test('who leaves while another join of hers is under way stays out', async () => {
    const { ada, bea, mia, leave, friends } = await startFriends()
    await share(ada, bea, mia)
    const link = linkMember(bea, await redeemCode(bea, await fetchCode(ada, mia)))
    await passTime(500)
    await leave(bea)
    await expect(whileTimePasses(link)).rejects.toThrow('Failed to get user data')
    await passTime(60_000)
    expect([namesOn(bea), friends()]).toEqual([[], []])
  })

  test('lasts also where the server lists the member for her only once its record names her', async () => {
    const { ada, bea, mia, friends } = await startFriends()
    bea.phone.network.intercept('querySyncStreams', async (send) => {
      const answer = await (await send()).json()
      const { streamSyncTimes } = answer.data as { streamSyncTimes: { streamKey: string }[] }
      const listed = streamSyncTimes.filter(({ streamKey }) => streamKey !== mia || friends().length > 0)
      return Response.json({ ...answer, data: { streamSyncTimes: listed } })
    })
    await whileTimePasses(linkMember(bea, await redeemCode(bea, await fetchCode(ada, mia))))
    await passTime(60_000)
    await syncAll(ada, bea)
    expect([namesOn(bea), friends()]).toEqual([['Mia@ada'], [['bea', false]]])
  })

  test('a round that fails ends the link, and the same code leads on afterwards', async () => {
    const { ada, bea, mia } = await startFriends()
    const memberKey = await redeemCode(bea, await fetchCode(ada, mia))
    bea.phone.network.drop('pullSyncRecords', { times: 1 })
    await expect(whileTimePasses(linkMember(bea, memberKey))).rejects.toThrow(/./)
    tick()
    await share(ada, bea, mia)
    expect(namesOn(bea)).toEqual(['Mia@ada'])
  })
})

test.each(['the owner renames her on another phone', 'the friend changes her setting'])(
  'a right that has been withdrawn has ended, although in the same moment %s',
  async (what) => {
    const { ada, bea, mia, addPhone } = await startFriends()
    await share(ada, bea, mia)
    await setRight(ada, bea, mia, true)
    const tablet = await addPhone()
    await syncAll(ada, bea, tablet)
    const reconnect = ada.phone.network.drop('*')
    await setRight(ada, bea, mia, false)

    tick()
    const isFriend = what.includes('friend')
    if (isFriend) await bea.MemberService.updateMemberSetting(mia, 'periodDays', 33)
    else await rename(tablet, mia, 'Mina')
    await syncAll(isFriend ? bea : tablet)
    reconnect()
    await syncAll(ada, bea, tablet)
    for (const app of [ada, bea, tablet]) {
      const { name, setting, members } = app.MemberService.getMember(mia)!
      expect([name, setting.periodDays, members[0]?.writable]).toEqual(
        isFriend ? ['Mia', 33, false] : ['Mina', 28, false],
      )
    }
  },
)

test('whoever comes last into her list stands last, her own or shared', async () => {
  const { ada, bea, mia } = await startFriends()
  const names = () => bea.MemberService.getReadableMembers().map(({ name }) => name)
  await share(ada, bea, mia)
  await bea.MemberService.saveMember(bea.MemberService.newMember(MemberType.Local, 'Zoe'))
  expect(names()).toEqual(['Me', 'Mia', 'Zoe'])
  await rename(ada, keyOfMe(ada), 'Ada')
  await share(ada, bea, keyOfMe(ada))
  expect(names()).toEqual(['Me', 'Mia', 'Zoe', 'Ada'])
})

test('her order is hers, on all her phones, and nobody else is told', async () => {
  const { ada, bea, mia, addPhone } = await startFriends()
  const orderOn = (app: TestApp) => app.MemberService.getReadableMembers().map(({ name }) => name)
  await share(ada, bea, mia)
  const before = orderOn(ada)
  await bea.MemberService.saveSortKey(mia, 1)
  const tablet = await addPhone({ account: { name: 'bea' } })
  await syncAll(bea, tablet, ada)
  expect([orderOn(bea), orderOn(tablet), orderOn(ada)]).toEqual([['Mia', 'Me'], ['Mia', 'Me'], before])

  await ada.MemberService.saveSortKey(mia, 2_000_000)
  await rename(ada, mia, 'Mina')
  await syncAll(ada, bea)
  expect(orderOn(bea)).toEqual(['Mina', 'Me'])
})
