/*
 * Checks the pages on which a value is entered with a keypad, wheels or radio buttons, from
 * opening a record to what is stored and listed. The helpers fill in one row and wait for its
 * dialog to close, and save ends back on the log page. Saves expected to be refused, to fail or to
 * be overtaken tap the Save button directly, because save would wait for a page that does not
 * come. Stored values are compared apart from the displayed ones, since the two may differ in unit
 * or form.
 */
import type { Page } from '@playwright/test'

import { EventType } from '@/domain/events/EventType'

import { expect, test } from '../phone'
import { answer, button, heading } from '../phone/controls'
import { Disk } from '../phone/Disk'
import { turnWheel } from '../phone/wheels'
import { inMarch, item, openLog, openTab, stored, storedToday } from './logging'

async function enterNumber(page: Page, row: RegExp, number: string) {
  await button(page, row).tap()
  const keypad = page.getByRole('dialog')
  // The keypad is pressed key by key, so "98.6" becomes 9, 8, Decimal point, 6; the point's key is
  // found under its spoken name.
  for (const key of number) await button(keypad, key === '.' ? 'Decimal point' : key).tap()
  await button(keypad, 'OK').tap()
  await expect(keypad).toHaveCount(0)
}

/**
 * Turns the wheels in the order in which rows lists them, each found by its name and turned to the
 * row with the given text.
 */
async function turnWheels(page: Page, row: RegExp, rows: Record<string, string>) {
  await button(page, row).tap()
  const dialog = page.getByRole('dialog')
  for (const [name, text] of Object.entries(rows)) await turnWheel(dialog, name, text)
  await button(dialog, 'OK').tap()
  await expect(dialog).toHaveCount(0)
}

async function save(page: Page) {
  await button(page, 'Save').tap()
  await expect(page.getByText('Save', { exact: true })).toHaveCount(1)
  // Returns once the log page is on show again, so the caller can look for the item there straight
  // away.
  await expect(heading(page, 'Log Status')).toBeVisible()
}

test('values in other units are logged, changed, moved to another day and deleted', async ({ phone }) => {
  const page = await phone.start({ history: { settings: { weightUnit: 'lb', temperUnit: 'f', heightUnit: 'm' } } })
  await openLog(page, 'Metrics')
  const measurements = [
    { name: 'Weight', type: EventType.Weight, entered: '150', unit: 'lb', kept: 68.0388 },
    { name: 'Temperature', type: EventType.Temper, entered: '98.6', unit: '℉', kept: 37 },
    { name: 'Height', type: EventType.Height, entered: '1.68', unit: 'm', kept: 168 },
  ]
  // Values are stored in metric units whatever she enters: 150 lb is about 68.0388 kg, 98.6 ℉ is
  // (98.6 - 32) / 1.8 = 37 ℃, and 1.68 m is 168 cm. The page shows them as entered.
  for (const { name, type, entered, unit, kept } of measurements) {
    await button(item(page, name), 'Add Log').tap()
    await enterNumber(page, new RegExp(`^${name} Value`), entered)
    await save(page)
    await expect(item(page, name)).toContainText(`${entered} ${unit}`)
    expect(await storedToday(phone, type)).toEqual([expect.closeTo(kept, 4)])
  }

  await button(item(page, 'Weight'), /^150 lb/).tap()
  await enterNumber(page, /^Weight Value/, '149.5')
  await turnWheels(page, /^Date/, { Day: '14' })
  await expect(button(page, /^Date/)).toContainText('2026-03-14 (Yesterday)')
  await save(page)
  await expect(item(page, 'Weight')).not.toContainText('lb')
  // Compares the whole result, so the record must have left the 15th and not been copied. Its time
  // of day moves along with it; a precision of -6 allows half a million milliseconds, a little
  // over eight minutes, for the running clock.
  expect(await stored(phone, EventType.Weight)).toEqual({
    '2026-03-14': [{ time: expect.closeTo(inMarch('14T10:00'), -6), value: expect.closeTo(67.812, 3) }],
  })

  await button(item(page, 'Temperature'), /^98.6/).tap()
  // The new date is not saved before the deletion, so the record must go from the day on which it
  // is stored, with none left on the 14th.
  await turnWheels(page, /^Date/, { Day: '14' })
  await button(page, 'Delete Record').tap()
  await answer(page, 'Delete this record?', 'OK')
  await expect(item(page, 'Temperature')).not.toContainText('98.6')
  expect(await stored(phone, EventType.Temper)).toEqual({})
})

test('a reading and a name are asked for before they are saved', async ({ phone }) => {
  const page = await phone.start({ history: { setting: { closedEvents: [] } } })
  await openLog(page, 'Metrics')
  await button(item(page, 'Weight'), 'Add Log').tap()
  await button(page, 'Save').tap()
  await answer(page, 'Please input a number', 'OK')
  // Nothing has been entered, so this back leaves the page without a question.
  await phone.pressBack()

  await button(item(page, 'Blood Pressure'), 'Add Log').tap()
  // Just the first number is changed; the 80 that the page offers for the other is saved with it.
  await enterNumber(page, /^Systolic.*120 mmHg/, '135')
  await save(page)
  await expect(item(page, 'Blood Pressure')).toContainText(/135.*80/)
  expect(await stored(phone, EventType.BloodPressure)).toMatchObject({
    '2026-03-15': [{ value: 1, systolic: 135, diastolic: 80 }],
  })
  expect(await stored(phone, EventType.Weight)).toEqual({})

  await openTab(page, 'Meds')
  await button(item(page, 'Custom Meds'), 'Add Log').tap()
  await button(page, 'Save').tap()
  await answer(page, 'Please set a name', 'OK')
  await button(page, /^Name/).tap()
  await page.getByRole('textbox').fill(' Iron ')
  await answer(page, 'Enter Name', 'OK')
  await page.getByRole('switch', { name: 'Save to Frequent' }).tap()
  await save(page)
  expect(await storedToday(phone, EventType.CustomMedicine)).toEqual(['Iron'])
  // Iron appears twice: once as the logged record and once as the frequent name that the switch
  // added.
  await expect(item(page, 'Custom Meds').getByText('Iron')).toHaveCount(2)
})

test('edits are asked about, a failed save keeps them, a double tap saves once, and an emptied target is cleared', async ({
  phone,
}) => {
  const page = await phone.start({
    history: { setting: { weightTarget: 52 }, events: [{ day: -3, event: EventType.Weight, value: 55 }] },
  })
  await openLog(page, 'Metrics')
  await button(item(page, 'Weight'), 'Add Log').tap()
  // The page offers the 55 kg of three days ago. Entering 6 makes it differ from what was offered,
  // so going back has to ask.
  await enterNumber(page, /^Weight Value 55 kg/, '6')
  await page.goBack()
  await answer(page, "haven't been saved", 'Discard')
  await expect(page.getByText('Weight Log')).toHaveCount(0)

  await button(item(page, 'Weight'), 'Add Log').tap()
  // Entering 0 clears the target, which the last line sees as "None". The failed save must keep
  // this edit, because it is not entered again.
  await enterNumber(page, /^Target Weight.*52 kg/, '0')
  const disk = await Disk.of(page)
  await disk.fail('events_v2')
  await button(page, 'Save').tap()
  await answer(page, "Couldn't save", 'OK')
  await disk.fail()
  // Holding the disk keeps the first save under way while the second tap arrives. Without that the
  // page might close in between, and the double tap would go untested.
  await disk.hold()
  await button(page, 'Save').tap()
  await button(page, 'Save').tap()
  await disk.release()

  await expect(item(page, 'Weight')).toContainText('55 kg')
  await disk.idle()
  // One value, although Save was tapped three times: the first attempt failed and the last two
  // count as one.
  expect(await storedToday(phone, EventType.Weight)).toEqual([55])
  await button(item(page, 'Weight'), 'Add Log').tap()
  await expect(button(page, /^Target Weight/)).toContainText('None')
})

test('a night across midnight and a nap by its duration are listed as she entered them', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await openLog(page)
  const sleep = item(page, 'Sleep')

  await button(sleep, 'Add Log').tap()
  // On the same day, a start at 23 lies after the end at 06:00, so the save is refused until the
  // start is moved to the previous day.
  await turnWheels(page, /^Start Time/, { Day: 'On Day', Hour: '23' })
  await button(page, 'Save').tap()
  await answer(page, 'The start time cannot be later than the end time', 'OK')
  await turnWheels(page, /^Start Time/, { Day: 'Previous Day', Minute: '05' })
  await save(page)

  await button(sleep, 'Add Log').tap()
  await turnWheels(page, /^Sleep Hours/, { Hour: '7', Minute: '05' })
  // Turning the duration wheels selects this way of entry by itself; the test never taps the radio
  // button.
  await expect(page.getByRole('radio', { name: 'By Duration' })).toBeChecked()
  await save(page)

  // 23:05 to 06:00 is 6 hours 55 minutes, so the listed length follows s and e, not the stored
  // value of 8. For the nap, the minutes are the two decimals: 7h 5m is kept as 7.05, not as
  // 7.083.
  await expect(button(sleep, /Edit$/)).toHaveText(['6h 55mYest23:05 - Today06:00Edit', '7h 5mEdit'])
  expect((await stored(phone, EventType.Sleep))['2026-03-15']).toMatchObject([
    { type: 'span', value: 8, s: inMarch('14T23:05'), e: inMarch('15T06:00') },
    { type: 'hours', value: 7.05 },
  ])
})

test('a slow save closes its own page, and leaves open what she has opened over it', async ({ phone }) => {
  const page = await phone.start({ history: { periods: [-30] } })
  await openLog(page)
  const disk = await Disk.of(page)
  // Two ways to start the same save: the button, and the answer to the question on leaving. The
  // second first picks By Time, since without a change there would be no question.
  const ways = [
    () => button(page, 'Save').tap(),
    async () => {
      await page.getByRole('radio', { name: 'By Time' }).tap()
      await phone.pressBack()
      await answer(page, "haven't been saved", 'Save')
    },
  ]
  for (const saveIt of ways) {
    await button(page, 'Add details for Intimacy').tap()
    await disk.hold()
    await saveIt()
    // Opened while the save is still waiting. When the save finishes, it has to remove its own
    // page from underneath and not whichever page is on top.
    await button(page, 'Fertility Info').tap()
    await expect(heading(page, 'Fertility Info')).toBeVisible()
    await disk.release()
    await disk.idle()
    await expect(heading(page, 'Fertility Info')).toBeVisible()
    // One back is enough to reach the log page, which shows that the saved page is no longer in
    // between.
    await phone.pressBack()
    await expect(heading(page, 'Log Status')).toBeVisible()
  }
  expect(await storedToday(phone, EventType.Sex)).toHaveLength(2)
})

test('an intimacy she logs appears beside the chance of that day, and a closed card stays closed', async ({
  phone,
}) => {
  // The periods begin 28 days apart, the last of them 12 days before 2026-03-15. That is 03.03,
  // the date of the cycle expected to be open below.
  const page = await phone.start({ history: { periods: [-68, -40, -12] } })
  await button(page, 'Status').tap()
  await button(page, 'Add details for Intimacy').tap()
  await expect(page.getByRole('radio', { name: 'Condom' })).toBeChecked()
  await page.getByRole('radio', { name: 'Unprotected' }).tap()
  await page.getByRole('radio', { name: 'By Time' }).tap()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await save(page)
  // The offered span is the half hour up to now, about 09:30 to 10:00. The last digit of each time
  // is left open because the clock runs on during the test.
  await expect(button(item(page, 'Intimacy'), /Edit$/)).toHaveText(/^Unprotected09:3\d - 10:0\dEdit$/)

  await button(page, 'Fertility').tap()
  await expect(button(page, /^2026\./)).toHaveCount(3)
  await expect(page.getByRole('button', { name: /^2026\./, expanded: true })).toHaveAccessibleName(/^2026\.03\.03/)
  await expect(page.getByRole('listitem', { name: /^03\.15 \d+\.0%/ }).getByRole('img')).toHaveAccessibleName(
    'Unprotected',
  )
  await button(page, 'Principle').tap()
  await button(page, 'OK').tap()
  await expect(page.getByText('Cycle Probability')).toHaveCount(0)
  await button(page, 'Fertility').tap()
  // The page was closed and opened again in between, so the collapsed card must have been
  // remembered beyond the page itself.
  await expect(button(page, 'Principle')).toHaveAttribute('aria-expanded', 'false')
})
