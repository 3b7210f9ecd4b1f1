import type { KeyMap } from '@/framework/modules/fields'

/** For values by member. */
export function rekeyMembers<T>(byMember: Readonly<Record<string, T>>, keys: KeyMap): Record<string, T> {
  return rekey(byMember, (key) => keys.get(key))
}

/** A draft's key is the member's key, "/" and the name of the note. */
export function rekeyDrafts<T>(drafts: Readonly<Record<string, T>>, keys: KeyMap): Record<string, T> {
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
