/*
 * Measures how the calendar responds while a first upload or download is running. One phone with
 * ten years of records begins its upload while days are tapped and months swiped. The test then
 * puts the queued records on the server itself, and an empty phone of the same account downloads
 * them under the same taps and swipes.
 */
import { tenYears } from '@/shell/testing/tenYears'

import { expect, type Phone, test } from '../e2e/phone'
import { slowDown } from './harness/browser'
import { swipeMonths, tapDays } from './harness/calendar'
import { percentile, report } from './harness/figures'

const account = { sync: true }

/** Taps days and swipes months for as long as sync has work for `endpoint`, from its first request for her records. */
async function useCalendarDuring(phone: Phone, name: string, endpoint: string): Promise<void> {
  const { page, network } = phone
  const count = () => network.sent(endpoint).length
  await slowDown(page)
  await expect.poll(count, { timeout: 60_000, intervals: [50] }).toBeGreaterThan(0)

  const taps = await tapDays(phone)
  const before = count()
  const longest = await swipeMonths(phone)
  // New requests since the taps prove that sync was still busy; otherwise the figures would
  // describe a calendar at rest.
  expect(count()).toBeGreaterThan(before)

  report({
    name: `A tap on a day during the first ${name}, slowed`,
    value: percentile(taps, 0.5),
    unit: 'ms',
    atMost: 150,
  })
  report({ name: '  the longest frame of a month swipe', value: percentile(longest, 0.5), unit: 'ms', atMost: 100 })
  report({ name: '  the longest frame of all seven', value: Math.max(...longest), unit: 'ms' })
}

test('the calendar during the first upload and download', async ({ phone }) => {
  await phone.start({ history: { ...tenYears(), account } })
  await useCalendarDuring(phone, 'upload', 'pushSyncRecords')

  // The rest of the upload would take minutes.
  type Row = { stream_key: string; module: string; record_type: string; record_key: string; data: string }
  const rows = await phone.query<Row>('select * from sync_list order by id')
  // Leaving the page ends the app in it, so it sends nothing more while the server is being
  // filled.
  await phone.page.goto('about:blank')
  for (const { stream_key, module, record_type: recordType, record_key: recordKey, data } of rows) {
    phone.server.records.put(stream_key, { module, recordType, recordKey, appVer: '', record: JSON.parse(data) })
  }
  await useCalendarDuring(await phone.another({ history: { account } }), 'download', 'pullSyncRecords')
})
