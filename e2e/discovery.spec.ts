import { LINKS_STAND_IN_KEY } from '@/platform/links/standIn'

import { expect, type Phone, test } from './phone'
import { button, heading, tab } from './phone/controls'

/**
 * Counts only the dots that can be seen, since a screen lying under another may still hold some.
 */
const dots = (phone: Phone) => phone.page.getByTestId('dot').filter({ visible: true })

test('the labels lead to their groups and follow her scrolling, and the dots go once she has looked', async ({
  phone,
}) => {
  await phone.start({ history: {} })
  await expect(tab(phone.page, 'Discovery').getByTestId('dot')).toBeVisible()
  await tab(phone.page, 'Discovery').tap()
  await expect(button(phone.page, /^Quorvane Pillbox/).getByTestId('dot')).toBeVisible()
  await expect(dots(phone)).toHaveCount(2)

  // Rounded, so that fractions of a point do not make two equal positions differ.
  const top = async (name: string) => Math.round((await heading(phone.page, name).boundingBox())!.y)
  const firstTop = await top('Health')
  await tab(phone.page, 'Study').tap()
  // The group has to scroll to the very place where the first heading stood; the poll gives it
  // time to get there.
  await expect.poll(() => top('Study')).toBe(firstTop)
  await expect(tab(phone.page, 'Study')).toHaveAttribute('aria-selected', 'true')
  await phone.finger.drag({ x: 200, y: 250 }, { by: { y: 350 } })
  await expect(tab(phone.page, 'Study')).toHaveAttribute('aria-selected', 'false')

  await button(phone.page, /^Quorvane Plants/).tap()
  await expect(heading(phone.page, 'Quorvane Plants')).toBeVisible()
  await phone.pressBack()
  await expect(heading(phone.page, 'Discovery')).toBeVisible()
  // Opening one application and coming back clears both dots, including the one on an application
  // she did not open.
  await expect(dots(phone)).toHaveCount(0)
})

test('she turns the screenshots, goes from one application to the next, and on to the store', async ({ phone }) => {
  const page = await phone.start({
    history: {},
    standIns: { [LINKS_STAND_IN_KEY]: { packages: ['com.xiaomi.market'] } },
  })
  // Set before the application's page is opened, so that the page finds this kind of link when it
  // asks for it.
  phone.server.storefront.linkType = 'StoreHome'
  await phone.open('RecordModeSetting')
  await button(phone.page, /^Maternity Mode/).tap()

  await button(phone.page, 'Screenshot 4').tap()
  await button(phone.page, 'Next').tap()
  await expect(page.getByRole('dialog', { name: 'Screenshot 5' })).toBeVisible()
  await expect(button(phone.page, 'Next')).toBeDisabled()
  // Screenshot 5 is the last, so Next is disabled, and a swipe to the right turns back to 4.
  await phone.finger.swipe({ x: 80, y: 300 }, 'right', 220)
  await expect(page.getByRole('dialog', { name: 'Screenshot 4' })).toBeVisible()
  await phone.pressBack()
  await expect(page.getByRole('dialog')).toBeHidden()

  for (const name of ['Quorvane Water', 'Quorvane Sleep', 'Quorvane Pillbox']) {
    // The name can occur more than once, so the last match is taken.
    await button(phone.page, name).last().tap()
    await expect(heading(phone.page, name)).toBeVisible()
    await expect(button(phone.page, 'Download in App Store')).toHaveCount(1)
  }
  await phone.pressBack()
  await expect(heading(phone.page, 'Quorvane Pillbox')).toBeHidden()
  // One step back from the third application leads to the first; the second is passed over.
  await expect(heading(phone.page, 'Quorvane Water')).toBeVisible()

  await button(phone.page, 'Download in App Store').tap()
  await expect(page.getByRole('dialog')).toContainText('Tessamoor 喝水')
  // Read once without polling, so the name must already be copied when the dialog shows it.
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('Tessamoor 喝水')
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).tap()
  await expect
    .poll(() => phone.standIn(LINKS_STAND_IN_KEY))
    .toMatchObject({ opened: [{ packageName: 'com.xiaomi.market' }] })
  // The arguments are compared as text, so the spelling of this JSON matters. It names water, the
  // page she came back to.
  await expect
    .poll(() => phone.network.sent('saveUserAction').at(-1))
    .toMatchObject({ action: 'ClickVeltoAppStore', args: '{"appKey":"water"}' })
})

test('she switches off the dot, and then the tab', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  // Switches one setting and returns; waiting for the Me tab makes sure the main screen is back
  // before anything is checked on it.
  const flip = async (name: string) => {
    await phone.open('SettingIndex', { tabKey: 'FunctionSetting' })
    await page.getByRole('switch', { name }).tap()
    await phone.pressBack()
    await expect(tab(phone.page, 'Me')).toBeVisible()
  }
  await flip('Show Red Dot on Discovery')
  await expect(dots(phone)).toHaveCount(0)
  // The tab must still be there at this point, or the missing dots would prove nothing.
  await expect(tab(phone.page, 'Discovery')).toBeVisible()
  await flip('Hide Discovery Tab')
  await expect(tab(phone.page, 'Discovery')).toBeHidden()
})
