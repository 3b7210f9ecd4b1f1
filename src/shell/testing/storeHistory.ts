import { newLoginStatus, newLoginTypeInfo } from '@/domain/account/login'
import { getDefaultUserInfo } from '@/domain/account/profile'
import type { BackupAlertTimes } from '@/domain/account/syncState'
import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import { getDefaultMemberSetting } from '@/domain/members/MemberSetting'
import { type DayEventRecord, type EventValue, MemberType } from '@/domain/records'
import type { RecordFieldKey, RecordTypes } from '@/framework/catalogue'
import { AppManifest } from '@/framework/config'
import { DefaultUserId, GlobalUserId, MainModuleName, RecordStatus } from '@/framework/constants'
import { DateTimeUtil, MINUTE_MS } from '@/framework/dates/DateTimeUtil'
import type { RecordDraft, RecordTable } from '@/framework/modules/fields'
import { getSettingRecordKey } from '@/storage/settings/SettingService'

import type { Backend } from '../../../server/backend'
import { openSession, type TestSession } from '../../../server/testing/testServer'
import { AppModule } from '../AppModule'
import type { Day, EventEntry, History, MemberHistory } from './History'
import { TestPhone } from './TestPhone'

const FRIEND_ID = 77
/** Record keys are times. Each phone of an account takes them from a range of its own, which is this long. */
const KEYS_PER_PHONE = 100_000

/** Writes a history into the phone's database through the application's own tables, before the application starts. */
export async function storeHistory(phone: TestPhone, history: History, now = Date.now()): Promise<void> {
  const { account } = history
  if (account && !phone.server) throw new Error('A history with an account needs a phone with a server')
  const session = account && openSession(phone.server!, account.name, account.provider)
  const writer = new HistoryWriter(new AppModule(phone), now, session)
  let curMemberKey = await writer.addMember({ name: 'Me', ...history }, { initKey: 'me' })
  for (const member of history.members ?? []) {
    const memberKey = await writer.addMember(member, {})
    if (member.current) curMemberKey = memberKey
  }
  const answers = { ...getDefaultInitSetting(), ...(history.mode && { mode: history.mode }) }
  await writer.addSettings({
    initSetting: { ...answers, lastStartTime: { value: now, unknown: true }, finished: true, initTime: now },
    scAcceptState: { privacyVersion: AppManifest.privacyVersion },
    backupAlertTimes: writer.getBackupAlertTimes(),
    curMemberKey,
    ...(session && signedInSettings(session, now)),
    ...(account?.sync && { syncState: { on: true, lastSyncTime: 0, lastSyncTimes: {} } }),
    ...history.settings,
  })
}

/** Makes a database file that holds the history. */
export async function historyToFile(history: History, now: number, file: string, server?: Backend): Promise<void> {
  const phone = new TestPhone({ file, server })
  await storeHistory(phone, history, now)
  phone.database.close()
}

/** The application moves the token from its row to the secure store when it starts. */
function signedInSettings({ userId, accessToken, name, loginType, userInfo }: TestSession, loginTime: number) {
  return {
    userId,
    loginStatus: { ...newLoginStatus(), isLogin: true, loginTime, userId, accessToken },
    loginTypeInfo: { [loginType]: { ...newLoginTypeInfo(loginType), isLogin: true, loginTime, userInfo } },
    userInfo: { ...getDefaultUserInfo(), name },
  }
}

class HistoryWriter {
  /** Record keys are creation times. These lie well before now, clear of those that the application will make. */
  private createTime: number
  private memberCount = 0
  private readonly own = { periodCount: 0, eventDates: new Set<string>() }
  private ownKey = ''
  private readonly userId: number

  constructor(
    private readonly module: AppModule,
    private readonly now: number,
    private readonly session?: TestSession,
  ) {
    this.userId = session?.userId ?? DefaultUserId
    const yesterday = DateTimeUtil.addDays(now, -1)
    this.createTime = session ? new Date(yesterday).setHours(0, 0, 0, 0) : yesterday
  }

  async addMember(history: MemberHistory, extra: RecordTypes['members']['extra']): Promise<string> {
    const { name = '', mode = 'period', periods = [], phases = [], events = [], sharedBy } = history
    const setting = {
      ...getDefaultMemberSetting(),
      upgradeEventSortTime: this.now,
      recordMode: mode,
      ...history.setting,
    }
    const member = { ...this.newRecord(), memberType: MemberType.Local, name, setting, extra }
    const memberKey = member.recordKey
    if (extra.initKey) {
      this.ownKey = memberKey
      this.createTime += ((this.session?.signInCount ?? 1) - 1) * KEYS_PER_PHONE
    }
    const face = this.session && { userId: this.userId, userName: this.session.name, avatarUri: null }
    const sharing = sharedBy
      ? {
          ownerId: FRIEND_ID,
          networkInfo: { userId: FRIEND_ID, userName: sharedBy.userName },
          members: [{ recordKey: this.ownKey, writable: sharedBy.writable }],
        }
      : { networkInfo: face ?? {}, members: [] }

    await this.save('members', [{ ...member, ...sharing, sort: 1000 + this.memberCount++ }])
    await this.save(
      'periods',
      periods.map((period) => {
        const [first, last] = Array.isArray(period) ? period : [period]
        const beginDate = this.toDate(first)
        const endDate = this.toDate(last ?? DateTimeUtil.addDaysStr(beginDate, setting.durationDays - 1))
        return { ...this.newRecord(), memberKey, beginDate, endDate, extra: {} }
      }),
    )
    await this.save(
      'phases',
      phases.map(({ type, start, end, extra = {} }) => ({
        ...this.newRecord(),
        memberKey,
        phaseType: type,
        startDate: this.toDate(start),
        endDate: end === undefined ? null : this.toDate(end),
        extra,
      })),
    )
    await this.save('events', this.toEventRecords(memberKey, events))
    if (!sharedBy) {
      this.own.periodCount += periods.length
      for (const { day } of events) this.own.eventDates.add(this.toDate(day))
    }
    return memberKey
  }

  /** She has been reminded to back up what she has, and will not be again today. */
  getBackupAlertTimes(): BackupAlertTimes {
    const times: BackupAlertTimes = { 'daily-cons-date': this.toDate(0), 'daily-cons-count': 3 }
    times[`periodCount${this.own.periodCount}`] = this.now
    times[`eventDay${this.own.eventDates.size}`] = this.now
    return times
  }

  addSettings(values: Record<string, unknown>): Promise<unknown> {
    return this.save(
      'settings',
      Object.entries(values).map(([fieldKey, value]) => ({
        ...this.newRecord(),
        userId: this.module.settingFields.find(({ key }) => key === fieldKey)?.isGlobal ? GlobalUserId : this.userId,
        recordKey: getSettingRecordKey(MainModuleName, fieldKey),
        module: MainModuleName,
        fieldKey,
        value,
      })),
    )
  }

  private toEventRecords(memberKey: string, entries: readonly EventEntry[]): RecordDraft<DayEventRecord>[] {
    const records = new Map<string, DayEventRecord & { detail: { values: EventValue[] } }>()
    for (const { day, event: eventType, at, ...fields } of entries) {
      const eventDate = this.toDate(day)
      const key = `${eventDate} ${eventType}`
      if (!records.has(key)) {
        records.set(key, { ...this.newRecord(), memberKey, eventDate, eventType, detail: { values: [] }, extra: {} })
      }
      const { values } = records.get(key)!.detail
      const time = new Date(`${eventDate}T${at ?? '08:00'}`).getTime() + (at ? 0 : values.length * MINUTE_MS)
      values.push({ time, ...fields })
      values.sort((a, b) => a.time - b.time)
    }
    return [...records.values()]
  }

  private newRecord() {
    const time = this.createTime++
    const owner = { userId: this.userId, ownerId: this.userId, recordKey: `${time}@${this.userId}` }
    return { id: 0, ...owner, status: RecordStatus.Normal, createTime: time, updateTime: time }
  }

  private toDate(day: Day): string {
    return typeof day === 'string' ? day : DateTimeUtil.getFormatDate(DateTimeUtil.addDays(this.now, day))
  }

  private save<K extends RecordFieldKey>(fieldKey: K, records: RecordDraft<RecordTypes[K]>[]): Promise<unknown> {
    const table: RecordTable = this.module.getRecordField(fieldKey)!.dao
    return table.saveRecords(
      records.map((record) => table.stamp(this.userId, record)),
      '',
    )
  }
}
