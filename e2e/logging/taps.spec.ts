/*
 * Checks what taps on the log page do to the screen and to the disk, including fast, doubled and
 * failing ones, and how settings and custom names show on the day. A tap changes the screen at
 * once and is written afterwards, so the tests compare the two at chosen moments: Disk holds,
 * releases or fails the writes, and idle waits for them to finish. Raw touches at measured points
 * stand in where a locator's own waiting would hide the timing.
 */
import { EventType } from '@/domain/events/EventType'

import { expect, test } from '../phone'
import { slowMotion } from '../phone/clock'
import { answer, button, heading } from '../phone/controls'
import { Disk } from '../phone/Disk'
import { type Point, pointOf } from '../phone/Finger'
import { cell, expectHome, item, openLog, openTab, storedToday } from './logging'

test('twenty taps as fast as a finger can are all there after the phone dies', async ({ phone }) => {
  let page = await phone.start({ history: {}, killable: true })
  await openLog(page, 'Meds')
  const disk = await Disk.of(page)
  const places = []
  for (const name of ['Ibuprofen', 'Aspirin']) {
    // A trial hover waits until the button is visible and still but does not touch it, so the
    // point measured next remains right.
    await button(page, name).hover({ trial: true })
    places.push(await pointOf(button(page, name)))
  }

  // Touches the stored points directly, without the checks a locator makes before each tap, which
  // would slow the series down.
  for (let tap = 0; tap < 20; tap++) await page.touchscreen.tap(places[tap % 2]!.x, places[tap % 2]!.y)
  await expect(button(page, 'Aspirin × 10')).toBeVisible()
  // The count on the button runs ahead of the disk, so the writes must finish before the phone is
  // killed.
  await disk.idle()
  await phone.kill()

  page = await phone.restart()
  // Ibuprofen is stored as 0 and Aspirin as 2, so the alternating taps give 0, 2, 0, 2 and so on.
  // This checks their order as well as their number.
  expect(await storedToday(phone, EventType.PainKiller)).toEqual(Array.from({ length: 20 }, (_, tap) => (tap % 2) * 2))
  await openLog(page, 'Meds')
  await expect(button(page, 'Ibuprofen × 10')).toBeVisible()
})

/** Runs in the page: after the next tap, presses that spot in every frame in which a second tap could fall. */
function echoNextTap({ x, y }: Point) {
  const done = new Promise<void>((resolve) => {
    let end = 0
    const press = () => {
      if (Date.now() > end) return resolve()
      // Looks up the element afresh in each frame, so the click lands on whatever has moved under
      // the finger by then: the old page first, the new one later.
      document.elementFromPoint(x, y)?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
      requestAnimationFrame(press)
    }
    // The touch comes before its click, so the deadline is set when the presses begin. Both
    // listeners run once; otherwise the echoed clicks would start further rounds.
    addEventListener('touchstart', () => (end = Date.now() + 450), { capture: true, once: true })
    addEventListener('click', () => requestAnimationFrame(press), { capture: true, once: true })
  })
  // Wrapped in an object because evaluateHandle waits for a bare promise, and this one cannot
  // settle until the tap that comes afterwards.
  return { done }
}

test('the second half of a double tap on the way in logs nothing; a later tap on that spot does', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await button(page, 'Status').hover({ trial: true })
  const spot = await pointOf(button(page, 'Status'))
  const disk = await Disk.of(page)

  await page.evaluate(slowMotion, 8)
  const echo = await page.evaluateHandle(echoNextTap, spot)
  await page.touchscreen.tap(spot.x, spot.y)
  await echo.evaluate(({ done }) => done)
  await cell(page, 'Flow', 'Low').hover({ trial: true })
  await disk.idle()
  expect(await phone.rows('events_v2')).toEqual([])

  // The later tap proves something only if a checkbox lies under the same spot, so the test waits
  // for that first.
  await page.waitForFunction(({ x, y }) => document.elementFromPoint(x, y)?.closest('[role=checkbox]'), spot)
  await page.touchscreen.tap(spot.x, spot.y)
  await expect.poll(() => phone.rows('events_v2')).toHaveLength(1)
})

test('taps show before the disk has answered, build on each other, and are taken back when it fails', async ({
  phone,
}) => {
  const page = await phone.start({ history: {} })
  await openLog(page, 'Symptoms')
  const disk = await Disk.of(page)
  // A locator is evaluated anew at each use, so this follows the ticks as they change.
  const ticked = item(page, 'Head').getByRole('checkbox', { checked: true })

  await disk.hold()
  // Nothing is answered while the disk is held, so each tap must build on the one before. The
  // second tap on Headache unticks it, leaving Dizziness and Insomnia.
  for (const name of ['Headache', 'Dizziness', 'Insomnia', 'Headache']) await cell(page, 'Head', name).tap()
  await expect(ticked).toHaveText(['Dizziness', 'Insomnia'])
  await disk.release()
  await disk.idle()
  await expect(ticked).toHaveText(['Dizziness', 'Insomnia'])
  expect(await storedToday(phone, EventType.Head)).toHaveLength(2)

  await disk.hold()
  await cell(page, 'Head', 'Acne').tap()
  await expect(ticked).toHaveCount(3)
  // Set before the release, so it is the waiting write of Acne that fails. The two values saved
  // earlier must stay.
  await disk.fail('events_v2')
  await disk.release()
  await answer(page, "Couldn't save", 'OK')
  await expect(ticked).toHaveText(['Dizziness', 'Insomnia'])
})

test('a logged value in the day drawer leads to its item, however far down', async ({ phone }) => {
  const page = await phone.start({
    history: {
      events: [
        { day: 0, event: EventType.Sleep, value: 7.3, type: 'hours' },
        { day: 0, event: EventType.Sex, value: 2 },
      ],
    },
  })
  await button(page, 'Intimacy, Condom').tap()

  // An item that has no box yet gives NaN, which is never less than 2, so the poll goes on.
  const top = async (name: string) => (await item(page, name).boundingBox())?.y ?? NaN
  const dateBox = (await page.getByText('2026-03-15').locator('visible=true').first().boundingBox())!
  // Exactly under the date: the list calculates with the sizes that the items really have.
  await expect.poll(async () => Math.abs((await top('Intimacy')) - dateBox.y - dateBox.height - 31)).toBeLessThan(2)
})

test('she adds a name of her own, logs it, renames it in her records too, and removes it', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await openLog(page, 'Diet')
  const food = item(page, 'Custom Food')

  await button(food, 'Add').tap()
  // The spaces around the name are dropped: the button that appears is called "Tea".
  await page.getByRole('textbox', { name: 'Enter Name' }).fill(' Tea ')
  await answer(page, 'Enter Name', 'OK')
  await button(food, 'Tea').tap()

  await food.getByRole('switch', { name: 'Edit' }).tap()
  // With the Edit switch on, a tap on the name opens its rename dialog instead of logging it
  // again.
  await button(food, 'Tea × 1').tap()
  await page.getByRole('textbox', { name: 'Edit Name' }).fill('Green tea')
  await answer(page, 'Edit Name', 'OK')
  await answer(page, 'We found previous records named "Tea"', 'OK')

  await food.getByRole('switch', { name: 'Delete' }).tap()
  await button(food, 'Green tea × 1').tap()
  await answer(page, 'Delete "Green tea"?', 'OK')

  // Deleting the name empties the list of custom foods but not her records: what still begins with
  // "Green tea" is the logged entry, which ends in Edit.
  await expect(button(food, /^Green tea/)).toHaveText([/Edit$/])
  expect(await phone.setting('customFood')).toEqual([])
  expect(await storedToday(phone, EventType.CustomFood)).toEqual(['Green tea'])
})

test('what she switches off or moves in the item settings shows on the day at once', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await openLog(page, 'Sports')
  await button(page, 'Log Item Settings').tap()
  await expect(heading(page, 'Log Item Settings')).toBeVisible()

  await page.getByRole('switch', { name: 'Period Color' }).tap()
  await phone.finger.drag(button(page, 'Reorder Cramps'), { by: { y: -125 } }, { hold: true })
  await expect(button(page, /^Reorder/).first()).toHaveAccessibleName('Reorder Cramps')
  await openTab(page, 'Notes')
  await page.getByRole('switch', { name: /Diary|Note/ }).tap()
  await phone.pressBack()

  await expect(page.getByRole('tab', { name: 'Sports' })).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByRole('tab', { name: 'Notes' })).toHaveCount(0)
  await openTab(page, 'Status')
  // allTextContents reads once without waiting, hence the poll. The first three headings show both
  // changes: Cramps has moved to the top, and Period Color is not among them.
  await expect
    .poll(async () => (await page.getByRole('group').getByRole('heading').allTextContents()).slice(0, 3))
    .toEqual(['Cramps', 'Flow', 'Sleep'])
  await phone.pressBack()
  await expectHome(page)
})
