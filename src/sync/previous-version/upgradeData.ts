/** Takes over what the previous version has left in the database, once, before the first load. */
import { getDefaultHomeTabFilter } from '@/domain/home/homeTabs'
import { getDefaultInitSetting } from '@/domain/members/InitSetting'
import { getDefaultMemberSetting } from '@/domain/members/MemberSetting'
import { type MemberRecord, MemberType } from '@/domain/records'
import { getDefaultTheme } from '@/domain/theme/ThemeConfig'
import { toRecordKey } from '@/engine/CreationClock'
import type { RecordFieldKey, RecordTypes, SettingKey, SettingValues } from '@/framework/catalogue'
import { DefaultUserId, GlobalUserId, MainModuleName, RecordStatus } from '@/framework/constants'
import { isSoundRecord, type RecordTable } from '@/framework/modules/fields'
import type { ModuleManager } from '@/framework/modules/ModuleManager'
import { log } from '@/framework/util/log'
import { isNumber, isObject } from '@/framework/util/shapes'
import type { SqlConnection } from '@/platform/sqlite/types'
import { hasOldRows, OLD_KINDS, type OldData, readOldTable } from '@/storage/previousTables'

import { convertEvents, convertPeriods, type Heir } from './oldRecords'
import { convertSettings, udpateMemberSetting } from './oldSettings'

type Progress = NonNullable<NonNullable<SettingValues['dbUpgradeState']>['v1v2']>

/**
 * Each old table is taken over in one transaction, together with the note that it is done; one that fails is tried
 * again at the next start. The old tables stay as they are.
 */
export async function upgradeData(manager: ModuleManager): Promise<void> {
  const { SettingService: settings } = manager.services
  let progress: Progress = (await settings.fetchSettingValue(GlobalUserId, 'dbUpgradeState'))?.v1v2 ?? {}
  if (progress.done) return

  const step = <T>(work: (upgrade: Upgrade) => Promise<T>) =>
    manager.getDatabase().transaction((connection) => work(new Upgrade(manager, connection)))

  const isFirstRun = OLD_KINDS.every((kind) => !progress[kind])
  if (isFirstRun && (await step((upgrade) => upgrade.finishIfEmpty()))) return
  const me = await step((upgrade) => upgrade.welcome(progress, isFirstRun))
  progress = { ...BEGUN, ...progress }

  for (const kind of OLD_KINDS.filter((kind) => !progress[kind]?.done)) {
    try {
      progress = await step(async (upgrade) => {
        await upgrade.takeOver(kind, me, isFirstRun)
        return upgrade.saveProgress({ ...progress, [kind]: { done: true } })
      })
    } catch (error) {
      log.error(`could not take over the previous version's ${kind}`, error)
    }
  }
}

const BEGUN: Progress = { settings: {}, periods: {}, events: {} }

/** The steps of the upgrade, within one transaction. */
class Upgrade {
  constructor(
    private readonly manager: ModuleManager,
    private readonly connection: SqlConnection,
  ) {}

  async finishIfEmpty(): Promise<boolean> {
    for (const kind of OLD_KINDS) if (await hasOldRows(this.connection, kind).catch(() => true)) return false
    await this.write(GlobalUserId, 'dbUpgradeState', { v1v2: { done: true } })
    return true
  }

  /** Sees to her user and her own member, so that no record is ever stored without them. She needs no setup. */
  async welcome(progress: Progress, isFirstRun: boolean): Promise<MemberRecord> {
    // A later run signs nobody in: she may have signed out meanwhile.
    const current = (await this.read(GlobalUserId, 'userId')) || DefaultUserId
    const userId = current || (isFirstRun ? await this.findOldAccount() : DefaultUserId)
    if (userId !== current) await this.write(GlobalUserId, 'userId', userId)

    const me = (await this.findMe(userId)) ?? (await this.table('members').saveRecord(userId, buildMe(userId)))
    if (isFirstRun) {
      const answers = (await this.read(GlobalUserId, 'initSetting')) ?? getDefaultInitSetting()
      await this.write(GlobalUserId, 'initSetting', { ...answers, finished: true, initTime: Date.now() })
      await this.write(userId, 'curMemberKey', me.recordKey)
    }
    await this.saveProgress({ ...BEGUN, ...progress })
    return me
  }

  async takeOver(kind: keyof OldData, me: MemberRecord, isFirstRun: boolean): Promise<void> {
    if (!(await hasOldRows(this.connection, kind))) return
    if (kind === 'settings') return this.takeOverSettings(me, isFirstRun)
    const heir: Heir = { userId: me.userId, memberKey: me.recordKey }
    if (kind === 'periods') {
      const rows = await readOldTable.periods(this.connection)
      // `me` is from before her old settings were taken over.
      const setting = (await this.findMe(me.userId))?.setting
      return this.addMissing('periods', me.userId, () => convertPeriods(rows, { ...heir, setting }))
    }
    const rows = await readOldTable.events(this.connection)
    return this.addMissing('events', me.userId, (stored) => convertEvents(rows, heir, stored))
  }

  async saveProgress(tables: Progress): Promise<Progress> {
    const progress = { ...tables, ...(OLD_KINDS.every((kind) => tables[kind]?.done) && { done: true }) }
    await this.write(GlobalUserId, 'dbUpgradeState', { v1v2: progress })
    return progress
  }

  private async takeOverSettings(me: MemberRecord, isFirstRun: boolean): Promise<void> {
    const old = await readOldTable.settings(this.connection)
    const converted = convertSettings(old, {
      homeTabFilter: (await this.read(me.userId, 'homeTabFilter')) ?? getDefaultHomeTabFilter(),
      theme: (await this.read(me.userId, 'theme')) ?? getDefaultTheme(),
    })
    // The keys are those of `SettingValues`, each with its own value.
    for (const [key, value] of Object.entries(converted) as [SettingKey, never][]) {
      const owner = this.manager.services.SettingService.isGlobalSetting(MainModuleName, key) ? GlobalUserId : me.userId
      // Since an earlier run she has used the application, and what she has chosen there is newer.
      if (isFirstRun || (await this.read(owner, key)) === null) await this.write(owner, key, value)
    }
    const setting = udpateMemberSetting(old, me.setting)
    if (setting !== me.setting)
      await this.table('members').saveRecord(me.userId, { ...me, setting, updateTime: Date.now() })
  }

  /** A record with the same key has come from her other phone, and she may have changed it since. */
  private async addMissing<K extends 'periods' | 'events'>(
    fieldKey: K,
    userId: number,
    convert: (stored: RecordTypes[K][]) => RecordTypes[K][],
  ): Promise<void> {
    const stored = await this.readSound(fieldKey, userId)
    const keys = new Set(stored.map(({ recordKey }) => recordKey))
    const converted = convert(stored)
    const records = keys.size ? converted.filter(({ id, recordKey }) => id || !keys.has(recordKey)) : converted
    await this.table(fieldKey).setPatch(userId, records)
  }

  private async findOldAccount(): Promise<number> {
    if (!(await hasOldRows(this.connection, 'settings'))) return DefaultUserId
    const { loginStatus: status } = await readOldTable.settings(this.connection)
    const userId = isObject(status) && status.isLogin ? Number(status.userId) : NaN
    return isNumber(userId) && userId > 0 ? userId : DefaultUserId
  }

  private async findMe(userId: number): Promise<MemberRecord | undefined> {
    return (await this.readSound('members', userId)).find(
      ({ extra, ownerId, status }) => extra.initKey === 'me' && ownerId === userId && status === RecordStatus.Normal,
    )
  }

  private async readSound<K extends RecordFieldKey>(fieldKey: K, userId: number): Promise<RecordTypes[K][]> {
    const { field } = this.manager.getRecordField(fieldKey)
    return (await this.table(fieldKey).getAllRecords(userId)).filter((record) => isSoundRecord(field, record))
  }

  private table<K extends RecordFieldKey>(fieldKey: K): RecordTable<RecordTypes[K]> {
    return this.manager.getTable(fieldKey).within(this.connection)
  }

  private read<K extends SettingKey>(userId: number, key: K): Promise<SettingValues[K] | null> {
    return this.manager.services.SettingService.fetchSettingValue(userId, key, this.connection)
  }

  private write<K extends SettingKey>(userId: number, key: K, value: SettingValues[K]): Promise<void> {
    return this.manager.services.SettingService.writeSettingRow(this.connection, userId, key, value)
  }
}

function buildMe(userId: number): MemberRecord {
  const now = Date.now()
  return {
    id: 0,
    userId,
    ownerId: userId,
    recordKey: toRecordKey(now, userId),
    status: RecordStatus.Normal,
    memberType: MemberType.Local,
    name: '我',
    sort: 1000 + Math.random() * 20,
    networkInfo: {},
    setting: getDefaultMemberSetting(),
    members: [],
    extra: { initKey: 'me' },
    createTime: now,
    updateTime: now,
  }
}
