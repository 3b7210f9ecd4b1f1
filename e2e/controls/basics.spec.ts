import { expect, test } from '../phone'
import { button } from '../phone/controls'
import { openSection, seriousFindings } from './showroom'

test('a tab is built at its first selection and stays; another number of tabs starts afresh', async ({ phone }) => {
  const page = await openSection(phone, 'Tabs')
  const tab = (name: string) => page.getByRole('tab', { name })
  const built = page.getByText(/^Taps/)
  await expect(built).toHaveCount(1)

  await tab('Statistics').tap()
  await button(page, 'Taps: 0').tap()
  await tab('Statistics').tap()
  await tab('Me').tap()
  await expect(button(page, 'Taps: 1')).toBeHidden()
  await tab('Statistics').press('Space')
  await expect(button(page, 'Taps: 1')).toBeVisible()
  await expect(built).toHaveText(['Taps: 0', 'Taps: 1', 'Taps: 0'])

  await button(page, 'Three tabs').tap()
  await expect(page.getByRole('tab').first()).toHaveAttribute('aria-selected', 'true')
  await expect(built).toHaveText(['Taps: 0'])
})

test('a switch waits for its owner, swallows a double tap and takes a tap beside it', async ({ phone }) => {
  const page = await openSection(phone, 'Rows')
  const unanswered = page.getByRole('switch', { name: 'Unanswered' })
  await unanswered.evaluate((element: HTMLElement) => [element.click(), element.click()])
  await page.getByRole('switch', { name: 'Disabled' }).tap({ force: true })
  await expect(page.getByRole('status')).toHaveText('true')
  await expect(unanswered).not.toBeChecked()

  const sync = page.getByRole('switch', { name: 'Data Sync' })
  await sync.click({ position: { x: -8, y: -8 } })
  await expect(sync).toBeChecked()
})

test('a row fades as the finger lands on it', async ({ phone }) => {
  const page = await openSection(phone, 'Rows')
  const row = page.getByRole('button', { name: 'Reminders' })
  await row.evaluate((element) =>
    element.addEventListener('touchstart', () =>
      requestAnimationFrame(() => element.setAttribute('data-first-frame', getComputedStyle(element).opacity)),
    ),
  )
  await phone.finger.down(row)
  await expect(row).toHaveAttribute('data-first-frame', '0.6')
  await phone.finger.up()
  await expect(page.getByRole('status')).toHaveText('Reminders')
})

test('no control has a serious accessibility finding', async ({ phone }) => {
  const page = await phone.start()
  for (const section of ['Text', 'Badges', 'Bars', 'Rows', 'Tabs', 'Pager', 'Menus']) {
    await button(page, section).tap()
    expect.soft(await seriousFindings(page), section).toEqual([])
    await phone.pressBack()
  }
})

for (const [section, openers] of Object.entries({
  Menus: ['From the left', 'Open popup', 'Status', 'Several'],
  Dialogs: ['Long text', 'Tick first', 'Prompt', 'Weight', 'Panel'],
  Pickers: ['Until today', 'Date or time', 'Rows', 'Three rows'],
})) {
  test(`nothing that opens from "${section}" has a serious accessibility finding`, async ({ phone }) => {
    const page = await openSection(phone, section)
    const overlay = page.getByRole('dialog')
    for (const opener of openers) {
      await button(page, opener).tap()
      await overlay.hover({ trial: true })
      expect.soft(await seriousFindings(page), opener).toEqual([])

      const cancel = button(overlay, 'Cancel')
      await ((await cancel.isVisible()) ? cancel.tap() : phone.pressBack())
      await expect(overlay).toHaveCount(0)
    }
  })
}
