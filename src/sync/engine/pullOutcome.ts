/** What becomes of a pulled record that this phone has too. */
import { isSameVersion } from '@/engine/versions/mergeRecords'
import type { BaseRecord } from '@/framework/catalogue'

import { isDeleted, isMember, isOnOwnStream } from '../streams/streamKeys'
import type { SyncRecord } from '../streams/syncRecords'
import { isOutdated, type KnownVersions } from './knownVersions'

export type PullOutcome =
  /** Both versions are equal, and nothing of the record is left to send. */
  | 'settled'
  /** The pulled version replaces the local one. */
  | 'accepted'
  /** What has been changed here since the known versions is put into the pulled one. */
  | 'merged'
  /** The pulled version is older than all known ones. The local one stays, and goes out again. */
  | 'kept'
  /** Nobody can tell what has been changed where. `resolveConflict` chooses one of the two versions. */
  | 'disputed'

export interface Encounter {
  pulled: SyncRecord
  local: BaseRecord
  known: KnownVersions
  userId: number
  streamKey: string
  isFirstPass: boolean
  /** The stream's member belongs to another account, and she may not write for her. */
  mayOnlyRead: boolean
}

export function choosePullOutcome(encounter: Encounter): PullOutcome {
  const { pulled, local, known, userId, streamKey, isFirstPass, mayOnlyRead } = encounter
  // A member's deletion comes on several streams. `resolveConflict` has the rule for it.
  if (isMember(pulled) && [local, pulled.record].some(isDeleted)) return 'disputed'
  // The account's "me" comes on the private stream, where the one of this phone has to be merged with her.
  if (!known.isForerunner && !isOnOwnStream(pulled, local, streamKey, userId)) return 'disputed'

  if (isSameVersion(local, pulled.record)) return 'settled'
  // In the member's own record, a reader changes her own face.
  if (mayOnlyRead && !isMember(pulled)) return 'accepted'
  // Without a row in the queue, the record may have been changed while her sync was off.
  if (isFirstPass && !known.isQueued) return 'disputed'
  return isOutdated(pulled, known, isFirstPass) ? 'kept' : 'merged'
}
