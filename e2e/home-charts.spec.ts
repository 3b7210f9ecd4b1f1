import type { Page } from '@playwright/test'

import { EventType } from '@/domain/events/EventType'
import type { EventEntry, History } from '@/shell/testing/History'

import { expect, type Phone, test } from './phone'
import { tap } from './phone/controls'
import { turnWheel } from './phone/wheels'

const onChart = (history: History, tab = 'weight'): History => ({
  ...history,
  settings: { homeTabFilter: { [tab]: { on: true } } },
})
const weight = (day: number, value: number, at = '12:00'): EventEntry => ({ day, value, at, event: EventType.Weight })
/** Forty days up to yesterday, in columns of 30: 50.1 yesterday, 50.2 the day before, and so on. */
const fortyDays = Array.from({ length: 40 }, (_, back) => weight(-1 - back, (501 + back) / 10))

const tool = (page: Page, name: string) => page.getByRole('toolbar').getByRole('button', { name })
const column = (page: Page, date: string) => page.getByRole('button', { name: new RegExp(`^${date}`) })
const cursor = (page: Page) => page.getByRole('spinbutton', { name: 'Time cursor' })
const bubble = (page: Page) => page.getByRole('status').filter({ hasText: /^\d/ })
const backToToday = (page: Page) => page.getByRole('button', { name: 'Back to today' })

async function storedValues(phone: Phone) {
  const rows = await phone.query<{ detail: string }>('select detail from events_v2 order by event_date')
  return rows.flatMap(({ detail }) => JSON.parse(detail).values.map(({ value }: { value: number }) => value))
}

test('the chart opens on today with the latest value picked, and the cursor takes the selected day along when she moves it', async ({
  phone,
}) => {
  const page = await phone.start({ history: onChart({ events: fortyDays }) })
  await expect(bubble(page)).toHaveText('50.1')
  await expect(cursor(page)).toBeInViewport()
  await expect(cursor(page)).toHaveAttribute('aria-valuetext', /^2026-03-15/)
  await expect(backToToday(page)).toBeHidden()

  await cursor(page).press('ArrowDown')
  await expect(cursor(page)).toHaveAttribute('aria-valuetext', '2026-03-14 12:00')
  await phone.finger.drag(cursor(page), { by: { x: -90 } })
  await expect(bubble(page)).toHaveText('50.4')
  await expect(cursor(page)).toHaveAttribute('aria-valuetext', '2026-03-11 12:00')
  await expect(backToToday(page)).toBeVisible()

  await phone.finger.drag(cursor(page), { by: { x: 12 } })
  await expect(bubble(page)).toBeHidden()
  await expect(tool(page, 'Edit')).toBeDisabled()
  await cursor(page).press('ArrowUp')
  await expect(bubble(page)).toHaveText('50.3')

  await column(page, '2026-02-03').tap()
  await expect(bubble(page)).toHaveText('54')
  await backToToday(page).tap()
  await expect(cursor(page)).toHaveAttribute('aria-valuetext', /^2026-03-15 10:/)
  await expect(cursor(page)).toBeInViewport()
})

test('she deletes a value from its own day while the cursor stands on the next', async ({ phone }) => {
  const page = await phone.start({ history: onChart({ events: [weight(-2, 54, '23:50'), weight(-1, 55)] }) })
  await column(page, '2026-03-14').tap({ position: { x: 2, y: 100 } })
  await expect(bubble(page)).toHaveText('54')
  await tool(page, 'Delete').tap()
  const question = page.getByRole('dialog').filter({ hasText: 'Delete the Weight record from 2026-03-13 23:50:00?' })
  await question.getByRole('button', { name: 'OK' }).tap()

  await expect.poll(() => storedValues(phone)).toEqual([55])
  await expect(column(page, '2026-03-13')).toBeHidden()
  await expect(tool(page, 'Delete')).toBeDisabled()
})

test('she adds a value at the cursor, opens it again, and changes the unit', async ({ phone }) => {
  const page = await phone.start({ history: onChart({ events: [weight(-6, 50)] }) })
  const save = page.getByRole('button', { name: 'Save' })
  await column(page, '2026-03-12').tap()
  await tool(page, 'Add').tap()
  await save.tap()
  await expect(save).toBeHidden()
  await expect(bubble(page)).toHaveText('50')
  expect(await phone.rows('events_v2')).toMatchObject([{ event_date: '2026-03-09' }, { event_date: '2026-03-12' }])

  await tool(page, 'Edit').tap()
  await save.tap()
  await expect(save).toBeHidden()
  expect(await storedValues(phone)).toEqual([50, 50])

  await page.getByRole('button', { name: 'Choose Weight Unit' }).tap()
  await turnWheel(page, 'Choose Weight Unit', 'lb')
  await page.getByRole('button', { name: 'OK' }).tap()
  await expect(bubble(page)).toHaveText('110.23')

  await column(page, '2026-03-16').tap()
  await expect(tool(page, 'Add')).toBeDisabled()
})

test('the value that she has just added is the picked one, also as the second of its minute', async ({ phone }) => {
  const page = await phone.start({ history: onChart({ events: [weight(-1, 60)] }) })
  await column(page, '2026-03-14').tap()
  await tool(page, 'Add').tap()
  await page.getByRole('button', { name: /^Weight Value/ }).tap()
  await tap(page, '6', '1', 'OK', 'Save')
  await expect(bubble(page)).toHaveText('61')

  await tool(page, 'Delete').tap()
  await page.getByRole('button', { name: 'OK' }).tap()
  await expect.poll(() => storedValues(phone)).toEqual([60])
})

test('cursor, drawer and "+" agree on the day after a change of member', async ({ phone }) => {
  const mia = { name: 'Mia', events: fortyDays.filter((_, back) => back !== 19) }
  const page = await phone.start({ history: onChart({ events: fortyDays, members: [mia] }) })
  await column(page, '2026-02-23').tap()
  await page.getByRole('button', { name: 'Switch member: Me' }).tap()
  await page.getByRole('radio', { name: 'Mia' }).tap()

  await expect(cursor(page)).toHaveAttribute('aria-valuetext', /^2026-02-24/)
  await expect(cursor(page)).toBeInViewport()
  await expect(page.getByRole('region', { name: 'Records of the day' })).toContainText('02-24')
  await tool(page, 'Add').tap()
  await expect(page.getByRole('button', { name: /^Date/ })).toContainText('2026-02-24')
})

test('the sleep of a member that she may only read can be seen and not changed', async ({ phone }) => {
  const events = [{ day: -1, event: EventType.Sleep, value: 7.3 }]
  const mia = { name: 'Mia', current: true, events, sharedBy: { userName: 'Ann', writable: false } }
  const page = await phone.start({ history: onChart({ members: [mia] }, 'sleep'), os: 'ios' })
  await expect(bubble(page)).toHaveText('7h 30m')
  for (const name of ['Edit', 'Delete', 'Add']) await expect(tool(page, name)).toBeDisabled()
})
