import { AxeBuilder } from '@axe-core/playwright'
import type { Page } from '@playwright/test'

import { EventType } from '@/domain/events/EventType'
import { CALENDAR_STAND_IN_KEY, type CalendarStandInContent } from '@/platform/calendar/standIn'

import { expect, test } from '../phone'
import { answer, button, tab, toggle } from '../phone/controls'
import { Disk } from '../phone/Disk'
import { turnWheel } from '../phone/wheels'
import { choose, dayInMarch, goHome, openSettings, row } from './steps'

async function askToClear(page: Page) {
  for (let tap = 0; tap < 6; tap++) await row(page, 'Clear All Data').tap()
  await page.getByRole('dialog').getByRole('checkbox').tap()
  await answer(page, 'completely erase')
}

test('week start, other months and units show on Home at once and after a restart', async ({ phone }) => {
  const events = [
    { day: 0, event: EventType.Weight, value: 50 },
    { day: 0, event: EventType.Temper, value: 37 },
    { day: 0, event: EventType.Height, value: 165 },
  ]
  const page = await phone.start({ history: { events } })
  await openSettings(page, 'Features')
  await choose(page, 'Week Start', 'Week Start', 'Sunday')
  await choose(page, 'Weight', 'Choose Weight Unit', 'lb')
  await choose(page, 'Temperature', 'Choose Temperature Unit', '℉')
  await choose(page, 'Height', 'Choose Height Unit', 'm')
  await toggle(page, 'Show Current Month Only').tap()
  await expect(toggle(page, 'Show Current Month Only')).not.toBeChecked()
  expect((await new AxeBuilder({ page }).withTags(['wcag2a']).analyze()).violations).toEqual([])
  await goHome(page)

  for (const start of [async () => {}, () => phone.restart()]) {
    await start()
    await expect(page.getByText(/^(SUN|MON)$/).first()).toHaveText('SUN')
    await expect(button(page, /^1 April/).first()).toBeInViewport()
    await expect(page.getByRole('region', { name: 'Records of the day' })).toContainText(/110\.2.*lb/)
    await expect(page.getByRole('region', { name: 'Records of the day' })).toContainText('98.6')
    await expect(page.getByRole('region', { name: 'Records of the day' })).toContainText('1.65')
  }
})

test('Chinese reaches every open screen, and brings its own units and calendar labels', async ({ phone }) => {
  const page = await phone.start({ history: { settings: { weightUnit: 'lb' } }, os: 'ios' })
  await openSettings(page, 'Features')
  await expect(toggle(page, 'Use System Font')).toHaveCount(0)
  await choose(page, 'Language', 'Language', '简体中文')
  await expect(tab(page, '功能设置')).toBeVisible()
  await expect(row(page, '体重')).toContainText('千克')

  await row(page, '「月」和「星期」').tap()
  await turnWheel(page, '「月」和「星期」显示为', '文字')
  await button(page, '确认').tap()
  await expect.poll(() => phone.setting('calendarLang')).toBe('zh')
  await phone.restart()
  await expect(button(page, /2026-03.*[三3]月/)).toBeVisible()
  expect(await phone.setting('weightUnit')).toBe('lb')
})

test('the system font is asked about, and holds from the next start', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await openSettings(page, 'Features')
  await toggle(page, 'Use System Font').tap()
  await answer(page, 'Restart the app', 'Cancel')
  await expect(toggle(page, 'Use System Font')).not.toBeChecked()
  await expect(page.getByText('Units')).toHaveCSS('font-family', /RAD2/)

  // A switch ignores a press that comes right after the last.
  await expect(async () => {
    await toggle(page, 'Use System Font').tap()
    await expect(button(page, 'Confirm')).toBeVisible({ timeout: 2000 })
  }).toPass()
  await Promise.all([page.waitForEvent('load'), button(page, 'Confirm').tap()])
  await openSettings(page, 'Features')
  await expect(toggle(page, 'Use System Font')).toBeChecked()
  await expect(page.getByText('Units')).not.toHaveCSS('font-family', /RAD2/)
})

test('the statistics stop marking early and late periods', async ({ phone }) => {
  const page = await phone.start({ history: { periods: ['2026-01-01', '2026-02-01', '2026-03-01'] } })
  await tab(page, 'Statistics').tap()
  await expect(page.getByText('+3d')).toBeVisible()
  await openSettings(page, 'Features')
  await toggle(page, 'Mark Early & Late Periods').tap()
  await goHome(page)
  await expect(page.getByText('+3d')).toHaveCount(0)
  expect(await phone.setting('showPeriodOnTime')).toBe(false)
})

test('the home tabs are switched, ordered and opened as she says', async ({ phone }) => {
  const page = await phone.start({ history: {}, width: 430 })
  await openSettings(page, 'Features')
  await row(page, 'Home Tabs').tap()
  for (const name of ['Calendar', 'Height']) {
    await expect(page.getByText(name, { exact: true }).last()).toHaveCSS('font-size', '13px')
  }
  for (const name of ['Cycle', 'Weight', 'Temperature']) {
    await toggle(page, name).tap()
    await expect(toggle(page, name)).not.toBeChecked()
  }
  await toggle(page, 'Calendar').tap()
  await answer(page, 'Keep at least one feature on')
  await expect(toggle(page, 'Calendar')).toBeChecked()

  await page.getByRole('radio', { name: 'Default: Sleep' }).tap()
  await expect(toggle(page, 'Sleep')).toBeChecked()
  await phone.finger.drag(button(page, 'Reorder Sleep'), { by: { y: -310 } })
  await expect.poll(() => phone.setting('homeTabFilter')).toHaveProperty('sorted.0', 'sleep')
  await goHome(page, 2)
  await expect(page.getByRole('tab').first()).toHaveAccessibleName('Sleep')
  await expect(tab(page, 'Cycle')).toHaveCount(0)

  await phone.restart()
  await expect(tab(page, 'Sleep')).toHaveAttribute('aria-selected', 'true')
})

test('clearing all data leaves no record and no reminder, and a phone that works', async ({ phone }) => {
  const page = await phone.start({
    history: { periods: ['2026-03-01'], members: [{ name: 'Mia' }], settings: { weekStart: 0 } },
  })
  const reminders = async () => (await phone.standIn<CalendarStandInContent>(CALENDAR_STAND_IN_KEY))?.events.length
  await tab(page, 'Statistics').tap()
  await tab(page, 'Quorvane').tap()
  await openSettings(page, 'Reminders')
  await answer(page, 'Continue', 'Continue')
  await expect.poll(() => phone.setting('notifyPermission')).toEqual({ hasPermission: true })
  await expect(button(page, /Authorize Here/)).toBeHidden()
  await toggle(page, 'Period 1 Day Prior').first().tap()
  await expect.poll(reminders).toBe(1)

  await tab(page, 'Features').tap()
  await askToClear(page)
  await answer(page, 'Data Cleared')
  expect([await phone.rows('periods_v2'), await reminders()]).toEqual([[], 0])
  await expect(row(page, 'Week Start')).toContainText('Monday')
  await tab(page, 'Logs').tap()
  await expect(page.getByRole('radio')).toHaveCount(1)
  await expect(page.getByRole('radio', { name: 'Active: Me' })).toBeChecked()

  await goHome(page)
  await expect(dayInMarch(page, 2)).toHaveAccessibleName('2 March')
  await button(page, 'Start').tap()
  await expect(dayInMarch(page, 15)).toHaveAccessibleName(/Period/)
  await tab(page, 'Statistics').tap()
  await expect(page.getByTestId('chart-columns').getByRole('img', { name: /^2026-/ })).toHaveAccessibleName(
    /^2026-03-15/,
  )
  const [me] = await phone.rows('members_v2')
  expect(await phone.rows('periods_v2')).toMatchObject([{ member_key: me?.record_key }])
})

test('on a full disk each choice says so and stays as it was', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await (await Disk.of(page)).fail('settings_v2')
  await openSettings(page, 'Features')
  await toggle(page, 'Show Current Month Only').tap()
  await answer(page, 'Notice')
  await expect(toggle(page, 'Show Current Month Only')).toBeChecked()
  await choose(page, 'Language', 'Language', '简体中文')
  await answer(page, 'Notice')
  await expect(row(page, 'Language')).toContainText('System')

  await row(page, 'Home Tabs').tap()
  await button(page, 'Reorder Calendar').press('ArrowDown')
  await answer(page, 'Notice')
  await expect(button(page, /^Reorder/).first()).toHaveAccessibleName('Reorder Calendar')
  await button(page, 'Back').last().tap()

  await askToClear(page)
  await answer(page, 'Operation Failed')
})
