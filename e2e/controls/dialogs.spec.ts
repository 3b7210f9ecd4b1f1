import type { Page } from '@playwright/test'

import { expect, type Phone, test } from '../phone'
import { button } from '../phone/controls'
import { openSection } from './showroom'

const openDialogs = (phone: Phone, options?: Parameters<Phone['start']>[0]) => openSection(phone, 'Dialogs', options)
const tap = (page: Page, name: string) => button(page, name).last().tap()
const expectReport = (page: Page, text: string) => expect(page.getByRole('main').getByRole('status')).toHaveText(text)

/** Bottom first. */
const expectOpen = (page: Page, names: string[]) =>
  expect.poll(() => page.getByRole('dialog').evaluateAll((all) => all.map((one) => one.ariaLabel))).toEqual(names)

async function answer(page: Page, name: string) {
  await tap(page, name)
  await expectOpen(page, [])
}

for (const [lower, upper] of [
  ['First', 'Second'],
  ['Second', 'First'],
] as const) {
  test(`the back key closes a dialog, a menu, ${upper}, ${lower}, the panel and the page, and the focus follows`, async ({
    phone,
  }) => {
    const page = await openDialogs(phone)
    const openers = [
      button(page, 'Panel'),
      page.getByRole('dialog', { name: 'Panel' }).getByRole('button', { name: `Open ${lower}` }),
      page.getByRole('dialog', { name: lower }).getByRole('button', { name: `Open ${upper}` }),
      button(page, 'Menu'),
      button(page, 'Open third'),
    ]
    const open = ['Panel', lower, upper, 'Menu', 'Third']
    for (const opener of openers) await opener.press('Enter')
    await expectOpen(page, open)

    while (open.length > 0) {
      await (open.length % 2 ? page.goBack() : phone.pressBack())
      open.pop()
      await expectOpen(page, open)
      await expect(openers[open.length]!).toBeFocused()
    }

    await page.goBack()
    await expect(page.getByRole('heading', { name: 'Showroom' })).toBeVisible()
    await page.evaluate(() => history.back())
    await expect(page).toHaveURL(/metadata\.json/)
  })
}

test('back keys in quick succession close one layer each', async ({ phone }) => {
  const page = await openDialogs(phone)
  for (const name of ['Panel', 'Open first', 'Open second']) await tap(page, name)
  await phone.pressBack()
  await phone.pressBack()
  await expectOpen(page, ['Panel'])

  await phone.finger.swipe(button(page, 'Open first'), 'down')
  await expectOpen(page, [])
  await expectReport(page, 'dismissed')
})

test('a list in a panel keeps its swipes, and a swipe beside it closes the panel', async ({ phone }) => {
  const page = await openDialogs(phone)
  await tap(page, 'With a list')

  await phone.finger.drag(button(page, 'Row 4'), { by: { y: -180 } })
  await expect(button(page, 'Row 1')).not.toBeInViewport()
  await phone.finger.drag(button(page, 'Row 5'), { by: { y: 200 } })
  await expect(button(page, 'Row 1')).toBeInViewport()

  await phone.finger.swipe(page.getByRole('heading', { name: 'List' }), 'down')
  await expectOpen(page, [])
})

test('the tab key stays in the topmost dialog', async ({ phone }) => {
  const page = await openDialogs(phone)
  await tap(page, 'Question')
  for (let presses = 0; presses < 5; presses++) {
    await page.keyboard.press('Tab')
    await expect(page.getByRole('main').locator(':focus')).toHaveCount(0)
  }
})

test('a kept dialog outlasts the back key, but not its owner', async ({ phone }) => {
  const page = await openDialogs(phone)
  for (const name of ['Panel', 'Open a kept one']) await tap(page, name)
  await phone.pressBack()
  await tap(page, 'Remove the owner')
  await expectOpen(page, ['Panel'])
})

test('an opening keeps nothing of the one before, and the back key calls nothing', async ({ phone }) => {
  const page = await openDialogs(phone)
  await tap(page, 'Three answers')
  await answer(page, "Don't Show Again")
  await tap(page, 'Three answers')
  await phone.pressBack()
  await tap(page, 'Question')
  await expect(page.getByRole('dialog').getByRole('button')).toHaveText(['Cancel', 'OK'])
  await answer(page, 'Cancel')
  await expectReport(page, 'ignore')
})

test('a double tap answers once, and a touch outside closes only a dialog without buttons', async ({ phone }) => {
  const page = await openDialogs(phone)
  await tap(page, 'Question')
  await page.touchscreen.tap(10, 10)
  await button(page, 'OK').dblclick()
  await tap(page, 'No buttons')
  await button(page, 'Close').tap({ position: { x: 10, y: 10 } })
  await expectOpen(page, [])
  await expectReport(page, 'ok')
})

test('what cannot be undone needs a fresh tick every time', async ({ phone }) => {
  const page = await openDialogs(phone)
  await tap(page, 'Tick first')
  await tap(page, 'OK')
  await phone.pressBack()
  await page.getByRole('checkbox').tap()
  await answer(page, 'OK')
  await tap(page, 'Tick first')
  await expect(page.getByRole('checkbox')).not.toBeChecked()
  await answer(page, 'Cancel')
  await expectReport(page, 'ok, cancel')
})

test('a long message offers to scroll until its end is in sight', async ({ phone }) => {
  const page = await openDialogs(phone)
  await tap(page, 'Long text')
  await expect(button(page, 'Scroll down')).toBeVisible()
  await expect(async () => {
    await button(page, 'Scroll down')
      .tap({ timeout: 500 })
      .catch(() => {})
    await expect(button(page, 'Scroll down')).toBeHidden({ timeout: 500 })
  }).toPass()
})

test('a failure is told every time, without an element in the screen', async ({ phone }) => {
  const page = await openDialogs(phone)
  for (let failures = 0; failures < 2; failures++) {
    await tap(page, 'Failure')
    await expect(page.getByRole('dialog')).toContainText("Couldn't save")
    await answer(page, 'OK')
  }
})

test('the prompt checks the text, hands it over untrimmed and keeps above the keyboard', async ({ phone }) => {
  const page = await openDialogs(phone, { width: 320, height: 568 })
  await tap(page, 'Prompt')
  await expect(page.getByRole('textbox')).toBeFocused()

  await page.evaluate(() => {
    Object.defineProperty(visualViewport, 'height', { value: 300 })
    visualViewport?.dispatchEvent(new Event('resize'))
  })
  const edges = () => page.getByRole('dialog').evaluate((box) => box.getBoundingClientRect().toJSON())
  await expect.poll(async () => (await edges()).bottom).toBeLessThan(300)
  expect((await edges()).top).toBeGreaterThan(0)

  for (const refused of ['  ', 'far too long']) {
    await page.getByRole('textbox').fill(refused)
    await expect(page.getByRole('alert')).toBeEmpty()
    await tap(page, 'OK')
    await expect(page.getByRole('alert')).not.toBeEmpty()
  }
  await phone.pressBack()
  await page.getByRole('textbox').fill('')
  await page.keyboard.type(' Mia ')
  await answer(page, 'OK')
  await expectReport(page, '" Mia "')
})

test('the number pad refuses what is too large and says so', async ({ phone }) => {
  const page = await openDialogs(phone)
  await tap(page, 'Weight')
  for (const key of ['6', '1', '5']) await tap(page, key)
  await expect(page.getByRole('alert')).toHaveText('Exceed Max Value')
  for (const key of ['Decimal point', '2', '7', 'Backspace', '5']) await tap(page, key)
  await answer(page, 'OK')
  await expectReport(page, '61.25')
})
