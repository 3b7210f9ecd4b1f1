/*
 * Runs a ModuleManager with AppModule on a TestPhone, and checks that turns, transactions and
 * store agree at the start, while writing and when data is cleared. Many tests take a started app
 * from startTestApp; those that must act before the start use assemble and call startup
 * themselves. Failures come from failStatements, whose pattern picks the SQL that rejects with
 * 'full', so it is set just before the step it should hit. Outcomes are compared in the store,
 * through the services, and in the tables, through phone.rows.
 */
import { describe, expect, onTestFinished, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import type { PeriodRecord } from '@/domain/records'
import { AppModule } from '@/shell/AppModule'
import { startTestApp } from '@/shell/testing/startTestApp'
import { TestPhone } from '@/shell/testing/TestPhone'

import type { BaseRecord, Services } from '../catalogue'
import { AppConfig } from '../config'
import { BaseModule } from './BaseModule'
import { BaseService, type ServiceContext } from './BaseService'
import type { Change } from './Change'
import { collectDebugInfo } from './debugInfo'
import { ModuleManager } from './ModuleManager'

/**
 * `more` is spread last, so it overrides any default. With id 0 a record counts as new and gets
 * its row's id on saving.
 */
const period = (recordKey: string, more: Partial<PeriodRecord> = {}): PeriodRecord => ({
  id: 0,
  userId: 0,
  ownerId: 0,
  status: 1,
  recordKey,
  memberKey: 'me',
  beginDate: '2026-03-01',
  endDate: '2026-03-05',
  extra: {},
  createTime: 1,
  updateTime: 1,
  ...more,
})

/** Notes the calls that it gets. */
class Witness extends BaseService {
  /**
   * Never reset: a reload takes the same instance through `destroy` and `init`, so both rounds end
   * up in one list.
   */
  readonly calls: string[] = []

  constructor(
    name: string,
    private readonly failsToStart = false,
  ) {
    super(name as keyof Services)
  }

  /**
   * The call is noted before the throw, so a broken service has the same list as a sound one.
   */
  override init(context: ServiceContext) {
    super.init(context)
    this.calls.push('init')
    if (this.failsToStart) throw new Error('broken')
  }
  override postInit = () => void this.calls.push('postInit')
  override onDataLoaded = () => void this.calls.push('loaded')
  override destroy = () => void this.calls.push('destroy')
}

/** Stands in for sync. */
function queuePeriods(change: Change, _module: string, fieldKey: string, records: readonly BaseRecord[]) {
  // Other lists and settings pass through here too; their rows would spoil the expected queue.
  if (fieldKey !== 'periods') return
  change.execute(async (connection) => {
    await connection.exec('create table if not exists queue (id integer primary key, row_id, record_key)')
    for (const { id, recordKey } of records) {
      // The id is read when the write runs, not when it is queued: a new record gets it only with
      // its row.
      await connection.run('insert into queue (row_id, record_key) values (?, ?)', [id, recordKey])
    }
  })
}

/**
 * The given services come before those of AppModule, so a failing one is met first. AppModule
 * stays at `modules[1]`, where the sync test looks for it. The manager is not started yet.
 */
function assemble(phone: TestPhone, ...services: BaseService[]) {
  const manager = new ModuleManager({
    modules: [new BaseModule('other', { services }), new AppModule(phone)],
    appConfig: new AppConfig(),
  })
  onTestFinished(async () => {
    await phone.settle()
    manager.destroy()
  })
  return manager
}

describe('life cycle', () => {
  test('a failing service stops nobody, at the start or at a reload', async () => {
    const [broken, sound] = [new Witness('Broken', true), new Witness('Sound')]
    const manager = assemble(new TestPhone(), broken, sound)
    // Both calls share one start; two loads would note 'loaded' twice.
    await Promise.all([manager.startup(), manager.startup()])
    await manager.replaceData(async () => {})

    const start = ['init', 'postInit', 'loaded']
    // The constructor brings 'init' and 'postInit', the start 'loaded'. Then `replaceData`
    // destroys the services, initialises them again and loads anew.
    expect(sound.calls).toEqual([...start, 'destroy', ...start])
    expect(broken.calls).toEqual(sound.calls)
  })

  test('a start that cannot read the database fails, writes nothing, and can be tried again', async () => {
    const phone = new TestPhone()
    const manager = assemble(phone)
    // The pattern matches every statement. A failed upgrade is only logged, but the failed loading
    // rejects the start.
    const mend = phone.failStatements(/./)
    await expect(manager.startup()).rejects.toThrow('full')
    // No user is admitted before the lists are read, so `bindUser` refuses the save. The failed
    // start has also cleared `starting`, which lets the next call begin afresh.
    await expect(manager.services.SettingService.saveRecord('periods', period('a'))).rejects.toThrow('not loaded')
    mend()
    await manager.startup()
    expect(manager.isDataLoaded()).toBe(true)
  })

  test('one unreadable table is known as such, and the others load', async () => {
    const app = await startTestApp()
    await app.SettingService.saveRecord('periods', period('a'))
    // Planted before the restart, because tables are read only while loading.
    app.phone.failStatements(/^select.* phases/)
    const { SettingService: service } = await app.restart()
    expect([service.hasLoadFailed('phases'), service.hasLoadFailed('periods')]).toEqual([true, false])
    expect(service.getRecords('periods')).toHaveLength(1)
  })
})

describe('the first screen', () => {
  /** A new run on a phone with a weight on each of these days. */
  async function assembleOn(days: readonly number[]) {
    const weights = days.map((day) => ({ day, event: EventType.Weight, value: 55 }))
    const { phone, manager: former } = await startTestApp({
      history: { events: weights, settings: { backupAlertTimes: {} } },
    })
    // The history is written by a first manager, which ends here so that only the new one works on
    // the phone.
    former.destroy()
    return { phone, manager: assemble(phone) }
  }

  /** Notes how many weights, an old and a new one, the first screen and its first command see. */
  async function start(failing?: RegExp) {
    // The first screen reads 400 days back: day 0 is among the latest records, day -900 comes with
    // `loadEarlier`.
    const { phone, manager } = await assembleOn([-900, 0])
    if (failing) phone.failStatements(failing)
    const { EventService: events } = manager.services
    const count = () => events.getRecords('events').length
    const seen: unknown[] = []
    let command: Promise<unknown> | undefined
    await manager.startup(() => {
      seen.push(count())
      // Given while the start still holds its turn, so it runs only after the older records have
      // been added. It can be given at all because the user is admitted before `draw`.
      command = events.command(() => seen.push(count()))
    })
    await command
    return [...seen, events.hasLoadFailed('events')]
  }

  test('is drawn with the latest records, and a command waits for all', async () => {
    expect(await start()).toEqual([1, 2, false])
  })

  test('when the older ones cannot be read, the list counts as unreadable', async () => {
    // The pattern hits only the reading of older records. `loadEarlier` then hands on the list
    // without records, and the one weight already shown goes as well.
    expect(await start(/event_date </)).toEqual([1, 0, true])
  })

  // Six of the days lie beyond the 400 and two within. Counting at the first screen would give a
  // reminder for 2 days, so the first note has to be empty and the second has to say 8.
  test('does not take the latest records for all: eight days are worth a reminder, and so would the latest two be', async () => {
    const { manager } = await assembleOn([-905, -904, -903, -902, -901, -900, -1, 0])
    const { PeriodService: periods } = manager.services
    const reminders: string[] = []
    const note = () => void reminders.push(periods.needAlertBackup().alertMsg)
    await manager.startup(note)
    note()
    expect(reminders).toEqual(['', expect.stringContaining('8 days')])
  })
})

describe('writing a record', () => {
  test('the row is there before anyone hears of it, and other lists stay the same objects', async () => {
    const { SettingService: service, manager, phone } = await startTestApp()
    const members = service.getRecords('members')
    const rowsSeen: number[] = []
    // Counts the rows at the moment the store speaks. A 0 would mean that it spoke before the
    // transaction ended, a second entry that it spoke twice.
    manager.store.subscribe(() => rowsSeen.push(phone.rows('periods_v2').length))
    await service.saveRecord('periods', period('a'))
    expect(rowsSeen).toEqual([1])
    expect(service.getRecords('members')).toBe(members)
  })

  test('the store holds each record once, in the order of saving, and leaves deleted ones out', async () => {
    const { SettingService: service } = await startTestApp()
    // The list goes from a, b, c to a, c once b has status 0, and to a, c, d at the end. The
    // second c comes without a row id and is matched by its key.
    const [a, b] = await service.command((change) => change.saveAll('periods', [period('a'), period('b'), period('c')]))
    await service.saveRecord('periods', a!)
    await service.saveRecord('periods', { ...b!, status: 0 })
    await service.command((change) => change.saveAll('periods', [period('c'), period('d')]))
    expect(service.getRecords('periods').map(({ recordKey }) => recordKey)).toEqual(['a', 'c', 'd'])
    expect(service.getRecordByKey('periods', 'b')).toMatchObject({ status: 0 })
  })

  test('a command reads its own changes; everybody else hears of them once, when all are stored', async () => {
    const { SettingService: service, manager, phone } = await startTestApp()
    const heard = vi.fn()
    manager.store.subscribe(heard)
    const { saved, seenOutside } = await service.command((change) => {
      change.save('periods', period('a'))
      change.saveSetting('weekStart', 0)
      // Reads the draft: without it the list would be empty here and the spread would yield no
      // record.
      const saved = change.save('periods', { ...service.getRecords('periods')[0]!, endDate: '2026-03-02' })
      const seenOutside: unknown[] = []
      // Runs inside the transaction, after the draft is closed and before it is dispatched. It
      // therefore sees what everybody else sees: no periods, and the default 1 for `weekStart`.
      change.execute(async () => seenOutside.push(service.getRecords('periods'), service.getSetting('weekStart')))
      return { saved, seenOutside }
    })
    expect(seenOutside).toEqual([[], 1])
    expect(heard).toHaveBeenCalledOnce()
    expect(phone.rows('periods_v2')).toMatchObject([{ id: saved.id, end_date: '2026-03-02' }])
    expect(service.getRecords('periods')).toEqual([saved])
  })

  test('her changes are stored together with the rows of sync; pulled ones replace the local row without', async () => {
    const phone = new TestPhone()
    const manager = assemble(phone)
    vi.spyOn(manager.services.SyncService, 'queueRecords').mockImplementation(queuePeriods)
    await manager.startup()
    const service = manager.services.SettingService
    // The last argument keeps this save out of the queue, which is why only 'hers' is found there.
    await service.saveRecord('periods', period('pulled', { status: 0 }), false)
    // Only the first record is merged. It takes over the local row 1 and brings it back to status
    // 1, while its foreign id 40 is dropped. The one without a begin date and the one of unknown
    // type are not counted.
    const merged = await service.command((change) =>
      manager.modules[1]!.mergeSyncRecords(change, [
        { recordType: 'period', record: period('pulled', { id: 40, userId: -1 }) },
        { recordType: 'period', record: period('dateless', { beginDate: '' }) },
        { recordType: 'unknown', record: period('strange') },
      ]),
    )
    await service.saveRecord('periods', period('hers'))
    // The period's own insert succeeds, but shares a transaction with the queue and is rolled
    // back. `toMatchObject` also compares the length of lists, so a leftover row would show below.
    phone.failStatements(/^insert into queue/)
    await expect(service.saveRecord('periods', period('unqueued'))).rejects.toThrow('full')

    expect(merged).toBe(1)
    expect(phone.rows('queue')).toMatchObject([{ row_id: 2, record_key: 'hers' }])
    expect(phone.rows('periods_v2')).toMatchObject([{ id: 1, record_key: 'pulled', status: 1 }, { record_key: 'hers' }])
  })
})

describe('clearing all data', () => {
  test('empties her tables and the store, and keeps what belongs to the device', async () => {
    const { SettingService: service, manager, phone } = await startTestApp()
    await service.saveRecord('periods', period('a'))
    await service.saveSetting('weekStart', 0)
    await service.saveSetting('globalFontSize', 'L')
    await manager.services.LoginService.renewAccount()
    expect([phone.rows('periods_v2'), service.getRecords('periods')]).toEqual([[], []])
    // `weekStart` belongs to the user and falls back to its default 1; the font size is stored for
    // the device.
    expect([service.getSetting('weekStart'), service.getSetting('globalFontSize')]).toEqual([1, 'L'])
  })

  test('fails, and removes nothing, when one table cannot be emptied', async () => {
    const { SettingService: service, manager, phone } = await startTestApp()
    await service.saveRecord('periods', period('a'))
    await service.saveSetting('weekStart', 0)
    // All deletions share one transaction, so those already done are undone, and the reload is
    // never reached.
    phone.failStatements(/^delete from phases/)
    await expect(manager.services.LoginService.renewAccount()).rejects.toThrow('full')
    expect([phone.rows('periods_v2').length, service.getSetting('weekStart')]).toEqual([1, 0])
  })

  test('refuses a command that was given meanwhile, which would bring a part of her records back', async () => {
    const { SettingService: service, manager, phone } = await startTestApp()
    const stored = await service.saveRecord('periods', period('a'))
    // Not awaited, so that the save below is given while the old user is still bound. When its
    // turn comes, the reload has admitted a new one, and `commit` refuses it even though the user
    // id may be the same.
    void manager.replaceData((connection) => manager.removeAllRows(connection, 0))
    await expect(service.saveRecord('periods', stored)).rejects.toThrow('user changed')
    expect(phone.rows('periods_v2')).toEqual([])
  })
})

test('the debug dump holds the rows of every user, and no credentials', async () => {
  const app = await startTestApp()
  const { SettingService: service, manager, phone } = app
  // Nothing else here saves `weekStart`, so finding it in the dump proves that the rows of user 7
  // are included.
  await app.plantSetting(7, 'weekStart', 0)
  await service.updateSetting('loginStatus', (status) => ({ ...status, accessToken: 'the-token' }))
  await service.updateSetting('passLock', (lock) => lock)
  const dump = JSON.stringify(await collectDebugInfo(manager.modules, phone.device))
  expect(dump).toContain('app_weekStart')
  expect(dump).not.toMatch(/the-token|passLock/)
})
