import { useState } from 'react'
import { View } from 'react-native'

import { EventGroups, getGroupByEvent } from '@/domain/events/eventCatalogue'
import { EventGroup } from '@/domain/events/EventType'
import { useMember, useMemberSetting } from '@/engine/members/memberHooks'
import type { ScreenProps } from '@/framework/navigation/pages'
import { useRead, useService } from '@/framework/store/hooks'
import { BottomBtn } from '@/framework/ui/buttons/BottomBtn'
import { useFailureNotice } from '@/framework/ui/dialogs/useFailureNotice'
import { SwiperPage } from '@/framework/ui/pager/SwiperPage'
import { BaseStyles } from '@/resources/BaseStyles'
import { useTrans } from '@/texts/AppI18n'

import { EventTypeList } from './EventTypeList'
import { type FocusChoice, getShownFocusEvents, isHiddenFrom, toggleChoice, withFocusSlot } from './focusSlots'

/** The first of two steps: what a focus slot watches for. Confirmed with nothing chosen, it empties the slot. */
export function SelectFocusEvent({ navigation, route }: ScreenProps<'SelectFocusEvent'>) {
  const { t } = useTrans()
  const members = useService('MemberService')
  const showFailure = useFailureNotice()
  const memberKey = route.params?.memberKey
  const slotIndex = route.params?.slotIndex ?? 0
  const member = useMember(memberKey)
  const setting = useMemberSetting(memberKey)
  const stored = getShownFocusEvents(setting)[slotIndex]
  const [choice, setChoice] = useState<FocusChoice | null>(
    stored?.eventType ? { eventType: stored.eventType, value: stored.value ?? null } : null,
  )
  const groups = useRead((app) =>
    EventGroups.map(({ type, nameKey, events }) => ({
      key: type,
      nameKey,
      events: events.filter(
        (event) => app.EventService.canCreateEventType(event, memberKey) && !isHiddenFrom(setting, event),
      ),
    })).filter(({ events }) => events.length > 0),
  )

  const toggle = (tapped: FocusChoice) => setChoice((current) => toggleChoice(current, tapped))

  function confirm() {
    // The second tap of a double tap finds the screen on its way out.
    if (!member || !navigation.isFocused()) return
    if (choice) {
      navigation.navigate('SelectFocusEventIcon', {
        memberKey: member.recordKey,
        slotIndex,
        selectedEventType: choice.eventType,
        selectedValue: choice.value,
        selectedIconKey: stored?.iconKey,
      })
    } else {
      members.updateMember(member.recordKey, (latest) => withFocusSlot(latest, slotIndex, null)).catch(showFailure)
      navigation.goBack()
    }
  }

  return (
    <View style={BaseStyles.basePage}>
      <SwiperPage
        items={groups.map((group) => ({ ...group, name: t(group.nameKey) }))}
        initKey={getGroupByEvent(stored?.eventType ?? 0)?.type ?? EventGroup.Status}
        loadMinimal
        renderPage={({ events }) => <EventTypeList events={events} choice={choice} onToggle={toggle} />}
      />
      <BottomBtn title={t(choice ? 'setting.nextStep' : 'common.confirm')} onPress={confirm} />
    </View>
  )
}
