import type { Page } from '@playwright/test'

import type { History } from '@/shell/testing/History'

import { expect, type Phone, test } from '../phone'
import { answer, button } from '../phone/controls'
import { Disk } from '../phone/Disk'
import { turnWheel } from '../phone/wheels'
import { dayInMarch, row } from './steps'

const expecting = { mode: 'pregnancy' } satisfies History
const midnight = (date: string) => Date.parse(`${date}T00:00+08:00`)

async function openFrom(page: Page, date: number) {
  await dayInMarch(page, date).tap()
  await button(page.getByRole('region', { name: 'Records of the day' }), /Start/).tap()
  await expect(row(page, 'Start Date')).toBeVisible()
}

async function pickDay(page: Page, title: string, day: string) {
  await row(page, title).tap()
  await turnWheel(page, 'Day', day)
  await answer(page, 'Select')
}

async function pregnancies(phone: Phone) {
  const rows = await phone.query<{ start: string; end: string | null; extra: string }>(
    'select start_date as start, end_date as end, extra from phases where status = 1 order by start_date',
  )
  return rows.map(({ start, end, extra }) => ({ start, end, ...JSON.parse(extra) }))
}

for (const { title, day, stored } of [
  { title: 'Start Date', day: '8', stored: { startSource: 'explicit' } },
  { title: 'Due Date', day: '13', stored: { startSource: 'dueDate' } },
  { title: 'Last Period Began', day: '8', stored: { startSource: 'lmp', lmpDate: midnight('2026-03-08') } },
]) {
  test(`a pregnancy starts on 8 March by its "${title}"`, async ({ phone }) => {
    const page = await phone.start({ history: expecting })
    await openFrom(page, 10)
    await pickDay(page, title, day)
    await button(page, 'OK').tap()
    await expect(dayInMarch(page, 8)).toHaveAccessibleName(/Start/i)
    expect(await pregnancies(phone)).toMatchObject([
      { start: '2026-03-08', dueDate: midnight('2026-12-13'), ...stored },
    ])
  })
}

test('no way gives a start after today', async ({ phone }) => {
  const page = await phone.start({ history: expecting })
  await openFrom(page, 15)
  await pickDay(page, 'Due Date', '21')
  await expect(page.getByRole('radio', { checked: true })).toContainText('Start 2026-03-16')
  await expect(button(page, 'OK')).toBeDisabled()
  await page.getByRole('radio', { name: /^By Last Period/ }).tap()
  await expect(button(page, 'OK')).toBeEnabled()

  await row(page, 'Last Period Began').tap()
  await page.getByRole('spinbutton', { name: 'Day' }).press('ArrowUp')
  await answer(page, 'Select')
  await expect(row(page, 'Last Period Began')).toContainText('2026-03-15')
})

for (const { choice, stored } of [
  { choice: 'Merge', stored: [{ start: '2026-03-01' }] },
  { choice: 'New Start', stored: [{ start: '2026-03-01', end: '2026-03-02' }, { start: '2026-03-03' }] },
]) {
  test(`a start within a pregnancy is refused, and one before it offers "${choice}"`, async ({ phone }) => {
    const phases = [{ type: 'pregnancy' as const, start: '2026-03-03', end: '2026-03-05' }]
    const page = await phone.start({ history: { ...expecting, phases } })
    await openFrom(page, 7)
    await pickDay(page, 'Start Date', '4')
    await button(page, 'OK').tap()
    await answer(page, 'already within a pregnancy')

    await pickDay(page, 'Start Date', '1')
    await button(page, 'OK').tap()
    await expect(page.getByRole('dialog').getByRole('button')).toHaveText(['New Start', 'Cancel', 'Merge'])
    await answer(page, 'historical pregnancy', choice)
    await expect(row(page, 'Start Date')).toBeHidden()
    expect(await pregnancies(phone)).toMatchObject(stored)
  })
}

test('a start so long ago that the pregnancy must be over is recorded only after a question', async ({ phone }) => {
  const page = await phone.start({ history: expecting })
  await openFrom(page, 10)
  await row(page, 'Start Date').tap()
  await turnWheel(page, 'Year', '2025')
  await answer(page, 'Select')
  await button(page, 'OK').tap()
  await answer(page, '2025-03-10 is over by now', 'Cancel')
  expect(await pregnancies(phone)).toEqual([])

  await button(page, 'OK').tap()
  await answer(page, '2025-03-10 is over by now')
  await expect(row(page, 'Start Date')).toBeHidden()
  expect(await pregnancies(phone)).toMatchObject([{ start: '2025-03-10', end: '2025-12-14' }])
})

test('a pregnancy that a period has ended goes on when she enters its start once more', async ({ phone }) => {
  const phases = [{ type: 'pregnancy' as const, start: '2026-03-03', end: '2026-03-11' }]
  const page = await phone.start({ history: { ...expecting, phases, periods: ['2026-03-12'] } })
  await openFrom(page, 13)
  await pickDay(page, 'Start Date', '3')
  await button(page, 'OK').tap()
  await answer(page, '40-week end date to 2026-12-07')
  await expect(row(page, 'Start Date')).toBeHidden()
  await expect(button(page, '1w + 5d')).toBeVisible()
})

test('the next pregnancy can be counted from the bleeding of a loss', async ({ phone }) => {
  const loss = { type: 'pregnancy' as const, start: '2026-02-02', end: '2026-03-02', extra: { deliveryType: 'birth' } }
  const page = await phone.start({ history: { ...expecting, phases: [loss], periods: ['2026-03-02'] } })
  await openFrom(page, 13)
  await pickDay(page, 'Start Date', '2')
  await button(page, 'OK').tap()
  await expect(row(page, 'Start Date')).toBeHidden()
  await expect(button(page, '1w + 6d')).toBeVisible()
})

test('a start that cannot be stored says so, and can be tried again', async ({ phone }) => {
  const page = await phone.start({ history: expecting })
  await (await Disk.of(page)).fail('phases')
  await openFrom(page, 10)
  await button(page, 'OK').tap()
  await answer(page, 'Operation failed')
  await expect(button(page, 'OK')).toBeEnabled()
})
