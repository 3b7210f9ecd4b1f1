import { AxeBuilder } from '@axe-core/playwright'
import type { Page } from '@playwright/test'

import { EventType } from '@/domain/events/EventType'

import { expect, test } from './phone'
import { button } from './phone/controls'
import { turnWheel } from './phone/wheels'

const day = (page: Page, date: string) => button(page, new RegExp(`^${date}(,|$)`))
const monthTitle = (page: Page) => button(page, /^\d{4}-\d\d /)

async function expectSelected(page: Page, date: string) {
  await expect(button(page, /, selected$/)).toHaveAccessibleName(new RegExp(`^${date},`))
  await expect(day(page, date)).toBeInViewport({ ratio: 1 })
}

async function choose(page: Page, wheel: string, row: string, confirm = 'OK') {
  await turnWheel(page, wheel, row)
  await button(page, confirm).tap()
}

test('one look tells her where she is in her cycle, and a tap selects another day', async ({ phone }) => {
  const events = [{ day: '2026-03-02', event: EventType.Weight, value: 55 }]
  const page = await phone.start({
    history: { periods: ['2026-03-01'], events, setting: { calendarMarker: 'durationDay' } },
  })

  await expect(button(page, 'In 14 Days')).toBeVisible()
  await expect(day(page, '2 March')).toHaveAccessibleName('2 March, Period, day 2, has records')
  await expect(day(page, '15 March')).toHaveAccessibleName(
    '15 March, Today, Ov. Phase, Predicted Ovulation, day 15, selected',
  )
  await expect(day(page, '29 March')).toHaveAccessibleName('29 March, Predicted Period, day 1')
  await expect(day(page, '1 April')).toHaveCount(0)
  await expect(button(page, 'Back to today')).toHaveCount(0)
  expect((await new AxeBuilder({ page }).withTags(['wcag2a']).analyze()).violations).toEqual([])

  await day(page, '2 March').tap()
  await expectSelected(page, '2 March')
  await button(page, 'Back to today').tap()
  await expectSelected(page, '15 March')

  await button(page, /^Period Pred\. Period/).tap()
  await expect(page.getByRole('tab', { name: 'Content' })).toHaveAttribute('aria-selected', 'true')
})

test('swipes, days of the next month and the month dialog all turn the page', async ({ phone }) => {
  const page = await phone.start({ history: { settings: { onlyMonthDay: false } }, now: '2026-01-31' })

  await phone.finger.swipe(day(page, '17 January'), 'left')
  await expectSelected(page, '28 February')
  await day(page, '2 March').tap()
  await expectSelected(page, '2 March')
  await expect(monthTitle(page)).toHaveText('2026-03March')

  await monthTitle(page).tap()
  await choose(page, 'Month', '1')
  await expectSelected(page, '2 January')

  await monthTitle(page).tap()
  await choose(page, 'Year', '2022')
  await expect(monthTitle(page)).toHaveText('2022-01January')
  await phone.finger.swipe(day(page, '11 January'), 'right')
  await expectSelected(page, '2 December')

  await button(page, 'Back to today').tap()
  await expectSelected(page, '31 January')
  await expect(monthTitle(page)).toHaveText('2026-01January')
})

test('at midnight the selection follows today into the next month, but leaves a day she chose', async ({ phone }) => {
  const page = await phone.start({ history: { periods: ['2026-03-30'] }, now: '2026-03-31T23:50' })
  await expect(button(page, 'Day 2')).toBeVisible()

  await phone.jumpTo('2026-04-01T00:01')
  await expect(day(page, '1 April')).toHaveAccessibleName('1 April, Today, Period, selected')
  await expectSelected(page, '1 April')
  await expect(button(page, 'Day 3')).toBeVisible()
  await expect(button(page, 'Back to today')).toHaveCount(0)

  await day(page, '10 April').tap()
  await phone.jumpTo('2026-04-02T00:01')
  await expect(day(page, '2 April')).toHaveAccessibleName('2 April, Today, Period')
  await expectSelected(page, '10 April')
})

test('a language chosen in the menu changes every text at once, and is there after a restart', async ({ phone }) => {
  const page = await phone.start({ history: { periods: [-8], settings: { calendarLang: 'zh' } } })
  const latinWords = async () => [...new Set((await page.locator('body').innerText()).match(/[A-Za-z]{2,}/g))]

  await button(page, 'Menu').tap()
  await button(page, 'Language System').tap()
  await choose(page, 'Language', '简体中文')
  await expect(button(page, '语言设置 简体中文')).toBeVisible()
  // The menu is still open, over the Home tab.
  await expect.poll(latinWords).toEqual(['Tessamoor'])
  await expect.poll(() => phone.setting('language')).toBe('zh')

  await phone.restart()
  await expect(button(page, '还有20天来')).toBeVisible()
  await expect(day(page, '三月15日')).toHaveText('今')
  expect(await latinWords()).toEqual(['Tessamoor'])

  await button(page, '「月」和「星期」显示为').tap()
  await choose(page, '「月」和「星期」显示为', '字母', '确认')
  await expect(monthTitle(page)).toHaveText('2026-03March')
})

test('the menu moves the start of the week, and waits for her while she is on another screen', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await expect(page.getByText('MONTUEWEDTHUFRISATSUN')).toBeVisible()

  await button(page, 'Menu').tap()
  await button(page, 'Week Start Monday').tap()
  await choose(page, 'Week Start', 'Sunday')
  await expect(button(page, 'Week Start Sunday')).toBeVisible()

  await button(page, 'More Settings').tap()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await button(page, 'Back').tap()
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).tap()

  await expect(page.getByText('SUNMONTUEWEDTHUFRISAT')).toBeVisible()
  const [sunday, monday] = [await day(page, '1 March').boundingBox(), await day(page, '2 March').boundingBox()]
  expect(sunday?.y).toBe(monday?.y)
})

test('a tab that does not fit is in the popup, and one that is switched off gives way', async ({ phone }) => {
  const page = await phone.start({ history: {}, width: 360 })
  await day(page, '3 March').tap()

  await button(page, 'More').tap()
  await button(page, 'Temperature').tap()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(button(page, 'Temperature')).toBeVisible()
  await expect(button(page, 'Back to today')).toHaveCount(0)

  await button(page, 'More').tap()
  await page.getByRole('dialog').getByRole('button', { name: 'Settings' }).tap()
  await page.getByRole('switch', { name: 'Temperature' }).tap()
  await button(page, 'Back').tap()
  await expect(page.getByRole('tab', { name: 'Calendar' })).toHaveAttribute('aria-selected', 'true')
  await expectSelected(page, '15 March')
})
