import { isNumber, isObject, toObject } from '@/framework/util/shapes'
import { Utils } from '@/framework/util/Utils'

type Fields = Readonly<Record<string, unknown>>

/** In these lists each item builds on the one before, so one of two versions counts whole. */
const CHAINS: readonly string[] = ['displaced']

/** In these lists, each place has a meaning of its own. */
const SLOTS: readonly string[] = ['focusEvents']

/**
 * The fields of a group belong together. When two versions differ in the first one, the others are taken from the same
 * version: a new name must not get the review of the old one.
 */
const GROUPS: readonly (readonly string[])[] = [
  ['name', 'nameStatus', 'nameReviewId'],
  ['avatarUrl', 'avatarType', 'avatarKey', 'avatarStatus', 'avatarReviewId'],
  ['password', 'on'],
  ['dueDate', 'lmpDate', 'startSource'],
  ['sortedEvents', 'upgradeEventSortTime'],
  ['recordMode', 'modeChoice'],
]

/**
 * Merges two versions of a value. `known` holds the versions from which both can have started. Where `theirs` equals
 * one of them, the other phone has changed nothing, and `mine` stays. Everywhere else `theirs` counts. Maps are merged
 * entry by entry, and lists item by item; the order of a list is a value of its own.
 */
export function mergeValues(known: readonly unknown[], mine: unknown, theirs: unknown, name = ''): unknown {
  if (isObject(mine) && isObject(theirs)) return mergeFields(known.map(toObject), mine, theirs, mergeValues)
  if (Array.isArray(mine) && Array.isArray(theirs) && !CHAINS.includes(name)) {
    const lists = known.map((list) => (Array.isArray(list) ? list : []))
    if (SLOTS.includes(name)) return mergeSlots(lists, mine, theirs)
    const [own, other, ...earlier] = [mine, theirs, ...lists].map((list) => byIdentity(list, lists[0]))
    // If two items of a list have the same identity, the whole list counts as one value.
    if (own && other && earlier.every(isObject)) {
      const items = mergeFields(earlier, own, other, mergeItems)
      const order = mergeOrders(earlier, own, other)
      return inOrderOfTime(order.flatMap((identity) => (identity in items ? [items[identity]] : [])))
    }
  }
  return choose(known, mine, theirs)
}

// A field that is absent comes back from some tables as null.
const isSame = (a: unknown, b: unknown) => Utils.deepEqual(a ?? null, b ?? null)

const choose: typeof mergeValues = (known, mine, theirs) =>
  !isSame(mine, theirs) && known.some((version) => isSame(version, theirs)) ? mine : theirs

/**
 * A relation is merged by field: the owner writes some of its fields, and the friend others. So is a value with a time.
 * Other items count whole. A relation that has been removed stays away, whatever another phone has changed in it.
 */
const mergeItems: typeof mergeValues = (known, mine, theirs) => {
  const [own, other] = [toObject(mine), toObject(theirs)]
  if ((own.userId && other.userId) || (hasTime(own) && hasTime(other))) return mergeValues(known, own, other)
  const isRemoved = (own.userId || other.userId) && known.some((version) => version !== undefined)
  return isRemoved ? undefined : choose(known, mine, theirs)
}

function mergeFields(known: readonly Fields[], mine: Fields, theirs: Fields, merge: typeof mergeValues): Fields {
  const versions = known.length ? known : [{}]
  const mergeField = (name: string) => {
    const [leader = name] = GROUPS.find((group) => group.includes(name)) ?? []
    const isLed = !isSame(mine[leader], theirs[leader])
    const versionsOf = (field: string) => versions.map((version) => version[field])
    if (leader === name || !isLed) return merge(versionsOf(name), mine[name], theirs[name], name)
    return versionsOf(leader).some((value) => isSame(value, theirs[leader])) ? mine[name] : theirs[name]
  }
  const names = [...new Set([...Object.keys(theirs), ...Object.keys(mine)])]
  const entries = names.map((name) => [name, mergeField(name)] as const)
  return Object.fromEntries(entries.filter(([, value]) => value !== undefined))
}

/** An empty slot keeps its place. */
function mergeSlots(known: readonly unknown[][], mine: readonly unknown[], theirs: readonly unknown[]): unknown[] {
  const places = Math.max(mine.length, theirs.length)
  return Array.from({ length: places }, (_, place) => {
    const versions = known.map((list) => list[place])
    return choose(versions, mine[place], theirs[place]) ?? null
  })
}

/**
 * The items by their identity, or nothing when two have the same one. A value that has only got another time keeps the
 * identity that it had in the `former` list.
 */
function byIdentity(list: readonly unknown[], former: readonly unknown[] = []): Fields | undefined {
  const [present, known] = [new Set(list.map(identify)), new Set(former.map(identify))]
  const gone = former.filter((item) => hasTime(item) && !present.has(identify(item)))
  const goneIdentities = new Map(gone.map((item) => [identifyTimeless(item), identify(item)]))
  const items: Record<string, unknown> = {}
  for (const item of list) {
    const [identity, timeless] = [identify(item), identifyTimeless(item)]
    const hasMoved = hasTime(item) && !known.has(identity) && goneIdentities.has(timeless)
    items[(hasMoved && goneIdentities.get(timeless)) || identity] = item
    if (hasMoved) goneIdentities.delete(timeless)
  }
  return Object.keys(items).length === list.length ? items : undefined
}

const hasTime = (item: unknown) => isNumber(toObject(item).time)
const identifyTimeless = (item: unknown) => JSON.stringify({ ...toObject(item), time: 0 })

/** The space at the end keeps the order: an object puts keys that look like numbers first. */
function identify(item: unknown): string {
  const { time, userId, key } = toObject(item)
  return JSON.stringify(isNumber(time) ? { time, key } : (userId ?? key ?? item)) + ' '
}

/**
 * Two orders cannot be mixed: that of `mine` counts if the other phone has moved nothing, else that of `theirs`. An item
 * that only the other list has stays behind the one that it followed there.
 */
function mergeOrders(known: readonly Fields[], mine: Fields, theirs: Fields): string[] {
  const orderOfShared = (list: Fields) => Object.keys(list).filter((identity) => identity in mine && identity in theirs)
  const hasMoved = known.every((version) => !isSame(orderOfShared(version), orderOfShared(theirs)))
  const [leading, other] = hasMoved ? [theirs, mine] : [mine, theirs]

  const groups = Object.keys(leading).map((identity) => [identity])
  const groupOf = new Map(groups.map((group) => [group[0], group]))
  const first: string[] = []
  let group = first
  for (const identity of Object.keys(other)) {
    const own = groupOf.get(identity)
    if (own) group = own
    else group.push(identity)
  }
  return [first, ...groups].flat()
}

function inOrderOfTime(items: unknown[]): unknown[] {
  const timeOf = (item: unknown) => toObject(item).time
  if (!items.every((item) => isNumber(timeOf(item)))) return items
  return items.sort((a, b) => Number(timeOf(a)) - Number(timeOf(b)))
}
