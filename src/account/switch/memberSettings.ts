/** The settings that name members by their keys. */
import type { SettingRecord } from '@/framework/catalogue'
import { MainModuleName } from '@/framework/constants'
import { isObject, isText } from '@/framework/util/shapes'

/** From the key that a member had to the one she gets. A member who is not in it is forgotten. */
export type KeyMap = ReadonlyMap<string, string>

/** Answers the row itself when it names no member. */
export function withMembersRekeyed(row: SettingRecord, keys: KeyMap): SettingRecord {
  const { module, fieldKey, value } = row
  if (module !== MainModuleName) return row
  if (fieldKey === 'curMemberKey') return { ...row, value: (isText(value) && keys.get(value)) || null }
  if (fieldKey === 'notifySetting' && isObject(value) && isObject(value.members)) {
    return { ...row, value: { ...value, members: rekey(value.members, (key) => keys.get(key)) } }
  }
  return row
}

/** A draft's key is its member's, "/" and what names the note. */
export function withDraftsRekeyed<T>(drafts: Readonly<Record<string, T>>, keys: KeyMap): Record<string, T> {
  return rekey(drafts, (key) => {
    const cut = key.indexOf('/')
    const memberKey = keys.get(key.slice(0, cut))
    return memberKey && memberKey + key.slice(cut)
  })
}

function rekey<T>(entries: Readonly<Record<string, T>>, toKey: (key: string) => string | undefined) {
  return Object.fromEntries(
    Object.entries(entries).flatMap(([key, value]): [string, T][] => {
      const newKey = toKey(key)
      return newKey ? [[newKey, value]] : []
    }),
  )
}
