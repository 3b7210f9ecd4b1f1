/** Carries out the first-run setup, and the setup of a member she adds. */
import { PhaseType, PregnancyStartSource } from '@/domain/cycle/phases'
import { RecordMode } from '@/domain/members/RecordMode'
import { MemberType, type MemberRecord } from '@/domain/records'
import type { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'
import { Utils } from '@/framework/util/Utils'
import { withPatience } from '@/framework/util/withDeadline'

import { dayOf } from '../days'
import {
  applyHealthAnswers,
  applyPeriodAnswers,
  getLastPeriodStart,
  keepOnlyNews,
  type SetupAnswers,
} from './setupAnswers'

/** The pauses after each look for a friend's member, which arrives through sync: 40 seconds in all. */
const ARRIVAL_PAUSES_MS = Array.from({ length: 50 }, (_, look) => (look < 40 ? 500 : 2000))
const PATIENCE_MS = 120_000
const NOT_FETCHED = '获取好友数据失败'

/** Her answers and the records that follow from them are one command, so a second try starts from nothing. */
export async function runSetup(service: BaseService, answers: SetupAnswers): Promise<void> {
  const user = service.bindUser()
  const members = service.getService('MemberService')
  const { mode } = answers
  const keepsRecords = mode === RecordMode.Period || mode === RecordMode.Health
  if (answers.isAddMember) {
    if (!keepsRecords) return
    return user.command((change) => {
      setUpMember(service, change, members.newMember(MemberType.Local, answers.memberName ?? ''), answers)
    })
  }

  const friendKey = mode === RecordMode.Friend && (await fetchFriend(service, answers.inviteCode ?? ''))
  await user.command((change) => {
    if (keepsRecords) members.putCurrent(change, setUpMe(service, change, answers))
    else if (friendKey) followFriend(service, change, friendKey)
    else if (mode === RecordMode.Pregnancy || mode === RecordMode.NoPeriod) startPhase(service, change, answers)
    change.saveSetting('initSetting', { ...answers, finished: true, initTime: Date.now() })
  })
}

/**
 * She may have signed in during the setup and then chosen another mode. "Me" is then her account's, with all her past.
 */
function setUpMe(service: BaseService, change: Change, answers: SetupAnswers): string {
  const me = service.getService('MemberService').putMe(change)
  if (!service.isLogin()) return setUpMember(service, change, me, answers)
  // The setup has no card for these modes, so choosing another does not say that they have ended.
  const { recordMode } = me.setting
  if (recordMode === RecordMode.Pregnancy || recordMode === RecordMode.NoPeriod) return me.recordKey
  const periods = service.getService('PeriodService').getPeriods(me.recordKey)
  return setUpMember(service, change, me, keepOnlyNews(answers, me.setting, periods, dayOf(Date.now())))
}

/** Answers the member's key. */
function setUpMember(service: BaseService, change: Change, member: MemberRecord, answers: SetupAnswers): string {
  const periods = service.getService('PeriodService')
  const tracksPeriods = answers.mode === RecordMode.Period
  const setting = (tracksPeriods ? applyPeriodAnswers : applyHealthAnswers)(member.setting, answers)
  const { recordKey } = service.getService('MemberService').putMember(change, { ...member, setting })
  const lastStart = getLastPeriodStart(answers)
  if (lastStart && periods.canStart(null, lastStart, recordKey)) periods.putPeriodStart(change, lastStart, recordKey)
  return recordKey
}

function startPhase(service: BaseService, change: Change, { mode, lastStartTime }: SetupAnswers): void {
  const type = mode === RecordMode.Pregnancy ? PhaseType.Pregnancy : PhaseType.NoPeriod
  const { ok, code } = service
    .getService('PeriodService')
    .putPhaseStart(change, undefined, type, lastStartTime?.value || Date.now(), {
      startSource: PregnancyStartSource.Explicit,
    })
  if (!ok) throw new Error(code)
}

/** Joins with the code, waits until sync has brought the friend's member, and answers the member's key. */
async function fetchFriend(service: BaseService, inviteCode: string): Promise<string> {
  const members = service.getService('MemberService')
  const memberKey = await service.getService('ServerService').joinMemberInvite(inviteCode.trim().toUpperCase())
  if (!memberKey) throw new Error('邀请码错误或已过期，请检查一下哦~')
  const sync = service.getService('SyncService')
  const isLeftOver = !!members.getMember(memberKey)
  await sync.forceQueryStreams(memberKey)

  for (const pause of ARRIVAL_PAUSES_MS) {
    if (members.getMember(memberKey)) break
    await Utils.sleep(pause)
  }
  // Years of records take longer. And a member left by an earlier try arrives once more, without the relation.
  if (service.isLogin() && (isLeftOver || !members.getMember(memberKey))) {
    await withPatience((onProgress) => sync.untilSynced({ pullOnly: true, onProgress }), PATIENCE_MS, NOT_FETCHED)
  }
  if (!members.getMember(memberKey)) throw new Error(NOT_FETCHED)
  return memberKey
}

function followFriend(service: BaseService, change: Change, memberKey: string): void {
  const members = service.getService('MemberService')
  members.putJoin(change, memberKey, members.putMe(change).recordKey)
  members.putCurrent(change, memberKey)
}
