/** The steps of the setting "syncState". */
import type { SettingValues } from '@/framework/catalogue'

import { getPrivateStreamKey, isOwnStream } from '../streams/streamKeys'

export type SyncState = SettingValues['syncState']

/** The time that a pull is asked with when the stream has never been pulled. */
export const NEVER = -1

export function getStreamTime({ lastSyncTimes }: SyncState, streamKey: string): number {
  return lastSyncTimes?.[streamKey] ?? NEVER
}

/** A stream's time never goes back; the state itself is answered when it does not move. */
export function withStreamTime(state: SyncState, streamKey: string, time: number): SyncState {
  if (time <= getStreamTime(state, streamKey)) return state
  const lastSyncTimes = { ...state.lastSyncTimes, [streamKey]: time }
  return { ...state, lastSyncTimes, lastSyncTime: Math.max(0, ...Object.values(lastSyncTimes)) }
}

/** The server has gone back: what it has lost is found by comparing times. */
export function withStreamAnew(state: SyncState, streamKey: string): SyncState {
  const { [streamKey]: _former, ...lastSyncTimes } = state.lastSyncTimes ?? {}
  return { ...state, lastSyncTimes, trustsOwnTimes: true }
}

/** Without their times, all streams are pulled from the start and sent in full. */
export function switched(state: SyncState, on: boolean, userId: number): SyncState {
  return { ...state, on, lastSyncTimes: {}, trustsOwnTimes: hasSyncedBefore(state, userId) }
}

/** Her next sign-in may bring settings and members whose times are fresh and mean nothing. */
export function signedOut(state: SyncState): SyncState {
  return { ...state, on: false, lastSyncTimes: {}, trustsOwnTimes: false }
}

/** For forced rounds while sync is off: what she has changed since the last of them was not queued. */
export function withOwnStreamsAnew(state: SyncState, userId: number): SyncState {
  const ofOthers = Object.entries(state.lastSyncTimes ?? {}).filter(([key]) => !isOwnStream(key, userId))
  return { ...switched(state, state.on, userId), lastSyncTimes: Object.fromEntries(ofOthers) }
}

/** Whether her settings have met the account's since she signed in. Earlier versions left only `lastSyncTime` to tell. */
function hasSyncedBefore(state: SyncState, userId: number): boolean {
  return getStreamTime(state, getPrivateStreamKey(userId)) !== NEVER || (state.trustsOwnTimes ?? state.lastSyncTime > 0)
}
