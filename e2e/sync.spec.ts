/*
 * Lets two phones of one account sync through the same server, and checks that they end alike
 * without disturbing what is open on either. Each test brings a change from the first phone while
 * the other has an editor or a dialog open, then checks the screen and the stored rows separately,
 * as the two may differ on purpose.
 */
import { EventType } from '@/domain/events/EventType'

import { item, noteField, openLog, openTab, storedToday } from './logging/logging'
import { expect, test } from './phone'
import { inTime, slowMotion } from './phone/clock'
import { answer, button, heading } from './phone/controls'

test('two phones end with the same records, and an open editor stays with its member', async ({ phone }) => {
  const account = { sync: true }
  const members = [{ name: 'Mia', current: true, periods: [-3] }]
  const first = await phone.start({ history: { account, members, settings: { language: 'zh' } } })
  const other = await phone.another({ history: { account } })
  // The other phone stays cut off from the first one's data until its editor is open, so that data
  // arrives under an open editor.
  const goOnline = other.network.drop('querySyncStreams')
  for (const page of [first, other.page]) await page.evaluate(slowMotion, 0.2)
  await openLog(other.page, 'Meds')
  await expect.poll(() => phone.server.records.streamsOf(1001), inTime).toHaveLength(3)

  // The account's language and current member arrive while she has the editor open for herself.
  goOnline()
  await expect(heading(other.page, '记录状态')).toBeVisible(inTime)
  await expect.poll(() => other.rows('periods_v2'), inTime).toMatchObject([{ begin_date: '2026-03-12' }])
  await button(other.page, '布洛芬').tap()

  const logged = 'select name, event_type from events_v2 join members_v2 on member_key = members_v2.record_key'
  // The join shows whose event it is. Although Mia is now the account's current member, the entry
  // belongs to "Me", for whom the editor was opened.
  await expect.poll(() => phone.query(logged), inTime).toEqual([{ name: 'Me', event_type: EventType.PainKiller }])
  await other.pressBack()
  await expect(other.page.getByText('Mia')).toHaveCount(0)
  await other.restart()
  await expect(other.page.getByText('Mia').first()).toBeVisible()
})

test("another phone's note and names show in an open log, and replace nothing that she is typing", async ({
  phone,
}) => {
  const history = { account: { sync: true } }
  const first = await phone.start({ history })
  const other = await phone.another({ history })
  const { page } = other
  for (const each of [first, page]) {
    await each.evaluate(slowMotion, 0.2)
    await openLog(each, 'Notes')
  }
  const writeNote = async (text: string) => {
    await noteField(first).fill(text)
    await button(first, 'Save').tap()
  }

  await writeNote('Morning')
  await expect(noteField(page)).toHaveValue('Morning', inTime)
  // This text is not saved, so the "Evening" that follows arrives while she has a draft in the
  // field.
  await noteField(page).fill('Morning walk')
  await writeNote('Evening')

  for (const [each, name] of [
    [page, 'Tea'],
    [first, 'Rice'],
  ] as const) {
    await openTab(each, 'Diet')
    await button(item(each, 'Custom Food'), 'Add').tap()
    await each.getByRole('textbox', { name: 'Enter Name' }).fill(name)
  }
  await answer(first, 'Enter Name', 'OK')
  // "Rice" arrives while the dialog for "Tea" is still open here. Confirming "Tea" must add to the
  // new list and not write back the one from when the dialog opened.
  await expect.poll(() => other.setting('customFood'), inTime).toEqual(['Rice'])
  await answer(page, 'Enter Name', 'OK')
  await expect.poll(() => other.setting('customFood')).toEqual(['Rice', 'Tea'])

  // The store already holds the other phone's "Evening", while the field keeps her unsaved draft.
  await expect.poll(() => storedToday(other, EventType.Diary), inTime).toEqual(['Evening'])
  await openTab(page, 'Notes')
  await expect(noteField(page)).toHaveValue('Morning walk')
})
