import type { Page } from '@playwright/test'

import type { History } from '@/shell/testing/History'

import { expect, test } from './phone'

const onCircle = (history: History): History => ({ ...history, settings: { homeTabFilter: { circle: { on: true } } } })
const day = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}\\b`) })
const centre = (page: Page, text: string) => page.getByRole('status', { name: text, exact: true })
const turn = (page: Page, name: string) => page.getByRole('tab', { name, exact: true })

test('she looks around her cycle, and at the next', async ({ phone }) => {
  const page = await phone.start({ history: onCircle({ periods: ['2026-02-01', '2026-03-01'] }) })
  await expect(centre(page, 'Pred. Ov., Today, 2026-03-15')).toBeVisible()

  await day(page, '3 March').tap()
  await expect(centre(page, 'Period, Day 3, 2026-03-03')).toBeVisible()
  await expect(day(page, '3 March')).toHaveAccessibleName(/Period.*selected/i)

  // The eighth of 28 days stands at three o'clock; her thumb lands outside it.
  const eighth = await day(page, '8 March').boundingBox()
  await page.touchscreen.tap(eighth!.x + eighth!.width + 12, eighth!.y + 11)
  await expect(centre(page, 'To Pred. Ov., In 7 Days, 2026-03-08')).toBeVisible()
  await turn(page, 'Current').tap()
  await expect(day(page, '8 March')).toHaveAccessibleName(/selected/i)

  await turn(page, 'Next').tap()
  await expect(day(page, '29 March')).toHaveAccessibleName(/selected/i)
  await page.getByRole('button', { name: 'Back to today' }).tap()
  await expect(day(page, '29 March')).not.toHaveAccessibleName(/selected/i)
  await expect(centre(page, 'Pred. Period, Day 1, 2026-03-29')).toBeVisible()
})

test('the ring begins anew with a period that she starts', async ({ phone }) => {
  const page = await phone.start({ history: onCircle({ periods: [-25] }) })
  await page.getByRole('button', { name: 'Start', exact: true }).tap()
  await expect(centre(page, 'Period, Day 1, 2026-03-15')).toBeVisible()
  await expect(day(page, '14 March')).toBeHidden()
})

for (const { menu, choice, shown } of [
  { menu: 'Switch member: Me', choice: 'Mia', shown: '03-13' },
  { menu: 'Mode Selection: Period', choice: 'Health Mode', shown: '03-01' },
]) {
  test(`the drawer is on the day that the ring shows after "${menu}"`, async ({ phone }) => {
    const members = [{ name: 'Mia', periods: ['2026-02-12', '2026-03-13'] }]
    const page = await phone.start({ history: onCircle({ periods: ['2026-01-27', '2026-02-24'], members }) })
    const drawer = page.getByRole('region', { name: 'Records of the day' })
    await day(page, '26 February').tap()
    await expect(drawer).toContainText('02-26')
    await drawer.getByRole('button', { name: menu }).tap()
    await page.getByRole('radio', { name: choice }).tap()
    await expect(page.getByRole('status', { name: shown })).toBeVisible()
    await expect(drawer).toContainText(shown)
  })
}

test('the ring of a month turns to the next at midnight', async ({ phone }) => {
  const page = await phone.start({ history: onCircle({ mode: 'health' }), now: '2026-03-31T23:50' })
  await expect(centre(page, '2026, 03-31, Tue')).toBeVisible()
  await phone.jumpTo('2026-04-01T00:01')
  await expect(centre(page, '2026, 04-01, Wed')).toBeVisible({ timeout: 15_000 })
  await turn(page, 'Last Month').tap()
  await expect(centre(page, '2026, 03-01, Sun')).toBeVisible()
})

test('a pregnancy without a start date asks for it', async ({ phone }) => {
  const page = await phone.start({ history: onCircle({ mode: 'pregnancy' }) })
  const prompt = page.getByRole('button', { name: 'Set the start date first' })
  await prompt.tap()
  await expect(page.getByRole('button', { name: 'Back', exact: true })).toBeVisible()
})
