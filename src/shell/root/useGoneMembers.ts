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
 * Sync can remove a member at any moment. So can a slow sign-in or sign-out, after its own screen has been left. The
 * member's screens then close. Otherwise they would still show the old records, and save to another member's.
 */
export function useGoneMembers(isLoaded: boolean): void {
  useEffect(() => {
    if (!isLoaded) return undefined
    const members = application.services.MemberService
    const readCurrent = () => ({ userId: members.getUserId(), memberKey: members.getCurMemberKey() })
    let current = readCurrent()
    /** The current member when each route was opened. It is early enough to note it at the store's next change. */
    const openedFor = new Map<string, typeof current>()

    // A key without any record is not that of a removed member: a sign-in has only changed it.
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
      if (!members.isDrawable()) return
      closeScreensFrom(isOver)
      current = readCurrent()
    }

    return application.store.subscribe(look)
  }, [isLoaded])
}
