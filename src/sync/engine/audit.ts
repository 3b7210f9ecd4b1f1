import type { RecordVersion } from '@/framework/server/wire'

import { collectStream } from '../streams/streamContent'
import { getSyncRecordKey, nameOf } from '../streams/syncRecords'
import type { Round } from './Round'
import { getAuditState, isAuditDue, withAuditState } from './syncGuard'

const DIGESTS_PER_REQUEST = 200

type Step = (step: () => Promise<void>) => Promise<void>

/**
 * Tells the server which records the phone holds, and queues those that the server lacks. The regular audit of every
 * third day goes on after a failure. When somebody waits for an audit, a failure ends the pass.
 */
export async function auditStream(round: Round, streamKey: string): Promise<void> {
  const { app, streams } = round.parts
  if (streams.auditsDemanded.has(streamKey)) {
    await audit(round, streamKey, (step) => step())
    streams.auditsDemanded.delete(streamKey)
  } else if (isAuditDue(getAuditState(app.getSetting('syncGuard'), streamKey), Date.now())) {
    const leniently: Step = (step) => round.attempt('an audit', step)
    await leniently(() => audit(round, streamKey, leniently))
  }
}

async function audit(round: Round, streamKey: string, runRequest: Step): Promise<void> {
  const { app, streams } = round.parts
  const getGuard = () => app.getSetting('syncGuard')
  await round.command((change) =>
    change.saveSetting('syncGuard', withAuditState(getGuard(), streamKey, { startTime: Date.now() })),
  )

  const held = collectStream(app, streamKey)
  const needed = new Set<string>()
  for (let from = 0; from < held.length; from += DIGESTS_PER_REQUEST) {
    const digests = held
      .slice(from, from + DIGESTS_PER_REQUEST)
      .map((item): RecordVersion => ({ ...nameOf(item), updateTime: item.record.updateTime }))
    await runRequest(async () => {
      const { needRecords = [] } = await round.ask((server) => server.auditSyncRecords(streamKey, digests))
      for (const name of needRecords) needed.add(getSyncRecordKey(name))
      round.onProgress()
    })
  }

  await round.command((change) => {
    // Read them again: she may have changed one meanwhile.
    const current = needed.size ? collectStream(app, streamKey) : []
    const items = current.filter((item) => needed.has(getSyncRecordKey(nameOf(item))))
    streams.putRows(change, streamKey, items)
    const pushCount = getAuditState(getGuard(), streamKey).pushCount + items.length
    change.saveSetting('syncGuard', withAuditState(getGuard(), streamKey, { pushCount, lastTime: Date.now() }))
  })
}
