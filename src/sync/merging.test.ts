import { expect, test } from 'vitest'

import { MemberType } from '@/domain/records'
import type { TestApp } from '@/shell/testing/startTestApp'

import { keyOfMe, rename, startWorld, syncAll, syncedRows, tick, whileTimePasses } from './testing/phones'

const day = new Date('2026-03-10T10:00').getTime()

const personOn = ({ MemberService: members, PeriodService: periods }: TestApp, memberKey: string) => {
  const { name, setting } = members.getMember(memberKey)!
  const { recordMode, periodDays, calendarMarker } = setting
  const isPregnant = periods.getActivePhaseRecord(memberKey, 'pregnancy') !== undefined
  return { name, periodDays, recordMode, calendarMarker, isPregnant }
}

async function startTwo() {
  const world = startWorld()
  const a = await world.addPhone({ periods: ['2026-01-01', '2026-02-01'], members: [{ name: 'Mia' }] })
  const b = await world.addPhone()
  await syncAll(a, b)
  return { ...world, a, b, me: keyOfMe(a) }
}

test.each<[string, (world: Awaited<ReturnType<typeof startTwo>>) => Promise<TestApp>]>([
  [
    'she signs in on a new one',
    async ({ addAnonymousPhone }) => {
      const c = await addAnonymousPhone()
      await whileTimePasses(c.LoginService.loginByType('wechat'))
      return c
    },
  ],
  ['she starts the application on the other', ({ b }) => b.restart()],
  [
    'she renames herself on the other',
    async ({ b, me }) => {
      await rename(b, me, 'Ada')
      return b
    },
  ],
])('what she has entered on a phone without a network stays when %s', async (_what, act) => {
  const world = await startTwo()
  const { a, me } = world
  const { recordKey: mia } = await a.MemberService.saveMember(a.MemberService.newMember(MemberType.Local, 'Mia'))
  await syncAll(a, world.b)
  const reconnect = a.phone.network.drop('*')
  tick(60_000)
  await rename(a, mia, 'Mina')
  await a.MemberService.updateMemberSetting(me, 'periodDays', 33)
  await a.MemberService.enterPregnancy(a.MemberService.getMe(), { startDate: day })

  tick(60_000)
  const other = await act(world)
  await syncAll(other)
  reconnect()
  await syncAll(a, other)
  expect(personOn(a, mia).name).toBe('Mina')
  const expected = { periodDays: 33, recordMode: 'pregnancy', calendarMarker: 'pregnancyWeekDay', isPregnant: true }
  expect(personOn(a, me)).toMatchObject(expected)
  expect(syncedRows(other)).toEqual(syncedRows(a))
})
