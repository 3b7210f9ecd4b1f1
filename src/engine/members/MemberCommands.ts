import { PhaseCommandCode, type PregnancyStartInfo } from '@/domain/cycle/phases'
import type { EventType } from '@/domain/events/EventType'
import { type MemberSetting, resolveMemberSetting } from '@/domain/members/MemberSetting'
import { type MemberRecordMode, RecordMode } from '@/domain/members/RecordMode'
import { type MemberRecord, MemberType, type NetworkInfo, type PhaseCommandResult } from '@/domain/records'
import type { Change } from '@/framework/modules/Change'
import { Utils } from '@/framework/util/Utils'

import { getMeName } from './memberName'
import { MemberQueries } from './MemberQueries'
import { applyRecordMode, applySettingChanges, withModeChoice } from './settingRules'

export interface RecordModeResult {
  ok: boolean
  code: PhaseCommandCode | 'memberNotFound' | 'unchanged' | 'recordModeUpdateFailed'
  data?: PhaseCommandResult['data'] & { error?: unknown }
}

/** The changes, or a function that gets the setting as it is when this write's turn comes and answers the changes. */
type SettingChanges = Partial<MemberSetting> | ((current: MemberSetting) => Partial<MemberSetting>)

/** Answers the changed member, or nothing when there is nothing to change. */
type MemberEdit = (stored: MemberRecord) => MemberRecord | undefined

/** The writing half of `MemberService`, apart from sharing. */
export abstract class MemberCommands extends MemberQueries {
  /** Saves the record as it is given. For a stored member use `updateMember`, which cannot undo another change. */
  async saveMember(member: MemberRecord | undefined): Promise<MemberRecord> {
    if (!member) throw new Error('err para')
    return this.command((change) => this.putMember(change, member))
  }

  putMember(change: Change, member: MemberRecord): MemberRecord {
    const lacksFace = this.isLocalMember(member) && !member.networkInfo.userId
    const networkInfo = (lacksFace && this.getOwnFace()) || member.networkInfo
    return change.save('members', { ...member, networkInfo, updateTime: Date.now() })
  }

  /**
   * Hands the stored member to `edit` when this write's turn comes, and saves its answer if that differs. Answers the
   * member as she is then, or nothing when there is no such member or `edit` answered nothing. A reader cannot change
   * the `setting`.
   */
  updateMember(memberKey: string, edit: MemberEdit): Promise<MemberRecord | undefined> {
    return this.command((change) => this.putMemberEdit(change, memberKey, edit))
  }

  putMemberEdit(change: Change, memberKey: string, edit: MemberEdit): MemberRecord | undefined {
    const stored = this.getMember(memberKey)
    const edited = stored && edit(stored)
    if (edited && edited.setting !== stored.setting) this.refuseIfReadOnly(memberKey)
    return edited && (Utils.deepEqual(edited, stored) ? stored : this.putMember(change, edited))
  }

  /** Her own member, who is created if there is none. */
  putMe(change: Change): MemberRecord {
    const me = this.getMe()
    if (me.id) return me
    const lostTime = this.findLostMember()
    const created = this.newMember(MemberType.Local, getMeName(), lostTime)
    const networkInfo = this.getOwnFace() ?? created.networkInfo
    // Her other phones still have the lost one as she was.
    const needSync = lostTime === undefined
    return change.saveAll('members', [{ ...created, networkInfo, extra: { initKey: 'me' } }], needSync)[0]!
  }

  /**
   * When the current member was in a damaged block, her records are whole and still name her. Answers the time at which she
   * was created: it makes her key.
   */
  private findLostMember(): number | undefined {
    const key = this.getSetting('curMemberKey')
    const isLost = this.requireContext().store.countLeftOut() > 0 && !this.getMember(key)
    return isLost && key?.endsWith(`@${this.getUserId()}`) ? Number.parseInt(key, 10) : undefined
  }

  /** Sees to it that the current member is one she may read. Answers her own member if that had to be created. */
  checkAndCreateDefaultMember(): Promise<MemberRecord | null> {
    return this.command((change) => this.putDefaultMember(change))
  }

  putDefaultMember(change: Change): MemberRecord | null {
    // The list only looks empty. A new member would become current and hide all she has recorded.
    if (this.hasLoadFailed('members')) return null

    const created = this.getNextMemberKey() ? null : this.putMe(change)
    const chosen = this.getSetting('curMemberKey')
    if (!this.isMemberReadable(chosen) && !this.isAwaitedInSetup(chosen)) {
      change.saveSetting('curMemberKey', this.getNextMemberKey())
    }
    return created
  }

  /** While she restores a phone in its setup, a failed round must not put somebody else in the place of a friend. */
  private isAwaitedInSetup(memberKey: string | null): boolean {
    if (!memberKey || this.getMember(memberKey) || !this.getService('SettingService').isNewInstallation()) return false
    return this.getService('SyncService').isListed(memberKey)
  }

  /** Her own choice of whom she records for. */
  makeCurrent(memberKey: string): Promise<void> {
    return this.command((change) => this.putCurrent(change, memberKey))
  }

  putCurrent(change: Change, memberKey: string): void {
    change.saveSetting('curMemberKey', memberKey)
    change.afterCommit(() => this.updateRunningState('heldMember', null))
  }

  /**
   * Call this before another phone's choice of the current member is saved. She may be about to tap, so the member on
   * the screen stays current until she chooses one or restarts. In the first-run setup nobody is on the screen yet.
   */
  holdCurrentMember(chosenElsewhere: unknown): void {
    const chosen = this.getSetting('curMemberKey')
    if (chosenElsewhere === chosen || this.getService('SettingService').isNewInstallation()) return
    const held = this.getRunningState('heldMember')
    const insteadOf = [chosenElsewhere, ...(held?.insteadOf.includes(chosen) ? held.insteadOf : [])]
    this.updateRunningState('heldMember', { key: this.getCurMemberKey(), insteadOf })
  }

  /**
   * A shared member's place in her list is a setting of her own. The member's `sort` is the place in the owner's list.
   */
  saveSortKey(memberKey: string, sort: number): Promise<unknown> {
    return this.isFromNetwork(this.getMember(memberKey))
      ? this.updateSetting('sharedMemberSorts', (sorts) => ({ ...sorts, [memberKey]: sort }))
      : this.updateMember(memberKey, (stored) => ({ ...stored, sort }))
  }

  updateMemberSetting<K extends keyof MemberSetting>(
    memberKey: string | null | undefined,
    field: K,
    value: MemberSetting[K],
  ): Promise<void> {
    return this.updateMemberSettings(memberKey, { [field]: value })
  }

  async updateMemberSettings(memberKey: string | null | undefined, changes: SettingChanges): Promise<void> {
    const key = memberKey || this.getCurMemberKey()
    await this.command((change) => this.putSettingChanges(change, key, changes))
  }

  putSettingChanges(change: Change, memberKey: string, changes: SettingChanges): void {
    this.putMemberEdit(change, memberKey, (member) => {
      const wanted = typeof changes === 'function' ? changes(resolveMemberSetting(member.setting)) : changes
      const setting = applySettingChanges(member.setting, wanted)
      return setting === member.setting ? undefined : { ...member, setting }
    })
  }

  saveEventOrder(memberKey: string, sortedEvents: readonly EventType[]): Promise<MemberRecord | undefined> {
    return this.updateMember(memberKey, (member) => {
      // Without this time, the next start would take the order for one of an earlier version and change it.
      const upgradeEventSortTime = member.setting.upgradeEventSortTime || Date.now()
      return { ...member, setting: { ...member.setting, sortedEvents: [...sortedEvents], upgradeEventSortTime } }
    })
  }

  /** Changes the mode alone. `enterPregnancy` starts the phase too. */
  changeRecordMode(member: MemberRecord | undefined, mode: MemberRecordMode): Promise<RecordModeResult> {
    return this.commandIfWritable(member, (change, memberKey) => ({
      ok: true,
      code: this.putRecordMode(change, memberKey, mode) ? PhaseCommandCode.Updated : 'unchanged',
    }))
  }

  /** Starts a pregnancy and switches to its mode: both, or neither. */
  enterPregnancy(member: MemberRecord | undefined, start: PregnancyStartInfo): Promise<RecordModeResult> {
    return this.commandIfWritable(member, (change, memberKey) => {
      const started = this.getService('PeriodService').putPregnancyStart(change, memberKey, start)
      if (started.ok) this.putRecordMode(change, memberKey, RecordMode.Pregnancy)
      return started
    }).catch((error: unknown) => ({ ok: false, code: 'recordModeUpdateFailed', data: { error } }))
  }

  /** The public face of her account; nothing while she is not signed in. */
  protected getOwnFace(): NetworkInfo | undefined {
    return this.isLogin() ? this.getService('LoginService').getNetworkInfo() : undefined
  }

  private commandIfWritable(
    member: MemberRecord | undefined,
    work: (change: Change, memberKey: string) => RecordModeResult,
  ): Promise<RecordModeResult> {
    return this.command((change): RecordModeResult => {
      const stored = this.getMember(member?.recordKey)
      if (!stored) return { ok: false, code: 'memberNotFound' }
      if (this.isMemberReadOnly(stored.recordKey)) return { ok: false, code: PhaseCommandCode.NotWritable }
      return work(change, stored.recordKey)
    })
  }

  /** False when she is in that mode already. */
  putRecordMode(change: Change, memberKey: string, mode: MemberRecordMode): boolean {
    return !!this.putMemberEdit(change, memberKey, (stored) =>
      stored.setting.recordMode === mode
        ? undefined
        : { ...stored, setting: withModeChoice(stored.setting, applyRecordMode(stored.setting, mode), Date.now()) },
    )
  }
}
