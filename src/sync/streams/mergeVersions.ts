import { PhaseType } from '@/domain/cycle/phases'
import type { DayEventRecord, MemberRecord, PeriodRecord, PhaseRecord } from '@/domain/records'
import { settleMember } from '@/engine/members/settingRules'
import { mergeRecords } from '@/engine/versions/mergeRecords'
import { respectRecordedEnd, respectRoomMade, settleEvent } from '@/engine/versions/settleDays'
import type { BaseRecord, SettingRecord } from '@/framework/catalogue'
import type { BaseService } from '@/framework/modules/BaseService'

import { isEvent, isMember, isPeriod, isPhase, isSetting } from './streamKeys'
import type { SyncRecord } from './syncRecords'

/**
 * Puts what has been changed here since the `known` versions into the pulled version. All are versions of one record.
 * `isNew` tells whether a phase has yet to be sent.
 */
export function mergeVersions(
  app: BaseService,
  known: readonly BaseRecord[],
  mine: BaseRecord,
  pulled: SyncRecord,
  isNew: (phase: SyncRecord) => boolean = () => false,
): BaseRecord {
  if (isMember(pulled)) {
    const [versions, own] = [known as readonly MemberRecord[], withOwnRight(app, mine as MemberRecord, pulled.record)]
    return mergeRecords(withModeOfPhase(app, versions, own, pulled, isNew), own, pulled.record, settleMember)
  }
  if (isSetting(pulled)) {
    const settings = app.getService('SettingService')
    const versions = withDefaultOfOther(app, known as readonly SettingRecord[], pulled.record)
    return mergeRecords(versions, mine as SettingRecord, pulled.record, (merged) =>
      settings.settle(merged, pulled.record),
    )
  }
  if (isEvent(pulled))
    return mergeRecords(known as readonly DayEventRecord[], mine as DayEventRecord, pulled.record, settleEvent)
  if (isPeriod(pulled)) {
    const own = mine as PeriodRecord
    const versions = respectRecordedEnd(known as readonly PeriodRecord[], own, pulled.record)
    return mergeRecords(respectRoomMade(versions.known, own, pulled.record), versions.mine, pulled.record)
  }
  if (isPhase(pulled)) {
    const own = mine as PhaseRecord
    return mergeRecords(respectRoomMade(known as readonly PhaseRecord[], own, pulled.record), own, pulled.record)
  }
  return mergeRecords(known, mine, pulled.record)
}

/**
 * Each phone draws a part of some defaults by lot. If both phones have started from the default, the other's is known too:
 * what it has drawn must not replace what she has chosen.
 */
function withDefaultOfOther(
  app: BaseService,
  known: readonly SettingRecord[],
  theirs: SettingRecord,
): readonly SettingRecord[] {
  const isFromDefault = known.some(({ updateTime }) => updateTime === 0)
  return isFromDefault ? [...known, app.getService('SettingService').withDefault(theirs)] : known
}

/** Of a member whom she may only read, she changes nothing but her own face, which stands in the relations. */
function withOwnRight(app: BaseService, mine: MemberRecord, theirs: MemberRecord): MemberRecord {
  if (app.getService('MemberService').isMemberAuthed(theirs, true)) return mine
  const { id, userId, updateTime, members } = mine
  return { ...theirs, id, userId, updateTime, members }
}

/**
 * A phase and its mode belong together. If one of them was begun here since the known versions, the mode stays, and
 * another phone's does not count. Otherwise Home would say "late" during a pregnancy. Of a pregnancy and a time without
 * periods, the pregnancy keeps its mode. Whether the other phone's mode is in use, only the member's records tell, and
 * they may come later.
 */
function withModeOfPhase(
  app: BaseService,
  known: readonly MemberRecord[],
  { recordKey, setting: { recordMode } }: MemberRecord,
  { module, record: theirs }: SyncRecord & { record: MemberRecord },
  isNew: (phase: SyncRecord) => boolean,
): readonly MemberRecord[] {
  const [base] = known
  const type = Object.values(PhaseType).find((each) => each === recordMode)
  if (type === PhaseType.NoPeriod && theirs.setting.recordMode === PhaseType.Pregnancy) return known
  const members = app.getService('MemberService')
  // Until the "me" of this phone takes over the account's key, her phases have the old one.
  const memberKey = (members.getMember(recordKey) ?? members.getMe()).recordKey
  const phase = type && app.getService('PeriodService').getActivePhaseRecord(memberKey, type)
  if (!base || !phase) return known
  const isNewMode = known.every(({ setting }) => setting.recordMode !== recordMode)
  if (!isNewMode && !isNew({ module, recordType: 'phase', record: phase })) return known
  return [...known, { ...base, setting: { ...base.setting, recordMode: theirs.setting.recordMode } }]
}
