/** From an invite code to a member whom she follows. */
import type { MemberRecord } from '@/domain/records'
import type { Services } from '@/framework/catalogue'
import { RecordStatus } from '@/framework/constants'
import type { Change } from '@/framework/modules/Change'
import type { BoundUser } from '@/framework/modules/ModuleManager'
import { log } from '@/framework/util/log'
import { Utils } from '@/framework/util/Utils'
import { t } from '@/texts/AppI18n'

type App = Pick<Services, 'MemberService' | 'ServerService' | 'SyncService'>

const READS = 10
const PAUSE_MS = 2000
const MAX_REPAIRS = 3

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
  const user = app.MemberService.bindUser()
  const member = await awaitMember(app, memberKey)
  if (member?.status !== RecordStatus.Normal) throw new Error(t('member.fetchFriendDataFailed'))
  await user.command((change) => {
    putRelation(app, change, memberKey)
    // Also when she follows the member already.
    app.MemberService.putCurrent(change, memberKey)
  })
  seeRelationThrough(app, user, memberKey)
  return member
}

async function awaitMember({ MemberService: members, SyncService: sync }: App, memberKey: string) {
  const start = Date.now()
  const known = members.getMember(memberKey)
  // A member left over from an earlier share is out of date, and the next pull would overwrite the new relation.
  const isStale = () => !!known && !members.isMemberAuthed(known) && sync.getStreamSuccessTime(memberKey) < start

  await sync.forceQueryStreams(memberKey)
  await Utils.sleep(PAUSE_MS)
  for (let read = 1; read < READS; read++) {
    const member = members.getMember(memberKey)
    if (member && (!isStale() || read === READS - 1)) return member
    await Utils.sleep(PAUSE_MS)
  }
  if (sync.getStreamSuccessTime(memberKey) >= start) return undefined

  // Years of records take longer to arrive, and the member's own record may come last.
  await sync.untilSynced({ pullOnly: true })
  return members.getMember(memberKey)
}

function putRelation({ MemberService: members }: App, change: Change, memberKey: string): void {
  members.putJoin(change, memberKey, members.putMe(change).recordKey)
}

/**
 * Another change of the member can remove her relation before it has gone out, although the server still counts her in.
 * Then the relation is added again.
 */
export function seeRelationThrough(app: App, user: BoundUser, memberKey: string): void {
  repairRelation(app, user, memberKey).catch(() => log.debug('the join has not reached the server yet', memberKey))
}

async function repairRelation(app: App, user: BoundUser, memberKey: string): Promise<void> {
  for (let repairs = 0; repairs < MAX_REPAIRS; repairs++) {
    await app.SyncService.untilSynced()
    if (!user.isCurrent() || app.MemberService.isMemberAuthed(app.MemberService.getMember(memberKey))) return
    const streams = await app.ServerService.querySyncStreams()
    if (!streams.some(({ streamKey }) => streamKey === memberKey)) return
    await user.command((change) => putRelation(app, change, memberKey))
  }
}
