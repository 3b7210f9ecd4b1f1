/*
 * Drives the personalisation screen from Home, by way of the picture or the legend, and compares
 * what it shows with what the database holds. Theme choices are read from `settings_v2` through
 * `phone.setting`, and a member's display content from her row in `members_v2` through
 * `storedSetting`. Where timing or failure matters, a `Disk` holds back, counts or spoils the
 * statements on their way to the database. It has to be in place before the taps it is meant to
 * catch.
 */
import type { Page } from '@playwright/test'

import { EventType } from '@/domain/events/EventType'
import type { ThemeConfig } from '@/domain/theme/ThemeConfig'

import { expect, type Phone, test } from './phone'
import { button, radio } from './phone/controls'
import { Disk } from './phone/Disk'
import { turnWheel } from './phone/wheels'

const theme: ThemeConfig = { homeIcon: 'bunny', shape: 'rect', icons: {} }

const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).tap()
/**
 * Without `exact`, "Period" would also match any other group whose name contains that word.
 */
const colour = (page: Page, category: string, name: string) =>
  radio(page.getByRole('radiogroup', { name: category, exact: true }), name)
const preview = (page: Page) => page.getByRole('figure', { name: 'Preview' })

/** The middle of Home's picture lies under its label, which is a button of its own. */
const openFromPicture = (page: Page) => button(page, 'Personalization').tap({ position: { x: 55, y: 20 } })
const openFromLegend = (page: Page) => page.getByRole('button', { name: /Pred\. Period/ }).tap()

/**
 * `member` is a position in the rows ordered by id, not an id: 0 is the first member, 1 the one
 * added after her. A position without a row makes the parse throw.
 */
async function storedSetting(phone: Phone, member = 0): Promise<unknown> {
  return JSON.parse(String((await phone.rows('members_v2'))[member]?.setting))
}

async function chooseOnWheel(page: Page, name: string, row: string) {
  await turnWheel(page, name, row)
  await button(page, 'OK').tap()
}

test('pattern, colours and shape are saved by a tap each, and a reset takes back only the colours', async ({
  phone,
}) => {
  const page = await phone.start({ history: { periods: [-2], settings: { theme } } })
  await openFromPicture(page)
  await radio(page, 'Fruit 1').tap()
  await expect(preview(page)).toHaveText('PEAR')

  await openTab(page, 'Color')
  // Both taps come before the first is stored.
  const disk = await Disk.of(page)
  // Statements queue up in the page, so the second colour is tapped while the first is still
  // unsaved. A save built only on the stored theme would then lose the purple.
  await disk.hold()
  await colour(page, 'Period', 'Purple').tap()
  await colour(page, 'Ov. Phase', 'Blue').tap()
  await disk.release()
  await openTab(page, 'Shape')
  await radio(page, 'Elegant Round').tap()
  const chosen = { homeIcon: 'fruit-1', shape: 'circle' }
  // An exact match: both colours, the pattern and the shape must be there, and nothing else.
  await expect.poll(() => phone.setting('theme')).toEqual({ ...chosen, icons: { period: 'purple', ovulation: 'blue' } })

  await phone.restart()
  // The period starts two days before 15 March, so the 14th is its second day and carries the new
  // colour and shape.
  await expect(page.getByRole('button', { name: /^14 March/ }).locator('[style*="purple/circle"]')).toHaveCount(1)
  await openFromPicture(page)
  await openTab(page, 'Color')
  await expect(colour(page, 'Period', 'Purple')).toBeChecked()
  await button(page, 'Reset').tap()
  // A reset stores the default colours by name instead of emptying `icons`, while the pattern and
  // shape in `chosen` stay.
  await expect
    .poll(() => phone.setting('theme'))
    .toMatchObject({ ...chosen, icons: { period: 'red', ovulation: 'yellow' } })
})

test('choosing again what is chosen writes nothing, but for a picture that was drawn by lot', async ({ phone }) => {
  const page = await phone.start({ history: {} })
  const themeRows = async () => (await phone.rows('settings_v2')).filter((row) => row.field_key === 'theme')
  // Looked up anew at each use, so it finds whichever pattern is ticked without the test knowing
  // which one was drawn.
  const tickedPattern = page.getByRole('radiogroup', { name: 'Pattern' }).getByRole('radio', { checked: true })
  await openFromPicture(page)
  await tickedPattern.tap()
  // The history sets no theme, so this first tap has to store the drawn picture although it was
  // already ticked.
  await expect.poll(themeRows).toHaveLength(1)
  const stored = await themeRows()

  // Counts only statements sent from now on, hence before the taps that should write nothing.
  const disk = await Disk.of(page)
  await tickedPattern.tap()
  await openTab(page, 'Shape')
  await radio(page, 'Elegant Square').tap()
  // Lets a wrong write reach the database before the comparison; without this the rows could be
  // read too early and seem unchanged.
  await disk.idle()
  expect(await themeRows()).toEqual(stored)
})

test('each member has her own content, and the preview and the colours follow the one she picks', async ({ phone }) => {
  const page = await phone.start({ history: { members: [{ name: 'Mia' }], settings: { theme } } })
  await openFromLegend(page)
  await radio(page, 'Mia').tap()
  await button(page, 'Display, Ov. Phase').tap()
  await chooseOnWheel(page, 'Set Cycle Display Content', 'Fertile')
  await expect(preview(page)).toContainText('Fertile')

  const chance = page.getByRole('checkbox', { name: 'Next Period Chance' })
  await chance.tap()
  // Cancelling has to leave the box unticked. Only the next tap, confirmed with OK, ticks it, and
  // the one after that takes the tick away again.
  await button(page, 'Cancel').tap()
  await expect(chance).not.toBeChecked()
  await chance.tap()
  await button(page, 'OK').tap()
  await expect(preview(page)).toContainText('70%')
  await chance.tap()
  // Row 1 is Mia's, since she was added after the first member.
  await expect
    .poll(() => storedSetting(phone, 1))
    .toMatchObject({ ovulationMinor: false, periodMarker: 'none', predictionMethod: 'ai' })

  await button(page, 'Mode, Period Mode').tap()
  await chooseOnWheel(page, 'Mode', 'Pregnancy')
  await radio(page, 'Day of Pregnancy').tap()
  await expect(preview(page)).toContainText('280')
  await openTab(page, 'Color')
  await colour(page, '2nd Trimester', 'Black').tap()
  // The colour goes into the theme, with an entry for the changed trimester alone; the rest of the
  // theme stays as it was.
  await expect.poll(() => phone.setting('theme')).toEqual({ ...theme, modeIcons: { pregnancy: { mid: 'black' } } })
  // The first member's row must show none of Mia's changes: neither the pregnancy mode nor her
  // prediction method.
  expect(await storedSetting(phone)).toMatchObject({ recordMode: 'period', predictionMethod: 'configured' })
})

test('a focus event is chosen in two steps, marks its days, and can be cleared', async ({ phone }) => {
  // Yesterday, 14 March, is the day that has to carry the mark further down.
  const page = await phone.start({ history: { events: [{ day: -1, event: EventType.Head, value: 0 }] } })
  const headache = page.getByRole('checkbox', { name: 'Headache' })
  await openFromLegend(page)
  await button(page, 'Event 3').tap()
  await openTab(page, 'Symptoms')
  await headache.tap()
  await button(page, 'Next').tap()
  await radio(page, 'Lightning, Blue').tap()
  await button(page, 'Confirm').tap()
  await expect(button(page, 'Event 3, Headache')).toBeVisible()
  const slot = { eventType: EventType.Head, value: 0, iconKey: 'lightning-blue' }
  // Slots are stored by position: Event 3 is index 2, and the two unused slots before it are kept
  // as null.
  expect(await storedSetting(phone)).toMatchObject({ focusEvents: [null, null, slot] })

  await button(page, 'Back').tap()
  await expect(page.getByRole('button', { name: /^14 March/ }).locator('[style*="blue/lightning"]')).toHaveCount(1)
  await openFromLegend(page)
  await button(page, 'Event 3, Headache').tap()
  await expect(headache).toBeChecked()
  // Unticking the only choice and confirming clears the slot, without the second step in which an
  // icon is picked.
  await headache.tap()
  await button(page, 'Confirm').tap()
  await expect(button(page, 'Event 3')).toBeVisible()
})

test('a minor is offered no intimacy to focus on, and is shown none that was chosen earlier', async ({ phone }) => {
  const focusEvents = [{ eventType: EventType.Sex, value: null, iconKey: 'heart-red' }]
  const page = await phone.start({ history: { setting: { isMinor: true, focusEvents } } })
  await openFromLegend(page)
  await button(page, 'Event 1').tap()
  // Waits for the list to be there. On a screen not yet drawn, the count of zero below would pass
  // without proving anything.
  await expect(page.getByRole('checkbox', { name: 'Sleep' }).first()).toBeAttached()
  await expect(page.getByText('Intimacy')).toHaveCount(0)
})

test('a member she may only read cannot be changed, and the strip opens on that member', async ({ phone }) => {
  const ann = { name: 'Ann', current: true, sharedBy: { userName: 'Bea', writable: false } }
  // Ann comes last, behind three long names, so the strip must have scrolled by itself for her to
  // be wholly in view.
  const members = [...['Annabelle', 'Bernadette', 'Clementine'].map((name) => ({ name })), ann]
  const page = await phone.start({ history: { members } })
  await openFromLegend(page)
  await expect(radio(page, 'Ann@Bea')).toBeInViewport({ ratio: 1 })
  for (const control of [button(page, 'Mode, Period Mode'), button(page, 'Event 1'), radio(page, 'Day of Period')]) {
    await control.tap()
    await expect(page.getByText('The current member is read-only')).toBeVisible()
    // The message has to be closed before the next control can be tapped.
    await button(page, 'OK').tap()
  }

  // The strip takes the swipe, and the pager around it stays.
  await phone.finger.swipe(radio(page, 'Bernadette'), 'right', 220)
  await expect(radio(page, 'Me')).toBeInViewport()
  await expect(page.getByRole('tab', { name: 'Content', selected: true })).toBeVisible()
})

test('a save that fails says so and leaves the old choice', async ({ phone }) => {
  const page = await phone.start({ history: { settings: { theme } } })
  await openFromPicture(page)
  const disk = await Disk.of(page)
  // Each statement that names this table is replaced by one on a table that does not exist, so the
  // database itself returns the error. Reads of the table fail as well as writes.
  await disk.fail('settings_v2')
  await radio(page, 'Animals 2').tap()
  await button(page, 'OK').tap()
  // "Animals 1" is the choice the stored theme began with, so the tick has to return to it.
  await expect(radio(page, 'Animals 1')).toBeChecked()

  // Replaces the earlier fault, as only one table can fail at a time. Display content is saved
  // with the member, not with the settings.
  await disk.fail('members_v2')
  await openTab(page, 'Content')
  await radio(page, 'Day of Period').tap()
  await expect(page.getByText('Operation failed')).toBeVisible()
  await button(page, 'OK').tap()
  await expect(radio(page, 'None')).toBeChecked()
  // Lifts the fault; the same tap must now succeed, which shows that the failed save left the
  // screen usable.
  await disk.fail()
  await radio(page, 'Day of Period').tap()
  await expect(radio(page, 'Day of Period')).toBeChecked()
})
