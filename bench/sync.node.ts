/*
 * Measures the cost of sync on databases in real files: storing a first download, queueing a full
 * send, and the idle rounds and logging of a phone that is in step. The first two are set against
 * a bare SQLite insert of the same rows, which takes the speed of the machine out of the result.
 * The last compares phones with and without records, and with sync on and off. Timers are faked,
 * so sync runs when a test asks for it.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

import { afterAll, beforeEach, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { DateTimeUtil } from '@/framework/dates/DateTimeUtil'
import type { History } from '@/shell/testing/History'
import { createTestServer, startTestApp, type TestApp } from '@/shell/testing/startTestApp'
import { tenYears } from '@/shell/testing/tenYears'
import { Streams } from '@/sync/engine/Streams'
import { SyncListDao } from '@/sync/queue/SyncListDao'
import { keyOfMe, syncAll } from '@/sync/testing/phones'

import { medianTimes, percentile, report } from './harness/figures'

const ROUNDS = 5

const median = (times: readonly number[]) => percentile(times, 0.5)

const folder = mkdtempSync(join(tmpdir(), 'tessamoor-bench-'))
afterAll(() => rmSync(folder, { recursive: true }))
// No round runs but those that are measured.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] }))

let phones = 0
/**
 * The counter gives each phone a file of its own. Passing `undefined` as the server yields a new
 * one, since the default then applies.
 */
const start = (history: History, server = createTestServer(), sync = true) =>
  startTestApp({ server, file: join(folder, `${phones++}.db`), history: { ...history, account: { sync } } })

/**
 * Returns a function that inserts the rows that `from` holds now, with nothing but SQLite, in transactions of `size`
 * rows.
 */
function prepareBareInsert(from: TestApp, into: TestApp, table: string, size = Infinity): () => void {
  // The id is dropped so that the receiving table gives out its own.
  const rows = from.phone.rows(table).map(({ id: _id, ...row }) => row)
  const columns = Object.keys(rows[0]!)
  const values = rows.map((row) => Object.values(row))
  const { database } = into.phone
  return () => {
    const insert = database.prepare(
      `insert into ${table} (${columns.join()}) values (${columns.map(() => '?').join()})`,
    )
    // With 1200 rows and a size of 500 the transactions hold 500, 500 and 200 rows. With Infinity
    // the first slice takes all rows and the loop ends after it.
    for (let first = 0; first < values.length; first += size) {
      database.exec('begin')
      for (const row of values.slice(first, first + size)) insert.run(...row)
      database.exec('commit')
    }
  }
}

/** For each page of her own stream, the time from its answer until the phone's next step. */
async function timePages({ SyncService: sync, ServerService: server }: TestApp, streamKey: string): Promise<number[]> {
  const times: number[] = []
  // Bound before the spy takes its place, or the replacement would call itself.
  const pull = server.pullSyncRecords.bind(server)
  let answered = 0
  let needPull = true
  vi.spyOn(server, 'pullSyncRecords').mockImplementation(async (key, since) => {
    const answer = await pull(key, since)
    // Answers for other streams pass through unchanged and touch neither the clock nor the end of
    // the loop.
    if (key !== streamKey) return answer
    // The true answer is kept for the loop below, because the caller is told that more is to come.
    needPull = answer.needPull
    answered = performance.now()
    // The full send that follows the last page has a figure of its own.
    return { ...answer, needPull: true }
  })
  while (needPull) {
    await sync.forceQueryStreams('private@1001')
    times.push(performance.now() - answered)
  }
  return times
}

test('a first download', async () => {
  const server = createTestServer()
  const source = await start(tenYears(), server)
  await syncAll(source)

  for (const pageSize of [500, 100]) {
    server.streams.pageSize = pageSize
    // Most of both is the disk, which is quick at one moment and slow at the next: so each is measured in its turn.
    const times = { bare: Array<number>(), pages: Array<number>(), growth: Array<number>() }
    for (let round = 0; round < ROUNDS; round++) {
      // The bare insert commits after as many rows as a page holds, so both sides work in portions
      // of the same size.
      const { bare } = await medianTimes({ bare: prepareBareInsert(source, await start({}), 'events_v2', pageSize) }, 1)
      const pages = await timePages(await start({}, server), keyOfMe(source))
      times.bare.push(bare)
      times.pages.push(pages.reduce((sum, time) => sum + time))
      // The very last page is not a full one.
      times.growth.push(median(pages.slice(-6, -1)) / median(pages.slice(0, 5)))
    }
    report({
      name: `Storing ten years in pages of ${pageSize}, against a bare insert`,
      value: median(times.pages) / median(times.bare),
      unit: '×',
      atMost: 3,
    })
    report({ name: '  its last pages against its first', value: median(times.growth), unit: '×', atMost: 2 })
  }
})

test('a full send', async () => {
  const app = await start(tenYears())
  const { SyncService: sync, manager, phone } = app
  const streams = new Streams(sync, new SyncListDao(manager.getDatabase()))
  const queue = () => sync.command((change) => streams.putFullSend(change, keyOfMe(app)))
  const empty = () => phone.database.exec('delete from sync_list')
  // The table has to be filled once here, because the bare insert copies the rows that it finds
  // when it is prepared.
  await queue()
  const bare = prepareBareInsert(app, app, 'sync_list')
  // The order of the keys matters: the bare insert and the queueing should each find a table that
  // has just been emptied.
  const times = await medianTimes({ empty, bare, emptyAgain: empty, queue }, ROUNDS)

  report({ name: 'Queueing a full send of ten years', value: times.queue, unit: 'ms' })
  report({ name: '  against a bare insert of its rows', value: times.queue / times.bare, unit: '×', atMost: 3 })
})

test('a phone that is in step', async () => {
  // The empty phone is the yardstick for idle rounds, and the one with sync off is the yardstick
  // for logging.
  const [empty, full, off] = [await start({}), await start(tenYears()), await start(tenYears(), undefined, false)]
  await syncAll(empty)
  await syncAll(full)
  const idle = await medianTimes(
    {
      empty: () => empty.SyncService.forceQueryStreams('private@1001'),
      full: () => full.SyncService.forceQueryStreams('private@1001'),
    },
    51,
  )

  let count = 0
  // One counter serves both phones, so no call meets a day on which an earlier call has logged.
  const log = ({ EventService: events }: TestApp) => {
    const day = DateTimeUtil.addDays(Date.now(), ++count)
    return events.addEventValue(EventType.Weight, day, { time: day, value: 55 })
  }
  const logging = await medianTimes({ off: () => log(off), on: () => log(full) }, 101)

  report({ name: 'A round with nothing to do, beside ten years', value: idle.full, unit: 'ms' })
  report({ name: '  against one beside none', value: idle.full / idle.empty, unit: '×', atMost: 1.5 })
  report({ name: 'Logging a value with sync on, against off', value: logging.on / logging.off, unit: '×', atMost: 1.5 })
})
