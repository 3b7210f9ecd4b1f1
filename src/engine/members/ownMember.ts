import { getDefaultMemberSetting } from '@/domain/members/MemberSetting'
import type { MemberRecord } from '@/domain/records'
import type { BaseRecord } from '@/framework/catalogue'
import { RecordStatus } from '@/framework/constants'

import { listMeNames } from './memberName'

export const FIRST_SORT = 1000
/** Random, so that members added on two devices at once still have an order. */
export const MAX_SORT_STEP = 20

/** Whether that user has marked the record as her own member. */
export function isMeOf(userId: number, record: BaseRecord): record is MemberRecord {
  const { extra }: Partial<MemberRecord> = record
  return extra?.initKey === 'me' && record.ownerId === userId && record.status === RecordStatus.Normal
}

const isFirstPlace = (sort: number) => sort >= FIRST_SORT && sort < FIRST_SORT + MAX_SORT_STEP

/**
 * Her own member as she may have been before she was edited here: each language has its name for her. `other` is the
 * version that she will be merged with. Each of them began at the first place, with a random number.
 */
export function listUneditedMe(me: MemberRecord, other: MemberRecord): MemberRecord[] {
  const setting = getDefaultMemberSetting()
  const { sort } = isFirstPlace(other.sort) && !isFirstPlace(me.sort) ? other : me
  const blank = { ...me, avatarKey: null, avatarUri: null, members: [], setting, sort, updateTime: 0 }
  return listMeNames().map((name) => ({ ...blank, name }))
}
