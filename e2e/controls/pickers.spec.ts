/*
 * Turns the picker wheels and answers the dialogs built from them, with finger, mouse and keys.
 * `openPickers` starts the phone with a chosen clock, time zone or system, `expectAtRest` checks
 * where a wheel stands, `answer` closes a dialog, and `expectReport` reads what the owner was
 * told. Reports gather in one status text, separated by commas, so a test can check at its end
 * that nothing was reported twice or without cause.
 */
import type { Page } from '@playwright/test'

import { expect, type Phone, test } from '../phone'
import { tap } from '../phone/controls'
import { expectWheel, turnWheel, wheel } from '../phone/wheels'

/**
 * The height of one wheel row in points; gestures are given as multiples of it.
 */
const ROW = 36

async function openPickers(phone: Phone, options?: Parameters<Phone['start']>[0]) {
  const page = await phone.start(options)
  await tap(page, 'Pickers')
  return page
}

/**
 * A string must match the whole status text, so any extra report fails the test; a pattern may
 * match just a part of it.
 */
const expectReport = (page: Page, text: string | RegExp) => expect(page.getByRole('status')).toHaveText(text)

async function answer(page: Page, name = 'OK') {
  await tap(page, name)
  // Waiting here keeps the next tap of a test from meeting a dialog that is still closing.
  await expect(page.getByRole('dialog')).toBeHidden()
}

/** The wheel says that it stands at this row, and has come to rest with that row drawn in its middle. */
async function expectAtRest(page: Page, name: string, row: string) {
  await expectWheel(page, name, row)
  // Runs inside the page, so it can use nothing from the test around it. It gives the text of the
  // row whose middle lies within 0.01 points of the wheel's middle, and undefined while the wheel
  // is between two rows, which makes the poll try again.
  const drawnInMiddle = (view: Element) => {
    const middleOf = (element: Element) =>
      element.getBoundingClientRect().y + element.getBoundingClientRect().height / 2
    const rows = [...view.querySelectorAll('[dir=auto]')]
    return rows.find((text) => Math.abs(middleOf(text) - middleOf(view)) < 0.01)?.textContent
  }
  await expect.poll(() => wheel(page, name).evaluate(drawnInMiddle)).toBe(row)
}

test('a finger drags, taps and flings a wheel, and each turn is reported once', async ({ phone }) => {
  const page = await openPickers(phone)
  // 2.2 rows are 79.2 points; the wheel has to settle on a whole row, not where the finger left
  // it.
  await phone.finger.drag(wheel(page, 'Long'), { by: { y: -2.2 * ROW } })
  await expectAtRest(page, 'Long', '502')
  // A third of a row is too little to turn the wheel: it falls back to 502, and the report below
  // shows no second 502.
  await phone.finger.drag(wheel(page, 'Long'), { by: { y: 12 } })
  await expectAtRest(page, 'Long', '502')
  await wheel(page, 'Long').tap({ position: { x: 30, y: 80 - ROW } })
  await expectAtRest(page, 'Long', '501')

  // The finger covers four rows, which from 501 would end at 497. A result below 495 shows that
  // the wheel ran on by itself.
  await phone.finger.swipe(wheel(page, 'Long'), 'down', 4 * ROW)
  // The pattern allows one number after 501, so the rows that pass during the fling must not be
  // reported. Waiting for that number also means the fling is over before the value is read.
  await expectReport(page, /^502, 501, \d+$/)
  const flungTo = (await wheel(page, 'Long').getAttribute('aria-valuetext')) ?? ''
  expect(Number(flungTo)).toBeLessThan(495)
  await expectAtRest(page, 'Long', flungTo)
})

test('a stepwise wheel stops at the next row, and moves that the owner makes report nothing', async ({ phone }) => {
  const page = await openPickers(phone)
  await tap(page, 'Set to 20')
  await expectAtRest(page, 'Long', '20')
  // 70 points are almost two rows, yet this wheel advances by one. Endless shows the same value
  // and follows to 2 without a report of its own, just as Long did when it was set to 20.
  await phone.finger.swipe(wheel(page, 'Flat'), 'up', 70)
  await expectAtRest(page, 'Flat', '2')
  await expectAtRest(page, 'Endless', '2')
  await expectReport(page, '2')
})

test('keys and the mouse turn a wheel, around its end only when it is endless', async ({ phone }) => {
  const page = await openPickers(phone)
  // Flat already stands at its end here, so this key does nothing and is missing from the reports;
  // the same key takes Endless around to 9.
  await wheel(page, 'Flat').press('ArrowDown')
  await wheel(page, 'Endless').press('ArrowDown')
  await expectAtRest(page, 'Endless', '9')
  await wheel(page, 'Long').press('End')
  await expectAtRest(page, 'Long', '999')

  await wheel(page, 'Long').hover()
  await page.mouse.wheel(0, -200)
  await expectAtRest(page, 'Long', '998')

  await page.mouse.down()
  // The hover left the mouse in the middle of the wheel, so this pulls it up by half the wheel's
  // height. It stops at 999, the last row.
  await page.mouse.move(0, await wheel(page, 'Long').evaluate((view) => view.getBoundingClientRect().top), { steps: 8 })
  await page.mouse.up()
  await expectAtRest(page, 'Long', '999')
  await expectReport(page, '9, 999, 998, 999')
})

test('the date dialog answers the day it shows, whatever it was opened with before', async ({ phone }) => {
  const page = await openPickers(phone, { now: '2026-02-10' })
  // One page serves all four openings, so each dialog must forget the one before it. A day later
  // than today, as in the last row, is shown and answered as today.
  for (const [opener, year, month, day] of [
    ['Until today', '2026', '2', '10'],
    ['31 March 2025', '2025', '3', '31'],
    ['Long ago', '1980', '5', '20'],
    ['Too late', '2026', '2', '10'],
  ] as const) {
    await tap(page, opener)
    await expectAtRest(page, 'Year', year)
    await expectAtRest(page, 'Month', month)
    await expectAtRest(page, 'Day', day)
    await answer(page)
    // Anchored at the end only, because the reports of earlier rounds stand in front. The months
    // here have one digit, so a zero is put before them: 2025-03-31.
    await expectReport(page, new RegExp(`${year}-0${month}-${day} [\\d:]+$`))
  }
})

test('turning the year pulls month and day back to today', async ({ phone }) => {
  const page = await openPickers(phone, { now: '2026-02-10' })
  await tap(page, '31 March 2025')
  // The swipe leads to 2026, where 31 March would lie after today, 10 February; both smaller
  // wheels have to go back with it.
  await phone.finger.swipe(wheel(page, 'Year'), 'up')
  await expectAtRest(page, 'Month', '2')
  await expectAtRest(page, 'Day', '10')
  await answer(page)
  await expectReport(page, '2026-02-10 08:15')
})

test('a date and a time are chosen in turn, and the next opening starts there with the date', async ({ phone }) => {
  const page = await openPickers(phone)
  await tap(page, 'Date or time')
  await turnWheel(page, 'Day', '12')
  await tap(page, 'Set Time')
  await turnWheel(page, 'Hour', '7')
  await turnWheel(page, 'Minute', '05')
  // Cancel reports nothing, but the day and time turned so far are kept: the next opening shows
  // day 12, and its OK answers 07:05.
  await answer(page, 'Cancel')
  await tap(page, 'Date or time')
  await expectWheel(page, 'Day', '12')
  await answer(page)
  await expectReport(page, '2026-03-12 07:05')
})

test('a time span keeps its clock times when it is confirmed on the day of a clock change', async ({ phone }) => {
  const page = await openPickers(phone, { now: '2026-03-28', timeZone: 'Europe/Berlin' })
  // In Berlin the clock skips from 02:00 to 03:00 on this day. A time counted as minutes since
  // midnight would come out an hour late, 10:05 as 11:05.
  await phone.jumpTo('2026-03-29')
  await tap(page, 'Time span')
  await turnWheel(page, 'Minute', '05')
  await tap(page, 'Next')
  await turnWheel(page, 'Hour', '6')
  await turnWheel(page, 'Minute', '45')
  await answer(page)
  await expectReport(page, '2026-03-29 10:05, 2026-03-29 06:45')
})

// The same key press has a different result on each system: on android the answer stays at today,
// on ios it moves on to tomorrow.
for (const [os, day] of [
  ['android', '2026-03-15'],
  ['ios', '2026-03-16'],
] as const) {
  test(`on ${os} the day wheel turned on from today answers ${day}`, async ({ phone }) => {
    const page = await openPickers(phone, { os })
    await tap(page, 'Date and time')
    await wheel(page, 'Day').press('ArrowUp')
    await turnWheel(page, 'Minute', '03')
    await answer(page)
    await expectReport(page, `${day} 10:03`)
  })
}

test('the list dialogs answer the chosen value on OK only', async ({ phone }) => {
  const page = await openPickers(phone)
  await tap(page, 'With a unit')
  await turnWheel(page, 'Tips', '30')
  await answer(page)
  await tap(page, 'Three rows')
  await turnWheel(page, 'Tips', 'Select Date')
  await answer(page, 'Cancel')
  await tap(page, 'Rows')
  await page.getByRole('radio', { name: 'Select Year' }).tap()
  await answer(page)
  // The cancelled choice is absent, and the last answer is the value 2 that belongs to the row,
  // not its label.
  await expectReport(page, '30, 2')
})
