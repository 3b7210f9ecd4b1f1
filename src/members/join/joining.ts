/** From an invite code to a member whom she follows. */
import type { MemberRecord } from '@/domain/records'
import type { Services } from '@/framework/catalogue'
import { RecordStatus } from '@/framework/constants'
import { Utils } from '@/framework/util/Utils'
import { t } from '@/texts/AppI18n'

type App = Pick<Services, 'MemberService' | 'ServerService' | 'SyncService'>

const READS = 10
const PAUSE_MS = 2000

/**
 * Asks the server to let her read the code's member, and answers that member's key. A failure's text is shown to her.
 */
export async function redeemCode({ MemberService: members, ServerService: server }: App, typed: string) {
  const code = typed.trim().toUpperCase()
  if (!code) throw new Error(t('member.pleaseEnterInviteCode'))
  // Told later, it would end the new share.
  await members.tellLeaves()
  const memberKey = await server.joinMemberInvite(code)
  if (!memberKey) throw new Error(t('member.invalidInviteCode'))
  if (members.isLocalMember(members.getMember(memberKey))) throw new Error(t('member.cannotJoinSelf'))
  return memberKey
}

/** Waits until sync has brought the member of a redeemed code, adds her relation and makes the member current. */
export async function linkMember(app: App, memberKey: string): Promise<MemberRecord> {
  const { MemberService: members } = app
  const user = members.bindUser()
  const member = await awaitMember(app, memberKey)
  if (member?.status !== RecordStatus.Normal) throw new Error(t('member.fetchFriendDataFailed'))
  await user.command((change) => {
    // She may have left again in the meantime.
    if (members.isJoinOpen(memberKey)) members.putJoin(change, memberKey, members.putMe(change).recordKey)
    if (!members.isMemberReadable(memberKey)) throw new Error(t('member.fetchFriendDataFailed'))
    // Also when she follows the member already.
    members.putCurrent(change, memberKey)
  })
  return member
}

async function awaitMember({ MemberService: members, SyncService: sync }: App, memberKey: string) {
  const start = Date.now()
  const isKnown = !!members.getMember(memberKey)
  // A member left over from an earlier share is out of date: that record may still name her, and the next one not.
  const isStale = () => isKnown && sync.getStreamSuccessTime(memberKey) < start

  await sync.forceQueryStreams(memberKey)
  await Utils.sleep(PAUSE_MS)
  for (let read = 1; read < READS; read++) {
    const member = members.getMember(memberKey)
    if (member && !isStale()) return member
    await Utils.sleep(PAUSE_MS)
  }
  // Years of records take longer to arrive, and the member's own record may come last.
  if (sync.getStreamSuccessTime(memberKey) < start) await sync.untilSynced({ pullOnly: true })
  return members.getMember(memberKey)
}
