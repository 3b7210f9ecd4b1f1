import type { PageInfo } from '@/framework/navigation/pages'
import { MemberSettingScreen } from '@/members'
import { MemberNotifySetting, NewNotifySettingDetail } from '@/reminders'
import {
  AddEvent,
  AddEventValue,
  AddNote,
  AddSexValue,
  AddSleepValue,
  EditEvents,
  FertilityInfoPage,
  Notes,
} from '@/screens/events'
import {
  HomeTabSetting,
  PregnancyStartSetting,
  RecordModeSetting,
  SelectFocusEvent,
  SelectFocusEventIcon,
  SettingIndex,
  ThemeSetting,
  WidgetSettingIndex,
} from '@/settings'
import { AddMember, Finish, SetupIndex, Steps } from '@/setup'
import { getFixedT, type TextKey } from '@/texts/AppI18n'

import { Index } from './Index'

export const titled = (key: TextKey): PageInfo['options'] => ({ getTitle: (language) => getFixedT(language)(key) })
const ownHeader: PageInfo['options'] = { headerShown: false }
/** For a screen that decides itself where going back leads, which a swipe from the edge would not ask. */
const ownWayBack: PageInfo['options'] = { ...ownHeader, gestureEnabled: false }

/** Every screen of the stack. The parameters of each route stand in `routeParams.ts`. */
export const appPages: PageInfo[] = [
  { name: 'Index', component: Index, options: ownHeader },
  { name: 'SettingIndex', component: SettingIndex, options: titled('titles.settings') },
  { name: 'ThemeSetting', component: ThemeSetting, options: { ...titled('titles.themeSettingTitle'), ...ownHeader } },
  { name: 'HomeTabSetting', component: HomeTabSetting, options: titled('titles.homeTabSettingTitle') },
  { name: 'RecordModeSetting', component: RecordModeSetting, options: titled('titles.recordModeSettingTitle') },
  { name: 'PregnancyStartSetting', component: PregnancyStartSetting, options: ownHeader },
  { name: 'NewNotifySettingDetail', component: NewNotifySettingDetail, options: ownHeader },
  { name: 'MemberNotifySetting', component: MemberNotifySetting, options: titled('titles.memberNotifySettingTitle') },
  { name: 'AddEvent', component: AddEvent, options: titled('titles.addEventTitle') },
  { name: 'AddEventValue', component: AddEventValue, options: titled('titles.addEventValueTitle') },
  { name: 'AddSleepValue', component: AddSleepValue, options: titled('titles.addSleepValueTitle') },
  { name: 'AddSexValue', component: AddSexValue, options: titled('titles.addSexValueTitle') },
  { name: 'FertilityInfo', component: FertilityInfoPage, options: titled('titles.fertilityInfoTitle') },
  { name: 'EditEvents', component: EditEvents, options: titled('titles.editEventsTitle') },
  { name: 'Notes', component: Notes, options: titled('titles.notesTitle') },
  { name: 'AddNote', component: AddNote, options: titled('titles.addNoteTitle') },
  { name: 'MemberSetting', component: MemberSettingScreen, options: ownHeader },
  { name: 'SelectFocusEvent', component: SelectFocusEvent, options: titled('titles.selectFocusEventTitle') },
  {
    name: 'SelectFocusEventIcon',
    component: SelectFocusEventIcon,
    options: titled('titles.selectFocusEventIconTitle'),
  },
  { name: 'SetupIndex', component: SetupIndex, options: ownHeader },
  { name: 'SetupSteps', component: Steps, options: ownWayBack },
  { name: 'SetupFinish', component: Finish, options: ownWayBack },
  { name: 'AddMember', component: AddMember, options: ownHeader },
  { name: 'WidgetSettingIndex', component: WidgetSettingIndex, options: titled('titles.widgetSettingTitle') },
]
