/**
 * A tap on an entry or a group title, in a menu where she can choose several. It adds the keys that are missing. If
 * none is missing, it removes them all.
 */
export function toggleKeys<Key>(selection: readonly Key[], keys: readonly Key[], canEmpty: boolean): Key[] {
  const missing = keys.filter((key) => !selection.includes(key))
  if (missing.length > 0) return [...selection, ...missing]
  const rest = selection.filter((key) => !keys.includes(key))
  return rest.length > 0 || canEmpty ? rest : keys.slice(0, 1)
}

export function hasSameKeys<Key>(a: readonly Key[], b: readonly Key[]): boolean {
  return a.length === b.length && a.every((key) => b.includes(key))
}
