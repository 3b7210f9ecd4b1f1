import type { DayEventRecord } from '@/domain/records'
import { valuesOf } from '@/engine/events/eventValues'

export const MAX_NOTE_LENGTH = 1000
export const FOLD_LENGTH = 140

export const getNoteText = (record: DayEventRecord | undefined): string => String(valuesOf(record)[0]?.value ?? '')

/** Never through the middle of an emoji's two halves. */
export function cutText(text: string, length: number): string {
  return text.length > length ? text.slice(0, length).replace(/[\uD800-\uDBFF]$/, '') : text
}

export const foldText = (text: string, length = FOLD_LENGTH): string =>
  text.length > length ? `${cutText(text, length)}...` : text

/** The text in pieces, of which every second is an occurrence of `search`, taken literally but in any letter case. */
export function splitAtMatches(text: string, search: string): string[] {
  if (!search) return [text]
  return text.split(new RegExp(`(${search.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')})`, 'i'))
}
