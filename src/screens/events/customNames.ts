/** Changes to her list of own names for a type. Each answers the very same list when there is nothing to change. */
type Names = readonly string[]

export const MAX_CUSTOM_NAMES = 200

export function withName(names: Names, name: string): Names {
  return names.includes(name) || names.length >= MAX_CUSTOM_NAMES ? names : [...names, name]
}

/** Without a new name, removes the old one. A rename may have left a name there twice; only the first is touched. */
export function replaceName(names: Names, oldName: string, ...newName: [] | [string]): Names {
  const place = names.indexOf(oldName)
  return place < 0 ? names : [...names.slice(0, place), ...newName, ...names.slice(place + 1)]
}
