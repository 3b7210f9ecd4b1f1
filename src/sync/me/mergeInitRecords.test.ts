import { expect, test } from 'vitest'

import { FIRST, heldBy, holdingsOf, startAccountPhone, twoMembers } from '@/account/testing/accountPhone'
import type { BaseRecord } from '@/framework/catalogue'
import type { PulledRecord } from '@/framework/modules/BaseModule'
import { share } from '@/members/testing/sharing'
import { alarmsOf, dayBefore, startRemindedPhone } from '@/reminders/testing/remindedPhone'

import { keyOfMe, startWorld, syncAll, tick } from '../testing/phones'

const item = <T extends BaseRecord>(recordType: string, record: T): PulledRecord => ({ recordType, record })

async function start() {
  const { app, login } = await startAccountPhone({ history: twoMembers })
  await login.loginByEmail('ada@example.com', 'pw')
  const me = app.MemberService.getMe()
  const merge = (...items: PulledRecord[]) =>
    login.command((change) => app.manager.modules.find(({ name }) => name === 'app')!.mergeSyncRecords(change, items))
  return { app, login, me, merge, accountMe: { ...me, id: 99, recordKey: '5@1', name: 'Ada' } }
}

test("the account's own member takes the place of this phone's, with all that was hers", async () => {
  const { app, login, me, merge, accountMe } = await start()
  const mia = app.MemberService.getCurMemberKey()
  const entry = { on: true, times: [] }
  await login.saveSetting('curMemberKey', me.recordKey)
  await login.saveSetting('notifySetting', { members: { [me.recordKey]: entry, [mia]: entry } })
  await login.saveSetting('noteDrafts', { [`${me.recordKey}/2026-03-09`]: 'hers', [`${mia}/2026-03-09`]: "Mia's" })
  login.updateRunningState('typedNotes', { [`${me.recordKey}/2026-03-09`]: 'hers, typed' })

  expect(await merge(item('member', accountMe))).toBe(1)
  expect(login.getRunningState('typedNotes')).toEqual({ '5@1/2026-03-09': 'hers, typed' })
  const { MemberService: members } = await app.restart()
  expect(holdingsOf(app)).toEqual(heldBy(FIRST).map((record) => record.replace('of Me', 'of Ada')))
  expect([members.getMembers().length, members.getMe().id, members.getCurMemberKey()]).toEqual([2, me.id, '5@1'])
  expect(members.getSetting('notifySetting').members).toEqual({ '5@1': entry, [mia]: entry })
  expect(members.getSetting('noteDrafts')).toEqual({ '5@1/2026-03-09': 'hers', [`${mia}/2026-03-09`]: "Mia's" })
})

test('her reminders ring once after she has taken the key', async () => {
  const { app, notify, me } = await startRemindedPhone('android')
  await notify.saveMemberReminder(me, 'a', dayBefore)
  const alarms = alarmsOf(app)
  const accountMe = { ...app.MemberService.getMe(), recordKey: '5@1' }
  await notify.command((change) =>
    app.SyncService.putRestored(change, [{ module: 'app', ...item('member', accountMe) }]),
  )
  expect(alarmsOf(app)).toEqual(alarms)
})

test('a tap that has waited behind the re-keying fails, and leaves no record without a member', async () => {
  const { app, merge, accountMe, me } = await start()
  void merge(item('member', accountMe))
  await expect(app.PeriodService.startPeriod(Date.parse('2026-01-02T10:00'), true, me.recordKey)).rejects.toThrow(
    'member',
  )
  expect(holdingsOf(app).join()).not.toContain('nobody')
})

test('she is re-keyed with all her records, or not at all', async () => {
  const { app, me, merge, accountMe } = await start()
  app.phone.failStatements(/^insert.* events_v2/)
  await expect(merge(item('member', accountMe))).rejects.toThrow('full')
  expect([holdingsOf(app), app.MemberService.getMe()]).toEqual([heldBy(FIRST), me])
})

test.each([{ ownerId: 2 }, { status: 0 }, { extra: {} }, { name: 5 }])(
  'a member with %o is not she',
  async (fields) => {
    const { app, me, merge, accountMe } = await start()
    await merge(item('member', Object.assign(accountMe, fields)))
    expect([holdingsOf(app), app.MemberService.getMe()]).toEqual([heldBy(FIRST), me])
  },
)

test.each([
  { what: 'joins a friend', members: [{ name: 'Mia' }], friends: 1 },
  { what: 'is left with nobody', members: [], friends: 0 },
])(
  'she stays deleted, with her periods, when she $what before her other phone hears of it',
  async ({ members, friends }) => {
    const { addPhone } = startWorld()
    const friend = await addPhone({ account: { name: 'bea' } })
    const phone = await addPhone({ periods: ['2026-02-01'], members })
    const other = await addPhone()
    await syncAll(friend, phone, other)
    const reconnect = other.phone.network.drop('*')
    tick()
    await phone.MemberService.deleteMember(phone.MemberService.getMe())
    tick()
    if (friends) await share(friend, phone, keyOfMe(friend))
    await syncAll(phone)
    reconnect()
    await syncAll(other, phone)
    for (const { MemberService, PeriodService } of [phone, other]) {
      const present = MemberService.getMembers()
      expect(present).toHaveLength(1 + members.length + friends)
      expect(present.flatMap(({ recordKey }) => PeriodService.getPeriods(recordKey))).toEqual([])
    }
  },
)
