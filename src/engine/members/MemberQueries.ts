import type { OvulationType } from '@/domain/cycle/prediction'
import {
  getDefaultMemberSetting,
  type MemberSetting,
  resolveMemberSetting,
  type StoredMemberSetting,
} from '@/domain/members/MemberSetting'
import { RecordMode } from '@/domain/members/RecordMode'
import { type MemberRecord, MemberType } from '@/domain/records'
import { DefaultUserId, RecordStatus } from '@/framework/constants'
import { DAY_MS } from '@/framework/dates/DateTimeUtil'
import { BaseService } from '@/framework/modules/BaseService'
import { Refusal } from '@/framework/util/Refusal'
import { t } from '@/texts/AppI18n'

import { CreationClock, toRecordKey } from '../CreationClock'
import { getMeName, getOwnName } from './memberName'
import { FIRST_SORT, MAX_SORT_STEP } from './ownMember'
import { isSharedWith, type Sharer } from './rights'

type MaybeMember = MemberRecord | null | undefined
/** Without a key, the current member is meant. */
type MemberKey = string | null

const LAST_SORT = 1_000_000

const resolvedSettings = new WeakMap<StoredMemberSetting, MemberSetting>()

/** The reading half of `MemberService`: who there is, who is current, and what she may do with each. */
export abstract class MemberQueries extends BaseService {
  private readonly clock = new CreationClock()

  /** Deleted members too. */
  getMember(memberKey: MemberKey | undefined): MemberRecord | undefined {
    return memberKey ? this.getRecordByKey('members', memberKey) : undefined
  }

  /** The stored version of a member whom a screen holds, also when a sign-in has given her another key since. */
  findSameMember({ recordKey, extra, createTime }: MemberRecord): MemberRecord | undefined {
    const isSame = (own: MemberRecord) => (extra.initKey === 'me' ? this.isMe(own) : own.createTime === createTime)
    return this.getMember(recordKey) ?? this.getLocalMembers().find(isSame)
  }

  getMembers(): MemberRecord[] {
    return [...this.getRecords('members')].sort((a, b) => this.getSortKey(a) - this.getSortKey(b))
  }

  /** Her list is in her own order. Members whom she joined in an earlier version stand last until she moves them. */
  getSortKey({ ownerId, recordKey, sort, createTime }: MemberRecord): number {
    if (ownerId === this.getSetting('userId')) return sort
    return this.getSetting('sharedMemberSorts')[recordKey] ?? LAST_SORT + createTime / DAY_MS
  }

  getLocalMembers(): MemberRecord[] {
    return this.getMembers().filter((member) => this.isLocalMember(member))
  }

  /** The members that other accounts share with her. */
  getNetMembers(): MemberRecord[] {
    return this.getReadableMembers().filter((member) => this.isFromNetwork(member))
  }

  getReadableMembers(): MemberRecord[] {
    return this.getMembers().filter((member) => this.isMemberAuthed(member))
  }

  /** Her own member. Until it is created, a stand-in with `id` 0. Until the data is loaded, that has no key either. */
  getMe(): MemberRecord {
    if (!this.isDrawable()) return { ...this.buildMember(MemberType.Local, '', 0, DefaultUserId), recordKey: '' }
    const own = this.getRecords('members').filter((member) => this.isMe(member))
    const [first] = own.sort((a, b) => a.createTime - b.createTime)
    return first ?? { ...this.newMember(MemberType.Local, getMeName(), 0), extra: { initKey: 'me' } }
  }

  isMe(member: MaybeMember): boolean {
    return member?.extra.initKey === 'me' && this.isLocalMember(member)
  }

  getCurMemberKey(): string {
    const chosen = this.getSetting('curMemberKey')
    const held = this.getRunningState('heldMember')
    const key = !held?.insteadOf.includes(chosen) ? chosen : this.isMemberReadable(held.key) && held.key
    return key || this.getNextMemberKey() || this.getMe().recordKey
  }

  getCurMember(): MemberRecord | undefined {
    return this.getMember(this.getCurMemberKey())
  }

  /** Who becomes current when the current member is gone. */
  getNextMemberKey(): string | null {
    const readable = this.getReadableMembers()
    return (readable.find((member) => this.isMe(member)) ?? readable[0])?.recordKey ?? null
  }

  /** Builds a member who sorts after all the others; does not save her. */
  newMember(memberType: MemberType, name: string, createTime?: number): MemberRecord {
    const userId = this.getUserId()
    const isStored = (time: number) => !!this.getMember(toRecordKey(time, userId))
    const time = createTime !== undefined && createTime >= 0 ? createTime : this.clock.take(Date.now(), isStored)
    return this.buildMember(memberType, name, time, userId)
  }

  isFromNetwork(member: MaybeMember): boolean {
    return !!member && this.isDrawable() && member.ownerId !== this.getUserId()
  }

  isLocalMember(member: MaybeMember): boolean {
    return !!member && !this.isFromNetwork(member)
  }

  isMemberAuthed(member: MaybeMember, write = false): boolean {
    if (!member) return false
    if (this.isLocalMember(member)) return true
    // The shares have ended with her account, but sync can no longer tell this phone.
    if (this.getSetting('accountEnd')) return false
    return isSharedWith(member, this.getOwnSharer(), write)
  }

  /** Whether she is among `getReadableMembers`. */
  isMemberReadable(memberKey: MemberKey | undefined): boolean {
    const member = this.getMember(memberKey)
    return member?.status === RecordStatus.Normal && this.isMemberAuthed(member)
  }

  /** True for another account's member when she may not record for them, or no longer. */
  isMemberReadOnly(memberKey: string): boolean {
    const member = this.getMember(memberKey)
    return this.isFromNetwork(member) && !(this.isMemberReadable(memberKey) && this.isMemberAuthed(member, true))
  }

  /**
   * Call this inside the command: while the command waits for its turn, the right can end and "me" can get another key.
   */
  refuseIfReadOnly(memberKey: string): void {
    if (!this.getMember(memberKey) && !this.hasLoadFailed('members')) throw new Error('member not found')
    if (this.isMemberReadOnly(memberKey)) throw new Refusal(t('home.notWritableMsg'))
  }

  isCurMemberWritable(): boolean {
    return this.isMemberAuthed(this.getCurMember(), true)
  }

  isCurMemberNetwork(): boolean {
    return this.isFromNetwork(this.getCurMember())
  }

  /** Has defaults for all that the stored setting lacks. The same object until the setting changes. */
  getMemberSetting(memberKey?: MemberKey): Readonly<MemberSetting> {
    const stored = this.getMember(memberKey || this.getCurMemberKey())?.setting
    if (!stored) return getDefaultMemberSetting()
    const setting = resolvedSettings.get(stored) ?? resolveMemberSetting(stored)
    resolvedSettings.set(stored, setting)
    return setting
  }

  isMinor(memberKey?: MemberKey): boolean {
    return this.getMemberSetting(memberKey).isMinor
  }

  getOvulationType(memberKey?: MemberKey): OvulationType {
    return this.getMemberSetting(memberKey).ovulationType
  }

  isMemberHealthMode(memberKey?: MemberKey): boolean {
    return this.getMemberSetting(memberKey).recordMode === RecordMode.Health
  }

  isCurMemberHealthMode(): boolean {
    return this.isMemberHealthMode()
  }

  /** With `withOwner`, a shared member is "name@owner". */
  getMemberName(member: MaybeMember, withOwner = false): string {
    if (!member) return ''
    const ownerName = this.getMemberOwnerName(member)
    const name = getOwnName(member)
    return withOwner && ownerName ? `${name}@${ownerName}` : name
  }

  getMemberOwnerName(member: MaybeMember): string | null {
    return (this.isFromNetwork(member) && member?.networkInfo.userName) || null
  }

  getMemberAvatarUri(member: MaybeMember): string | null {
    const uri = member?.networkInfo.avatarUri
    return uri?.startsWith('http') && this.isFromNetwork(member) ? uri : null
  }

  /** As the relations of members name her. */
  protected getOwnSharer(): Sharer {
    return { userId: this.getUserId(), memberKey: this.getMe().recordKey }
  }

  /** For somebody who has just come into her list, and stands last. */
  protected getNextSort(): number {
    const last = Math.max(0, ...this.getRecords('members').map((member) => this.getSortKey(member))) || FIRST_SORT
    return last + Math.random() * MAX_SORT_STEP
  }

  private buildMember(memberType: MemberType, name: string, createTime: number, userId: number): MemberRecord {
    return {
      id: 0,
      userId,
      ownerId: userId,
      recordKey: toRecordKey(createTime, userId),
      status: RecordStatus.Normal,
      memberType,
      name,
      sort: this.getNextSort(),
      networkInfo: {},
      // Without this time, an order that she chooses would be taken for one of an earlier version.
      setting: { ...getDefaultMemberSetting(), upgradeEventSortTime: createTime },
      members: [],
      extra: {},
      createTime,
      updateTime: createTime,
    }
  }
}
