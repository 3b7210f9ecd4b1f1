/*
 * Measures how long it takes to bring ten years of events from the previous version's storage into
 * the present one. The events come from a freshly started app, are put into the old shape and
 * stored on one phone for each round. The upgrade of such a phone is set against a bare insert of
 * the same events into an empty database, both on real files.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

import { afterAll, test } from 'vitest'

import { AppConfig } from '@/framework/config'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { ModuleManager } from '@/framework/modules/ModuleManager'
import { AppModule } from '@/shell/AppModule'
import { startTestApp } from '@/shell/testing/startTestApp'
import { tenYears } from '@/shell/testing/tenYears'
import { TestPhone } from '@/shell/testing/TestPhone'
import { storeOldData } from '@/sync/previous-version/testing/oldData'
import { upgradeData } from '@/sync/previous-version/upgradeData'

import { medianTimes, report } from './harness/figures'

const ROUNDS = 7

const folder = mkdtempSync(join(tmpdir(), 'tessamoor-bench-'))
afterAll(() => rmSync(folder, { recursive: true }))

test('the upgrade', async () => {
  const { EventService: source, phone: full } = await startTestApp({ history: tenYears() })
  const events = source.getRecords('events').map(({ eventDate, eventType, detail, createTime }) => ({
    eventTime: DateTimeUtil.parseDateStr(eventDate),
    eventType,
    detail,
    createdTime: createTime,
  }))
  // An upgrade changes its database, so each round gets one of its own, filled beforehand and
  // outside the timed part.
  const managers = Array.from({ length: ROUNDS }, (_, round) => {
    const phone = new TestPhone({ file: join(folder, `old-${round}.db`) })
    storeOldData(phone, { settings: {}, periods: [], events })
    return new ModuleManager({
      modules: [new AppModule(phone)],
      appConfig: new AppConfig(),
    })
  })
  const emptyPhones: TestPhone[] = []
  while (emptyPhones.length < ROUNDS)
    emptyPhones.push((await startTestApp({ file: join(folder, `bare-${emptyPhones.length}.db`) })).phone)
  // The values stay in column order, which the insert below relies on, as it names no columns.
  const rows = full.rows('events_v2').map((row) => Object.values(row))

  const insertBare = ({ database }: TestPhone) => {
    const insert = database.prepare(`insert into events_v2 values (${rows[0]!.map(() => '?').join(',')})`)
    // A single transaction spares the bare insert a commit for each row.
    database.exec('begin')
    for (const row of rows) insert.run(...row)
    database.exec('commit')
  }
  // Each run pops a prepared phone or manager. There are ROUNDS of both, so one run more would
  // find the lists empty.
  const times = await medianTimes(
    { bare: () => insertBare(emptyPhones.pop()!), upgrade: () => upgradeData(managers.pop()!) },
    ROUNDS,
  )

  report({ name: "Taking over ten years of the previous version's", value: times.upgrade, unit: 'ms' })
  report({ name: '  against the bare insert of the rows', value: times.upgrade / times.bare, unit: '×', atMost: 3 })
})
