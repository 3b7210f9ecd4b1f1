/*
 * Measures what logging one value costs beside ten years of records and beside none, and how long
 * it takes to index the ten years and to read six weeks of them. Both phones keep their databases
 * as files in a temporary folder, so that a write includes the work of the disk.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

import { expect, onTestFinished, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { EventIndex } from '@/engine/events/EventIndex'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import { startTestApp, type TestApp } from '@/shell/testing/startTestApp'
import { tenYears } from '@/shell/testing/tenYears'

import { medianTimes, report } from './harness/figures'

test('logging', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'tessamoor-bench-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const startWith = (years: number) => startTestApp({ file: join(folder, `${years}.db`), history: tenYears({ years }) })
  const [empty, full] = [await startWith(0), await startWith(10)]

  // Each value goes to a day of its own, so each makes a new record, and is read back as a screen would.
  let count = 0
  const logAndRead = async ({ EventService: events }: TestApp) => {
    // Both phones share the counter: the empty one gets days 1, 3 and 5 from now, the full one
    // days 2, 4 and 6.
    const day = DateTimeUtil.addDays(Date.now(), ++count)
    await events.addEventValue(EventType.Weight, day, { time: day, value: 55 })
    // Exactly one record shows that the value was saved and that the day was free before. The
    // reading is part of the time measured.
    expect(events.getEventsByDate(day, undefined, true, true)).toHaveLength(1)
  }
  // The empty phone gains a record each round too, but ends with only about a hundred.
  const logging = await medianTimes({ empty: () => logAndRead(empty), full: () => logAndRead(full) }, 101)
  const reading = await medianTimes({
    // A new index each time, so that each run does the whole work and not just what has changed.
    index: () => new EventIndex().follow(full.EventService.getRecords('events', true)),
    month: () => full.EventService.getEventsByRange(DateTimeUtil.addDays(Date.now(), -42), Date.now()),
  })

  report({ name: 'Logging a value beside ten years', value: logging.full, unit: 'ms' })
  report({ name: '  against logging it beside none', value: logging.full / logging.empty, unit: '×', atMost: 1.5 })
  report({ name: 'Indexing ten years of events, once per start', value: reading.index, unit: 'ms' })
  report({ name: 'The events of six weeks out of ten years', value: reading.month, unit: 'ms' })
})
