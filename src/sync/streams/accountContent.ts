import type { ServerService } from '@/framework/server/ServerService'
import { toObject } from '@/framework/util/shapes'

import { getPrivateStreamKey, isOwnStream } from './streamKeys'
import { parseRecord, type PulledItem, readPulledItems } from './syncRecords'

export interface AccountToken {
  userId: number
  accessToken: string
}

/** She waits for her sign-in meanwhile. A page with nothing but her "me" is there long before. */
const SURELY_MORE_MS = 10_000

/**
 * Whether the server holds more of an account than its settings and its "me", which a mere sign-in leaves there. She may
 * not have entered the account yet.
 */
export async function hasRecordsOnServer(server: ServerService, account: AccountToken): Promise<boolean> {
  const { userId, accessToken } = account
  const ofMembers = (await server.querySyncStreams({ accessToken })).filter(
    ({ streamKey }) => isOwnStream(streamKey, userId) && streamKey !== getPrivateStreamKey(userId),
  )
  const hasMore = async (streamKey: string, since: number) => {
    const { records } = await server.pullSyncRecords(streamKey, since, { accessToken })
    return readPulledItems(records).some((item) => !isMeOnStream(item, userId))
  }
  for (const { streamKey, lastSyncTime } of ofMembers) {
    // The latest record nearly always tells.
    if (await hasMore(streamKey, lastSyncTime - 1)) return true
    if (await orAfter(SURELY_MORE_MS, true, hasMore(streamKey, -1))) return true
  }
  return false
}

function orAfter<T>(ms: number, answer: T, work: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(resolve, ms, answer)
    work.then(resolve, reject).finally(() => clearTimeout(timer))
  })
}

function isMeOnStream(item: PulledItem, userId: number): boolean {
  const { ownerId, extra } = item.recordType === 'member' ? toObject(parseRecord(item)) : {}
  return ownerId === userId && toObject(extra).initKey === 'me'
}
