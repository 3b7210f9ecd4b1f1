import { useEffect } from 'react'

import type { MemberRecord } from '@/domain/records'
import type { RouteName } from '@/framework/catalogue'
import { closeScreensFrom } from '@/framework/navigation/useLeaveGuard'

import { application } from '../application'

/** The screens about one member: the one in their parameters, else the current one. */
const MEMBER_ROUTES: readonly string[] = [
  'AddEvent',
  'AddEventValue',
  'AddNote',
  'AddSexValue',
  'AddSleepValue',
  'EditEvents',
  'FertilityInfo',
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
 * Sync can take a member away at any moment. Her screens close then: left open, they would go on showing her, or save
 * what was typed for her under whoever has become current.
 */
export function useGoneMembers(isLoaded: boolean): void {
  useEffect(() => {
    if (!isLoaded) return undefined
    const members = application.services.MemberService
    let before = { records: [] as readonly MemberRecord[], currentKey: '' }

    function look() {
      if (!members.isDataLoaded()) return
      const { records, currentKey } = before
      before = { records: members.getRecords('members'), currentKey: members.getCurMemberKey() }
      if (records === before.records) return

      // A key that names no record at all has only changed, with a sign-in.
      const isGone = (memberKey: string) => !!members.getMember(memberKey) && !members.isMemberReadable(memberKey)
      closeScreensFrom(({ name, params = {} }) => {
        const { memberKey, member, record }: MemberParams = params
        return MEMBER_ROUTES.includes(name) && isGone(memberKey || (member ?? record)?.recordKey || currentKey)
      })
    }

    look()
    return application.store.subscribe(look)
  }, [isLoaded])
}
