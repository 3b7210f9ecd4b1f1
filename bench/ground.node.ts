/*
 * Measures how loading and saving grow with the records. Loading ten years into the store is held
 * against a bare `select` of the tables and against twenty years; saving one record beside ten
 * years is held against saving it beside none. The limits are ratios, so they do not depend on the
 * speed of the machine.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

import { afterAll, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { DefaultUserId, RecordStatus } from '@/framework/constants'
import { loadLists } from '@/framework/modules/loadLists'
import { startTestApp, type TestApp } from '@/shell/testing/startTestApp'
import { tenYears } from '@/shell/testing/tenYears'

import { medianTimes, report } from './harness/figures'

const TABLES = ['settings_v2', 'notify_records', 'periods_v2', 'events_v2', 'members_v2', 'phases']

/**
 * Both tests put their databases here. The name and the years are part of each file's name, so
 * that the two never share one.
 */
const folder = mkdtempSync(join(tmpdir(), 'tessamoor-bench-'))
afterAll(() => rmSync(folder, { recursive: true }))

/** On a real file, as on a phone: a write costs what the disk asks for it. */
const startWith = (years: number, name: string) =>
  startTestApp({ file: join(folder, `${name}-${years}.db`), history: tenYears({ years }) })

test('loading', async () => {
  const [ten, twenty] = [await startWith(10, 'load'), await startWith(20, 'load')]
  // Covers the whole way from the database to the store: the lists are read for the default user
  // and then dispatched.
  const load = async ({ manager }: TestApp) => manager.store.dispatch(await loadLists(manager.modules, DefaultUserId))
  const times = await medianTimes({
    // The least that any loading could cost: the rows are read and nothing is made of them. If
    // this takes 20 ms, loading may take 40.
    bare: () => TABLES.map((table) => ten.phone.database.prepare(`select * from ${table}`).all()),
    ten: () => load(ten),
    twenty: () => load(twenty),
  })

  report({ name: 'Loading ten years into the store', value: times.ten, unit: 'ms' })
  report({ name: '  against the bare reading of its rows', value: times.ten / times.bare, unit: '×', atMost: 2 })
  // In proportion is 2; the rest is room for noise, far from the 4 of a quadratic step.
  report({ name: '  twenty years against ten', value: times.twenty / times.ten, unit: '×', atMost: 2.3 })
})

test('saving', async () => {
  const [empty, full] = [await startWith(0, 'save'), await startWith(10, 'save')]
  // Gives each record a key of its own. As the phones take turns, the empty one gets the even
  // numbers and the full one the odd.
  let count = 0
  const save = ({ SettingService: service }: TestApp) =>
    service.saveRecord('events', {
      userId: DefaultUserId,
      ownerId: DefaultUserId,
      recordKey: `${count++}@${DefaultUserId}`,
      status: RecordStatus.Normal,
      memberKey: service.getRecords('members')[0]!.recordKey,
      eventDate: '2026-03-15',
      eventType: EventType.Weight,
      detail: { values: [{ time: Date.now(), value: 55 }] },
      extra: {},
    })
  // A single save is short and its time uneven, hence 101 rounds. The empty phone then holds about
  // a hundred records, still few beside ten years.
  const times = await medianTimes({ empty: () => save(empty), full: () => save(full) }, 101)

  report({ name: 'Saving one record beside ten years', value: times.full, unit: 'ms' })
  report({ name: '  against saving it beside none', value: times.full / times.empty, unit: '×', atMost: 1.5 })
})
