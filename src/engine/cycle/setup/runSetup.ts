/** Carries out the first-run setup, and the setup of a member she adds. */
import { PhaseType, PregnancyStartSource } from '@/domain/cycle/phases'
import { RecordMode } from '@/domain/members/RecordMode'
import { MemberType, type MemberRecord, type PeriodRecord } from '@/domain/records'
import type { BaseService } from '@/framework/modules/BaseService'
import type { Change } from '@/framework/modules/Change'

import { fetchMember, putFollowed, redeemCode } from '../../members/joining'
import { withModeChoice } from '../../members/settingRules'
import { dayOf } from '../days'
import { toGuess } from './guessedPeriod'
import {
  applyHealthAnswers,
  applyPeriodAnswers,
  getLastPeriodStart,
  keepOnlyNews,
  type SetupAnswers,
} from './setupAnswers'

/** Nothing but its spinner tells her that the setup is waiting for a friend's member, so it waits longer than the dialog. */
const FRIEND_WAIT_MS = 40_000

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

  const app = service.getModuleManager().services
  const friendKey = mode === RecordMode.Friend && (await redeemCode(app, answers.inviteCode ?? ''))
  if (friendKey) await fetchMember(app, friendKey, FRIEND_WAIT_MS)
  await user.command((change) => {
    const me = keepsRecords ? setUpMe(service, change, answers) : undefined
    if (me) members.putCurrent(change, me.memberKey)
    else if (friendKey) putFollowed(app, change, friendKey)
    else if (mode === RecordMode.Pregnancy || mode === RecordMode.NoPeriod) startPhase(service, change, answers)
    const guess = me?.start && isGuess(service, me.start, answers) && { guessedPeriod: toGuess(me.start) }
    change.saveSetting('initSetting', { ...answers, ...guess, finished: true, initTime: Date.now() })
    // The setup has waited for whom her account names. From here on, somebody must be there.
    members.putDefaultMember(change)
  })
}

/** Once all that her account holds is here, the period goes into it like any other. */
function isGuess(service: BaseService, { memberKey }: PeriodRecord, { lastStartTime }: SetupAnswers): boolean {
  return !!lastStartTime?.untouched && service.getService('SyncService').mayBringMore(memberKey)
}

interface SetUpMember {
  memberKey: string
  /** Her last period, if the setup has recorded it. */
  start?: PeriodRecord
}

/**
 * She may have signed in during the setup and then chosen another mode. "Me" is then her account's, with all her past.
 */
function setUpMe(service: BaseService, change: Change, answers: SetupAnswers): SetUpMember {
  const me = service.getService('MemberService').putMe(change)
  if (!service.isLogin()) return setUpMember(service, change, me, answers)
  // The setup has no card for these modes, so choosing another does not say that they have ended.
  const { recordMode } = me.setting
  if (recordMode === RecordMode.Pregnancy || recordMode === RecordMode.NoPeriod) return { memberKey: me.recordKey }
  const periods = service.getService('PeriodService').getPeriods(me.recordKey)
  return setUpMember(service, change, me, keepOnlyNews(answers, me.setting, periods, dayOf(Date.now())))
}

function setUpMember(service: BaseService, change: Change, member: MemberRecord, answers: SetupAnswers): SetUpMember {
  const periods = service.getService('PeriodService')
  const tracksPeriods = answers.mode === RecordMode.Period
  const answered = (tracksPeriods ? applyPeriodAnswers : applyHealthAnswers)(member.setting, answers)
  const setting = withModeChoice(member.setting, answered, Date.now())
  const { recordKey } = service.getService('MemberService').putMember(change, { ...member, setting })
  const lastStart = getLastPeriodStart(answers)
  const isNew = lastStart && periods.canStart(null, lastStart, recordKey)
  return { memberKey: recordKey, start: isNew ? periods.putPeriodStart(change, lastStart, recordKey) : undefined }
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
