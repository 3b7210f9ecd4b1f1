/*
 * Follows a user through the drawer under the calendar and the details that open from it: periods,
 * phases, entries, members and the drawer's own movement. Each test starts the phone with a
 * history of its own, selects a day, and acts through buttons found by name. Results are checked
 * on the screen and, where something is recorded, also in the phone's database. Unless a test
 * moves the clock, today is 15 March 2026, and day numbers in a history count from there, so -1 is
 * the 14th.
 */
import type { Page } from '@playwright/test'

import { EventType } from '@/domain/events/EventType'

import { cell, openLog, stored } from './logging/logging'
import { expect, type Phone, test } from './phone'
import { answer, button } from './phone/controls'
import { Disk } from './phone/Disk'
import { turnWheel } from './phone/wheels'

const drawerOf = (page: Page) => page.getByRole('region', { name: 'Records of the day' })
const detailsOf = (page: Page) => page.getByRole('dialog', { name: 'Details' })
/**
 * The pattern is tied to the start of the name, so that 4 does not also find 14 March.
 */
const selectDay = (page: Page, date: number) => page.getByRole('button', { name: new RegExp(`^${date} March`) }).tap()

/**
 * Expects exactly these periods, in order of their first day; called without any, it expects none.
 * It polls because the screen can be ahead of the database.
 */
async function expectPeriods(phone: Phone, ...periods: string[]) {
  // Cutting from the sixth character drops the year, so 2026-03-12 reads 03-12. Rows with a status
  // other than 1 do not count.
  const sql = `select substr(begin_date, 6) || ' to ' || substr(end_date, 6) as span
    from periods_v2 where status = 1 order by begin_date`
  await expect.poll(async () => (await phone.query(sql)).map(({ span }) => span)).toEqual(periods)
}

test('she starts a period, ends it, and takes both back', async ({ phone }) => {
  const page = await phone.start({ history: { setting: { recordBeginTime: true } } })
  const drawer = drawerOf(page)
  await selectDay(page, 12)
  await button(drawer, 'Start').tap()
  await answer(page, 'Log Period Start Time', 'Stop Log')
  // A new period is given five days, the first included, even when that goes past today: from the
  // 12th to the 16th.
  await expectPeriods(phone, '03-12 to 03-16')

  await selectDay(page, 14)
  await button(drawer, 'End').tap()
  await answer(page, 'Has your period ended?')
  await expectPeriods(phone, '03-12 to 03-14')
  await button(drawer, 'Unend').tap()
  await answer(page, 'Remove period end date?')
  // Taking back the end does not leave the period open; it has its five days again.
  await expectPeriods(phone, '03-12 to 03-16')

  await selectDay(page, 12)
  await button(drawer, 'Unstart').tap()
  await answer(page, 'Remove period log starting 2026-03-12?')
  await expectPeriods(phone)
})

test('a start shortly before a period is merged with it or kept apart, as she says', async ({ phone }) => {
  const page = await phone.start({ history: { periods: [['2026-03-10', '2026-03-13']] } })
  const question = 'Start a new period or merge with the next one?'
  const start = button(drawerOf(page), 'Start')
  await selectDay(page, 8)
  await start.tap()
  await expect(page.getByRole('dialog').getByRole('button')).toHaveText(['New Start', 'Cancel', 'Merge'])
  // After Cancel the start must still be on offer, which the next tap relies on.
  await answer(page, question, 'Cancel')
  await start.tap()
  await answer(page, question, 'Merge')
  await expectPeriods(phone, '03-08 to 03-13')

  await selectDay(page, 4)
  await start.tap()
  await answer(page, question, 'New Start')
  // Five days from the 4th would reach the 8th, where the next period begins. The new one ends on
  // the 6th instead, so a free day stays between them.
  await expectPeriods(phone, '03-04 to 03-06', '03-08 to 03-13')
})

test('a start that she repeats while the disk is slow is stored once, and not called a failure', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  const [drawer, disk] = [drawerOf(page), await Disk.of(page)]
  // The disk has to be held before the first tap and let go after the second. Otherwise the first
  // start would be stored in between, and the button would already read Unstart.
  await disk.hold()
  await button(drawer, 'Start').tap()
  await button(drawer, 'Start').tap()
  await disk.release()
  await expect(button(drawer, 'Unstart')).toBeVisible()
  await expectPeriods(phone, '03-15 to 03-19')
  await expect(page.getByRole('dialog')).toBeHidden()
})

test('what she logs from the drawer lands on the selected day', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await selectDay(page, 10)
  await openLog(page)
  await cell(page, 'Flow', 'Heavy').tap()
  // Looks at all the days that have a flow entry, so one written to today by mistake would fail as
  // well.
  await expect.poll(async () => Object.keys(await stored(phone, EventType.Flow))).toEqual(['2026-03-10'])
})

test('tomorrow can be logged once midnight has passed', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await selectDay(page, 16)
  await expect(drawerOf(page)).toContainText('Future dates cannot be logged yet.')
  await expect(button(drawerOf(page), 'Status')).toBeHidden()
  // The day stays selected while the clock passes midnight; the drawer has to notice the change
  // without another tap.
  await phone.jumpTo('2026-03-16T00:01')
  await expect(button(drawerOf(page), 'Start')).toBeVisible()
})

test('she changes the mode, records a time without periods, and undoes its end in the details', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  const [drawer, details] = [drawerOf(page), detailsOf(page)]
  await button(drawer, 'Mode Selection: Period').tap()
  await page.getByRole('radio', { name: 'No Period' }).tap()
  // The phase counts its first day, so one that starts on the 3rd is at day 13 on the 15th.
  await selectDay(page, 3)
  await button(drawer, 'Period Stops').tap()
  await answer(page, 'Has your period stopped since 2026-03-03?')
  // Until the phase is stored, the next button is grey and a tap on it does nothing.
  await expect(page.getByText('No Period: Day 13')).toBeVisible()
  await selectDay(page, 14)
  await button(drawer, 'Period Resumes').tap()
  await answer(page, 'Did your period return on 2026-03-14?')
  // The list must have this one row: resuming fills in the end of the stored phase and adds no
  // second one.
  await expect.poll(() => phone.rows('phases')).toMatchObject([{ start_date: '2026-03-03', end_date: '2026-03-14' }])

  await button(drawer, 'Details').tap()
  await details.getByRole('switch', { name: 'Del' }).tap()
  await button(details, 'Delete No Period, Period Resumes').tap()
  await answer(page, 'will reopen this no-period record')
  await expect(details).toContainText('No Data Available')
  await expect(details.getByRole('switch', { name: 'Del' })).not.toBeChecked()
  // Deleting the resumption clears the end date and keeps the row, so the phase is open again from
  // the 3rd.
  await expect.poll(() => phone.rows('phases')).toMatchObject([{ end_date: null }])
})

test('in the details she changes a time, goes logging and back, and deletes', async ({ phone }) => {
  const events = [
    { day: -1, event: EventType.Weight, value: 55, at: '08:00' },
    { day: -1, event: EventType.Weight, value: 56, at: '09:00' },
  ]
  const page = await phone.start({ history: { periods: [-1], events } })
  const details = detailsOf(page)
  const rows = details.getByRole('listitem')
  await button(drawerOf(page), 'Details').tap()
  await button(details, 'Previous day').tap()
  await details.getByRole('switch', { name: 'Modify' }).tap()
  await button(details, 'Edit Time 08:00').tap()
  await turnWheel(page, 'Hour', '11')
  await answer(page, 'Edit "Weight" Time')
  // The rows are sorted by time, so the entry moved from 08:00 to 11:00 goes from first to last.
  // Time and value run together in the text of a row, hence 09:0056 kg.
  await expect(rows).toHaveText([/^09:0056 kg/, /^10:00Start/, /^11:0055 kg/])

  await button(details, 'Add').tap()
  await expect(details).toBeHidden()
  // Coming back from logging must restore both the day that was shown and the Modify switch, not
  // open the details anew on today.
  await phone.pressBack()
  await expect(details).toContainText('2026.03.14')
  await expect(details.getByRole('switch', { name: 'Modify' })).toBeChecked()

  await details.getByRole('switch', { name: 'Del' }).tap()
  await button(details, 'Delete Weight, 56 kg').tap()
  await answer(page, 'Weight"')
  await expect(rows).toHaveText([/^10:00Start/, /^11:0055 kg/])
  await button(details, 'Delete Period Record, Start').tap()
  await answer(page, 'Remove period log starting 2026-03-14?')
  await expect(rows).toHaveText([/^11:0055 kg/])
  // Removing the start in the details removes the whole period from the database, while the weight
  // of that day stays.
  await expectPeriods(phone)
})

test('she switches to another member, and to one she may only read', async ({ phone }) => {
  // Both members get the same weight, so the entry is there to be seen in either record.
  const weight = [{ day: 0, event: EventType.Weight, value: 48 }]
  const page = await phone.start({
    history: {
      members: [
        { name: 'Mia', mode: 'health', events: weight },
        { name: 'Ann', periods: [0], events: weight, sharedBy: { userName: 'Bea', writable: false } },
      ],
    },
  })
  const drawer = drawerOf(page)
  await button(drawer, 'Switch member: Me').tap()
  await page.getByRole('radiogroup', { name: 'Local' }).getByRole('radio', { name: 'Mia' }).tap()
  await expect(button(drawer, 'Weight, 48 kg')).toBeVisible()
  // Mia is in health mode, which has no periods to start.
  await expect(button(drawer, 'Start')).toBeHidden()

  await button(drawer, 'Switch member: Mia').tap()
  await page.getByRole('radiogroup', { name: 'Network' }).getByRole('radio', { name: 'Ann@Bea' }).tap()
  // Each of these buttons can be seen and tapped but must answer with a notice. The notice is
  // closed before the next round, since it would cover the drawer.
  for (const [name, notice] of [
    ['Start', 'read-only'],
    ['Weight, 48 kg', 'read-only'],
    ['Mode Selection: Period', "Cannot modify friend's record mode"],
  ] as const) {
    await button(drawer, name).tap()
    await expect(page.getByRole('dialog', { name: 'Notice' })).toContainText(notice)
    await phone.pressBack()
    await expect(page.getByRole('dialog')).toBeHidden()
  }

  await button(drawer, 'Details').tap()
  // The two rows are the start of the period and the weight; neither may hold a button, as this
  // record can only be read.
  await expect(detailsOf(page).getByRole('listitem')).toHaveCount(2)
  await expect(detailsOf(page).getByRole('list').getByRole('button')).toHaveCount(0)
  await expect(detailsOf(page).getByRole('switch', { name: 'Del' })).toBeDisabled()
})

test('a friend who may write records a period and changes the mode, though not from the menu', async ({ phone }) => {
  const members = [{ name: 'Ann', current: true, sharedBy: { userName: 'Bea', writable: true } }]
  const page = await phone.start({ history: { members } })
  const drawer = drawerOf(page)
  await button(drawer, 'Start').tap()
  await expect(button(drawer, 'Unstart')).toBeVisible()
  await button(drawer, 'Mode Selection: Period').tap()
  await page.getByRole('radio', { name: 'Health Mode' }).tap()
  await expect(button(page, 'Health Record')).toBeVisible()

  await button(page, 'Menu').tap()
  await expect(button(page, /^Current Record/)).toContainText('Ann@Bea')
  await expect(button(page, 'Data Import')).toHaveCount(0)
  // The drawer has just changed this same mode; the menu refuses it for a friend's record even
  // with the right to write.
  await button(page, 'Mode Health').tap()
  await expect(page.getByRole('dialog', { name: 'Notice' })).toContainText("Cannot modify friend's record mode")
})

test('the drawer follows her finger, stays where she leaves it, and goes back', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  const drawer = drawerOf(page)
  const top = async () => (await drawer.boundingBox())!.y
  const rest = await top()
  // Fully open, the drawer rises by as much as it showed at rest: with its top at 600 on a screen
  // 844 high it travels 244 and stops at 356.
  const travel = 844 - rest
  // Polls how far the top has risen above its resting place, so a drawer that is still moving gets
  // time to arrive.
  const expectLift = (lift: number, within = 1) =>
    expect.poll(async () => Math.abs(rest - (await top()) - lift)).toBeLessThan(within)

  await phone.finger.drag(button(drawer, 'Expand'), { by: { y: -120 } })
  await button(drawer, 'Switch member: Me').tap()
  await expect(button(page, 'Add More')).toBeVisible()
  // The back key closes the member menu and must leave the half-raised drawer alone, as the check
  // below confirms.
  await phone.pressBack()
  await expect(button(page, 'Add More')).toBeHidden()
  // The first few points of a drag go by before it is recognised.
  await expectLift(110, 11)

  // Once raised at all, the handle is called Collapse, even though the drawer can still go higher.
  await phone.finger.swipe(button(drawer, 'Collapse'), 'up', 80)
  await expectLift(travel)
  await phone.finger.swipe(button(drawer, 'Collapse'), 'down', 80)
  await expectLift(0)

  await button(drawer, 'Expand').tap()
  await expectLift(travel)
  await page.touchscreen.tap(195, 200)
  await expectLift(0)

  await button(drawer, 'Expand').press('Enter')
  await expectLift(travel)
  // The back key is for what she sees.
  await page.getByRole('tab', { name: 'Statistics' }).tap()
  // The drawer is out of sight on this tab, so this press must not lower it; the next one, with
  // the drawer in view again, does.
  await phone.pressBack()
  await page.getByRole('tab', { name: 'Quorvane' }).tap()
  await expect(button(drawer, 'Collapse')).toBeVisible()
  await phone.pressBack()
  await expectLift(0)
})

test('a list of entries that goes on shows its next row, and starts at the top on another day', async ({ phone }) => {
  // Both days get the same eleven weights, 50 to 60 kg, so the second list is long enough to stay
  // scrolled if nothing reset it.
  const events = [0, -1].flatMap((day) =>
    Array.from({ length: 11 }, (_, index) => ({ day, event: EventType.Weight, value: 50 + index })),
  )
  const page = await phone.start({ history: { events } })
  const drawer = drawerOf(page)
  // At least a quarter of this row must show at the lower end, as a sign that the list goes on.
  await expect(button(drawer, 'Weight, 53 kg')).toBeInViewport({ ratio: 0.25 })
  await button(drawer, 'Weight, 50 kg').evaluate((entry) => entry.scrollIntoView({ block: 'nearest' }))
  await expect(button(drawer, 'Status')).not.toBeInViewport({ ratio: 1 })
  await selectDay(page, 14)
  await expect(button(drawer, 'Status')).toBeInViewport({ ratio: 1 })
})
