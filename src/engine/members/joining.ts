/** From an invite code to a member whom she follows: in the join dialog, and at the end of the first-run setup. */
import type { MemberRecord } from '@/domain/records'
import type { Services } from '@/framework/catalogue'
import { RecordStatus } from '@/framework/constants'
import type { Change } from '@/framework/modules/Change'
import { Explanation } from '@/framework/util/Explanation'
import { Utils } from '@/framework/util/Utils'
import { withPatience } from '@/framework/util/withDeadline'
import { t } from '@/texts/AppI18n'

type App = Pick<Services, 'MemberService' | 'ServerService' | 'SyncService'>

const PAUSE_MS = 2000
const PATIENCE_MS = 120_000

/** Asks the server to let her read the code's member, and answers that member's key. */
export async function redeemCode({ MemberService: members, ServerService: server }: App, typed: string) {
  const code = typed.trim().toUpperCase()
  if (!code) throw new Explanation(t('member.pleaseEnterInviteCode'))
  // Told later, it would end the new share.
  await members.tellLeaves()
  const memberKey = await server.joinMemberInvite(code)
  if (!memberKey) throw new Explanation(t('member.invalidInviteCode'))
  if (members.isLocalMember(members.getMember(memberKey))) throw new Explanation(t('member.cannotJoinSelf'))
  return memberKey
}

/** Waits until sync has brought the member of a redeemed code, adds her relation and makes the member current. */
export async function linkMember(app: App, memberKey: string): Promise<MemberRecord> {
  const { MemberService: members } = app
  const user = members.bindUser()
  const member = await fetchMember(app, memberKey)
  await user.command((change) => putFollowed(app, change, memberKey))
  return member
}

/**
 * Has sync bring the member of a redeemed code. Gives up after `waitMs`, or later for as long as other records arrive.
 */
export async function fetchMember(app: App, memberKey: string, waitMs = 20_000): Promise<MemberRecord> {
  const { MemberService: members, SyncService: sync } = app
  const start = Date.now()
  const isKnown = !!members.getMember(memberKey)
  const isSynced = () => sync.getStreamSuccessTime(memberKey) >= start
  // A member left over from an earlier share is out of date: that record may still name her, and the next one not.
  const hasArrived = () => !!members.getMember(memberKey) && (!isKnown || isSynced())

  await sync.forceQueryStreams(memberKey)
  for (let waited = 0; waited < waitMs && (!waited || !hasArrived()); waited += PAUSE_MS) await Utils.sleep(PAUSE_MS)
  // Years of records take longer to arrive, and the member's own record may come last.
  if (!hasArrived() && !isSynced() && members.isLogin()) {
    const wait = (onProgress: () => void) => sync.untilSynced({ pullOnly: true, onProgress })
    await withPatience(wait, PATIENCE_MS, new Explanation(t('member.fetchFriendDataFailed')))
  }
  const member = members.getMember(memberKey)
  if (member?.status !== RecordStatus.Normal) throw new Explanation(t('member.fetchFriendDataFailed'))
  return member
}

/** Her relation to a member who has arrived. She may follow the member already, and only changes over. */
export function putFollowed({ MemberService: members }: App, change: Change, memberKey: string): void {
  // She may have left again in the meantime.
  if (members.isJoinOpen(memberKey)) members.putJoin(change, memberKey, members.putMe(change).recordKey)
  if (!members.isMemberReadable(memberKey)) throw new Explanation(t('member.fetchFriendDataFailed'))
  members.putCurrent(change, memberKey)
}
