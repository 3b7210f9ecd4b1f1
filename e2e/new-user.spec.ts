/*
 * Follows one user through a whole journey on a single phone: setup, a second person, statistics,
 * a reminder, then new colours and a new language. The steps build on each other's records and
 * cannot run alone or in another order. The first two enter three periods for each person, and the
 * later ones check the cycle lengths, reminder and average that follow from those dates. At the
 * end the same checks run before and after a restart, to tell what is shown from what is stored.
 */
import type { Page } from '@playwright/test'

import { CALENDAR_STAND_IN_KEY, type CalendarStandInContent } from '@/platform/calendar/standIn'

import { expect, type Phone, test } from './phone'
import { answer, button, radio, tab, tap, toggle } from './phone/controls'
import { turnWheel } from './phone/wheels'
import { choose, goHome, openSettings, row } from './settings/steps'

/**
 * The date goes into the expression unescaped, so a caller may pass a pattern such as "[三3]月12日".
 * The comma lets a day still match once its name has grown to "11 March, Period".
 */
const day = (page: Page, date: string) => button(page, new RegExp(`^${date}(,|$)`))
const drawer = (page: Page) => page.getByRole('region', { name: 'Records of the day' })
const cycles = (page: Page) => page.getByTestId('chart-columns').getByRole('img', { name: /^2026-/ })

async function answerLastPeriod(page: Page, dayInJanuary: string) {
  await turnWheel(page, 'Month', '1')
  await turnWheel(page, 'Day', dayInJanuary)
  await tap(page, 'Next')
}

/** Turns the calendar from March to February and back. Each period reminds her to back up, three times a day at most. */
async function startPeriods(phone: Phone, inFebruary: string, inMarch: string, reminders: number) {
  const { page, finger } = phone
  for (const [from, direction, date] of [
    ['11 March', 'right', `${inFebruary} February`],
    ['13 February', 'left', `${inMarch} March`],
  ] as const) {
    await finger.swipe(day(page, from), direction)
    await expect(day(page, date)).toBeInViewport({ ratio: 1 })
    await day(page, date).tap()
    await button(drawer(page), 'Start').tap()
    // Counts down across both periods: with 2 each of them is answered, with 1 only the February
    // one. The two calls pass 2 and 1, which uses up the three of the day.
    if (reminders-- > 0) await answer(page, 'to avoid data loss', 'Cancel')
    await expect(day(page, date)).toHaveAccessibleName(/, Period/)
  }
}

async function expectCycles(page: Page, ...names: RegExp[]) {
  // The count comes first, so that a surplus cycle fails too and not just a missing one.
  await expect(cycles(page)).toHaveCount(names.length)
  for (const name of names) await expect(cycles(page).and(page.getByRole('img', { name }))).toBeVisible()
}

test('from an empty phone to three months for two people, in her language and her colours', async ({ phone }) => {
  test.slow()
  const page = await phone.start()
  const reminders = async () => (await phone.standIn<CalendarStandInContent>(CALENDAR_STAND_IN_KEY))?.events

  await test.step('she sets it up and records her periods', async () => {
    await tap(page, 'Start Setup', 'Next', 'Next', 'Next')
    await answerLastPeriod(page, '12')
    await tap(page, 'Next', 'Get Started', 'Not Now')
    await startPeriods(phone, '9', '11', 2)
  })

  await test.step('she adds her daughter and records hers', async () => {
    await button(drawer(page), 'Switch member: Me').tap()
    await tap(page, 'Add More', 'Add', 'Add Profile')
    await page.getByRole('textbox', { name: 'Nickname' }).fill('Mia')
    await tap(page, 'Next', 'Next', 'Next', 'Next')
    await answerLastPeriod(page, '5')
    await radio(page, 'Minor').tap()
    await tap(page, 'Done')
    await radio(page, 'Active: Mia').tap()
    await button(page, 'Back').last().tap()
    await expect(button(drawer(page), 'Switch member: Mia')).toBeVisible()
    await startPeriods(phone, '4', '3', 1)
  })

  await test.step('she reads the statistics of both', async () => {
    await tab(page, 'Statistics').tap()
    await expectCycles(page, /^2026-01-05, Cycle 30 /, /^2026-02-04, Cycle 27 /, /^2026-03-03, Current/)
    await tap(page, 'Mia')
    await radio(page, 'Me').tap()
    // From 12 January to 9 February is 28 days, and from there to 11 March 30. The last period has
    // no successor, so it counts as current.
    await expectCycles(page, /^2026-01-12, Cycle 28 /, /^2026-02-09, Cycle 30 /, /^2026-03-11, Current/)
    await tab(page, 'Quorvane').tap()
  })

  await test.step('she sets a reminder', async () => {
    await openSettings(page, 'Reminders')
    await answer(page, 'Continue', 'Continue')
    await expect(button(page, /Authorize Here/)).toBeHidden()
    await toggle(page, 'Period 1 Day Prior').first().tap()
    // One day before 8 April, which is 28 days after the start on 11 March. 01:00 UTC is nine in
    // the morning in Asia/Shanghai, the phone's default time zone.
    await expect.poll(reminders).toMatchObject([{ startDate: '2026-04-07T01:00:00.000Z' }])
  })

  await test.step('she changes the colours and the language', async () => {
    await tab(page, 'Features').tap()
    await row(page, 'Personalization').last().tap()
    await tab(page, 'Color').tap()
    const purple = page.getByRole('radiogroup', { name: 'Period', exact: true }).getByRole('radio', { name: 'Purple' })
    await purple.tap()
    await expect(purple).toBeChecked()
    await button(page, 'Back').last().tap()
    await goHome(page)

    await tap(page, 'Menu')
    await choose(page, 'Language', 'Language', '繁體中文')
    // The list must match in length as well, so the reminder has to be retitled in place and not
    // added a second time.
    await expect.poll(reminders).toMatchObject([{ title: expect.stringContaining('經期') }])
    await phone.pressBack()
  })

  // The first round checks the application as it stands, the second what it reads back from
  // storage. The restart passes the locale en_US again, so the Chinese texts show that the saved
  // language wins.
  for (const start of [async () => {}, () => phone.restart()]) {
    await start()
    await expect(day(page, '[三3]月12日').locator('[style*="purple/rect"]')).toHaveCount(1)
    await tab(page, '統計').tap()
    // The mean of her own two finished cycles, (28 + 30) / 2.
    await expect(page.getByText('平均週期(29天)')).toBeVisible()
  }
  // Three periods for each of the two people.
  expect(await phone.rows('periods_v2')).toHaveLength(6)
  expect(await reminders()).toHaveLength(1)
})
