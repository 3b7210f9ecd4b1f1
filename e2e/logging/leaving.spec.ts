/*
 * Drives the log page in a browser and checks what happens when she leaves it with something
 * unsaved or a guess unanswered. The tests start a phone with a given history, make a change, go
 * back and answer the dialogs, then compare the screen with what is stored. Disk holds or fails
 * writes, so a test chooses whether leaving comes before or after the save. Drafts live in the
 * noteDrafts setting, apart from the notes themselves, which are rows of events_v2.
 */
import { EventType } from '@/domain/events/EventType'

import { expect, test } from '../phone'
import { answer, button, heading } from '../phone/controls'
import { Disk } from '../phone/Disk'
import { cell, expectHome, noteField, openLog, openTab, storedToday } from './logging'

const UNSAVED = "Your last note change hasn't been saved"
const GUESS = 'guesses your period has started'

test('an unsaved note holds against every way back, and against a save that fails', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await openLog(page, 'Notes')
  await noteField(page).fill('Slept badly')

  for (const goBack of [() => button(page, 'Back').tap(), () => phone.pressBack(), () => page.goBack()]) {
    await goBack()
    await expect(page.getByRole('dialog')).toContainText(UNSAVED)
    // With the dialog up, this back answers the dialog and not the page, so the next round starts
    // from the same unsaved note.
    await phone.pressBack()
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await expect(noteField(page)).toHaveValue('Slept badly')
  }

  const disk = await Disk.of(page)
  // Writes to this table fail until fail() is called without a name. The page must stay open with
  // its text, or the second attempt below would have nothing to save.
  await disk.fail('events_v2')
  await phone.pressBack()
  await answer(page, UNSAVED, 'Save')
  await answer(page, "Couldn't save", 'OK')
  await expect(noteField(page)).toHaveValue('Slept badly')

  await disk.fail()
  await phone.pressBack()
  await answer(page, UNSAVED, 'Save')
  await expectHome(page)
  expect(await storedToday(phone, EventType.Diary)).toEqual(['Slept badly'])
  // Polled because the draft may be cleared a moment after Home appears. A draft left behind would
  // come back as unsaved text on the next visit.
  await expect.poll(() => phone.setting('noteDrafts')).toEqual({})
})

test('a note she was typing is there after a restart, until she drops it', async ({ phone }) => {
  const page = await phone.start({ history: { events: [{ day: 0, event: EventType.Diary, value: 'Morning' }] } })
  await openLog(page, 'Notes')
  const disk = await Disk.of(page)
  // End puts the caret behind "Morning", so the typed " walk" extends the note; fill would replace
  // it.
  await noteField(page).press('End')
  await noteField(page).pressSequentially(' walk')
  // The draft has to reach the disk before the restart, which keeps nothing that was merely on
  // screen.
  await disk.idle()

  await phone.restart()
  await openLog(page, 'Notes')
  await expect(noteField(page)).toHaveValue('Morning walk')
  await phone.pressBack()
  await answer(page, UNSAVED, 'Discard')
  await expectHome(page)
  await expect.poll(() => phone.setting('noteDrafts')).toEqual({})

  // Discarding removed the draft but not the record, so the field falls back to the stored
  // "Morning".
  await openLog(page, 'Notes')
  await expect(noteField(page)).toHaveValue('Morning')
})

test('what she drops on the page that the list opens is only what she typed there', async ({ phone }) => {
  const page = await phone.start({ history: { events: [{ day: 0, event: EventType.Diary, value: 'Morning' }] } })
  await openLog(page, 'Notes')
  await noteField(page).fill('Morning walk')
  await button(page, 'Note List').tap()
  await button(page.getByRole('article'), 'Edit').tap()
  await expect(heading(page, 'Edit Notes')).toBeVisible()
  // The edit page starts from the stored note, not from the "Morning walk" still unsaved on the
  // tab below. The two texts are kept apart, so dropping "Evening" leaves the other alone.
  await expect(noteField(page)).toHaveValue('Morning')
  await noteField(page).fill('Evening')
  await phone.pressBack()
  await answer(page, UNSAVED, 'Discard')
  await expect(page.getByText('Edit Notes')).toHaveCount(0)
  await phone.pressBack()
  await expect(noteField(page)).toHaveValue('Morning walk')
})

test('a small phone hints at the tabs that lead to the note, and its keyboard leaves her lines to write on', async ({
  phone,
}) => {
  const page = await phone.start({ history: {}, width: 320, height: 568 })
  await openLog(page)
  await expect(page.getByTestId('more-right')).toBeVisible()
  await openTab(page, 'Notes')
  await expect(page.getByTestId('more-left')).toBeVisible()
  // Imitates a keyboard 260 pixels high: 568 minus 308. Redefining the height fires no event by
  // itself, so resize is dispatched by hand for the page to notice.
  await page.evaluate(() => {
    Object.defineProperty(visualViewport, 'height', { value: 308 })
    visualViewport?.dispatchEvent(new Event('resize'))
  })
  await expect(button(page, 'Note List')).toHaveCount(0)
  const field = (await noteField(page).boundingBox())!
  expect(field.height).toBeGreaterThan(80)
  // The lower edge of the field must lie above the keyboard, whose top is at 308.
  expect(field.y + field.height).toBeLessThan(308)
})

test('the note is asked about first, then the period, then its time; only then does the screen close', async ({
  phone,
}) => {
  const page = await phone.start({ history: { setting: { recordBeginTime: true } } })
  await openLog(page)
  await cell(page, 'Flow', 'Medium').tap()
  await openTab(page, 'Notes')
  await noteField(page).fill('It has begun')

  await phone.pressBack()
  // Flow has already given cause for the period question, yet one dialog is up: the questions wait
  // their turn instead of stacking.
  await expect(page.getByRole('dialog')).toHaveCount(1)
  await answer(page, UNSAVED, 'Save')
  await answer(page, GUESS, 'Yes')
  // Attached rather than visible, since it matters here that the page still exists beneath the
  // questions, whether or not it is covered.
  await expect(page.getByText('Log Status')).toBeAttached()
  await answer(page, 'Record Period Start Time', 'OK')

  await expectHome(page)
  await expect
    .poll(() => phone.rows('periods_v2'))
    .toMatchObject([{ begin_date: '2026-03-15', extra: expect.stringContaining('beginTime') }])
  expect(await storedToday(phone, EventType.Diary)).toEqual(['It has begun'])
})

test('a guess she has declined starts no period, and is not made again for that day', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  await openLog(page)
  // She leaves before the disk has answered.
  const disk = await Disk.of(page)
  // Held before the tap, so the write for Cramps is still pending when she goes back. The guess
  // must come from what she tapped, not from a finished save.
  await disk.hold()
  await cell(page, 'Cramps', 'Mild').tap()
  await phone.pressBack()
  await disk.release()
  await answer(page, GUESS, 'No')
  await expectHome(page)

  await openLog(page)
  await cell(page, 'Flow', 'Low').tap()
  // Waits until Flow is stored, so that the missing question afterwards cannot be put down to a
  // value that never arrived. A question here would keep the log page open and expectHome would
  // fail.
  await expect.poll(() => storedToday(phone, EventType.Flow)).toHaveLength(1)
  await phone.pressBack()
  await expectHome(page)
  expect(await phone.rows('periods_v2')).toEqual([])
})

test('a note found by search is changed, and stays changed after its save', async ({ phone }) => {
  const long = `${'Sun. '.repeat(30)}Then rain.`
  // Index minus 3 puts the notes on days -3, -2 and -1, so the last, "A rainy day", belongs to
  // 2026-03-14 and heads the list, which runs from newest to oldest.
  const notes = [long, 'Rain', 'A rainy day'].map((value, index) => ({ day: index - 3, event: EventType.Diary, value }))
  const page = await phone.start({ history: { events: notes } })
  await openLog(page, 'Notes')
  await button(page, 'Note List').tap()
  const entries = page.getByRole('article')
  await expect(entries).toHaveText([/A rainy day$/, /Rain$/, /Sun\. \.\.\.$/])

  // The trailing space is ignored but case counts: "rain" is found in "rainy" and "Then rain." but
  // not in "Rain". The long note now shows its end, 150 characters in, where the match is.
  await page.getByRole('searchbox').fill('rain ')
  await expect(entries).toHaveText([/A rainy day$/, /Then rain\.$/])
  await button(entries.first(), 'Edit').tap()
  await expect(heading(page, 'Edit Notes')).toBeVisible()
  const disk = await Disk.of(page)
  // The new text still contains "rain", so the entry stays among the results after the save.
  await noteField(page).fill('No rain after all')
  await button(page, 'Save').tap()
  await disk.idle()
  await expect(noteField(page)).toHaveValue('No rain after all')

  await phone.pressBack()
  // Date and note are separate elements whose texts run together here without a space.
  await expect(entries).toHaveText([/^2026-03-14No rain after all$/, /Then rain\.$/])
  await button(page, 'Clear').tap()
  await expect(entries).toHaveCount(3)
})
