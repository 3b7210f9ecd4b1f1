import { EventType } from '@/domain/events/EventType'

import { openLog } from './logging/logging'
import { expect, test } from './phone'
import { slowMotion } from './phone/clock'
import { button, heading } from './phone/controls'

/** The first round comes five seconds after the start. */
const inTime = { timeout: 30_000 }

test('two phones end with the same records, and an open editor stays with its member', async ({ phone }) => {
  const account = { sync: true }
  const members = [{ name: 'Mia', current: true, periods: [-3] }]
  const first = await phone.start({ history: { account, members, settings: { language: 'zh' } } })
  const other = await phone.another({ history: { account } })
  const goOnline = other.network.drop('querySyncStreams')
  for (const page of [first, other.page]) await page.evaluate(slowMotion, 0.2)
  await openLog(other.page, 'Meds')
  await expect.poll(() => phone.server.records.streamsOf(1001), inTime).toHaveLength(3)

  // The account's language and current member arrive under the editor that she opened for herself.
  goOnline()
  await expect(heading(other.page, '记录状态')).toBeVisible(inTime)
  await expect.poll(() => other.rows('periods_v2'), inTime).toMatchObject([{ begin_date: '2026-03-12' }])
  await button(other.page, '布洛芬').tap()

  const logged = 'select name, event_type from events_v2 join members_v2 on member_key = members_v2.record_key'
  await expect.poll(() => phone.query(logged), inTime).toEqual([{ name: 'Me', event_type: EventType.PainKiller }])
  await other.pressBack()
  await expect(other.page.getByText('Mia').first()).toBeVisible()
})
