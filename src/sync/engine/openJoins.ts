/**
 * Joining a member takes several steps: the server lets her in, her phone gets the member, and the owner gets her
 * relation. Between them the network can fail, the application can end, and the owner can remove her again. So a join
 * stays open until the server is known to hold her relation, and sync finishes it or takes it back.
 */
import { RecordStatus } from '@/framework/constants'

import type { Round } from './Round'
import { getRetryState } from './syncGuard'

/**
 * The open joins that have gone on since the last round. To review them takes a new list of the server's streams. A join
 * that has never been listed is not due: the server may list it only once the member's record names her.
 */
export function listDueJoins({ parts: { app, streams } }: Round): string[] {
  const members = app.getService('MemberService')
  const hasFailed = getRetryState(app.getSetting('syncGuard')).count > 0
  return app.getSetting('openJoins').filter((streamKey) => {
    if (!streams.everListed.has(streamKey)) return false
    const isPassed = streams.successTimes.has(streamKey)
    return streams.isListed(streamKey) ? isPassed && members.getMember(streamKey) : isPassed || hasFailed
  })
}

export async function reviewJoin(round: Round, streamKey: string): Promise<void> {
  const { app, streams, queue } = round.parts
  const members = app.getService('MemberService')
  const { count } = await round.wait(() => queue.getPendingState([streamKey]))
  await round.command((change) => {
    const member = members.getMember(streamKey)
    if (!streams.isListed(streamKey)) members.putShareEnd(change, streamKey)
    else if (!member) return
    else if (member.status !== RecordStatus.Normal || members.isMemberAuthed(member)) {
      if (!count) members.putJoinClosed(change, streamKey)
    } else if (members.getMe().id) members.putOwnRelation(change, streamKey, members.getMe().recordKey)
  })
}
