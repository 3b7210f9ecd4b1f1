/*
 * Drives the sync endpoints of a test server that is made anew for each test. Two callers of the
 * account ann stand for two devices on one private stream, and what one pushes is checked by what
 * the other pulls, lists or audits. The cases cover paging, pushes from behind, failures half-way,
 * malformed input, strangers and restarts on an existing database file.
 */
import { mkdtempDisposableSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

import { beforeEach, expect, test, vi } from 'vitest'

import type { Backend } from '../../backend.ts'
import { Caller, row } from '../../testing/Caller.ts'
import { createTestServer } from '../../testing/testServer.ts'

let server: Backend
let phone: Caller
let tablet: Caller
let streamKey: string

beforeEach(() => {
  server = createTestServer()
  phone = new Caller(server, 'ann')
  tablet = new Caller(server, 'ann')
  streamKey = `private@${phone.userId}`
})

test('a pull brings the latest version of what is newer, oldest first, in pages that lose nothing', async () => {
  expect(await tablet.pull(streamKey)).toMatchObject({ lastSyncTime: 0, needPull: false, keys: [] })
  expect(await tablet.streams()).toEqual([])

  server.streams.pageSize = 2
  // The novelty c here and the setting c pushed later share a key but differ in type, so they are
  // two records. With pages of two, the tablet reads a and b, then c and d, then c and a.
  await phone.push(streamKey, row('setting', 'a'), row('setting', 'b'), row('novelty', 'c'), row('setting', 'd'))
  expect(await tablet.pull(streamKey)).toMatchObject({ needPull: true, keys: ['a', 'b'], records: [{ streamKey }, {}] })

  // New times must rise even when the clock falls back. With a stream at 100 and a clock at 0, the
  // next record gets 102, so a tablet that is half-way through its pages still meets it.
  server.clock.set(0)
  const { lastSyncTime } = await phone.push(streamKey, row('setting', 'c'), row('setting', 'a', { value: 2 }))
  expect(await tablet.pull(streamKey)).toMatchObject({ needPull: true, keys: ['c', 'd'] })
  const rows = [row('setting', 'c'), row('setting', 'a', { value: 2 })]
  expect(await tablet.pull(streamKey)).toMatchObject({ lastSyncTime, needPull: false, rows })
  expect(await tablet.call('checkLastSyncTime', { streamKey })).toMatchObject({ lastSyncTime })
  expect(await tablet.call('querySyncStreams')).toEqual({ streamSyncTimes: [{ streamKey, lastSyncTime }] })
})

test('a push from behind stores nothing, and one that only sends back what it pulled is no news', async () => {
  const { lastSyncTime } = await phone.push(streamKey, row('setting', 'a', { id: 1, userId: 1, value: { x: 1, y: 2 } }))
  expect(await tablet.push(streamKey, row('setting', 'b'))).toEqual({ lastSyncTime, needPull: true })
  expect((await tablet.pull(streamKey)).keys).toEqual(['a'])

  // The order of fields, id and userId differ from what was pushed, and none of these count as
  // content. The unchanged lastSyncTime shows that no new version was stored.
  const echo = row('setting', 'a', { value: { y: 2, x: 1 }, id: 7, userId: 2 })
  expect(await tablet.push(streamKey, echo)).toEqual({ lastSyncTime, needPull: false })
})

test('a push that fails half-way stores nothing', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // The trigger aborts at the second record, when the first has already been inserted. The pull
  // below must find neither that record nor a raised stream time.
  server.database.exec(`create trigger full before insert on records when new.recordKey = 'b'
    begin select raise(abort, 'disk full'); end`)
  await expect(phone.push(streamKey, row('setting', 'a'), row('setting', 'b'))).rejects.toThrow('server error')
  expect(await tablet.pull(streamKey)).toMatchObject({ lastSyncTime: 0, keys: [] })
})

test('an audit names what is lacking or older', async () => {
  const at = (key: string, updateTime: number) => row('setting', key, { updateTime })
  await phone.push(streamKey, at('same', 5), at('older', 4), at('newer', 6))
  // All digests carry time 5 against stored times 5, 4 and 6. An equal or newer stored record is
  // not asked for, so just the one at 4 and the missing one are named.
  const digests = ['same', 'older', 'newer', 'lacking'].map((key) => at(key, 5))
  expect(await tablet.audit(streamKey, ...digests)).toEqual(['older', 'lacking'])
})

/**
 * About 6,000 characters, far below the length limit for a record, so it is the depth check that
 * has to refuse it.
 */
const deep = `{"value":${'['.repeat(3000)}${']'.repeat(3000)}}`
const sound = { module: 'app', recordType: 'setting', recordKey: 'a', data: '{}' }

test.each([
  ['pushSyncRecords', { records: '[' }, 'unparsable records'],
  ['pushSyncRecords', { records: [sound, null] }, 'invalid records'],
  ['pushSyncRecords', { records: [sound, { ...sound, data: '{' }] }, 'unparsable records[1].data'],
  ['pushSyncRecords', { records: [sound, { ...sound, data: deep }] }, 'too deep records[1].data'],
  ['pushSyncRecords', { records: [sound, { ...sound, recordKey: '' }] }, 'missing records[1].recordKey'],
  ['pushSyncRecords', { records: [sound], lastSyncTime: 'soon' }, 'invalid lastSyncTime'],
  ['auditSyncRecords', { digests: {} }, 'invalid digests'],
  ['auditSyncRecords', { digests: [{ mod: 'app', type: 'setting', key: 'a' }] }, 'invalid digests[0].time'],
])('%s with %j is refused whole', async (endpoint, params, message) => {
  await expect(phone.call(endpoint, { streamKey, lastSyncTime: -1, ...params })).rejects.toThrow(message)
  // In several cases a sound record precedes the bad one. An empty list shows that it was not
  // stored on the way to the refusal.
  expect(await phone.streams()).toEqual([])
})

test.each(['checkLastSyncTime', 'pullSyncRecords', 'pushSyncRecords', 'auditSyncRecords'])(
  '%s refuses a stranger',
  async (endpoint) => {
    // One set of parameters that suits all four endpoints, so the foreign stream is what gets
    // refused and not a missing value.
    const params = { streamKey, lastSyncTime: -1, records: [sound], digests: [] }
    await expect(new Caller(server, 'eve').call(endpoint, params)).rejects.toThrow('streamKey of another account')
  },
)

test('a file of an earlier version keeps its records and takes new ones, or the start says what to do', async () => {
  using folder = mkdtempDisposableSync(join(tmpdir(), 'tessamoor-server-'))
  const file = join(folder.path, 'server.db')
  const startAfter = (change: string) => {
    // The change is made through the running server before it closes, so the next start finds an
    // altered file. The first call, with an empty change, just moves from the server of beforeEach
    // to the file.
    server.database.exec(change)
    server.database.close()
    server = createTestServer(file)
    return new Caller(server, 'ann')
  }
  phone = startAfter('')
  await phone.push(streamKey, row('setting', 'a'))
  phone = startAfter('alter table records add column amended integer not null default 0')
  // A new caller has not seen the stream yet, and without this pull its push would count as coming
  // from behind and store nothing.
  await phone.pull(streamKey)
  await phone.push(streamKey, row('setting', 'b'))
  expect((await phone.pull(streamKey, -1)).keys).toEqual(['a', 'b'])
  expect(() => startAfter('alter table records drop column appVer')).toThrow('Delete it')
})
