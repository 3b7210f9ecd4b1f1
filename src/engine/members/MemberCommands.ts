import { PhaseCommandCode, type PregnancyStartInfo } from '@/domain/cycle/phases'
import type { EventType } from '@/domain/events/EventType'
import { type MemberSetting, resolveMemberSetting } from '@/domain/members/MemberSetting'
import { type MemberRecordMode, RecordMode } from '@/domain/members/RecordMode'
import { type MemberRecord, MemberType, type NetworkInfo, type PhaseCommandResult } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'
import { KeyedQueue } from '@/framework/util/KeyedQueue'
import { log } from '@/framework/util/log'

import { getMeName } from './memberName'
import { MemberQueries } from './MemberQueries'
import { applyRecordMode, applySettingChanges, movesPrediction } from './settingRules'

export interface RecordModeResult {
  ok: boolean
  code: PhaseCommandCode | 'memberNotFound' | 'unchanged' | 'serviceUnavailable' | 'recordModeUpdateFailed'
  data?: PhaseCommandResult['data'] & { error?: unknown }
}

/** Given as a function, the changes are worked out from the setting as it is when their turn comes. */
type SettingChanges = Partial<MemberSetting> | ((current: MemberSetting) => Partial<MemberSetting>)

/** The writing half of `MemberService`, apart from sharing. The writes of one member run one after another. */
export abstract class MemberCommands extends MemberQueries {
  private readonly queue = new KeyedQueue()
  private creatingMe: Promise<MemberRecord> | undefined

  override destroy(): void {
    this.creatingMe = undefined
    super.destroy()
  }

  /** Saves the record as it is given. For a stored member use `updateMember`, which cannot undo another change. */
  async saveMember(member: MemberRecord | undefined): Promise<MemberRecord> {
    if (!member) throw new Error('err para')
    return this.queue.run(member.recordKey, () => this.write(member))
  }

  /**
   * Hands the stored member to `change` when this write's turn comes, and saves its answer. Answers the saved member,
   * or nothing when there is no such member or `change` answered nothing.
   */
  updateMember(
    memberKey: string,
    change: (stored: MemberRecord) => MemberRecord | undefined,
  ): Promise<MemberRecord | undefined> {
    return this.queue.run(memberKey, async () => {
      const stored = this.getMember(memberKey)
      const changed = stored && change(stored)
      return changed && this.write(changed)
    })
  }

  /** Callers that ask at the same time share one creation. */
  getOrCreateMe(): Promise<MemberRecord> {
    const creation = (this.creatingMe ??= this.createMe())
    return creation.finally(() => {
      if (this.creatingMe === creation) this.creatingMe = undefined
    })
  }

  /** Sees to it that the current member is one she may read. Answers her own member if that had to be created. */
  async checkAndCreateDefaultMember(): Promise<MemberRecord | null> {
    // The list only looks empty. A new member would become current and hide all she has recorded.
    if (this.hasLoadFailed('members')) return null

    const created = this.getNextMemberKey() ? null : await this.getOrCreateMe()
    const current = this.getMember(this.getSetting('curMemberKey'))
    if (current?.status !== RecordStatus.Normal || !this.isMemberAuthed(current)) {
      await this.saveSetting('curMemberKey', this.getNextMemberKey())
    }
    return created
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
    let remindersMove = false
    await this.updateMember(key, (member) => {
      const wanted = typeof changes === 'function' ? changes(resolveMemberSetting(member.setting)) : changes
      const setting = applySettingChanges(member.setting, wanted)
      remindersMove = movesPrediction(member.setting, setting)
      return setting === member.setting ? undefined : { ...member, setting }
    })
    if (remindersMove) await this.rebuildReminders(key, 'reset prediction notifications')
  }

  /** Her order of the event types. It does not count as a change of the member: `updateTime` stays. */
  saveEventOrder(memberKey: string, sortedEvents: readonly EventType[]): Promise<MemberRecord | undefined> {
    return this.queue.run(memberKey, async () => {
      const member = this.getMember(memberKey)
      if (!member) return undefined
      // Unstamped, the order would pass for one of an earlier version and be cleaned up at the next start.
      const upgradeEventSortTime = member.setting.upgradeEventSortTime || Date.now()
      const setting = { ...member.setting, sortedEvents: [...sortedEvents], upgradeEventSortTime }
      return this.saveRecord('members', { ...member, setting })
    })
  }

  /** Starts and ends no phase; `enterPregnancy` does both. */
  async changeRecordMode(member: MemberRecord | undefined, mode: MemberRecordMode): Promise<RecordModeResult> {
    const stored = this.getMember(member?.recordKey)
    if (!stored) return { ok: false, code: 'memberNotFound' }
    if (!this.isMemberAuthed(stored, true)) return { ok: false, code: PhaseCommandCode.NotWritable }

    const saved = await this.updateMember(stored.recordKey, (latest) =>
      latest.setting.recordMode === mode ? undefined : { ...latest, setting: applyRecordMode(latest.setting, mode) },
    )
    if (!saved) return { ok: true, code: 'unchanged' }
    await this.rebuildReminders(saved.recordKey, 'reset member notify after record mode change error')
    return { ok: true, code: PhaseCommandCode.Updated }
  }

  /** Starts a pregnancy and switches to its mode; when the switch fails, the new pregnancy is taken back. */
  async enterPregnancy(member: MemberRecord | undefined, start: PregnancyStartInfo): Promise<RecordModeResult> {
    const stored = this.getMember(member?.recordKey)
    if (!stored) return { ok: false, code: 'memberNotFound' }
    if (!this.isMemberAuthed(stored, true)) return { ok: false, code: PhaseCommandCode.NotWritable }
    const periods = this.findService('PeriodService')
    if (!periods) return { ok: false, code: 'serviceUnavailable' }

    const { startDate, ...details } = start
    const started = await periods.startPregnancy(startDate, stored.recordKey, details)
    if (!started.ok) return started

    const failure = await this.changeRecordMode(stored, RecordMode.Pregnancy).then(
      (result) => (result.ok ? undefined : { error: result }),
      (error: unknown) => ({ error }),
    )
    if (!failure) return started

    const newPhase = started.code === PhaseCommandCode.AlreadyActive ? undefined : started.data?.record
    if (newPhase) {
      await periods.rollbackPhaseStart(newPhase).catch((error: unknown) => log.error('undo pregnancy start', error))
    }
    return { ok: false, code: 'recordModeUpdateFailed', data: failure }
  }

  /** The public face of her account; nothing while she is not signed in. */
  protected getOwnFace(): NetworkInfo | undefined {
    return this.isLogin() ? this.findService('LoginService')?.getNetworkInfo() : undefined
  }

  /** Her change is stored by now, so reminders that fail are no failure of the command. */
  protected async rebuildReminders(memberKey: string, logLine: string): Promise<void> {
    try {
      await this.findService('NotifyService')?.resetMemberNotify(memberKey)
    } catch (error) {
      log.error(logLine, error)
    }
  }

  private async createMe(): Promise<MemberRecord> {
    const me = this.getMe()
    if (me.id) return me
    return this.saveMember({ ...this.newMember(MemberType.Local, getMeName()), extra: { initKey: 'me' } })
  }

  private async write(member: MemberRecord): Promise<MemberRecord> {
    if (this.hasLoadFailed('members')) throw new Error('members not loaded')
    const lacksFace = this.isLocalMember(member) && !member.networkInfo.userId
    const networkInfo = (lacksFace && this.getOwnFace()) || member.networkInfo

    const before = this.getReadableMembers()
    const saved = await this.saveRecord('members', { ...member, networkInfo, updateTime: Date.now() })
    const after = this.getReadableMembers()

    // Reminders name their member only when there are several.
    const [fewer, more] = before.length < after.length ? [before, after] : [after, before]
    const single = fewer.length === 1 && more.length > 1 ? fewer[0] : undefined
    if (single) void this.rebuildReminders(single.recordKey, 'resetMemberNotify after member count changed')
    return saved
  }
}
