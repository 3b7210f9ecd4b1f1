/** Tells what she has recorded herself from what other accounts share with her. */
import type { BaseRecord } from '@/framework/catalogue'
import type { ModuleManager } from '@/framework/modules/ModuleManager'

import type { MemberService } from './MemberService'

/** Whether she has recorded anything besides her settings and herself. A list that could not be read counts as yes. */
export function hasAnyRecords({ modules, services: { MemberService: members } }: ModuleManager): boolean {
  const own = members.getRecords('members', true).filter((member) => isHers(members, member))
  const hasOnlyMe = own.length === 1 && members.isMe(own[0])
  return modules
    .flatMap(({ recordFields }) => recordFields)
    .some(({ key }) => {
      if (key === 'settings' || (key === 'members' && hasOnlyMe)) return false
      return members.hasLoadFailed(key) || members.getRecords(key, true).some((record) => isHers(members, record))
    })
}

/** False for the records of a member whom another account shares with her. */
export function isHers(members: MemberService, record: BaseRecord & { memberKey?: string }): boolean {
  return !members.isFromNetwork(members.getMember(record.memberKey ?? record.recordKey))
}
