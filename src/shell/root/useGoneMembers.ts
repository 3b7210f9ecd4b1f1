import type { Route } from '@react-navigation/native'
import { useEffect } from 'react'

import type { MemberRecord } from '@/domain/records'
import { closeScreensFrom } from '@/framework/navigation/useLeaveGuard'

import { application } from '../application'
import { appPages } from '../routes'

interface MemberParams {
  memberKey?: string
  member?: MemberRecord
  record?: MemberRecord
}

/**
 * Sync can take a member away at any moment, and so can a slow sign-in or sign-out that she has walked away from. Her
 * screens close then, or they would go on showing her records, and save to somebody else's.
 */
export function useGoneMembers(isLoaded: boolean): void {
  useEffect(() => {
    if (!isLoaded) return undefined
    const members = application.services.MemberService
    const readCurrent = () => ({ userId: members.getUserId(), memberKey: members.getCurMemberKey() })
    let current = readCurrent()
    /** Who was current when each route was opened. The store's next change is early enough to note it. */
    const openedFor = new Map<string, typeof current>()

    // A key that names no record at all has only changed, with a sign-in.
    const isGone = (memberKey?: string) => !!members.getMember(memberKey) && !members.isMemberReadable(memberKey)

    function isOver(route: Route<string>): boolean {
      const followsMember = appPages.find(({ name }) => name === route.name)?.followsMember
      if (followsMember === undefined) return false
      const { memberKey, member, record }: MemberParams = route.params ?? {}
      const opened = openedFor.get(route.key) ?? current
      openedFor.set(route.key, opened)
      if (opened.userId !== members.getUserId() && !followsMember) return true
      return isGone(memberKey || (member ?? record)?.recordKey || opened.memberKey)
    }

    function look() {
      if (!members.isDataLoaded()) return
      closeScreensFrom(isOver)
      current = readCurrent()
    }

    return application.store.subscribe(look)
  }, [isLoaded])
}
