import type { Route } from '@react-navigation/native'
import { useEffect } from 'react'

import type { MemberRecord } from '@/domain/records'
import type { RouteName } from '@/framework/catalogue'
import { closeScreensFrom } from '@/framework/navigation/useLeaveGuard'

import { application } from '../application'

/** The screens about one member: the one in their parameters, else the one who was current. */
const MEMBER_ROUTES: readonly string[] = [
  'AddEvent',
  'AddEventValue',
  'AddNote',
  'AddSexValue',
  'AddSleepValue',
  'EditEvents',
  'FertilityInfo',
  'ImagePeriodImportResult',
  'MemberInfo',
  'MemberNotifySetting',
  'MemberSetting',
  'NewNotifySettingDetail',
  'Notes',
  'PregnancyStartSetting',
  'RecordModeSetting',
  'SelectFocusEvent',
  'SelectFocusEventIcon',
  'ThemeSetting',
] satisfies RouteName[]

interface MemberParams {
  memberKey?: string
  member?: MemberRecord
  record?: MemberRecord
}

/**
 * Sync can take a member away at any moment. Her screens close then, or they would go on showing her records.
 */
export function useGoneMembers(isLoaded: boolean): void {
  useEffect(() => {
    if (!isLoaded) return undefined
    const members = application.services.MemberService
    let currentKey = members.getCurMemberKey()
    /** Who was current when each route was opened. The store's next change is early enough to note it. */
    const openedFor = new Map<string, string>()

    // A key that names no record at all has only changed, with a sign-in.
    const isGone = (memberKey?: string) => !!members.getMember(memberKey) && !members.isMemberReadable(memberKey)

    function isOver(route: Route<string>): boolean {
      if (!MEMBER_ROUTES.includes(route.name)) return false
      const { memberKey, member, record }: MemberParams = route.params ?? {}
      if (!openedFor.has(route.key)) openedFor.set(route.key, currentKey)
      return isGone(memberKey || (member ?? record)?.recordKey || openedFor.get(route.key))
    }

    function look() {
      if (!members.isDataLoaded()) return
      closeScreensFrom(isOver)
      currentKey = members.getCurMemberKey()
    }

    return application.store.subscribe(look)
  }, [isLoaded])
}
