/** Carries out the first-run setup, and the setup of a member she adds. */
import { PregnancyStartSource } from '@/domain/cycle/phases'
import { RecordMode } from '@/domain/members/RecordMode'
import { MemberType, type MemberRecord } from '@/domain/records'
import type { BaseService } from '@/framework/modules/BaseService'
import { log } from '@/framework/util/log'
import { Utils } from '@/framework/util/Utils'

import { applyHealthAnswers, applyPeriodAnswers, getLastPeriodStart, type SetupAnswers } from './setupAnswers'

/** The pauses after each look for a friend's member, which arrives through sync: 40 seconds in all. */
const ARRIVAL_PAUSES_MS = Array.from({ length: 50 }, (_, look) => (look < 40 ? 500 : 2000))

export async function runSetup(service: BaseService, answers: SetupAnswers): Promise<void> {
  const members = service.getService('MemberService')
  const { mode } = answers
  const keepsRecords = mode === RecordMode.Period || mode === RecordMode.Health
  if (answers.isAddMember) {
    if (!keepsRecords) return
    const added = await setUpMember(service, members.newMember(MemberType.Local, answers.memberName ?? ''), answers)
    return recordLastPeriod(service, added, answers)
  }

  if (keepsRecords) await setUpMe(service, answers)
  else if (mode === RecordMode.Friend) await followFriend(service, answers.inviteCode ?? '')
  else if (mode === RecordMode.Pregnancy || mode === RecordMode.NoPeriod) await startPhase(service, answers)
  await service.saveSetting('initSetting', { ...answers, finished: true, initTime: Date.now() })
}

/**
 * The period is stored before the setup counts as finished, so an interruption cannot lose it. She may then answer
 * again with another day: the unfinished answers, stored first, tell which period that one replaces.
 */
async function setUpMe(service: BaseService, answers: SetupAnswers): Promise<void> {
  const me = await setUpMember(service, await service.getService('MemberService').getOrCreateMe(), answers)
  if (!getLastPeriodStart(answers)) return
  await withdrawEarlierPeriod(service, me)
  await service.saveSetting('initSetting', { ...answers, finished: false, initTime: Date.now() })
  await recordLastPeriod(service, me, answers)
}

async function withdrawEarlierPeriod(service: BaseService, me: MemberRecord): Promise<void> {
  const { finished, initTime, ...answers } = service.getSetting('initSetting')
  const start = getLastPeriodStart(answers)
  if (finished || !initTime || !start) return
  const periods = service.getService('PeriodService')
  const period = periods.getPeriodByDate(start, me.recordKey)
  // One that is older than that attempt did not come from it.
  if (period && period.createTime >= initTime && periods.canCancel(period, start)) {
    await periods.cancelPeriod(start, me.recordKey)
  }
}

async function setUpMember(service: BaseService, member: MemberRecord, answers: SetupAnswers): Promise<MemberRecord> {
  const members = service.getService('MemberService')
  const tracksPeriods = answers.mode === RecordMode.Period
  const setting = (tracksPeriods ? applyPeriodAnswers : applyHealthAnswers)(member.setting, answers)
  const saved = await members.saveMember({ ...member, setting })
  if (members.isMe(saved)) await service.saveSetting('curMemberKey', saved.recordKey)
  return saved
}

async function recordLastPeriod(service: BaseService, member: MemberRecord, answers: SetupAnswers): Promise<void> {
  const lastStart = getLastPeriodStart(answers)
  if (!lastStart) return
  try {
    await service.getService('PeriodService').startPeriod(lastStart, true, member.recordKey)
  } catch (error) {
    // She can enter the period on the calendar; that is better than being held in the setup.
    log.error('could not record the last period of the setup', error)
  }
}

async function startPhase(service: BaseService, { mode, lastStartTime }: SetupAnswers): Promise<void> {
  const periods = service.getService('PeriodService')
  const start = lastStartTime?.value || Date.now()
  const options = { startSource: PregnancyStartSource.Explicit }
  const { ok, code } = await (mode === RecordMode.Pregnancy
    ? periods.startPregnancy(start, undefined, options)
    : periods.startNoPeriod(start, undefined, options))
  if (!ok) throw new Error(code)
}

async function followFriend(service: BaseService, inviteCode: string): Promise<void> {
  const members = service.getService('MemberService')
  const memberKey = await service.getService('ServerService').joinMemberInvite(inviteCode.trim().toUpperCase())
  if (!memberKey) throw new Error('邀请码错误或已过期，请检查一下哦~')
  await service.findService('SyncService')?.forceQueryStreams(memberKey)

  for (const pause of ARRIVAL_PAUSES_MS) {
    if (members.getMember(memberKey)) break
    await Utils.sleep(pause)
  }
  if (!members.getMember(memberKey)) throw new Error('获取好友数据失败')

  const me = await members.getOrCreateMe()
  await members.joinMember(memberKey, me.recordKey)
  await service.saveSetting('curMemberKey', memberKey)
}
