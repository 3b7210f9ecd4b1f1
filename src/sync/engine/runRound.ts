import { hasServerNews, listFollowedStreams, listRoundStreams } from '../streams/following'
import { getPrivateStreamKey, isOwnStream } from '../streams/streamKeys'
import { listDueJoins, reviewJoin } from './openJoins'
import type { Round } from './Round'
import { passStream } from './streamPass'
import { afterFailure, afterQuietRound, getRetryState, isReportDue, withRetryState } from './syncGuard'
import { hasMoreToDo, type PassResult } from './timing'

export interface RoundResult {
  passes: readonly PassResult[]
  /** Every followed stream has been passed, and nothing is left to pull. */
  isPulled: boolean
  /** Nor is anything left to push. */
  isComplete: boolean
}

/** Passes every followed stream in turn. The first failure ends the round. */
export async function runRound(round: Round): Promise<RoundResult> {
  const { streams, monitor } = round.parts
  await askForLostMembers(round)
  // This comes before the first request: Home tells that something waits even while the server cannot be reached.
  await lookAtQueue(round, listFollowedStreams(streams.getOutlook()))
  const joins = listDueJoins(round)
  if (joins.length) streams.expireServerList()
  await refreshServerList(round)
  for (const streamKey of joins) await reviewJoin(round, streamKey)
  const streamKeys = listRoundStreams(streams.getOutlook())
  if (hasServerNews(streams.getOutlook(), streamKeys)) monitor.begin()

  const passes = await passStreams(round, streamKeys)
  const results = [...passes.values()]
  const needPull = results.some((pass) => pass.needPull)
  if (!needPull && results.every((pass) => !pass.sendCount)) await clearFailures(round)

  // She may have joined that member on another phone. A complete round would choose another current member.
  if (!needPull && isCurrentMemberMissing(round)) streams.expireServerList()
  await refreshServerList(round)
  const followed = listFollowedStreams(streams.getOutlook())
  const isQueueEmpty = await lookAtQueue(round, followed)
  const isPulled = !needPull && followed.every((streamKey) => passes.has(streamKey))
  const isComplete = isPulled && isQueueEmpty
  if (isComplete) {
    monitor.onSuccess()
    await ensureMember(round)
  }
  return { passes: results, isPulled, isComplete }
}

/** Counts a failed round, shows it, and reports it when failures have gone on for days. */
export async function accountFailure(round: Round, error: unknown): Promise<void> {
  const { app, monitor, reports } = round.parts
  const now = Date.now()
  let retryState = afterFailure(getRetryState(app.getSetting('syncGuard')), round.streamKey, error, now)
  if (isReportDue(retryState, now)) {
    reports.onLastingFailure(retryState)
    retryState = { ...retryState, lastReportTime: now }
  }
  monitor.onError(retryState)
  await round.attempt('saving the failure of a round', () =>
    round.command((change) => change.saveSetting('syncGuard', withRetryState(app.getSetting('syncGuard'), retryState))),
  )
  await ensureMember(round)
}

async function refreshServerList(round: Round): Promise<void> {
  const { streams } = round.parts
  if (!streams.isServerListFresh()) streams.setServerList(await round.ask((server) => server.querySyncStreams()))
}

/** Answers whether the queue is empty. */
async function lookAtQueue(round: Round, streamKeys: readonly string[]): Promise<boolean> {
  const { queue, monitor } = round.parts
  const state = await round.wait(() => queue.getPendingState(streamKeys))
  if (state.count > 0) monitor.begin()
  monitor.onPending(state)
  return state.count === 0
}

/** A friend's stream that fails keeps none of hers from its pass. The round still fails with it afterwards. */
async function passStreams(round: Round, streamKeys: readonly string[]): Promise<Map<string, PassResult>> {
  const passes = new Map<string, PassResult>()
  const failures: { streamKey: string; error: unknown }[] = []
  for (const streamKey of streamKeys) {
    if (passes.get(getPrivateStreamKey(round.userId))?.needPull && isUnsentMe(round, streamKey)) continue
    round.streamKey = streamKey
    try {
      const pass = await passStream(round, streamKey)
      passes.set(streamKey, pass)
      if (!hasMoreToDo(pass)) round.parts.streams.successTimes.set(streamKey, Date.now())
    } catch (error) {
      if (round.isAbandoned || isOwnStream(streamKey, round.userId)) throw error
      failures.push({ streamKey, error })
    }
  }
  const [failure] = failures
  round.streamKey = failure?.streamKey ?? ''
  if (failure) throw failure.error
  return passes
}

/**
 * A "me" that was made on this phone waits for the private stream, which may yet bring the account's own. Otherwise
 * the server would hold two, and each phone would take the other's for hers.
 */
function isUnsentMe({ parts: { app, streams } }: Round, streamKey: string): boolean {
  return streamKey === app.getService('MemberService').getMe().recordKey && !streams.isOnServer(streamKey)
}

function isCurrentMemberMissing({ parts: { app } }: Round): boolean {
  const chosen = app.getSetting('curMemberKey')
  return !!chosen && !app.getService('MemberService').getMember(chosen)
}

/**
 * A damaged block has taken the current member, and maybe others. The server still has them. A stand-in, who is made when
 * it cannot be reached, must not replace her there.
 */
async function askForLostMembers(round: Round): Promise<void> {
  const { app, streams } = round.parts
  const chosen = app.getSetting('curMemberKey')
  if (!chosen || !isCurrentMemberMissing(round) || app.hasLoadFailed('members') || streams.isFirstPass(chosen)) return
  await round.command((change) => {
    for (const streamKey of [getPrivateStreamKey(round.userId), chosen]) streams.putAnew(change, streamKey)
  })
}

async function clearFailures(round: Round): Promise<void> {
  const { app } = round.parts
  if (!getRetryState(app.getSetting('syncGuard')).count) return
  await round.command((change) => {
    const guard = app.getSetting('syncGuard')
    change.saveSetting('syncGuard', withRetryState(guard, afterQuietRound(getRetryState(guard))))
  })
}

/** Makes her own member if there is none. Only sync can know that none is on the way any more. */
function ensureMember(round: Round): Promise<void> {
  const { app, monitor } = round.parts
  return round.attempt('making the default member', async () => {
    const created = await round.command((change) => app.getService('MemberService').putDefaultMember(change))
    if (created) monitor.onMemberCreated(created.recordKey)
  })
}
