/*
 * Supplies the parameters for opening routes that cannot do without them, taken from a running
 * phone's own events and current member.
 */
import { EventType } from '@/domain/events/EventType'
import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import type { RouteName, RouteParams } from '@/framework/catalogue'

import type { NativePhone } from './NativePhone'

/** A route that can be opened without parameters needs no row. One that cannot does not compile without. */
type Table = { [R in RouteName as undefined extends RouteParams[R] ? never : R]: RouteParams[R] } & Partial<RouteParams>

/**
 * Time and member are read at the call, so the phone must have started and have a current member.
 * The exclamation marks silence the compiler only: an event type without info would reach its
 * route as undefined.
 */
export const getRouteParams = ({ inside, services }: NativePhone): Table => ({
  AddEventValue: { event: inside.events().getEventInfo(EventType.Weight)! },
  AddSleepValue: { event: inside.events().getEventInfo(EventType.Sleep)! },
  AddSexValue: { event: inside.events().getEventInfo(EventType.Sex)! },
  AddNote: { dateTime: Date.now() },
  SelectFocusEventIcon: { selectedEventType: EventType.Weight, slotIndex: 0 },
  NewNotifySettingDetail: { memberKey: services.MemberService.getCurMemberKey(), remindType: 'c1', isNew: true },
  SetPassword: { onDone: async () => {} },
  SetupFinish: { setting: getDefaultInitSetting() },
})
