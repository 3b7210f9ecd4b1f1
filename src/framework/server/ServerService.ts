import { required } from './answers'
import { BaseServerService } from './BaseServerService'
import type { ApiUsage, BackupInfo, InviteCodeInfo, Review } from './wire'

declare module '@/framework/catalogue' {
  interface Services {
    ServerService: ServerService
  }
}

type RecognisedRecords = ApiUsage & { records: unknown[] }

/** For a whole backup, and for a picture that has to be read. */
const LONG_TIMEOUT_MS = 120_000

/** The application's own endpoints: backups, the lock, invites, reviews and picture import. */
export class ServerService extends BaseServerService {
  async getBackupCount(): Promise<number> {
    return required(await this.unsigned<{ count: number }>('getBackupCount')).count
  }

  async getBackupInfos(): Promise<BackupInfo[]> {
    return required((await this.unsigned<{ backups?: BackupInfo[] }>('getBackupInfos'))?.backups)
  }

  async getBackupData(backupId: number): Promise<unknown> {
    return required((await this.unsigned<{ backup?: unknown }>('getBackupData', { backupId }, LONG_TIMEOUT_MS))?.backup)
  }

  async shouldForceUnlock(): Promise<boolean> {
    return required(await this.signed<{ unlock?: boolean }>('shouldForceUnlock')).unlock === true
  }

  async fetchInviteCode(memberKey: string): Promise<InviteCodeInfo | undefined> {
    return required(await this.signed<{ inviteCode?: InviteCodeInfo }>('fetchInviteCode', { memberKey })).inviteCode
  }

  /** Answers the key of the member that the code shares. */
  async searchMemberInvite(inviteCode: string): Promise<string | undefined> {
    return required(await this.signed<{ memberKey?: string }>('searchMemberInvite', { inviteCode })).memberKey
  }

  /** Answers the key of the joined member. */
  async joinMemberInvite(inviteCode: string): Promise<string | undefined> {
    return required(await this.signed<{ memberKey?: string }>('joinMemberInvite', { inviteCode })).memberKey
  }

  async quitMemberInvite(memberKey: string): Promise<unknown> {
    return required(await this.signed<{ res: unknown }>('quitMemberInvite', { memberKey })).res
  }

  /** `memberId` is the server's user id of the account that loses the share. */
  async removeMemberInvite(memberKey: string, memberId: number): Promise<unknown> {
    return required(await this.signed<{ res: unknown }>('removeMemberInvite', { memberKey, memberId })).res
  }

  /** `contentId` is 0 for content that has not been submitted yet. */
  async queryReviewStatus(contentType: 'nickname' | 'avatarUrl', content: string, contentId: number): Promise<Review> {
    const params = { contentType, content, contentId }
    return required((await this.signed<{ reviewStatus?: Review }>('queryReviewStatus', params))?.reviewStatus)
  }

  async userAPILimit(api: string): Promise<Partial<ApiUsage> | null | undefined> {
    return this.signed('userAPILimit', { api })
  }

  async image2Records(type: string, imageBase64: string): Promise<RecognisedRecords> {
    if (!type || !imageBase64) return { records: [], usageCount: 0, limitCount: 0 }
    const data = await this.signed<RecognisedRecords>('image2Records', { type, imageBase64 }, LONG_TIMEOUT_MS)
    return required(Array.isArray(data?.records) ? data : undefined)
  }
}
