// A member's record lists her sharers in `members`. The phones show this list, but it gives nobody access.
import { isObject, type JsonObject } from '../../params.ts'
import { type Item, ownerOf } from '../sync/items.ts'

export function relationsOf({ record }: Item): JsonObject[] {
  return Array.isArray(record.members) ? record.members.filter(isObject) : []
}

/** Relations of earlier versions name only the key of the sharer's own member. */
export const sharerOf = (relation: JsonObject) => relation.userId || ownerOf(relation.recordKey)

export function findRelation(member: Item, userId: number): JsonObject | undefined {
  return relationsOf(member).find((relation) => sharerOf(relation) === userId)
}

export function withFields(member: Item, fields: JsonObject): Item {
  return { ...member, record: { ...member.record, ...fields } }
}

export function withoutSharer(member: Item, userId: number): Item {
  return withFields(member, { members: relationsOf(member).filter((relation) => sharerOf(relation) !== userId) })
}

/**
 * `stored` with the sharer's relation as `pushed` has it. Only the few fields that she may write are taken: if the
 * relation named another account, the owner would grant rights to the wrong friend, or remove her.
 */
export function withOwnRelation(stored: Item, pushed: Item, userId: number): Item {
  const said = findRelation(pushed, userId)
  if (!said || ownerOf(said.recordKey) !== userId) return stored
  const held = findRelation(stored, userId)
  const relation = {
    ...held,
    recordKey: said.recordKey,
    userId,
    writable: held?.writable === true,
    ...(isObject(said.networkInfo) && { networkInfo: faceOf(said.networkInfo, userId) }),
  }
  const others = relationsOf(stored)
  return withFields(stored, {
    members: held ? others.map((other) => (other === held ? relation : other)) : [...others, relation],
  })
}

function faceOf({ userName, avatarUri }: JsonObject, userId: number): JsonObject {
  return {
    userId,
    ...(typeof userName === 'string' && { userName }),
    ...((typeof avatarUri === 'string' || avatarUri === null) && { avatarUri }),
  }
}
