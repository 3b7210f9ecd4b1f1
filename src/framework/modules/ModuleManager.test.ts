import { describe, expect, onTestFinished, test, vi } from 'vitest'

import type { PeriodRecord } from '@/domain/records'
import { AppModule } from '@/shell/AppModule'
import { startTestApp } from '@/shell/testing/startTestApp'
import { TestPhone } from '@/shell/testing/TestPhone'

import type { BaseRecord, Services } from '../catalogue'
import { AppConfig } from '../config'
import { BaseModule } from './BaseModule'
import { BaseService, type ServiceContext } from './BaseService'
import { collectDebugInfo } from './debugInfo'
import { ModuleManager } from './ModuleManager'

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

/** Notes the calls that it gets, and can stand in for sync. */
class Witness extends BaseService {
  readonly calls: string[] = []
  readonly queued: string[] = []

  constructor(
    name: string,
    private readonly failsToStart = false,
  ) {
    super(name as keyof Services)
  }

  override init(context: ServiceContext) {
    super.init(context)
    this.calls.push('init')
    if (this.failsToStart) throw new Error('broken')
  }
  override postInit = () => void this.calls.push('postInit')
  override onDataLoaded = () => void this.calls.push('loaded')
  override onInitialURL = (url: string | null) => void this.calls.push(`url ${url}`)
  override destroy = () => void this.calls.push('destroy')

  getRecordStreamKeys = (_module: string, fieldKey: string) => (fieldKey === 'periods' ? ['stream'] : [])
  pendingStreamRecord = (_stream: string, _module: string, _field: string, record: BaseRecord) =>
    this.queued.push(record.recordKey)
}

function assemble(phone: TestPhone, ...services: BaseService[]) {
  const manager = new ModuleManager({
    modules: [new BaseModule('other', { services }), new AppModule(phone)],
    appConfig: new AppConfig(),
    getInitialURL: async () => 'widget://today',
  })
  onTestFinished(async () => {
    await phone.settle()
    manager.destroy()
  })
  return manager
}

describe('life cycle', () => {
  test('a failing service stops nobody; the launch link comes once, and not again after a reload', async () => {
    const [broken, sound] = [new Witness('Broken', true), new Witness('Sound')]
    const manager = assemble(new TestPhone(), broken, sound)
    await Promise.all([manager.startup(), manager.startup()])
    await vi.waitFor(() => expect(sound.calls).toContain('url widget://today'))
    await manager.reloadData()

    const start = ['init', 'postInit', 'loaded']
    expect(sound.calls).toEqual([...start, 'url widget://today', 'destroy', ...start])
    expect(broken.calls).toEqual(sound.calls)
  })

  test('a start that cannot read the database fails, writes nothing, and can be tried again', async () => {
    const phone = new TestPhone()
    const manager = assemble(phone)
    const mend = phone.failStatements(/./)
    await expect(manager.startup()).rejects.toThrow('full')
    await expect(manager.services.SettingService.saveRecord('periods', period('a'))).rejects.toThrow('not loaded')
    mend()
    await manager.startup()
    expect(manager.isDataLoaded()).toBe(true)
  })

  test('one unreadable table is known as such, and the others load', async () => {
    const app = await startTestApp()
    await app.SettingService.saveRecord('periods', period('a'))
    app.phone.failStatements(/^select.* phases/)
    const { SettingService: service } = await app.restart()
    expect([service.hasLoadFailed('phases'), service.hasLoadFailed('periods')]).toEqual([true, false])
    expect(service.getRecords('periods')).toHaveLength(1)
  })
})

describe('writing a record', () => {
  test('the row is there before anyone hears of it, and other lists stay the same objects', async () => {
    const { SettingService: service, manager, phone } = await startTestApp()
    const members = service.getRecords('members')
    const rowsSeen: number[] = []
    manager.store.subscribe(() => rowsSeen.push(phone.rows('periods_v2').length))
    await service.saveRecord('periods', period('a'))
    expect(rowsSeen).toEqual([1])
    expect(service.getRecords('members')).toBe(members)
  })

  test('the store holds each record once, in the order of saving, and leaves deleted ones out', async () => {
    const { SettingService: service } = await startTestApp()
    const [a, b] = await service.batchSaveRecords('periods', [period('a'), period('b'), period('c')])
    await service.saveRecord('periods', a!)
    await service.saveRecord('periods', { ...b!, status: 0 })
    await service.batchSaveRecords('periods', [period('c'), period('d')], 'replace')
    expect(service.getRecords('periods').map(({ recordKey }) => recordKey)).toEqual(['a', 'c', 'd'])
    expect(service.getRecordByKey('periods', 'b')).toMatchObject({ status: 0 })
  })

  test('sync hears of her changes, but not of pulled ones, which replace the local row', async () => {
    const sync = new Witness('SyncService')
    const phone = new TestPhone()
    const manager = assemble(phone, sync)
    await manager.startup()
    await manager.services.SettingService.saveRecord('periods', period('pulled', { status: 0 }), false)
    const merged = await manager.modules[1]!.mergeSyncRecords(0, [
      { recordType: 'period', record: period('pulled', { id: 40 }) },
      { recordType: 'unknown', record: period('strange') },
    ])
    await manager.services.SettingService.saveRecord('periods', period('hers'))

    await vi.waitFor(() => expect(sync.queued).toEqual(['hers']))
    expect(merged).toBe(1)
    expect(phone.rows('periods_v2')).toMatchObject([{ id: 1, record_key: 'pulled', status: 1 }, { record_key: 'hers' }])
  })
})

describe('clearing all data', () => {
  test('empties her tables and the store, and keeps what belongs to the device', async () => {
    const { SettingService: service, manager, phone } = await startTestApp()
    await service.saveRecord('periods', period('a'))
    await service.saveSetting('weekStart', 0)
    await service.saveSetting('globalFontSize', 'L')
    await manager.clearAllData(0)
    expect([phone.rows('periods_v2'), service.getRecords('periods')]).toEqual([[], []])
    expect([service.getSetting('weekStart'), service.getSetting('globalFontSize')]).toEqual([1, 'L'])
  })

  test('fails when a table could not be emptied, and the store shows what is left', async () => {
    const { SettingService: service, manager, phone } = await startTestApp()
    await service.saveRecord('periods', period('a'))
    await service.saveSetting('weekStart', 0)
    phone.failStatements(/^delete from periods_v2/)
    await expect(manager.clearAllData(0)).rejects.toThrow('periods')
    expect([service.getRecords('periods').length, service.getSetting('weekStart')]).toEqual([1, 1])
  })
})

test('the debug dump holds the rows of every user, and no credentials', async () => {
  const { SettingService: service, manager, phone } = await startTestApp()
  await service.directSaveSetting(7, 'weekStart', 0)
  await service.updateSetting('loginStatus', (status) => ({ ...status, accessToken: 'the-token' }))
  await service.updateSetting('passLock', (lock) => lock)
  const dump = JSON.stringify(await collectDebugInfo(manager.modules, phone.device))
  expect(dump).toContain('app_weekStart')
  expect(dump).not.toMatch(/the-token|passLock/)
})
