import deepEqual from 'fast-deep-equal/es6'

import { device } from '@/platform/device'
import { md5 } from '@/platform/digest/md5'

export const DistChannel = { General: 'general', Google: 'google' } as const
export type DistChannel = (typeof DistChannel)[keyof typeof DistChannel]

function compare<T extends number | string>(a: T, b: T): number {
  if (a === b) return 0
  return a > b ? 1 : -1
}

/** Compares dotted versions part by part: 5.5.0 is below 5.10, and 3.0.0 equals 3. */
function compareVersion(a: string, b: string): number {
  const left = a.split('.')
  const right = b.split('.')
  for (let index = 0; index < Math.max(left.length, right.length); index++) {
    const difference = parseInt(left[index] ?? '0', 10) - parseInt(right[index] ?? '0', 10)
    if (difference) return Math.sign(difference)
  }
  return 0
}

/** Cuts a list into rows of equal length; the last row is filled up with null. */
function split2Rows<T>(list: readonly T[], perRow: number): (T | null)[][] {
  return Array.from({ length: Math.ceil(list.length / perRow) }, (_, row) =>
    Array.from({ length: perRow }, (_, column) => list[row * perRow + column] ?? null),
  )
}

/** A copy in which the items that `keys` names swap places until they are in that order. The other items stay. */
function sortByKeys<T, K>(list: readonly T[], keys: readonly K[] | null | undefined, keyOf: (item: T) => K): T[] {
  const byKey = new Map(list.map((item, place) => [keyOf(item), { item, place }]))
  const named = [...new Set(keys)].flatMap((key) => byKey.get(key) ?? [])
  const places = named.map(({ place }) => place).sort(compare)
  const sorted = [...list]
  places.forEach((place, index) => (sorted[place] = named[index]!.item))
  return sorted
}

/** The message of a plain `Error`, such as the server's. Of anything else, the longer of its text and its JSON. */
function getErrorMsg(error: unknown, max = 100): string {
  if (error instanceof Error && error.name === 'Error' && error.message) return error.message.slice(0, max || 100)
  const plain = String(error)
  let json = ''
  try {
    json = typeof error === 'string' ? error : (JSON.stringify(error) ?? '')
  } catch {
    // A value that refers to itself has no JSON text; its plain form serves.
  }
  const text = json.length > plain.length || plain === '[object Object]' ? json || plain : plain
  return text.slice(0, max || 100)
}

function mergePath(a: string, b: string): string {
  if (!a || !b) return a || b
  return `${a.replace(/\/$/, '')}/${b.replace(/^\//, '')}`
}

function getDistChannel(): DistChannel {
  return device.distChannel === DistChannel.Google ? DistChannel.Google : DistChannel.General
}

export const Utils = {
  deepEqual: (a: unknown, b: unknown): boolean => deepEqual(a, b),
  compareStr: compare<string>,
  compareVersion,
  paddingZero: (value: number | string, width = 2): string => String(value).padStart(width, '0'),
  split2Rows,
  sortByKeys,
  getErrorMsg,
  md5,
  sleep: (ms = 10): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms)),
  getDistChannel,
  isGoogleChannel: (): boolean => getDistChannel() === DistChannel.Google,
  mergePath,
}
