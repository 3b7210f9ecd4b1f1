import type { NextStep, PrivacyPageKey } from '@/account'
import type { PregnancyStartSource } from '@/domain/cycle/phases'
import type { EventInfo } from '@/domain/events/EventInfo'
import type { EventType } from '@/domain/events/EventType'
import type { InitSetting } from '@/domain/members/InitSetting'
import type { FocusEvent } from '@/domain/members/MemberSetting'
import type { DayEventRecord, EventValue, MemberRecord } from '@/domain/records'
import type { PeriodEdit, RecognizedPeriod } from '@/setup'

/** Without a key, the current member. */
interface OfMember {
  memberKey?: string
}

interface EventValueParams extends OfMember {
  event: EventInfo
  /** A time on the day to log; without one, now. */
  dateTime?: number
  /** The value to edit; without one, a new value. */
  vv?: EventValue
  /** A new value takes `dateTime` itself as its time. */
  useTime?: boolean
}

declare module '@/framework/catalogue' {
  interface RouteParams {
    Index: { showImageImportTip?: boolean } | undefined

    UserInfoIndex: { nextStep?: NextStep } | undefined
    EmailLogin: { nextStep?: NextStep } | undefined
    PrivacyPolicy: { pageKey?: PrivacyPageKey } | undefined
    SyncIndex: undefined
    BackupList: undefined

    AddEvent: { dateTime?: number; eventType?: EventType } | undefined
    AddEventValue: EventValueParams
    AddSleepValue: EventValueParams
    AddSexValue: EventValueParams
    AddNote: { dateTime: number; eventRecord?: DayEventRecord }
    Notes: OfMember | undefined
    EditEvents: OfMember | undefined
    FertilityInfo: (OfMember & { dateTime?: number }) | undefined

    /** "GeneralSetting" is the member list, "FunctionSetting" the general page. */
    SettingIndex: { tabKey?: 'GeneralSetting' | 'FunctionSetting' | 'NotifySetting' } | undefined
    HomeTabSetting: undefined
    RecordModeSetting: OfMember | undefined
    PregnancyStartSetting: (OfMember & { selectedDate?: string; source?: PregnancyStartSource }) | undefined
    MemberSetting: { member?: MemberRecord } | undefined
    SelectMember: undefined
    ManageMembers: undefined
    /** Without a record, a new member. */
    MemberInfo: { record?: MemberRecord } | undefined
    ThemeSetting: (OfMember & { initKey?: 'homeIcon' | 'icons' | 'shape' | 'content' }) | undefined
    SelectFocusEvent: (OfMember & { slotIndex?: number }) | undefined
    SelectFocusEventIcon: OfMember & {
      slotIndex?: number
      selectedEventType: EventType
      selectedValue?: FocusEvent['value']
      selectedIconKey?: string
    }
    WidgetSettingIndex: undefined

    PasswordSetting: undefined
    SetPassword: { onDone: (pattern: string) => Promise<void> }
    PasswordRelogin: { title?: string; msg?: string } | undefined

    /** `remindType` is the reminder's key; for a new one, the key it will be saved under. */
    NewNotifySettingDetail: { memberKey: string; remindType: string; isNew?: boolean }
    MemberNotifySetting: OfMember | undefined

    SetupIndex: undefined
    SetupSteps: { isAddMember?: boolean; memberName?: string } | undefined
    SetupFinish: { setting: InitSetting }
    AddMember: undefined

    ImagePeriodImport: undefined
    ImagePeriodImportResult: { records: readonly RecognizedPeriod[]; memberKey?: string }
    ImagePeriodImportEdit: { record: RecognizedPeriod; memberKey?: string; onConfirm: (edit: PeriodEdit) => void }
  }
}
