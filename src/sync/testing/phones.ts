/** Phones of one or more accounts on one real server, under a faked clock. */
import { onTestFinished, vi } from 'vitest'

import type { BaseRecord } from '@/framework/catalogue'
import { HOUR_MS } from '@/framework/dates/DateTimeUtil'
import { Utils } from '@/framework/util/Utils'
import type { SqlRow } from '@/platform/sqlite/types'
import type { History } from '@/shell/testing/History'
import { createTestServer, startTestApp, type TestApp } from '@/shell/testing/startTestApp'

/** The first account of a new server, and its private stream. */
export const ADA = 1001
/** The second one. */
export const BEA = 1002
export const PRIVATE = `private@${ADA}`

/** No timer expires unless the test lets time pass. */
export function startWorld() {
  vi.useFakeTimers({ now: new Date('2026-03-15T10:00'), toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
  onTestFinished(() => {
    vi.useRealTimers()
    logged.mockRestore()
  })
  const server = createTestServer()

  /** By default signed in as Ada, with sync on and no round run yet. */
  const addPhone = (history: History = {}) =>
    startTestApp({ server, history: { ...history, account: { sync: true, ...history.account } } })

  /** A phone that is past the setup and has never been signed in. Signing in moves her records along. */
  async function addAnonymousPhone(history: History = {}) {
    const app = await startTestApp({ server, os: 'ios', history })
    app.LoginService.setMergeQuestion(async () => true)
    return app
  }

  /** Stores a record as another phone's push would, or one that no honest phone would push. */
  function plant(streamKey: string, recordType: string, record: Partial<BaseRecord> & Record<string, unknown>) {
    const whole = { id: 1, userId: ADA, ownerId: ADA, status: 1, createTime: 1, updateTime: 1, ...record }
    server.records.put(streamKey, {
      module: 'app',
      recordType,
      recordKey: record.recordKey!,
      appVer: '9',
      record: whole,
    })
  }

  const onServer = (streamKey: string) => server.records.newerThan(streamKey, -1, 1e6).map(({ record }) => record)

  /** Answers a function that puts the server's streams back to what they are now. */
  function keepStreams(): () => void {
    const tables = ['streams', 'records'].map(
      (table) => [table, server.database.all<object>(`select * from ${table}`)] as const,
    )
    return () => {
      server.database.run('delete from streams')
      for (const [table, rows] of tables) {
        for (const row of rows) {
          const marks = Object.keys(row).map(() => '?')
          server.database.run(`insert or replace into ${table} values (${marks.join()})`, ...Object.values(row))
        }
      }
    }
  }

  return { server, addPhone, addAnonymousPhone, plant, onServer, keepStreams, logged }
}

export const passTime = (ms: number) => vi.advanceTimersByTimeAsync(ms)

/** Lets each answer of the server take the next of these times, half of it on the way there. */
export function slowDown({ phone }: TestApp, waits: readonly number[]): void {
  let count = 0
  phone.network.intercept('*', async (send) => {
    const halfway = (waits[count++ % waits.length] ?? 0) / 2
    await Utils.sleep(halfway)
    return send().finally(() => Utils.sleep(halfway))
  })
}

/** Moves the clock alone, so that the next edit is the later one. */
export const tick = (ms = 1000) => vi.setSystemTime(Date.now() + ms)

/** Lets time pass until the work has ended, for an hour at most. */
export async function whileTimePasses<T>(work: Promise<T>): Promise<T> {
  const state = { hasEnded: false }
  const end = () => (state.hasEnded = true)
  work.then(end, end)
  await passTime(0)
  for (let passed = 0; !state.hasEnded; passed += 500) {
    if (passed > HOUR_MS) throw new Error('it never ends')
    await passTime(500)
  }
  return work
}

/** Each phone in turn runs rounds until it has nothing left to do, and then all but the last once more. */
export async function syncAll(...apps: TestApp[]): Promise<void> {
  for (const { SyncService } of [...apps, ...apps.slice(0, -1)]) await whileTimePasses(SyncService.untilSynced())
}

const SYNCED_TABLES = ['members_v2', 'periods_v2', 'events_v2', 'phases', 'settings_v2']

/** What must be the same on all of her phones: the rows that travel, without their ids. */
export function syncedRows({ phone, SettingService: settings }: TestApp): Record<string, SqlRow[]> {
  const tables = SYNCED_TABLES.map((table) => [
    table,
    phone
      .rows(table)
      .filter((row) => row.user_id === settings.getUserId())
      .filter((row) => !row.field_key || settings.isSettingNeedSync('app', String(row.field_key)))
      .map((row) => ({ ...row, id: 0, record_key: String(row.record_key) }))
      .sort((a, b) => a.record_key.localeCompare(b.record_key)),
  ])
  return Object.fromEntries(tables)
}

/** All that the phone holds, in the form of a backup. */
export function listRecords({ manager, SettingService: settings }: TestApp) {
  return manager.modules.flatMap(({ name: module, recordFields }) =>
    recordFields.flatMap(({ key, recordType }) =>
      settings.getRecords(key, true).map((record) => ({ module, recordType, record })),
    ),
  )
}

export const keyOfMe = (app: TestApp) => app.MemberService.getMe().recordKey

export function rename(app: TestApp, memberKey: string, name: string) {
  tick()
  return app.MemberService.updateMember(memberKey, (member) => ({ ...member, name }))
}
