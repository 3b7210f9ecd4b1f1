import { RecordStatus } from '@/framework/constants'

import type { Plan } from '../delivery/Delivery'
import type { NotifyService } from '../NotifyService'
import { expandReminders } from './expandReminders'
import { readCycleFacts } from './readCycleFacts'

/** A member's rules and records as they are now. The occurrences are worked out when they are asked for. */
export function readPlan(notify: NotifyService, memberKey: string): Plan {
  const members = notify.getService('MemberService')
  const member = members.getMember(memberKey)
  if (member?.status !== RecordStatus.Normal || !members.isMemberAuthed(member)) return () => []
  const reminders = notify.getMemberReminders(memberKey).filter(({ on }) => on)
  if (reminders.length === 0) return () => []

  const expansion = {
    memberKey,
    memberName: members.getMemberName(member, true),
    showMemberName: members.getReadableMembers().length > 1,
    recordMode: notify.getRecordMode(memberKey),
    facts: readCycleFacts(notify.getService('PeriodService'), memberKey),
    now: Date.now(),
    fold: notify.notificationManager.os === 'android',
  }
  return (since) => expandReminders(reminders, { ...expansion, since })
}
