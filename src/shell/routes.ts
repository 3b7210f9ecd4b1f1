import { EmailLogin, PrivacyPolicy, toPageKey, UserInfoIndex } from '@/account'
import type { PageInfo, PageOptions } from '@/framework/navigation/pages'
import { ManageMembers, MemberInfo, MemberSettingScreen, SelectMember } from '@/members'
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
  PasswordSetting,
  PregnancyStartSetting,
  RecordModeSetting,
  Relogin,
  SelectFocusEvent,
  SelectFocusEventIcon,
  SetPassword,
  SettingIndex,
  ThemeSetting,
  WidgetSettingIndex,
} from '@/settings'
import {
  AddMember,
  Finish,
  ImagePeriodImport,
  ImagePeriodImportEdit,
  ImagePeriodImportResult,
  SetupIndex,
  Steps,
} from '@/setup'
import { BackupList, SyncIndex } from '@/sync'
import { getFixedT, type TextKey } from '@/texts/AppI18n'

import { Index } from './Index'

export const titled = (key: TextKey): PageOptions => ({ getTitle: (language) => getFixedT(language)(key) })
const ownHeader: PageOptions = { headerShown: false }
/** For a screen that decides itself where going back leads, which a swipe from the edge would not ask. */
const ownWayBack: PageOptions = { ...ownHeader, gestureEnabled: false }

/** Every screen of the stack. The parameters of each route stand in `routeParams.ts`. */
export const appPages: PageInfo[] = [
  { name: 'Index', getComponent: () => Index, options: ownHeader },
  {
    name: 'PrivacyPolicy',
    getComponent: () => PrivacyPolicy,
    options: { getTitle: (language, params) => getFixedT(language)(`policy.${toPageKey(params?.pageKey)}`) },
  },
  { name: 'UserInfoIndex', getComponent: () => UserInfoIndex, options: titled('titles.accountInfo') },
  { name: 'EmailLogin', getComponent: () => EmailLogin, options: titled('titles.emailLogin') },
  { name: 'SettingIndex', getComponent: () => SettingIndex, options: titled('titles.settings') },
  {
    name: 'ThemeSetting',
    getComponent: () => ThemeSetting,
    options: { ...titled('titles.themeSettingTitle'), ...ownHeader },
  },
  { name: 'HomeTabSetting', getComponent: () => HomeTabSetting, options: titled('titles.homeTabSettingTitle') },
  {
    name: 'RecordModeSetting',
    getComponent: () => RecordModeSetting,
    options: titled('titles.recordModeSettingTitle'),
  },
  { name: 'PregnancyStartSetting', getComponent: () => PregnancyStartSetting, options: ownHeader },
  { name: 'NewNotifySettingDetail', getComponent: () => NewNotifySettingDetail, options: ownHeader },
  {
    name: 'MemberNotifySetting',
    getComponent: () => MemberNotifySetting,
    options: titled('titles.memberNotifySettingTitle'),
  },
  { name: 'AddEvent', getComponent: () => AddEvent, options: titled('titles.addEventTitle') },
  { name: 'AddEventValue', getComponent: () => AddEventValue, options: titled('titles.addEventValueTitle') },
  { name: 'AddSleepValue', getComponent: () => AddSleepValue, options: titled('titles.addSleepValueTitle') },
  { name: 'AddSexValue', getComponent: () => AddSexValue, options: titled('titles.addSexValueTitle') },
  { name: 'FertilityInfo', getComponent: () => FertilityInfoPage, options: titled('titles.fertilityInfoTitle') },
  { name: 'EditEvents', getComponent: () => EditEvents, options: titled('titles.editEventsTitle') },
  { name: 'Notes', getComponent: () => Notes, options: titled('titles.notesTitle') },
  { name: 'AddNote', getComponent: () => AddNote, options: titled('titles.addNoteTitle') },
  { name: 'MemberSetting', getComponent: () => MemberSettingScreen, options: ownHeader },
  { name: 'SelectMember', getComponent: () => SelectMember, options: titled('titles.selectMemberTitle') },
  { name: 'ManageMembers', getComponent: () => ManageMembers, options: titled('titles.manageMembersTitle') },
  { name: 'MemberInfo', getComponent: () => MemberInfo, options: ownHeader },
  { name: 'SelectFocusEvent', getComponent: () => SelectFocusEvent, options: titled('titles.selectFocusEventTitle') },
  {
    name: 'SelectFocusEventIcon',
    getComponent: () => SelectFocusEventIcon,
    options: titled('titles.selectFocusEventIconTitle'),
  },
  { name: 'SyncIndex', getComponent: () => SyncIndex, options: { ...titled('titles.dataSync'), ...ownHeader } },
  { name: 'BackupList', getComponent: () => BackupList, options: titled('titles.backupListTitle') },
  { name: 'PasswordSetting', getComponent: () => PasswordSetting, options: titled('titles.passwordSetting') },
  // A stroke that begins at the left dots must not be taken for the swipe that goes back.
  {
    name: 'SetPassword',
    getComponent: () => SetPassword,
    options: { ...titled('titles.passwordSetting'), gestureEnabled: false },
  },
  { name: 'PasswordRelogin', getComponent: () => Relogin, options: titled('titles.forgotPassword') },
  { name: 'SetupIndex', getComponent: () => SetupIndex, options: ownHeader },
  { name: 'SetupSteps', getComponent: () => Steps, options: ownWayBack },
  { name: 'SetupFinish', getComponent: () => Finish, options: ownWayBack },
  { name: 'AddMember', getComponent: () => AddMember, options: ownHeader },
  { name: 'ImagePeriodImport', getComponent: () => ImagePeriodImport, options: titled('ai.dataImportTitle') },
  {
    name: 'ImagePeriodImportResult',
    getComponent: () => ImagePeriodImportResult,
    options: titled('ai.selectImportData'),
  },
  { name: 'ImagePeriodImportEdit', getComponent: () => ImagePeriodImportEdit, options: titled('ai.editPeriodData') },
  { name: 'WidgetSettingIndex', getComponent: () => WidgetSettingIndex, options: titled('titles.widgetSettingTitle') },
]
