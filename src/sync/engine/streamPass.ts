import { between } from '@/framework/util/shapes'

import { findField, readPulledItems } from '../streams/syncRecords'
import { auditStream } from './audit'
import type { Round } from './Round'
import { fetchUnsent, settleMode } from './settleMode'
import { storePulled } from './storePulled'
import { NEVER } from './syncState'
import { type PassResult, PUSH_BATCH_ROWS } from './timing'

/** The work of a round on one stream. Nothing is pushed before all has been pulled. */
export async function passStream(round: Round, streamKey: string): Promise<PassResult> {
  try {
    await unpark(round, streamKey)
    if (await pull(round, streamKey)) return { needPull: true, sendCount: 0 }
    if (round.parts.streams.isFirstPass(streamKey)) await queueFullSend(round, streamKey)
    else await settleMode(round, streamKey)
    const pushed = await push(round, streamKey)
    if (!pushed.sendCount) await auditStream(round, streamKey)
    return pushed
  } catch (error) {
    if (!round.isAbandoned) round.parts.reports.onPassFailed(error)
    throw error
  }
}

/** Once for each start: stores the parked records whose kind this version has come to know. */
async function unpark(round: Round, streamKey: string): Promise<void> {
  const { app, streams, parked } = round.parts
  if (streams.unparked.has(streamKey)) return
  streams.unparked.add(streamKey)
  await round.attempt('storing parked records', async () => {
    const rows = await round.wait(() => parked.getAllRecords(streamKey))
    const known = rows.filter((row) => findField(app.getModuleManager().modules, row))
    if (!known.length) return
    const ids = known.map(({ id }) => id)
    await storePulled(round, streamKey, known, {
      isOld: true,
      also: (change) => change.execute((connection) => parked.removeRecords(connection, ids)),
    })
  })
}

/** One page. Answers whether the server has more. */
async function pull(round: Round, streamKey: string): Promise<boolean> {
  const { streams, monitor } = round.parts
  const since = streams.getLastSyncTime(streamKey)
  const answer = await round.ask((server) => server.pullSyncRecords(streamKey, since))
  const items = readPulledItems(answer.records)
  const time = readTime(answer)
  if (answer.needPull || items.length) monitor.begin()

  // The server has been restored or its clock set right, or something on the way repeats an old answer.
  if (time < since && time !== NEVER && streams.mayBeginAnew(streamKey)) {
    await round.command((change) => streams.putAnew(change, streamKey))
    return true
  }
  if (items.length) {
    await storePulled(round, streamKey, items, {
      isOld: time <= since,
      also: (change) => streams.putPullTime(change, streamKey, time),
    })
    round.onProgress()
  } else if (time > since) streams.notePullTime(streamKey, time)
  // The page may have led to a new beginning.
  return !!answer.needPull || streams.getLastSyncTime(streamKey) < time
}

/** The stream's first time is stored with it, as the sign that it has been done. */
async function queueFullSend(round: Round, streamKey: string): Promise<void> {
  const { app, streams, monitor } = round.parts
  const { versions } = await fetchUnsent(round, streamKey)
  await round.command((change) => {
    // A new account has nobody yet, and the first complete round, which would see to it, may take long.
    const created = !streams.listMissingMembers().length && app.getService('MemberService').putDefaultMember(change)
    if (created) {
      change.afterCommit(() => {
        monitor.onMemberCreated(created.recordKey)
        monitor.onNothingFound()
      })
    }
    const periods = app.getService('PeriodService')
    periods.putGuessTaken(change, streamKey)
    // What she has entered on this phone alone meets the rest of the stream only now.
    periods.putMeetings(change, streamKey, versions)
    streams.putFullSend(change, streamKey)
    // A server that tells no time must not get all records again at every round.
    streams.putTime(change, streamKey, Math.max(0, streams.getLastSyncTime(streamKey)))
  })
  round.onProgress()
}

/** The oldest rows. They stay queued until the server has said that it holds them. */
async function push(round: Round, streamKey: string): Promise<PassResult> {
  const { streams, queue, reports } = round.parts
  const rows = await round.wait(() => queue.fetchRecords(streamKey, PUSH_BATCH_ROWS))
  if (!rows.length) return { needPull: false, sendCount: 0 }
  const ids = rows.map(({ id }) => id)

  reports.onPush(rows)
  await round.command((change) => change.execute((connection) => queue.markSent(connection, ids)))
  const answer = await round.ask((server) =>
    server.pushSyncRecords(streamKey, streams.getLastSyncTime(streamKey), rows),
  )
  if (!answer.needPull) {
    const time = readTime(answer)
    // Without the new time, nothing says that the server holds them.
    if (time === NEVER) throw new Error('get response error')
    await round.command((change) => {
      change.execute((connection) => queue.removeDelivered(connection, streamKey, rows))
      streams.putTime(change, streamKey, time)
    })
    round.onProgress()
  }
  return { needPull: !!answer.needPull, sendCount: rows.length }
}

/** In the year 5000. Sent back, a time beyond it could be refused for ever. */
const LATEST_TIME = 1e14
const isTime = between(0, LATEST_TIME)

/** A whole number: a server could refuse any other for ever. */
const readTime = ({ lastSyncTime }: { lastSyncTime: unknown }) =>
  isTime(lastSyncTime) ? Math.floor(Number(lastSyncTime)) : NEVER
