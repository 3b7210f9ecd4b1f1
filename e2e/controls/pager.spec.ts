/*
 * Turns pages and reorders rows in the showroom's pager, where sideways swipes, scrolling, presses
 * and drags compete for the same touch. Each test makes one gesture and checks that only the
 * intended part answered, by the selected tab, the place of a row or the text in the status
 * element. Within a test the order of rows carries over from one drag to the next.
 */
import type { Page } from '@playwright/test'

import { expect, test } from '../phone'
import { button } from '../phone/controls'
import { frameOf, openSection } from './showroom'

const MIDDLE = { x: 195, y: 400 }
const currentTab = (page: Page) => page.getByRole('tab', { selected: true })

test('a swipe turns one page, a short pull none, and the strip follows', async ({ phone }) => {
  const page = await openSection(phone, 'Pager')
  await phone.finger.swipe(MIDDLE, 'right')
  await phone.finger.drag(MIDDLE, { by: { x: -80 } })
  // Polled because the page may still be sliding back; at x 21 Row A is at rest again on the first
  // page.
  await expect.poll(async () => (await frameOf(button(page, 'Row A'))).x).toBe(21)
  await expect(page.getByRole('status')).toBeEmpty()

  await phone.finger.swipe(MIDDLE, 'left')
  await expect(currentTab(page)).toHaveText('Metrics')
  await expect(page.getByRole('status')).toHaveText('indicator')
  await expect(page.getByText('Row A', { exact: true })).toHaveCount(3)

  for (let swipe = 0; swipe < 5; swipe++) await phone.finger.swipe(MIDDLE, 'left')
  await expect(currentTab(page)).toHaveText('Notes')
  await expect(currentTab(page)).toBeInViewport({ ratio: 1 })

  await page.getByRole('tab', { name: 'Status' }).tap()
  await expect(page.getByText('Drag a handle')).toBeInViewport({ ratio: 1 })
})

test('a mouse drags the pager without pressing the row it holds', async ({ phone }) => {
  const page = await openSection(phone, 'Pager')
  await page.mouse.move(250, 400)
  await page.mouse.down()
  // The mouse goes 30 points out and returns to where it was pressed, so press and release share
  // one spot. Only the movement between them tells this drag from a click.
  await page.mouse.move(220, 400, { steps: 5 })
  await page.mouse.move(250, 400, { steps: 5 })
  await page.mouse.up()
  await expect(page.getByRole('status')).toBeEmpty()

  await button(page, 'Row B').click()
  await expect(page.getByRole('status')).toHaveText('Row B')
})

test('a row is reordered by its handle, with a finger or the arrow keys', async ({ phone }) => {
  const page = await openSection(phone, 'Pager')
  const report = page.getByRole('status')
  await button(page, 'Reorder C').tap()
  await expect(report).toBeEmpty()

  await phone.finger.drag(button(page, 'Reorder C'), { by: { y: 40 } })
  await expect(report).toContainText('2 to 2: ABCDE')
  // C moves from place 2 to 4, past D and E, which gives ABDECF. The 120 points sideways must
  // neither turn the page nor disturb the drag.
  await phone.finger.drag(button(page, 'Reorder C'), { by: { x: -120, y: 130 } })
  await expect(report).toContainText('2 to 4: ABDECF')
  await phone.finger.drag(button(page, 'Reorder E'), { by: { y: -200 } })
  await expect(report).toContainText('3 to 0: EABDCF')

  await button(page, 'Reorder A').press('ArrowDown')
  // This key goes to whatever has the focus, so the handle of A must keep it while its row moves:
  // EABDCF becomes EBADCF, then EBDACF.
  await page.keyboard.press('ArrowDown')
  await expect(report).toContainText('2 to 3: EBDACF')
  await expect(page.getByRole('button', { name: /^Row [A-E]$/ })).toHaveText(
    ['E', 'B', 'D', 'A', 'C'].map((row) => `Row ${row}`),
  )
})

test('a handle that wants a long press lets the list scroll until then', async ({ phone }) => {
  const page = await openSection(phone, 'Pager')
  await page.getByRole('tab', { name: 'Metrics' }).tap()
  await phone.finger.drag(button(page, 'Reorder B'), { by: { y: 70 } }, { hold: true })
  await expect(page.getByRole('status')).toContainText('1 to 2: ACBD')

  // Without the hold the same kind of handle gives way to scrolling, and the report of the earlier
  // drag stays as it was.
  await phone.finger.swipe(button(page, 'Reorder H'), 'up', 300)
  await expect(button(page, 'Row A')).not.toBeInViewport()
  await expect(page.getByRole('status')).toContainText('1 to 2: ACBD')
})

test('the list scrolls under a row that is moved along its edge', async ({ phone }) => {
  const page = await openSection(phone, 'Pager')
  await phone.finger.down(button(page, 'Reorder A'))
  await phone.finger.moveTo({ x: 335, y: 740 })
  // The finger stays close to the lower edge, 30 down and 20 up in turn, and ends 40 points lower,
  // at y 780. The row gets to place 19 because the list moves beneath it.
  for (let stroke = 0; stroke < 8; stroke++) await phone.finger.moveBy({ y: stroke % 2 ? -20 : 30 })
  await phone.finger.up()
  await expect(page.getByRole('status')).toContainText('0 to 19')
})
