/**
 * Two phones may have gone on in different modes. Which of them is in use, only the member's records tell. So the other
 * phone's mode counts until all of them have been pulled.
 */
import type { MemberRecord } from '@/domain/records'

import { parseRecord } from '../streams/syncRecords'
import type { Round } from './Round'

/** Call this before anything goes out. A first pass does the same when the records meet. */
export async function settleMode(round: Round, memberKey: string): Promise<void> {
  const periods = round.parts.app.getService('PeriodService')
  if (periods.isModeInUse(memberKey)) return
  const { versions, hasNews } = await fetchUnsent(round, memberKey)
  // Otherwise the phone that has brought the records has seen to it.
  if (hasNews) await round.command((change) => periods.putModeInUse(change, memberKey, versions))
}

/** The versions of the member that the server does not have yet, after the last one that it has. */
export async function fetchUnsent(round: Round, memberKey: string) {
  const rows = await round.wait(() => round.parts.queue.fetchRowsOfTypes(memberKey, ['member', 'period']))
  // Keys are times: the period that is saved with a new member can have hers.
  const own = rows.filter(({ recordType, recordKey }) => recordType === 'member' && recordKey === memberKey)
  // The queue holds only records of the store, so the shape is right.
  const versions = own.flatMap((row) => (parseRecord(row) as MemberRecord | undefined) ?? [])
  return { versions, hasNews: rows.length > 0 }
}
