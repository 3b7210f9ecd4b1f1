import type { ServerService } from '@/framework/server/ServerService'
import { toObject } from '@/framework/util/shapes'

import { getPrivateStreamKey, isOwnStream } from './streamKeys'
import { parseRecord, type PulledItem, readPulledItems } from './syncRecords'

export interface AccountToken {
  userId: number
  accessToken: string
}

/**
 * Whether the server holds more of an account than its settings and its "me", which a mere sign-in leaves there. She may
 * not have entered the account yet.
 */
export async function hasRecordsOnServer(server: ServerService, { userId, accessToken }: AccountToken) {
  const ofMembers = (await server.querySyncStreams({ accessToken })).filter(
    ({ streamKey }) => isOwnStream(streamKey, userId) && streamKey !== getPrivateStreamKey(userId),
  )
  for (const { streamKey, lastSyncTime } of ofMembers) {
    // The latest record nearly always tells. A whole page could take a slow network half a minute.
    for (const since of [lastSyncTime - 1, -1]) {
      const { records } = await server.pullSyncRecords(streamKey, since, { accessToken })
      if (readPulledItems(records).some((item) => !isMeOnStream(item, userId))) return true
    }
  }
  return false
}

function isMeOnStream(item: PulledItem, userId: number): boolean {
  const { ownerId, extra } = item.recordType === 'member' ? toObject(parseRecord(item)) : {}
  return ownerId === userId && toObject(extra).initKey === 'me'
}
