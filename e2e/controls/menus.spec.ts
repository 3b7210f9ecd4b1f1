/*
 * Tries drawers, popups and choice menus the way a person at a phone does: by finger, by key and
 * by the back key. Each test opens the section for itself with `openSection` and finds the menus
 * by role and name. What a menu told its owner is read from the page's status element, so an empty
 * status shows that nothing was reported.
 */
import { expect, test } from '../phone'
import { button } from '../phone/controls'
import { frameOf, openSection } from './showroom'

test('a drawer scrolls, and closes by a swipe to its edge or a touch beside it', async ({ phone }) => {
  const page = await openSection(phone, 'Menus')
  const drawer = page.getByRole('dialog', { name: 'Drawer' })

  await button(page, 'From the left').tap()
  // This swipe leads away from the left edge, so the drawer has to stay open for the scroll that
  // follows.
  await phone.finger.swipe(drawer, 'right', 100)
  await phone.finger.swipe(drawer, 'up', 300)
  await expect(button(drawer, 'Open popup')).not.toBeInViewport()
  await phone.finger.drag(drawer, { by: { x: -60 } })
  await expect(drawer).toBeHidden()
  await expect(page.getByRole('status')).toHaveText('Closed to the left')

  await button(page, 'From the right').tap()
  await phone.finger.swipe(drawer, 'right', 100)
  await expect(page.getByRole('status')).toHaveText('Closed to the right')

  await button(page, 'From the left').tap()
  // A trial hover does not move the pointer; it waits until the drawer has stopped sliding, so
  // that the tap at x 380 falls beside it.
  await drawer.hover({ trial: true })
  await page.touchscreen.tap(380, 400)
  await expect(drawer).toBeHidden()
})

test('the back key closes a popup, then the drawer under it, and the focus returns', async ({ phone }) => {
  const page = await openSection(phone, 'Menus')
  const drawer = page.getByRole('dialog', { name: 'Drawer' })
  const popup = page.getByRole('dialog', { name: 'Popup' })
  await button(page, 'From the right').press('Enter')
  await button(drawer, 'Open popup').press('Enter')
  await expect(popup).toBeVisible()

  await phone.pressBack()
  await expect(popup).toBeHidden()
  await expect(button(drawer, 'Open popup')).toBeFocused()
  await phone.pressBack()
  await expect(drawer).toBeHidden()
  await expect(button(page, 'From the right')).toBeFocused()
})

test('a popup stands where it was put; a row reports, and its title only closes it', async ({ phone }) => {
  const page = await openSection(phone, 'Menus')
  const menu = page.getByRole('radiogroup')
  await button(page, 'Open popup').tap()
  const { x, y, height } = await frameOf(menu)
  // The second number is the gap below the menu on a screen 844 high: a menu 300 high at y 344
  // leaves 844 - 344 - 300 = 200.
  expect([x, 844 - y - height]).toEqual([10, 200])
  await menu.getByText('Mode Selection').tap()
  await expect(menu).toBeHidden()
  await expect(page.getByRole('status')).toBeEmpty()

  await button(page, 'Open popup').tap()
  await menu.getByRole('radio', { name: 'Diet' }).tap()
  await expect(page.getByRole('status')).toHaveText('food_drink')
  await expect(menu).toBeHidden()
})

test('a menu in the corner is kept on the screen at every opening', async ({ phone }) => {
  const page = await openSection(phone, 'Menus', { width: 320, height: 568 })
  // The same row is tapped at both openings, so the second tap takes back what the first one
  // added, and the report shrinks from three words to one.
  for (const report of ['status indicator symptom', 'status']) {
    await button(page, 'Several').tap()
    await expect(page.getByRole('checkbox', { name: 'Notes' })).toBeInViewport({ ratio: 1 })
    await button(page, 'Body').tap()
    await expect(page.getByRole('status')).toHaveText(report)
    await page.touchscreen.tap(10, 120)
    await expect(page.getByRole('dialog')).toBeHidden()
  }

  await button(page, 'Status').tap()
  await page.getByRole('radio', { name: 'Meds' }).tap()
  await expect(button(page, 'Meds')).toHaveAttribute('aria-expanded', 'false')
})
