import { ReviewStatus, type UserInfo } from '@/domain/account/profile'
import type { BaseService } from '@/framework/modules/BaseService'
import type { BoundUser } from '@/framework/modules/ModuleManager'
import type { Files } from '@/platform/files/types'

import { AVATAR_PATH_PREFIX, downloadAvatar, removeAvatars } from './downloadAvatar'

/**
 * This phone's copy of her reviewed avatar. Screens show only this copy, because the picture's address may later belong
 * to somebody else. When her profile changes, on this phone or another, a new copy is made.
 */
export class AvatarCopy {
  /** A failed copy is tried again after the next load. */
  private lastTry: { avatar: string; ended: Promise<void> } | undefined

  constructor(
    private readonly app: BaseService,
    private readonly files: Files,
  ) {}

  /** The copy's address for a picture view, if there is a copy. */
  locate(): string | undefined {
    const path = this.app.getSetting('avatarLocalUri')
    const copied = this.app.getSetting('avatarCopied')
    // Earlier versions did not note which avatar they had copied.
    const isCurrent = copied === null || copied === this.getAvatar()?.name
    return path && isCurrent ? this.files.locate(path) : undefined
  }

  /** Resolves when the copy is there or has failed. */
  async update(user: BoundUser): Promise<void> {
    const avatar = this.getAvatar()
    if (!user.isCurrent() || !avatar) return
    const hasCopy = this.app.getSetting('avatarLocalUri')?.startsWith(AVATAR_PATH_PREFIX)
    if (hasCopy && this.app.getSetting('avatarCopied') === avatar.name) return
    if (this.lastTry?.avatar !== avatar.name) {
      this.lastTry = { avatar: avatar.name, ended: this.copy(user, avatar.address, avatar.name) }
    }
    await this.lastTry.ended
  }

  forgetTries(): void {
    this.lastTry = undefined
  }

  private async copy(user: BoundUser, address: string, avatar: string): Promise<void> {
    const path = await downloadAvatar(this.files, address)
    if (!path) return
    if (!user.isCurrent()) return removeAvatars(this.files, path)
    await user.command((change) => {
      if (this.getAvatar()?.name !== avatar) return
      change.saveSetting('avatarLocalUri', path)
      change.saveSetting('avatarCopied', avatar)
      // A new review removes the copy, and may then pass the same avatar.
      change.afterCommit(() => this.forgetTries())
    })
  }

  private getAvatar(): { address: string; name: string } | undefined {
    const { avatarStatus, avatarUrl, avatarReviewId }: Partial<UserInfo> = this.app.getSetting('userInfo') ?? {}
    if (avatarStatus !== ReviewStatus.Passed || !avatarUrl) return undefined
    // After a new review, the same address may lead to another picture.
    return { address: avatarUrl, name: `${avatarReviewId} ${avatarUrl}` }
  }
}
