/** The steps of the setting "syncState". */
import type { SettingValues } from '@/framework/catalogue'

import { getPrivateStreamKey, isOwnStream } from '../streams/streamKeys'

export type SyncState = SettingValues['syncState']

/** The time that a pull is asked with when the stream has never been pulled. */
export const NEVER = -1

/** A stream has one of its own from the end of its first pass on. */
export function getStreamTime({ lastSyncTimes }: SyncState, streamKey: string): number {
  return lastSyncTimes?.[streamKey] ?? NEVER
}

/** How far the stream has been pulled, also within its first pass. */
export function getPullTime(state: SyncState, streamKey: string): number {
  return state.lastSyncTimes?.[streamKey] ?? state.firstPullTimes?.[streamKey] ?? NEVER
}

/** A stream's time never goes back; the state itself is answered when it does not move. */
export function withStreamTime(state: SyncState, streamKey: string, time: number): SyncState {
  if (time <= getStreamTime(state, streamKey)) return state
  const lastSyncTimes = { ...state.lastSyncTimes, [streamKey]: time }
  return {
    ...state,
    lastSyncTimes,
    firstPullTimes: without(state.firstPullTimes, streamKey),
    lastSyncTime: Math.max(0, ...Object.values(lastSyncTimes)),
  }
}

/** Within the first pass this is no time of the stream's own yet: its full send is still to come. */
export function withPullTime(state: SyncState, streamKey: string, time: number): SyncState {
  if (getStreamTime(state, streamKey) !== NEVER) return withStreamTime(state, streamKey, time)
  if (time <= getPullTime(state, streamKey)) return state
  return { ...state, firstPullTimes: { ...state.firstPullTimes, [streamKey]: time } }
}

/** The server has gone back: what it has lost is found by comparing times. */
export function withStreamAnew(state: SyncState, streamKey: string): SyncState {
  return { ...withTimes(state, (times) => without(times, streamKey)), trustsOwnTimes: true }
}

/** Without their times, all streams are pulled from the start and sent in full. */
export function switched(state: SyncState, on: boolean, userId: number): SyncState {
  return { ...withTimes(state, () => ({})), on, trustsOwnTimes: hasMetAccount(state, userId) }
}

/** Her next sign-in may bring settings and members whose times are fresh and mean nothing. */
export function signedOut(state: SyncState): SyncState {
  return { ...withTimes(state, () => ({})), on: false, trustsOwnTimes: false }
}

/** For forced rounds while sync is off: what she has changed since the last of them was not queued. */
export function withOwnStreamsAnew(state: SyncState, userId: number): SyncState {
  const ofOthers = (times: Times) =>
    Object.fromEntries(Object.entries(times).filter(([streamKey]) => !isOwnStream(streamKey, userId)))
  return { ...withTimes(state, ofOthers), trustsOwnTimes: hasMetAccount(state, userId) }
}

type Times = Readonly<Record<string, number>>

function without(times: Times = {}, streamKey: string): Times {
  const { [streamKey]: _time, ...others } = times
  return others
}

/** A stream that is to begin anew must lose its time wherever it stands. */
function withTimes(state: SyncState, keep: (times: Times) => Times): SyncState {
  const { lastSyncTimes = {}, firstPullTimes = {} } = state
  return { ...state, lastSyncTimes: keep(lastSyncTimes), firstPullTimes: keep(firstPullTimes) }
}

/** Whether her settings have met the account's since she signed in. Earlier versions left only `lastSyncTime` to tell. */
export function hasMetAccount(state: SyncState, userId: number): boolean {
  return getStreamTime(state, getPrivateStreamKey(userId)) !== NEVER || (state.trustsOwnTimes ?? state.lastSyncTime > 0)
}
