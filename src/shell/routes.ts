/*
 * Lists the screens of the stack as rows: a route name, a function that hands over the component,
 * the header options and, for a screen about a member, the `followsMember` flag. Small shared
 * objects are spread into the rows, so screens that behave alike read alike. The types tie each
 * row to its route's parameters and refuse one that leaves out a flag it needs. `useGoneMembers`
 * finds a row by its route name and uses the flag to decide whether the screen must close; a row
 * without the flag is left open by it.
 */
import { EmailLogin, PrivacyPolicy, toPageKey, UserInfoIndex } from '@/account'
import type { RouteName, RouteParams } from '@/framework/catalogue'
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

/**
 * The row holds only the text key. The title is looked up when `getTitle` is called with a
 * language, so no language is fixed when this module loads.
 */
const titled = (key: TextKey): PageOptions => ({ getTitle: (language) => getFixedT(language)(key) })
/**
 * It sets nothing but `headerShown`, so it can be spread after `titled(...)` without losing the
 * title.
 */
const ownHeader: PageOptions = { headerShown: false }
/** For a screen that decides itself where "back" leads. A swipe from the edge would not ask it. */
const ownWayBack: PageOptions = { ...ownHeader, gestureEnabled: false }

/** The screens about one member: the one in their parameters, else the one who was current when they opened. */
interface MemberPage {
  /** Whether the screen finds its member again under another user. If so, a sign-in can begin and end on it. */
  followsMember: boolean
}
/**
 * `useGoneMembers` closes such a screen when the user id is no longer the one noted for its route,
 * even if the member still exists. It also closes it when the member is gone.
 */
const ofMember: MemberPage = { followsMember: false }
/**
 * A change of user alone leaves such a screen open. It still closes once its member has a record
 * that is no longer readable.
 */
const followsMember: MemberPage = { followsMember: true }

/** A route with a member among its parameters must say what happens to its screen when that member is gone. */
type MemberParam = 'memberKey' | 'member' | 'record'
/**
 * A route that takes only `undefined` becomes `object`, which has no keys. `NonNullable` alone
 * would make it `never`, whose `keyof` covers every key, and the route would then be asked for a
 * flag. `Notes`, typed `OfMember | undefined`, comes out as `OfMember`.
 */
type ParamsOf<K extends RouteName> = [RouteParams[K]] extends [undefined] ? object : NonNullable<RouteParams[K]>
/**
 * A union with one row type for each route. `Notes` can carry `memberKey`, so its row does not
 * compile without the flag. `AddNote` has none of the three member parameters, so there the flag
 * is optional and the row sets it by choice. The type checks the rows that are present, not that
 * every route has one.
 */
type AppPage = {
  [K in RouteName]: Extract<PageInfo, { name: K }> &
    (MemberParam & keyof ParamsOf<K> extends never ? Partial<MemberPage> : MemberPage)
}[RouteName]

/** Every screen of the stack. The parameters of each route stand in `routeParams.ts`. */
export const appPages: readonly AppPage[] = [
  { name: 'Index', getComponent: () => Index, options: ownHeader },
  {
    name: 'PrivacyPolicy',
    // The title depends on which page the parameters ask for, so `titled` does not fit here. The
    // route may be opened without parameters, hence `params?.`.
    getComponent: () => PrivacyPolicy,
    options: { getTitle: (language, params) => getFixedT(language)(`policy.${toPageKey(params?.pageKey)}`) },
  },
  { name: 'UserInfoIndex', getComponent: () => UserInfoIndex, options: titled('titles.accountInfo') },
  { name: 'EmailLogin', getComponent: () => EmailLogin, options: titled('titles.emailLogin') },
  { name: 'SettingIndex', getComponent: () => SettingIndex, options: titled('titles.settings') },
  {
    name: 'ThemeSetting',
    // The title stays in the options although the stack's header is hidden.
    getComponent: () => ThemeSetting,
    options: { ...titled('titles.themeSettingTitle'), ...ownHeader },
    ...followsMember,
  },
  { name: 'HomeTabSetting', getComponent: () => HomeTabSetting, options: titled('titles.homeTabSettingTitle') },
  {
    name: 'RecordModeSetting',
    // The route may be opened without a `memberKey`. `useGoneMembers` then judges the screen by
    // the member it noted for that route.
    getComponent: () => RecordModeSetting,
    options: titled('titles.recordModeSettingTitle'),
    ...ofMember,
  },
  { name: 'PregnancyStartSetting', getComponent: () => PregnancyStartSetting, options: ownHeader, ...ofMember },
  { name: 'NewNotifySettingDetail', getComponent: () => NewNotifySettingDetail, options: ownHeader, ...ofMember },
  { name: 'AddEvent', getComponent: () => AddEvent, options: titled('titles.addEventTitle'), ...ofMember },
  {
    name: 'AddEventValue',
    getComponent: () => AddEventValue,
    options: titled('titles.addEventValueTitle'),
    ...ofMember,
  },
  {
    name: 'AddSleepValue',
    getComponent: () => AddSleepValue,
    options: titled('titles.addSleepValueTitle'),
    ...ofMember,
  },
  { name: 'AddSexValue', getComponent: () => AddSexValue, options: titled('titles.addSexValueTitle'), ...ofMember },
  {
    name: 'FertilityInfo',
    getComponent: () => FertilityInfoPage,
    options: titled('titles.fertilityInfoTitle'),
    ...ofMember,
  },
  { name: 'EditEvents', getComponent: () => EditEvents, options: titled('titles.editEventsTitle'), ...ofMember },
  { name: 'Notes', getComponent: () => Notes, options: titled('titles.notesTitle'), ...ofMember },
  { name: 'AddNote', getComponent: () => AddNote, options: titled('titles.addNoteTitle'), ...ofMember },
  { name: 'MemberSetting', getComponent: () => MemberSettingScreen, options: ownHeader, ...followsMember },
  {
    name: 'SelectFocusEvent',
    getComponent: () => SelectFocusEvent,
    options: titled('titles.selectFocusEventTitle'),
    ...ofMember,
  },
  {
    name: 'SelectFocusEventIcon',
    getComponent: () => SelectFocusEventIcon,
    options: titled('titles.selectFocusEventIconTitle'),
    ...ofMember,
  },
  { name: 'SyncIndex', getComponent: () => SyncIndex, options: { ...titled('titles.dataSync'), ...ownHeader } },
  { name: 'BackupList', getComponent: () => BackupList, options: titled('titles.backupListTitle') },
  { name: 'PasswordSetting', getComponent: () => PasswordSetting, options: titled('titles.passwordSetting') },
  // A stroke that begins at the left dots must not be taken for the swipe that goes back.
  {
    name: 'SetPassword',
    // Only the swipe is switched off. Unlike `ownWayBack`, this keeps the stack's header.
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
    // The optional `memberKey` is what makes the flag compulsory here; `records` is not one of the
    // member parameters.
    getComponent: () => ImagePeriodImportResult,
    options: titled('ai.selectImportData'),
    ...ofMember,
  },
  {
    name: 'ImagePeriodImportEdit',
    // `record` is a recognized period here, not a member, yet `useGoneMembers` reads `recordKey`
    // from any parameter of that name when `memberKey` is missing. A period must therefore not
    // gain a `recordKey` field, or it would be taken for a member's key.
    getComponent: () => ImagePeriodImportEdit,
    options: titled('ai.editPeriodData'),
    ...ofMember,
  },

  // No other screen leads to these five. They are complete, and tests open them directly.
  { name: 'SelectMember', getComponent: () => SelectMember, options: titled('titles.selectMemberTitle') },
  { name: 'ManageMembers', getComponent: () => ManageMembers, options: titled('titles.manageMembersTitle') },
  { name: 'MemberInfo', getComponent: () => MemberInfo, options: ownHeader, ...followsMember },
  {
    name: 'MemberNotifySetting',
    getComponent: () => MemberNotifySetting,
    options: titled('titles.memberNotifySettingTitle'),
    ...ofMember,
  },
  { name: 'WidgetSettingIndex', getComponent: () => WidgetSettingIndex, options: titled('titles.widgetSettingTitle') },
]
