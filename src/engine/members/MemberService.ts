import type { MemberRecord, NetworkInfo } from '@/domain/records'
import { RecordStatus } from '@/framework/constants'
import { log } from '@/framework/util/log'

import { MemberCommands } from './MemberCommands'
import { withoutSharer, withSharer, withSharerFace, withSharerIds, withWriteRight } from './sharing'

declare module '@/framework/catalogue' {
  interface Services {
    MemberService: MemberService
  }
}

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
      // Her members may still be on their way, so it is sync that sees to the default member.
      await Promise.all([this.patchLocalMembers(), this.upgradeMemberRelations()])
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
    const deleted = await this.updateMember(member.recordKey, (stored) => ({ ...stored, status: RecordStatus.Deleted }))
    await this.checkAndCreateDefaultMember()
    this.switchRemindersOff(member.recordKey)
    return deleted
  }

  /** For a shared member that has arrived through sync after the server accepted the invite code. */
  async joinMember(memberKey: string, ownMemberKey: string): Promise<void> {
    const member = this.getMember(memberKey)
    if (!member || this.isMemberAuthed(member)) return

    const relation = {
      recordKey: ownMemberKey,
      userId: this.getUserId(),
      writable: false,
      networkInfo: this.getOwnFace(),
    }
    await this.updateMember(memberKey, (stored) => withSharer(stored, relation))
    if (this.getSetting('curMemberKey') !== memberKey) await this.saveSetting('curMemberKey', memberKey)
    // Saved once more, her own member now travels on the joined member's stream too, and so reaches the owner.
    await this.updateMember(ownMemberKey, (own) => own)
  }

  /** She has left on this device even when telling the server fails. */
  async leaveMember(memberKey: string, ownMemberKey: string, ownUserId: number): Promise<void> {
    if (!this.isMemberAuthed(this.getMember(memberKey))) return

    await this.updateMember(memberKey, (stored) =>
      withoutSharer(stored, { userId: ownUserId, memberKey: ownMemberKey }),
    )
    await this.checkAndCreateDefaultMember()
    void this.rebuildReminders(memberKey, 'remove the reminders of a member she has left')
    await this.getService('ServerService').quitMemberInvite(memberKey)
    this.switchRemindersOff(memberKey)
  }

  /** The owner ends another account's share in a member. */
  async removeMember(memberKey: string, sharerKey: string, sharerUserId?: number): Promise<MemberRecord | undefined> {
    const member = this.getMember(memberKey)
    if (!member || !this.isLocalMember(member)) return member

    const relation = sharerUserId ? member.members.find(({ userId }) => userId === sharerUserId) : undefined
    const accountId = (this.getMember(sharerKey) ?? relation)?.networkInfo?.userId ?? 0
    await this.updateMember(memberKey, (stored) =>
      withoutSharer(stored, { userId: sharerUserId, memberKey: sharerKey }),
    )
    if (accountId > 0) await this.getService('ServerService').removeMemberInvite(memberKey, accountId)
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
  async onUpdateNetworkInfo(networkInfo: NetworkInfo): Promise<void> {
    for (const { recordKey } of this.getReadableMembers()) {
      await this.updateMember(recordKey, (stored) =>
        this.isLocalMember(stored) ? { ...stored, networkInfo } : withSharerFace(stored, networkInfo),
      )
    }
  }

  /** Gives her public face to the members she created before she signed in. */
  async patchLocalMembers(): Promise<void> {
    const networkInfo = this.getOwnFace()
    if (!networkInfo) return
    for (const { recordKey } of this.getLocalMembers()) {
      const patched = await this.updateMember(recordKey, (stored) =>
        stored.networkInfo.userId ? undefined : { ...stored, networkInfo },
      )
      if (patched) log.debug('patchLocalMembers', recordKey)
    }
  }

  async upgradeMemberRelations(): Promise<void> {
    if (!this.isLogin()) return
    for (const { recordKey } of this.getLocalMembers()) {
      await this.updateMember(recordKey, (stored) => withSharerIds(stored, (key) => this.getMember(key)))
    }
  }

  private switchRemindersOff(memberKey: string): void {
    this.findService('NotifyService')
      ?.restoreDefaultMemberNotify(memberKey)
      .catch((error: unknown) => log.error('reset the reminder setting of a member who is gone', error))
  }
}
