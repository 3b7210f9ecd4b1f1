import type { SyncRunningState } from '@/domain/account/syncState'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { t as translate } from '@/texts/AppI18n'

export type SyncStatus = SyncRunningState['status']

export const NOTHING = '—'

/** Between sessions, the screen tells only of a failure or a success. */
export function getStatus({ mode, status }: SyncRunningState, isOn: boolean): SyncStatus {
  return isOn && (mode !== 'none' || status === 'failed' || status === 'success') ? status : 'idle'
}

export function formatTime(time: number | undefined): string {
  return time ? `${DateTimeUtil.getFormatDate(time)}\n${DateTimeUtil.getFormatTime(time)}` : NOTHING
}

export function formatDuration(t: typeof translate, start: number, now: number): string {
  if (!start) return NOTHING
  const seconds = Math.max(0, Math.floor((now - start) / 1000))
  if (seconds < 60) return t('sync.durationSeconds', { seconds })
  return t('sync.durationValue', { minutes: Math.floor(seconds / 60), seconds: seconds % 60 })
}

/** She may send the screen to somebody, so the install identifier stands in for the account's id. */
export function maskStreamKey(streamKey: string | undefined, userUUID: string | null): string {
  if (!streamKey) return NOTHING
  return [...streamKey.split('@').slice(0, -1), userUUID || '*****'].join('@')
}
