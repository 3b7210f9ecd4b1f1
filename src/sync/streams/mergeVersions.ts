import { PhaseType } from '@/domain/cycle/phases'
import { RecordMode } from '@/domain/members/RecordMode'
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
 */
export function mergeVersions(
  app: BaseService,
  known: readonly BaseRecord[],
  mine: BaseRecord,
  pulled: SyncRecord,
): BaseRecord {
  if (isMember(pulled)) {
    const [versions, own] = [known as readonly MemberRecord[], withOwnRight(app, mine as MemberRecord, pulled.record)]
    return mergeRecords(withModeInUse(app, versions, own, pulled.record), own, pulled.record, settleMember)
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
 * Her mode goes with what she records in it. If that has begun here, its mode stays, and another phone's does not count.
 * Otherwise Home would say "late" during a pregnancy, or ask for the start of one while she records her periods.
 */
function withModeInUse(
  app: BaseService,
  known: readonly MemberRecord[],
  mine: MemberRecord,
  theirs: MemberRecord,
): readonly MemberRecord[] {
  const [base] = known
  if (!base || !(hasBegunPhase(app, known, mine, theirs) || hasBegunPeriod(app, mine, theirs))) return known
  return [...known, { ...base, setting: { ...base.setting, recordMode: theirs.setting.recordMode } }]
}

/** Since the known versions. Of a pregnancy and a time without periods, the pregnancy keeps its mode. */
function hasBegunPhase(
  app: BaseService,
  known: readonly MemberRecord[],
  mine: MemberRecord,
  theirs: MemberRecord,
): boolean {
  const { recordMode } = mine.setting
  const type = Object.values(PhaseType).find((each) => each === recordMode)
  const isNew = known.every(({ setting }) => setting.recordMode !== recordMode)
  if (type === PhaseType.NoPeriod && theirs.setting.recordMode === PhaseType.Pregnancy) return false
  return !!type && isNew && !!app.getService('PeriodService').getActivePhaseRecord(getKeyHere(app, mine), type)
}

/** On a later day than that of the other phone's version. Only the period mode offers to start one. */
function hasBegunPeriod(app: BaseService, mine: MemberRecord, { updateTime }: MemberRecord): boolean {
  const isInMode = mine.setting.recordMode === RecordMode.Period
  return isInMode && app.getService('PeriodService').hasStartedAfter(updateTime, getKeyHere(app, mine))
}

/** Until the "me" of this phone takes over the account's key, her records have the old one. */
function getKeyHere(app: BaseService, { recordKey }: MemberRecord): string {
  const members = app.getService('MemberService')
  return (members.getMember(recordKey) ?? members.getMe()).recordKey
}
