import { WIDGET_STAND_IN_KEY, type WidgetStandInContent } from '@/platform/widget-store/standIn'
import type { WidgetPayload } from '@/settings/widget/WidgetService'

import { expect, type Phone, test } from './phone'

async function payloadOf(phone: Phone): Promise<WidgetPayload | null> {
  const content = await phone.standIn<WidgetStandInContent>(WIDGET_STAND_IN_KEY)
  // While nothing has been written, the text "null" is parsed and gives null, so a poll can go on
  // instead of failing.
  return JSON.parse(content?.groups['group.com.harrowdel.tessamoor']?.widget ?? 'null')
}

/**
 * The function runs inside the page and takes a single argument, so name and content travel as a
 * pair.
 */
const send = (phone: Phone, event: string, content: unknown) =>
  phone.page.evaluate(([name, detail]) => dispatchEvent(new CustomEvent(name, { detail })), [event, content] as const)

test('her choice of a style reaches the widget', async ({ phone }) => {
  const page = await phone.start({ history: { periods: [-2] } })
  await phone.open('WidgetSettingIndex')
  await expect(page.getByRole('radio')).toHaveCount(4)
  await page.getByRole('radio', { name: 'Light - Opaque' }).tap()
  await expect(page.getByRole('radio', { name: 'Light - Opaque' })).toBeChecked()
  await expect
    .poll(() => payloadOf(phone))
    .toMatchObject({
      style: { person: expect.stringContaining('white-100/person'), colors: { backgroundTop: '#FFFFFF' } },
    })
})

test('the background task refreshes the payload, and iOS offers two styles', async ({ phone }) => {
  const page = await phone.start({ history: {}, os: 'ios' })
  await expect.poll(() => payloadOf(phone)).not.toBeNull()
  // The clock moves first, so the payload's time can match only if the task wrote it anew.
  await phone.jumpTo('2026-03-15T18:30')
  await send(phone, 'WidgetTask', { type: 'refresh' })
  await expect
    .poll(() => payloadOf(phone))
    .toMatchObject({ status: { dateTime: Date.parse('2026-03-15T18:30+08:00') } })

  await phone.open('WidgetSettingIndex')
  await expect(page.getByRole('radio')).toHaveText(['Dark - Opaque', 'Light - Opaque'])
})
