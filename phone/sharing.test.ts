/*
 * Plays through the sharing of members on a simulated phone, preparing records through its
 * services and then acting on its screens. The first test runs once for each entry of `PHONES`,
 * the second in Chinese on a member's own screen. The last goes through every route and takes the
 * shared member away while that route is open.
 */
import { expect, test } from 'vitest'

import { shared } from './modules/sharing'
import { startPhone } from './NativePhone'
import { PHONES } from './phones'

const friend = { recordKey: '1@9', userId: 9, writable: false, networkInfo: { userId: 9, userName: 'bea' } }

test.for(PHONES)('$os, $size: inviting, a friend in her list, and entering a code', async (options) => {
  const phone = await startPhone({ ...options, history: { account: {} } })
  const { MemberService: members } = phone.services
  // The updater returns a new record whose list holds nobody but the friend.
  await members.updateMember(members.getCurMemberKey(), (me) => ({ ...me, members: [friend] }))

  await phone.open('MemberSetting')
  await phone.tap('Trackable: bea', 'checkbox')
  await phone.check('Friends')
  await phone.tap(/^Invite Code/)
  await phone.tap('Copy')
  await phone.check('Invite code')
  await phone.tap('Share')
  await phone.tap('OK')
  expect(phone.kept(shared)).toMatchObject([{ url: expect.stringMatching(/Quorvane-\d+\.png$/) }])
  await phone.tap('Close')

  await phone.open('SettingIndex')
  await phone.tap('Add')
  await phone.check('Add menu')
  await phone.tap('Enter Invite Code')
  await phone.type('Enter Invite Code', 'nope')
  await phone.tap('OK')
  await phone.check('Wrong code')
  expect(phone.texts()).toContain('Re-enter')
})

test('the plain screen of a member lists her friends, and asks under a title of its own', async () => {
  const phone = await startPhone({ locale: 'zh-CN', history: {} })
  const { MemberService: members } = phone.services
  const record = await members.updateMember(members.getCurMemberKey(), (me) => ({ ...me, members: [friend] }))
  await phone.open('MemberInfo', { record })
  await phone.check('Added friends')
  for (const name of ['删除 bea', /^邀请码/]) {
    await phone.tap(name)
    expect(phone.all('dialog', '注意')).toHaveLength(1)
    // Each dialog must be gone before the next tap, or the count of one would not hold.
    await phone.dismiss()
  }
})

test('under every route a shared member can vanish, and her own screens close', async () => {
  const zoe = { name: 'Zoe', periods: [-9], current: true, sharedBy: { userName: 'bea', writable: true } }
  const phone = await startPhone({ history: { members: [zoe] } })
  const { MemberService: members } = phone.services
  // Taken once before the loop, as each round overwrites the stored record.
  const member = members.getCurMember()!
  const closed: string[] = []

  for (const route of phone.routes) {
    // Puts back what the round before took away, and makes the member current again, so that every
    // route opens with her present.
    await members.saveMember(member)
    await members.saveSetting('curMemberKey', member.recordKey)
    await phone.open(route, phone.inside.samples().getSampleParams(phone.services)[route])
    await members.saveMember({ ...member, members: [] })
    await members.checkAndCreateDefaultMember()
    await phone.settle()
    // A soft check lets the loop go on to the remaining routes, and the route in front of the
    // texts tells which one failed.
    expect.soft([route, ...phone.texts()].join()).not.toContain('Zoe')
    // A screen counts as closed when the phone has settled on another route.
    if (phone.route !== route) closed.push(route)
  }
  // Further routes may close as well; these four must.
  expect(closed).toEqual(expect.arrayContaining(['AddEvent', 'AddEventValue', 'AddNote', 'MemberSetting']))
  expect(closed).not.toContain('SettingIndex')
})
