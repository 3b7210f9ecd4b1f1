/** Which streams a phone follows, and in which order a round passes them. */
import type { MemberRecord } from '@/domain/records'
import { DAY_MS } from '@/framework/dates/DateTimeUtil'

import { getPrivateStreamKey, isDeleted } from './streamKeys'

export interface StreamSyncTime {
  streamKey: string
  lastSyncTime: number
}

/** Everything that the choice depends on. */
export interface Outlook {
  userId: number
  now: number
  /** Her sync is on, or a round has been forced. Members that others share with her are followed in any case. */
  isAllowed: boolean
  /** With the deleted ones. */
  members: readonly MemberRecord[]
  mayRead: (member: MemberRecord) => boolean
  serverStreams: readonly StreamSyncTime[]
  /** Members whom she has left, while the server still counts her in. */
  untoldLeaves: readonly string[]
  /** Streams that she has just joined, whose member has yet to name her. */
  invitedStreamKeys: readonly string[]
  /** -1 for a stream that has never been pulled. */
  getLastSyncTime: (streamKey: string) => number
}

/** This leaves time for the deletion to go out. */
const DELETED_MEMBER_FOLLOWED_MS = DAY_MS

export function needFollowStream(outlook: Outlook, streamKey: string, fromServer: boolean): boolean {
  const { userId, isAllowed } = outlook
  if (userId <= 0) return false
  if (streamKey === getPrivateStreamKey(userId)) return isAllowed

  const member = outlook.members.find(({ recordKey }) => recordKey === streamKey)
  if (!member) return fromServer && (isAllowed || outlook.invitedStreamKeys.includes(streamKey))
  if (member.ownerId === userId) {
    return isAllowed && !(isDeleted(member) && member.updateTime + DELETED_MEMBER_FOLLOWED_MS < outlook.now)
  }
  if (member.ownerId <= 0 || (fromServer && isDeleted(member))) return false
  // She may have joined again on another phone.
  return outlook.mayRead(member) || (fromServer && isAllowed && !outlook.untoldLeaves.includes(streamKey))
}

/** The invited streams, the private one, those that the server lists, and those that only this phone knows. */
export function listFollowedStreams(outlook: Outlook): string[] {
  const local = outlook.members.map(({ recordKey }) => recordKey).filter((key) => needFollowStream(outlook, key, false))
  return [...new Set([...listKnownStreams(outlook), ...local])]
}

/** While the server has news of a member, the streams that only this phone knows wait for a later round. */
export function listRoundStreams(outlook: Outlook): string[] {
  const privateKey = getPrivateStreamKey(outlook.userId)
  const ofMembers = listServerStreams(outlook).filter((key) => key !== privateKey)
  return hasServerNews(outlook, ofMembers) ? listKnownStreams(outlook) : listFollowedStreams(outlook)
}

export function hasServerNews(outlook: Outlook, streamKeys: readonly string[]): boolean {
  return outlook.serverStreams.some(
    ({ streamKey, lastSyncTime }) =>
      streamKeys.includes(streamKey) && lastSyncTime > outlook.getLastSyncTime(streamKey),
  )
}

function listKnownStreams(outlook: Outlook): string[] {
  const home = [getPrivateStreamKey(outlook.userId)].filter((key) => needFollowStream(outlook, key, false))
  return [...new Set([...outlook.invitedStreamKeys, ...home, ...listServerStreams(outlook)])]
}

function listServerStreams(outlook: Outlook): string[] {
  return outlook.serverStreams.map(({ streamKey }) => streamKey).filter((key) => needFollowStream(outlook, key, true))
}
