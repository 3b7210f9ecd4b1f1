import { getEventInfo } from '@/domain/events/eventCatalogue'
import { EventType } from '@/domain/events/EventType'
import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import type { RouteName, RouteParams, Services } from '@/framework/catalogue'

/** A route that needs parameters must have a row here, or this does not compile. Other routes may have one. */
type Table = { [R in RouteName as undefined extends RouteParams[R] ? never : R]: RouteParams[R] } & Partial<RouteParams>

const record = { id: 'a', beginDate: '2026-02-01', endDate: '2026-02-05', days: 5, duplicate: true }

/** For the phone stage and the benchmark, which open every route. No released build holds this file. */
export const getSampleParams = (services: Services): Table => ({
  AddEventValue: { event: getEventInfo(EventType.Weight)! },
  AddSleepValue: { event: getEventInfo(EventType.Sleep)! },
  AddSexValue: { event: getEventInfo(EventType.Sex)! },
  AddNote: { dateTime: Date.now() },
  SelectFocusEventIcon: { selectedEventType: EventType.Weight, slotIndex: 0 },
  NewNotifySettingDetail: { memberKey: services.MemberService.getCurMemberKey(), remindType: 'c1', isNew: true },
  SetPassword: { onDone: async () => {} },
  ImagePeriodImportResult: { records: [record] },
  ImagePeriodImportEdit: { record, onConfirm: () => {} },
  SetupFinish: { setting: getDefaultInitSetting() },
})
