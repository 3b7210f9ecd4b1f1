import type { Page } from '@playwright/test'

import { EventType } from '@/domain/events/EventType'
import type { History } from '@/shell/testing/History'
import { tenYears } from '@/shell/testing/tenYears'

import { expect, type Phone, test } from './phone'
import { button, dialog } from './phone/controls'
import { turnWheel } from './phone/wheels'

const { Weight, Flow, Sleep, DrinkWater, BloodPressure } = EventType

const cycles = {
  setting: { periodDays: 28, predictionMethod: 'configured' },
  periods: ['2025-12-16', '2026-01-11', '2026-02-08', '2026-03-12'],
} satisfies History

async function openStats(phone: Phone, history: History, options?: Parameters<Phone['start']>[0]) {
  const page = await phone.start({ history, ...options })
  await page.getByRole('tab', { name: 'Statistics' }).tap()
  return page
}

const chooseItem = (page: Page, name: string) => page.getByRole('radio', { name, exact: true }).tap()
const column = (page: Page, name: string) => page.getByRole('img', { name, exact: true })
const columns = (page: Page) => page.getByTestId('chart-columns').getByRole('img', { name: /^\d{4}-/ })
const axis = (page: Page) =>
  expect.poll(async () => (await page.getByTestId('value-axis').innerText()).split('\n').join(' '))

test('the cycle chart shows lengths, punctuality and averages', async ({ phone }) => {
  const page = await openStats(phone, cycles)
  await expect(column(page, '2025-12-16, Cycle 26 Days, Period 5 Days, 1st')).toBeVisible()
  await expect(column(page, '2026-01-11, Cycle 28 Days, Period 5 Days, -2d')).toBeVisible()
  await expect(column(page, '2026-02-08, Cycle 32 Days, Period 5 Days, On')).toBeVisible()
  await expect(column(page, '2026-03-12, Current, Cycle 4 Days, Period 4 Days, +4d')).toBeVisible()
  await expect(page.getByText('Avg. Cycle (28.7d)')).toBeVisible()
  await axis(page).toBe('0 5 10 15 20 25 30 35')

  await phone.jumpTo('2026-03-16T00:01')
  await expect(column(page, '2026-03-12, Current, Cycle 5 Days, Period 5 Days, +4d')).toBeVisible({ timeout: 15_000 })
})

test('a pregnancy stands between the cycles, and keeps its name in view however wide the columns are', async ({
  phone,
}) => {
  const phases = [{ type: 'pregnancy' as const, start: -340, end: -80 }]
  const page = await openStats(phone, { periods: [-400, -372, -60, -32, -4], phases }, { width: 320, height: 568 })
  const name = page.getByText('Pregnancy', { exact: true })
  const current = page.getByRole('img', { name: /Current/ })
  await expect(column(page, '2025-04-09, Pregnancy')).not.toBeInViewport()
  await expect(name).toBeInViewport({ ratio: 1 })

  await page.getByRole('tab', { name: 'Narrow' }).tap()
  await expect.poll(async () => (await current.boundingBox())?.width).toBe(26)
  await page.getByTestId('chart-columns').evaluate((list) => list.scrollTo(0, 0))
  await expect(column(page, '2025-04-09, Pregnancy')).toBeInViewport()
  await expect(name).toBeInViewport({ ratio: 1 })
})

test('the times of a night stand on the evening and on the morning', async ({ phone }) => {
  const [s, e] = [Date.parse('2026-03-13T23:30+08:00'), Date.parse('2026-03-14T07:15+08:00')]
  const page = await openStats(phone, { events: [{ day: -1, event: Sleep, value: 8, type: 'span', s, e }] })
  await chooseItem(page, 'Sleep')
  await expect(column(page, '2026-03-14, 7H45')).toBeVisible()
  await page.getByRole('tab', { name: 'Time', exact: true }).tap()
  await expect(column(page, '2026-03-13, 23:30')).toBeVisible()
  await expect(column(page, '2026-03-14, 7:15')).toBeVisible()
})

for (const { locale, tab, badge, legend } of [
  { locale: 'zh_CN', tab: '统计', badge: '迟4', legend: '平均周期(28.7天)' },
  { locale: 'zh_TW', tab: '統計', badge: '遲4', legend: '平均週期(28.7天)' },
]) {
  test(`the cycle chart in ${locale}`, async ({ phone }) => {
    const page = await phone.start({ history: cycles, locale })
    await page.getByRole('tab', { name: tab, exact: true }).tap()
    await expect(page.getByText(badge, { exact: true })).toBeVisible()
    await expect(page.getByText(legend)).toBeVisible()
  })
}

test('measurements: her choice of chart is kept, and odd or missing values still give a sound one', async ({
  phone,
}) => {
  const page = await openStats(phone, {
    setting: { weightTarget: 52, closedEvents: [] },
    events: [
      ...[52.3, 53.1, 55.8].map((value, index) => ({ day: index - 2, event: Weight, value })),
      { day: 0, event: BloodPressure, value: 1, systolic: 12_000, diastolic: 80 },
      { day: '2026-02-03', event: DrinkWater, value: 1400 },
    ],
  })
  await chooseItem(page, 'Sleep')
  await expect(page.getByText('Avg Sleep Duration (-)')).toBeVisible()
  await expect(column(page, '2026-03-15')).toBeVisible()

  await chooseItem(page, 'Blood Pressure')
  await expect(column(page, '2026-03-15, 12000, 80')).toBeVisible()
  await axis(page).toBe('0 2000 4000 6000 8000 10000 12000 14000')

  await chooseItem(page, 'Water')
  await page.getByRole('button', { name: 'Previous month' }).tap()
  await expect(page.getByText('Avg. Water (50 ml)')).toBeVisible()

  await chooseItem(page, 'Weight')
  await axis(page).toBe('51 52 53 54 55 56 57')
  await expect(page.getByText('Target Weight (52 kg)')).toBeVisible()
  await expect(page.getByText('Avg. Weight (53.73 kg)')).toBeVisible()
  await page.getByRole('tab', { name: 'Bar', exact: true }).tap()
  await axis(page).toBe('0 10 20 30 40 50 60 70')

  await phone.restart()
  await page.getByRole('tab', { name: 'Statistics' }).tap()
  await axis(page).toBe('0 10 20 30 40 50 60 70')
  await expect(page.getByRole('radio', { name: 'Weight' })).toBeInViewport()
})

test('ten years of cycles open at today, build only what is near the window, and stay where she has scrolled', async ({
  phone,
}) => {
  const page = await openStats(phone, { periods: tenYears().periods })
  await expect(page.getByRole('img', { name: /^2026-03-07, Current/ })).toBeInViewport()

  await page.getByTestId('chart-columns').evaluate((list) => list.scrollTo(0, 0))
  await expect(page.getByRole('img', { name: /1st$/ })).toBeInViewport()
  expect(await columns(page).count()).toBeLessThan(40)

  await page.getByRole('tab', { name: 'Narrow' }).tap()
  await expect.poll(async () => (await columns(page).first().boundingBox())?.width).toBe(26)
  await expect(page.getByRole('img', { name: /1st$/ })).toBeInViewport()
})

test('the items and notes of a member who is shared for reading cannot be edited', async ({ phone }) => {
  const events = [{ day: 0, event: EventType.Diary, value: 'Slept badly' }]
  const members = [{ name: 'Ann', current: true, events, sharedBy: { userName: 'Bea', writable: false } }]
  const page = await openStats(phone, { members })
  await page.getByRole('button', { name: 'Settings', exact: true }).tap()
  await expect(page.getByText('Your friend has set you as read-only, settings are not available~')).toBeVisible()

  await phone.open('Notes')
  await expect(page.getByRole('article')).toContainText('Slept badly')
  await expect(page.getByRole('article').getByRole('button')).toHaveCount(0)
})

test('a tap in the heat map asks which day was meant when it has neighbours', async ({ phone }) => {
  const events = ['02-08', '02-09', '02-10', '02-20'].map((day) => ({ day: `2026-${day}`, event: Flow, value: 2 }))
  const page = await openStats(phone, { ...cycles, events })
  await chooseItem(page, 'Flow')
  const tapDay = (day: number) =>
    page.getByRole('button', { name: 'February: 2.8, 2.9, 2.10, 2.20' }).tap({ position: { x: day * 10 - 5, y: 10 } })

  await tapDay(9)
  const picker = page.getByRole('dialog', { name: 'Which day would you like to select?' })
  await expect(picker.getByRole('radio')).toHaveText(['2.8', '2.9', '2.10'])
  await expect(picker.getByRole('radio', { checked: true })).toHaveText('2.9')
  await picker.getByRole('radio', { name: '2.10' }).tap()
  await picker.getByRole('button', { name: 'Confirm' }).tap()
  const details = page.getByRole('dialog', { name: 'Details' })
  await expect(details).toContainText('2026.02.10')
  await phone.pressBack()
  await expect(details).toBeHidden()

  await tapDay(20)
  await expect(details).toContainText('2026.02.20')
  await phone.pressBack()
  await expect(details).toBeHidden()

  await page.getByRole('tab', { name: 'Period', exact: true }).tap()
  await expect(page.getByRole('button', { name: '02.08 ~ 03.11: 2.8, 2.9, 2.10, 2.20' })).toBeVisible()

  await button(page, 'Select Year, 2026').tap()
  await turnWheel(dialog(page, 'Select Year'), 'Select Year', '2025')
  await button(dialog(page, 'Select Year'), 'OK').tap()
  await expect(page.getByText('12.16 ~ 01.10')).toBeVisible()
  await expect(page.getByText('02.08 ~ 03.11')).toBeHidden()
})

test('the heat map opens at today on the smallest phone, and shows the whole year on the next', async ({ phone }) => {
  const events = ['01-05', '10-28', '12-05'].map((day) => ({ day: `2026-${day}`, event: Flow, value: 2 }))
  const month = (name: string) => phone.page.getByRole('button', { name: new RegExp(`^${name}:`) })
  const page = await openStats(phone, { events }, { now: '2026-10-28', width: 320, height: 568 })
  await chooseItem(page, 'Flow')
  await expect(month('October')).toBeInViewport({ ratio: 0.7 })
  await expect(page.getByTestId('more-up')).toBeVisible()
  await expect(page.getByRole('button', { name: /2026/ })).toBeInViewport()

  await chooseItem(await openStats(phone, { events }, { now: '2026-12-28', width: 360, height: 640 }), 'Flow')
  for (const name of ['January', 'December']) await expect(month(name)).toBeInViewport({ ratio: 0.9 })
})

test('the year calendar steps through the years, and is not offered for a member without periods', async ({
  phone,
}) => {
  const members = [{ name: 'Mia', mode: 'health' as const, events: [{ day: 0, event: Sleep, value: 9.3 }] }]
  const page = await openStats(phone, { ...cycles, members })
  await page.getByRole('tab', { name: 'Year Calendar' }).tap()
  await expect(column(page, 'March, Period: 12, 13, 14, 15')).toBeVisible()
  await page.getByRole('button', { name: 'Previous year' }).tap()
  await expect(column(page, 'December, Period: 16, 17, 18, 19, 20')).toBeVisible()

  await page.getByRole('button', { name: 'Me', exact: true }).tap()
  await page.getByRole('radio', { name: 'Mia' }).tap()
  await expect(page.getByRole('tab', { name: 'Year Calendar' })).toBeHidden()
  await expect(page.getByRole('radio', { name: 'Period', exact: true })).toBeHidden()

  await chooseItem(page, 'Sleep')
  await expect(column(page, '2026-03-15, 9H30')).toBeVisible()
  await page.getByRole('button', { name: 'Status', exact: true }).tap()
  await page.getByRole('dialog').getByRole('radio', { name: 'Notes' }).tap()
  await expect(page.getByRole('radio', { name: 'Diary', checked: true })).toBeInViewport()

  await page.getByRole('link', { name: 'View Notes' }).tap()
  await button(page, 'Back').tap()
  await button(page, 'Mia').tap()
  await button(page, 'Add More').tap()
  await expect(page.getByRole('group', { name: 'Mia' })).toBeVisible()
})
