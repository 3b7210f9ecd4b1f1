/*
 * Puts the main module together: one database proxy, a dao for each table, the services and the
 * lists of fields, all handed to the base class in a single call. The facilities of the phone come
 * in through the constructor and go on from there to the services that take them. Two overrides
 * add work of the application's own, one before pulled records are merged and one when the
 * database is upgraded.
 */
import { LoginService } from '@/account/service/LoginService'
import { BadgeService } from '@/badges'
import { recordShapes } from '@/domain/recordShapes'
import { appRunningFields, appSettingFields } from '@/domain/settings'
import { PeriodService } from '@/engine/cycle/PeriodService'
import { EventService } from '@/engine/events/EventService'
import { MemberService } from '@/engine/members/MemberService'
import type { BaseRecord } from '@/framework/catalogue'
import { MainModuleName } from '@/framework/constants'
import { BaseModule, type PulledRecord } from '@/framework/modules/BaseModule'
import type { Change } from '@/framework/modules/Change'
import type { RecordFieldInfo } from '@/framework/modules/fields'
import type { ModuleManager } from '@/framework/modules/ModuleManager'
import type { PageInfo } from '@/framework/navigation/pages'
import { ServerService } from '@/framework/server/ServerService'
import { NotifyService } from '@/reminders/NotifyService'
import { reminderSettingFields } from '@/reminders/settings'
import { StatService } from '@/screens/stats/StatService'
import { LockService } from '@/settings/lock/LockService'
import { WidgetService } from '@/settings/widget/WidgetService'
import { BaseDao } from '@/storage/database/BaseDao'
import { SQLiteProxy } from '@/storage/database/SQLiteProxy'
import type { Table } from '@/storage/database/table'
import { SettingService } from '@/storage/settings/SettingService'
import { UUIDService } from '@/storage/settings/UUIDService'
import {
  eventsTable,
  membersTable,
  notifyRecordsTable,
  periodsTable,
  phasesTable,
  settingsTable,
} from '@/storage/tables'
import { BackupService } from '@/sync/backups/BackupService'
import { checkAndMergeInitRecords } from '@/sync/me/mergeInitRecords'
import { upgradeData } from '@/sync/previous-version/upgradeData'
import { SyncMonitorService } from '@/sync/progress/SyncMonitorService'
import { SyncService } from '@/sync/SyncService'
import { AppUpdateService } from '@/updates/AppUpdateService'
import { updateRunningFields } from '@/updates/newAppMove'

import type { Facilities } from './facilities'

/**
 * A field reaches the module only through these two lists, so a further group of fields has to be
 * spread in here as well.
 */
const settingFields = [...appSettingFields, ...reminderSettingFields]
const runningFields = [...appRunningFields, ...updateRunningFields]

/** The module "app": its settings, running values, record lists and services. The routes stand in `routes.ts`. */
export class AppModule extends BaseModule {
  /**
   * The pages may be left out, which gives a module without routes. Everything before the super
   * call must do without `this`, which does not exist until that call returns.
   */
  constructor(phone: Facilities, pages: readonly PageInfo[] = []) {
    // The daos, the sync service and the base class all get this one proxy, so they work through
    // the same object.
    const database = new SQLiteProxy(phone)
    const daoOf = <T extends BaseRecord>(table: Table<T>) => new BaseDao(database, table)
    // Kept in a constant because it is needed twice, for the record list "settings" and for the
    // setting service. Each call of `daoOf` makes a new dao.
    const settingDao = daoOf(settingsTable)

    // Each entry ties a key to its table and to the check of its record shape, so the three must
    // belong together. The notify records are the only ones here marked as not to be synced.
    const recordFields: RecordFieldInfo[] = [
      { key: 'settings', recordType: 'setting', dao: settingDao, isSound: recordShapes.settings, needSync: true },
      {
        key: 'notifyRecords',
        recordType: 'notifyRecord',
        dao: daoOf(notifyRecordsTable),
        isSound: recordShapes.notifyRecords,
        needSync: false,
      },
      { key: 'periods', recordType: 'period', dao: daoOf(periodsTable), isSound: recordShapes.periods, needSync: true },
      { key: 'members', recordType: 'member', dao: daoOf(membersTable), isSound: recordShapes.members, needSync: true },
      { key: 'phases', recordType: 'phase', dao: daoOf(phasesTable), isSound: recordShapes.phases, needSync: true },
      // Read last: SQLite needs some time for these, in which the script takes over the others.
      { key: 'events', recordType: 'event', dao: daoOf(eventsTable), isSound: recordShapes.events, needSync: true },
    ]

    // Every call of the life cycle reaches the services in this order.
    const services = [
      new ServerService(phone.fetch),
      new SettingService(settingDao, phone.keyValueStore),
      new LoginService(phone),
      new PeriodService(phone),
      new EventService(),
      new MemberService(),
      new StatService(),
      new LockService(),
      new NotifyService(phone),
      new SyncMonitorService(),
      new SyncService(database),
      new BadgeService(),
      new AppUpdateService(phone.device),
      new UUIDService(phone.device.os),
      new BackupService(),
      new WidgetService(phone),
    ]

    super(MainModuleName, { settingFields, runningFields, recordFields, services, pages, database })
  }

  /**
   * The services are taken from the manager of the change, so the merge works with the same set as
   * the change it adds to.
   */
  protected override beforeMerge(change: Change, items: readonly PulledRecord[]): void {
    checkAndMergeInitRecords(change.manager.services, change, items)
  }

  /**
   * The promise is returned, so the caller can wait for the upgrade and learn of its failure.
   */
  override processDBUpgrade(manager: ModuleManager): Promise<void> {
    return upgradeData(manager)
  }
}
