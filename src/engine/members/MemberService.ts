import type { MemberRecord, NetworkInfo } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'
import type { Change } from '@/framework/modules/Change'
import type { BoundUser } from '@/framework/modules/ModuleManager'
import { log } from '@/framework/util/log'

import { MemberCommands } from './MemberCommands'
import { withoutSharer, withSharer, withSharerFace, withSharerIds, withWriteRight } from './sharing'

declare module '@/framework/catalogue' {
  interface Services {
    MemberService: MemberService
  }
}

const without = (keys: readonly string[], key: string) => keys.filter((each) => each !== key)

/**
 * The people whose cycles and health she records: herself, those she cares for, and those other accounts share.
 * Reading stands in `MemberQueries`, saving and the settings in `MemberCommands`; here members come and go.
 */
export class MemberService extends MemberCommands {
  constructor() {
    super('MemberService')
  }

  override async onDataLoaded(): Promise<void> {
    if (this.isLogin()) {
      // Her members may not have arrived yet, so sync takes care of the default member.
      await Promise.all([this.patchLocalMembers(), this.upgradeMemberRelations(), this.tellLeaves()])
    } else {
      await this.checkAndCreateDefaultMember().catch((error: unknown) =>
        log.error('Initialize default member failed', error),
      )
    }
  }

  /** Deletes a member of her own, whose records stay in their tables, or leaves a shared one. */
  async deleteMember(member: MemberRecord | undefined): Promise<MemberRecord | undefined> {
    if (!member) return undefined
    if (this.isFromNetwork(member)) {
      await this.leaveMember(member.recordKey, this.getMe().recordKey, this.getUserId())
      return undefined
    }
    return this.command((change) => {
      const deleted = this.putMemberEdit(change, member.recordKey, (stored) => ({
        ...stored,
        status: RecordStatus.Deleted,
      }))
      this.putDefaultMember(change)
      change.afterCommit(() => this.switchRemindersOff(member.recordKey))
      return deleted
    })
  }

  /** The server has accepted an invite code for the member. What is missing then, sync sees to. */
  openJoin(memberKey: string): Promise<void> {
    return this.command((change) => {
      change.saveSetting('openJoins', [...new Set([...this.getSetting('openJoins'), memberKey])])
      // Told now, an earlier leave would end the new share.
      change.saveSetting('untoldLeaves', without(this.getSetting('untoldLeaves'), memberKey))
    })
  }

  isJoinOpen(memberKey: string): boolean {
    return this.getSetting('openJoins').includes(memberKey)
  }

  putJoinClosed(change: Change, memberKey: string): void {
    change.saveSetting('openJoins', without(this.getSetting('openJoins'), memberKey))
  }

  /** For a shared member that has arrived through sync after the server accepted the invite code. */
  putJoin(change: Change, memberKey: string, ownMemberKey: string): void {
    if (this.putOwnRelation(change, memberKey, ownMemberKey)) this.putCurrent(change, memberKey)
  }

  /** False when the member names her already. */
  putOwnRelation(change: Change, memberKey: string, ownMemberKey: string): boolean {
    const member = this.getMember(memberKey)
    if (!member || this.isMemberAuthed(member)) return false

    const relation = {
      recordKey: ownMemberKey,
      userId: this.getUserId(),
      writable: false,
      networkInfo: this.getOwnFace(),
    }
    this.putMemberEdit(change, memberKey, (stored) => withSharer(stored, relation))
    change.saveSetting('sharedMemberSorts', {
      ...this.getSetting('sharedMemberSorts'),
      [memberKey]: this.getNextSort(),
    })
    // Saving her own member again also sends it on the joined member's stream, and so to the owner.
    const own = this.getMember(ownMemberKey)
    if (own) this.putMember(change, own)
    return true
  }

  /** Leaves on this device first. That stands even when the server cannot be told; `tellLeaves` then tries again. */
  async leaveMember(memberKey: string, ownMemberKey: string, ownUserId: number): Promise<void> {
    if (!this.isMemberAuthed(this.getMember(memberKey))) return

    const user = this.bindUser()
    await user.command((change) => {
      this.putShareEnd(change, memberKey, { userId: ownUserId, memberKey: ownMemberKey })
      this.putDefaultMember(change)
      change.saveSetting('untoldLeaves', [...this.getSetting('untoldLeaves'), memberKey])
    })
    await this.tellLeave(user, memberKey)
  }

  /** Takes her out of another account's member, on this phone alone. */
  putShareEnd(change: Change, memberKey: string, sharer = this.getOwnSharer()): void {
    const stored = this.getMember(memberKey)
    const left = stored && withoutSharer(stored, sharer)
    // Nothing is queued: the server ends the share itself. A waiting change would undo a later join on her other phone.
    if (left) change.save('members', left, false)
    this.putJoinClosed(change, memberKey)
    change.afterCommit(() => this.switchRemindersOff(memberKey))
  }

  /** Until the server knows, the owner still sees her in the list, and her other phones follow the member. */
  async tellLeaves(): Promise<void> {
    const user = this.bindUser()
    for (const memberKey of this.getSetting('untoldLeaves')) {
      await this.tellLeave(user, memberKey).catch(() => log.debug('a leave has not reached the server yet', memberKey))
    }
  }

  /** The owner ends another account's share. The server comes first, so that a friend who seems removed really is. */
  async removeMember(memberKey: string, sharerKey: string, sharerUserId?: number): Promise<MemberRecord | undefined> {
    const member = this.getMember(memberKey)
    if (!member || !this.isLocalMember(member)) return member

    const relation = sharerUserId ? member.members.find(({ userId }) => userId === sharerUserId) : undefined
    const accountId = (this.getMember(sharerKey) ?? relation)?.networkInfo?.userId ?? 0
    const sharer = { userId: sharerUserId, memberKey: sharerKey }
    const user = this.bindUser()
    if (accountId > 0) await this.getService('ServerService').removeMemberInvite(memberKey, accountId)
    await user.command((change) => this.putMemberEdit(change, memberKey, (stored) => withoutSharer(stored, sharer)))
    return this.getMember(memberKey)
  }

  /** The owner grants or withdraws the right to write. It reaches the sharer with the synced member. */
  async updateMemberWritable(
    memberKey: string,
    sharerKey: string,
    writable: boolean,
    sharerUserId?: number,
  ): Promise<MemberRecord | undefined> {
    const sharer = { userId: sharerUserId, memberKey: sharerKey }
    await this.updateMember(memberKey, (stored) =>
      this.isLocalMember(stored) ? withWriteRight(stored, sharer, writable) : undefined,
    )
    return this.getMember(memberKey)
  }

  /** Her name or avatar has changed: every member and relation that shows it follows. */
  putNetworkInfo(change: Change, networkInfo: NetworkInfo): void {
    for (const { recordKey } of this.getReadableMembers()) {
      this.putMemberEdit(change, recordKey, (member) =>
        this.isLocalMember(member) ? { ...member, networkInfo } : withSharerFace(member, networkInfo),
      )
    }
  }

  /** Gives her public face to the members she created before she signed in. */
  patchLocalMembers(): Promise<void> {
    return this.command((change) => {
      const networkInfo = this.getOwnFace()
      if (!networkInfo) return
      for (const member of this.getLocalMembers()) {
        if (!member.networkInfo.userId) this.putMember(change, { ...member, networkInfo })
      }
    })
  }

  upgradeMemberRelations(): Promise<void> {
    return this.command((change) => {
      if (!this.isLogin()) return
      for (const { recordKey } of this.getLocalMembers()) {
        this.putMemberEdit(change, recordKey, (stored) => withSharerIds(stored, (key) => this.getMember(key)))
      }
    })
  }

  private async tellLeave(user: BoundUser, memberKey: string): Promise<void> {
    if (!user.isCurrent()) return
    // She may have joined again since.
    if (!this.isMemberAuthed(this.getMember(memberKey))) {
      await this.getService('ServerService').quitMemberInvite(memberKey)
    }
    await user.command((change) => {
      change.saveSetting('untoldLeaves', without(this.getSetting('untoldLeaves'), memberKey))
    })
  }

  private switchRemindersOff(memberKey: string): void {
    this.getService('NotifyService')
      .restoreDefaultMemberNotify(memberKey)
      .catch((error: unknown) => log.error('reset the reminder setting of a member who is gone', error))
  }
}
