/*
 * Plays out one share between two phone apps, ada as its owner and bea as the sharer. It runs
 * through joining read-only, gaining the right to write, removal, a second join and leaving. A
 * stage changes something on one phone, syncs both and checks members, rights or period counts.
 * The stages build on the rows left by earlier ones, so they cannot be reordered.
 */
import { expect, test } from 'vitest'

import { joinMember } from '@/engine/members/testing/steps'
import type { TestApp } from '@/shell/testing/startTestApp'
import { startWorld, syncAll } from '@/sync/testing/phones'

test('what real phones send while sharing is taken as it is meant', async () => {
  const { addPhone } = startWorld()
  const [ada, bea] = [await addPhone({ periods: [-60] }), await addPhone({ account: { name: 'bea' } })]
  const [memberKey, beaKey] = [ada.MemberService.getMe().recordKey, bea.MemberService.getMe().recordKey]
  const beaId = bea.LoginService.getNetworkInfo().userId
  const beaMay = (write: boolean) => bea.MemberService.isMemberAuthed(bea.MemberService.getMember(memberKey), write)
  const periodsOn = (app: TestApp) => app.phone.rows('periods_v2').length

  async function join() {
    await bea.ServerService.joinMemberInvite((await ada.ServerService.fetchInviteCode(memberKey))!.inviteCode)
    await bea.SyncService.forceQueryStreams(memberKey)
    await joinMember(bea.MemberService, memberKey)
    await syncAll(bea, ada)
  }

  await syncAll(ada)
  await join()
  expect(ada.MemberService.getMe().members).toMatchObject([{ userId: beaId, writable: false }])
  expect(ada.MemberService.getMember(beaKey)?.networkInfo.userName).toBe('bea')
  expect(periodsOn(bea)).toBe(1)

  await ada.MemberService.updateMemberWritable(memberKey, beaKey, true, beaId)
  await syncAll(ada, bea)
  await bea.PeriodService.startPeriod(new Date('2026-02-12T10:00').getTime(), false, memberKey)
  await syncAll(bea, ada)
  expect(periodsOn(ada)).toBe(2)

  await ada.MemberService.removeMember(memberKey, beaKey, beaId)
  // Bea is out by now, so this third period must not reach her: she stays at 2, and the second
  // join brings it, which makes 3.
  await ada.PeriodService.startPeriod(new Date('2026-03-12T10:00').getTime(), false, memberKey)
  await syncAll(ada, bea)
  expect([beaMay(false), periodsOn(bea)]).toEqual([false, 2])

  await join()
  // Joining again starts read-only: the right to write from before the removal does not come back.
  expect([beaMay(false), beaMay(true), periodsOn(bea)]).toEqual([true, false, 3])

  await bea.MemberService.leaveMember(memberKey, beaKey, beaId)
  await syncAll(bea, ada)
  expect(ada.MemberService.getMe().members).toEqual([])
})
