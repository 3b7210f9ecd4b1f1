import { AxeBuilder } from '@axe-core/playwright'
import type { Page } from '@playwright/test'

import { CALENDAR_STAND_IN_KEY, type CalendarStandInContent } from '@/platform/calendar/standIn'
import { NOTIFICATIONS_STAND_IN_KEY, type NotificationsStandInContent } from '@/platform/notifications/standIn'
import type { NotifySetting } from '@/reminders/rules/notifySetting'
import type { History } from '@/shell/testing/History'

import { expect, type Phone, test } from './phone'
import { button } from './phone/controls'
import { Disk } from './phone/Disk'
import { turnWheel } from './phone/wheels'

/** The next period is due on 29 March. */
const history = { periods: ['2026-03-01'] } satisfies History
const TOMORROW = 'Your period is expected to start tomorrow. Consider preparing period products.'

const dialog = (page: Page) => page.getByRole('dialog')
const banner = (page: Page) => button(page, /Authorize Here/)
const periodSwitch = (page: Page) => page.getByRole('switch', { name: 'Period 1 Day Prior' })

const calendarEvents = async (phone: Phone) =>
  (await phone.standIn<CalendarStandInContent>(CALENDAR_STAND_IN_KEY))?.events
const notifications = (phone: Phone) => phone.standIn<NotificationsStandInContent>(NOTIFICATIONS_STAND_IN_KEY)

async function answer(page: Page, name: string) {
  await button(dialog(page), name).tap()
}

async function openReminders(page: Page) {
  await button(page, 'Menu').tap()
  await button(page, 'More Settings').tap()
  await page.getByRole('tab', { name: 'Reminders' }).tap()
}

/** A visit to the system settings, and the return from them. */
async function setSystemPermission(page: Page, key: string, permission: 'authorized' | 'denied') {
  await page.evaluate(
    (change) => {
      const content = JSON.parse(localStorage.getItem(change.key) ?? '{}')
      localStorage.setItem(change.key, JSON.stringify({ ...content, permission: change.permission }))
      document.dispatchEvent(new Event('visibilitychange'))
    },
    { key, permission },
  )
}

async function expectAccessible(page: Page) {
  const { violations } = await new AxeBuilder({ page }).withTags(['wcag2a']).analyze()
  expect(violations).toEqual([])
}

test('Android: with her consent the reminder stands in the calendar, until she turns all off', async ({ phone }) => {
  const page = await phone.start({ history })
  await openReminders(page)
  await answer(page, 'Continue')
  await expect(banner(page)).toBeHidden()

  await periodSwitch(page).tap()
  await expect
    .poll(() => calendarEvents(phone))
    .toMatchObject([{ title: TOMORROW, startDate: '2026-03-28T01:00:00.000Z', recurrenceRule: { interval: 28 } }])

  await phone.restart()
  await openReminders(page)
  await expect(periodSwitch(page)).toBeChecked()
  await expectAccessible(page)
  await button(page, 'Turn Off All Reminders').tap()
  await answer(page, 'OK')
  await expect(periodSwitch(page)).not.toBeChecked()
  await expect.poll(() => calendarEvents(phone)).toEqual([])
})

test('Android: without her consent the list says so, and switches nothing', async ({ phone }) => {
  const page = await phone.start({ history })
  await openReminders(page)
  await expect(dialog(page)).toContainText('Friendly Reminder')
  await phone.pressBack()
  await expect(dialog(page)).toBeHidden()
  await expect(banner(page)).toBeVisible()

  await button(page, 'Turn Off All Reminders').tap()
  await answer(page, 'Ignore')
  await expect(page.getByText('please enable the calendar access permission first')).toBeVisible()
  await answer(page, 'OK')

  await periodSwitch(page).tap()
  await expect(page.getByText('you need to enable the calendar access permission')).toBeVisible()
  await answer(page, 'OK')
  await expect(periodSwitch(page)).not.toBeChecked()

  await banner(page).tap()
  await answer(page, 'Continue')
  await expect(banner(page)).toBeHidden()
})

test('iOS: a refusal leads to the system settings, and the list follows what she does there', async ({ phone }) => {
  const standIns = { [NOTIFICATIONS_STAND_IN_KEY]: { answer: 'denied', badgeNumber: 1 } }
  const page = await phone.start({ history, os: 'ios', standIns })
  await openReminders(page)
  await banner(page).tap()
  await answer(page, 'OK')
  await expect.poll(() => phone.standIn('standIn.systemSettings')).toEqual({ timesOpened: 1 })

  await setSystemPermission(page, NOTIFICATIONS_STAND_IN_KEY, 'authorized')
  await expect(banner(page)).toBeHidden()
  await periodSwitch(page).tap()
  await expect
    .poll(() => notifications(phone))
    .toMatchObject({ badgeNumber: 0, scheduled: Array.from({ length: 6 }, () => ({ alertBody: TOMORROW })) })

  await setSystemPermission(page, NOTIFICATIONS_STAND_IN_KEY, 'denied')
  await expect(banner(page)).toBeVisible()
  await expect(periodSwitch(page)).toBeChecked()
})

test('she makes a reminder in her own words, keeps it as a preset, and deletes both', async ({ phone }) => {
  const page = await phone.start({ history, os: 'ios' })
  await openReminders(page)
  await expect.poll(() => phone.setting('notifyPermission')).toEqual({ hasPermission: true })
  await button(page, 'Add Reminder').tap()
  await button(page, 'Confirm').tap()
  await expect(dialog(page)).toContainText('Select Date')
  await answer(page, 'OK')
  await button(page, 'Reminder Content').tap()
  await expect(dialog(page)).toContainText('Your reminder for 2026-03-15 is due today.')
  await answer(page, 'OK')

  await button(page, /^Event/).tap()
  await turnWheel(page, 'Event', 'Period')
  await answer(page, 'OK')
  await button(page, /^Date/).tap()
  await turnWheel(page, 'Days', '2')
  await answer(page, 'OK')
  await expect(button(page, /^Name/)).toContainText('Period 2 day(s) before')

  await button(page, /^Name/).tap()
  await page.getByRole('textbox').fill('Pack')
  await answer(page, 'OK')
  await button(page, 'Reminder Content').tap()
  await page.getByRole('textbox', { name: 'Set Reminder Message' }).fill('#A#: #c# days to go')
  await expect(dialog(page)).toContainText('Pack: 2 days to go')
  await answer(page, 'OK')
  await button(page, 'Confirm').tap()
  await answer(page, 'Yes')

  await expect(button(page, /^Pack/)).toContainText('Period / 2 Days Prior / 09:00')
  expect((await notifications(phone))?.scheduled[0]).toMatchObject({
    alertBody: 'Pack: 2 days to go',
    fireDate: Date.parse('2026-03-27T09:00+08:00'),
  })

  await button(page, /^Pack/).tap()
  await page.getByRole('switch', { name: 'Delete: Quick Settings' }).tap()
  await expectAccessible(page)
  await button(page, 'Delete Pack').tap()
  await answer(page, 'OK')
  await expect(page.getByRole('radio', { name: 'Pack' })).toBeHidden()
  await button(page, 'Delete').tap()
  await answer(page, 'OK')
  await expect(button(page, 'Add Reminder')).toBeVisible()
  await expect.poll(() => notifications(phone)).toMatchObject({ scheduled: [] })
})

test('she moves her reminder to the evening before the predicted ovulation day', async ({ phone }) => {
  const page = await phone.start({ history, now: '2026-03-10', os: 'ios' })
  await openReminders(page)
  await button(page, /^Period/).tap()
  for (const [row, wheel, choice] of [
    [/^Event/, 'Event', 'Predicted Ovulation Day'],
    [/^Date/, 'Date', '1 Day Prior'],
    [/^09:00/, 'Hour', '19'],
  ] as const) {
    await button(page, row).tap()
    await turnWheel(page, wheel, choice)
    await answer(page, 'OK')
  }
  await button(page, 'Confirm').tap()

  await expect(button(page, /^Predicted/)).toContainText('Predicted Ovulation Day / 1 Day Prior / 19:00')
  await page.getByRole('switch', { name: /^Predicted/ }).tap()
  await expect
    .poll(async () => (await notifications(phone))?.scheduled[0]?.fireDate)
    .toBe(Date.parse('2026-03-14T19:00+08:00'))
})

test('a preset that she changes for one member is changed for the next', async ({ phone }) => {
  const page = await phone.start({ history: { ...history, members: [{ name: 'Mia' }] } })
  const addChangePad = async (member: string) => {
    await page.getByRole('group', { name: member }).getByRole('button', { name: 'Add Reminder' }).tap()
    await page.getByRole('radio', { name: 'Change Pad' }).tap()
  }
  await openReminders(page)
  await answer(page, 'Continue')
  await expect(banner(page)).toBeHidden()

  await addChangePad('Me')
  await page.getByRole('switch', { name: 'Delete: Reminder Time' }).tap()
  await button(page, 'Delete 09:00').tap()
  await button(page, 'Confirm').tap()
  await expect(button(page, /^Change Pad/)).toContainText('Period / Every day / 4 Times')
  expect((await calendarEvents(phone))?.[0]?.title).toBe(
    'It is day 1 of your period. Change period products as needed. @Me',
  )

  await expect.poll(() => phone.setting('notifyQuickSettings')).toMatchObject({ presets: [{ key: 'padChange' }] })
  await addChangePad('Mia')
  await expect(button(page, /^\d\d:00$/)).toHaveText(['12:00', '15:00', '18:00', '21:00'])
})

test('each member has her own block, under her badge and the name of whoever shares her', async ({ phone }) => {
  const members = [
    { name: 'Ben', mode: 'health', setting: { gender: 'male' } },
    { name: 'Mia', sharedBy: { userName: 'Lily', writable: false } },
  ] satisfies History['members']
  const page = await phone.start({ history: { members }, os: 'ios' })
  await openReminders(page)

  for (const [name, badge, rules] of [
    ['Me', 'avatar-pink', 1],
    ['Ben', 'avatar-blue', 0],
    ['Mia @ Lily', 'member-pink', 1],
  ] as const) {
    const block = page.getByRole('group', { name, exact: true })
    await expect(block.locator(`[style*="${badge}"]`)).toBeVisible()
    await expect(block.getByRole('switch')).toHaveCount(rules)
  }
})

test('two reminders tapped at once open one editor, which saves the one that it shows', async ({ phone }) => {
  const page = await phone.start({ history: { ...history, members: [{ name: 'Mia' }] }, os: 'ios' })
  await openReminders(page)
  await expect.poll(() => phone.setting('notifyPermission')).toEqual({ hasPermission: true })
  await button(page, /^Period/)
    .first()
    .tap()
  await page.getByRole('radio', { name: 'Change Pad' }).tap()
  await button(page, 'Confirm').tap()
  await expect(button(page, /^Change Pad/)).toBeVisible()

  await button(page, /^(Change Pad|Period)/).evaluateAll(async (rows: HTMLElement[]) => {
    for (const row of rows) await Promise.resolve(row.click())
  })
  await button(page, 'Confirm').tap()

  await expect(button(page, /^(Change Pad|Period)/)).toHaveText([/^Change Pad/, /^Period/])
})

test('a failed save keeps her form, and confirming twice on a slow disk makes one reminder and one preset', async ({
  phone,
}) => {
  const page = await phone.start({ history, os: 'ios' })
  await openReminders(page)
  await expect.poll(() => phone.setting('notifyPermission')).toEqual({ hasPermission: true })
  await button(page, 'Add Reminder').tap()
  await button(page, /^Date/).tap()
  await answer(page, 'OK')
  const confirmAsPreset = async () => {
    await button(page, 'Confirm').tap()
    await answer(page, 'Yes')
  }

  const disk = await Disk.of(page)
  await disk.fail('settings_v2')
  await confirmAsPreset()
  await expect(page.getByRole('dialog', { name: 'Notice' })).toContainText('Operation failed')
  await answer(page, 'OK')

  await disk.fail()
  await disk.hold()
  await confirmAsPreset()
  await confirmAsPreset()
  await disk.release()
  await expect(button(page, /^2026-03-15/)).toHaveCount(1)
  await disk.idle()
  await expect.poll(() => phone.setting('notifyQuickSettings')).toMatchObject({ presets: [{ name: '2026-03-15' }] })
})

test('the legacy times are stored at every change, and only with the permission', async ({ phone }) => {
  const storedEntries = async () => {
    // `phone.setting` gives every value the type `unknown`.
    const stored = (await phone.setting('notifySetting')) as Partial<NotifySetting> | undefined
    return Object.values(stored?.members ?? {})
  }
  let page = await phone.start({ history, os: 'ios' })
  await phone.open('MemberNotifySetting')
  await button(page, 'Add More Time').tap()
  await expect(dialog(page)).toContainText('you need to enable the notification permission')
  expect(await storedEntries()).toEqual([])

  const standIns = { [NOTIFICATIONS_STAND_IN_KEY]: { permission: 'authorized' } }
  page = await phone.start({
    history: { settings: { notifyPermission: { hasPermission: true } } },
    os: 'ios',
    standIns,
  })
  await phone.open('MemberNotifySetting')
  await button(page, /^Date/).tap()
  await turnWheel(page, 'How many days prior?', 'On Day')
  await answer(page, 'OK')
  await expect(button(page, /^Date/)).toContainText('On Day')
  await button(page, /^Time/).tap()
  await turnWheel(page, 'Minute', '02')
  await answer(page, 'OK')
  await expect(button(page, /^Time/)).toContainText('9:02')
  await button(page, 'Add More Time').tap()
  const added = { preDays: 1, time: '9:00' }
  await expect.poll(storedEntries).toMatchObject([{ on: false, times: [{ preDays: 0, time: '9:02' }, added] }])

  await page.getByRole('switch', { name: 'Delete: Scheduled' }).tap()
  await button(page, 'Delete 9:02').tap()
  await answer(page, 'OK')
  await expect.poll(storedEntries).toMatchObject([{ times: [added] }])
})
