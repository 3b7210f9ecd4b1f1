/*
 * Plays taps, drags and strokes on the phone and reads the outcome from its views. Targets are
 * found by role and name, and their middles give the points for strokes. Distances count from
 * where the finger goes down, with negative y upwards and negative x to the left. Where thenTap is
 * given, a second touch follows the drag before the script has drawn again, so a point for it is
 * measured before the drag.
 */
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { DAY_MS } from '@/framework/dates/DateTimeUtil'
import { tenYears } from '@/shell/testing/tenYears'

import { SYSTEMS } from './bundle/build'
import { type NativePhone, startPhone } from './NativePhone'
import { flatten, isText, middleOf, nameOf, textOf } from './screen/View'

const names = (phone: NativePhone, role: string) => phone.all(role).map(nameOf)
/**
 * Each character names a dot, so '1478' is one stroke through the middles of the pictures 1, 4, 7
 * and 8.
 */
const draw = (phone: NativePhone, pattern: string) =>
  phone.stroke(pattern.split('').map((dot) => middleOf(phone.all('img', dot)[0]!)))

test.for(SYSTEMS)('%s: she draws a pattern twice to set the lock, and once to open it', async (os) => {
  const phone = await startPhone({ os, history: { account: {} } })
  await phone.open('PasswordSetting')
  await phone.tap('App Lock', 'switch')
  await draw(phone, '12369')
  await draw(phone, '12369')
  await phone.tap('OK')

  await phone.restart()
  await draw(phone, '1478')
  expect(phone.texts()).toContain('Incorrect pattern. 4 attempts remaining.')
  expect(names(phone, 'tab')).toEqual([])
  await draw(phone, '12369')
  expect(names(phone, 'tab')).not.toEqual([])
})

/** The row that is drawn in the middle of a wheel. */
function rowOf(phone: NativePhone, name: string): string {
  const wheel = phone.all('adjustable', name)[0]!
  const distance = (row: (typeof wheel)['children'][number]) => Math.abs(middleOf(row).y - middleOf(wheel).y)
  // The rows above and below the chosen one are in the tree too, so the text whose middle is
  // vertically nearest to the wheel's own is taken.
  const rows = flatten(wheel).filter(isText)
  return textOf(rows.toSorted((a, b) => distance(a) - distance(b))[0]!)
}

test.for(SYSTEMS)('%s: a wheel in a dialog stays where she has turned it, and OK answers that', async (os) => {
  const phone = await startPhone({ os, root: 'showroom' })
  await phone.tap('Pickers')
  await phone.tap('Time')
  // The wheels open at 10:00. A row is about 36 high, so 80 up is two rows, from 10 to 12, and the
  // 40 down below is one row, from 00 round to 59, which leaves the hour alone.
  await phone.drag(phone.all('adjustable', 'Hour')[0]!, { y: -80 })
  expect(rowOf(phone, 'Hour')).toBe('12')
  await phone.drag(phone.all('adjustable', 'Minute')[0]!, { y: 40 })
  expect(rowOf(phone, 'Minute')).toBe('59')
  const { x, y } = middleOf(phone.all('adjustable', 'Hour')[0]!)
  const below = { x, y: y + 36 }
  // A stroke that slides 40 sideways is no tap, so 12 stays. The same point touched without moving
  // picks the row below, 13.
  await phone.stroke([below, { ...below, x: x + 40 }])
  expect(rowOf(phone, 'Hour')).toBe('12')
  await phone.stroke([below])
  expect(rowOf(phone, 'Hour')).toBe('13')
  await phone.tap('OK')
  expect(phone.all('status').map(textOf)).toEqual(['2026-03-15 13:59'])
})

test('OK answers what a wheel shows, though the script has been too busy to draw since she let go of it', async () => {
  const phone = await startPhone({ root: 'showroom' })
  await phone.tap('Pickers')
  await phone.tap('Time')
  await phone.drag(phone.all('adjustable', 'Hour')[0]!, { y: -80 }, { thenTap: 'OK' })
  expect(phone.all('status').map(textOf)).toEqual(['2026-03-15 12:00'])
})

test('two wheels keep her turns, though the script has been too busy to draw the first before the second', async () => {
  const phone = await startPhone({ root: 'showroom' })
  await phone.tap('Pickers')
  await phone.tap('Time')
  const { x, y } = middleOf(phone.all('adjustable', 'Minute')[0]!)
  // The second touch lands one row below the middle of the minutes and takes them from 00 to 01.
  await phone.drag(phone.all('adjustable', 'Hour')[0]!, { y: -80 }, { thenTap: { x, y: y + 36 } })
  expect([rowOf(phone, 'Hour'), rowOf(phone, 'Minute')]).toEqual(['12', '01'])
})

test('a wheel stays where she has turned it back to, though the script has been too busy to draw the first turn', async () => {
  const phone = await startPhone({ root: 'showroom' })
  await phone.tap('Pickers')
  await phone.tap('Time')
  const { x, y } = middleOf(phone.all('adjustable', 'Hour')[0]!)
  // The drag turns 10 to 11, and the tap on the row above goes back to 10. That is also the value
  // last drawn, so the drawn values alone show no change.
  await phone.drag(phone.all('adjustable', 'Hour')[0]!, { y: -40 }, { thenTap: { x, y: y - 36 } })
  expect(rowOf(phone, 'Hour')).toBe('10')
})

test.for(SYSTEMS)('%s: a swipe turns a page, a handle takes its row along, and a sheet is pulled away', async (os) => {
  const phone = await startPhone({ os, root: 'showroom' })
  const report = () => phone.all('status').map(textOf).join()
  await phone.tap('Pager')
  // Places count from 0: C passes D and E on its way from 2 to 4. The drag of B after the fling
  // starts from ABCD again, so going from 1 to 2 gives ACBD.
  await phone.drag(phone.all('button', 'Reorder C')[0]!, { y: 150 })
  expect(report()).toMatch(/^2 to 4: ABDECF/)
  await phone.drag('Row A', { x: -150 }, { flings: true })
  expect(report()).toBe('indicator')
  await phone.drag(phone.all('button', 'Reorder B')[0]!, { y: 70 }, { holdMs: 300 })
  expect(report()).toMatch(/^1 to 2: ACBD/)

  await phone.tap('Back')
  await phone.tap('Dialogs')
  await phone.tap('Panel')
  await phone.drag(phone.all('dialog')[0]!, { y: 200 })
  expect(report()).toBe('dismissed')
})

test.for(SYSTEMS)('%s: on Home the drawers and the cursor of a chart follow her finger', async (os) => {
  const phone = await startPhone({ os, history: tenYears() })
  await phone.drag('Expand', { y: -200 })
  await phone.tap('Collapse')
  expect(names(phone, 'button')).toContain('Expand')

  await phone.tap('Menu')
  await phone.drag(phone.all('dialog')[0]!, { x: -150 })
  expect(names(phone, 'dialog')).toEqual([])

  await phone.tap('Weight', 'tab')
  const day = () => phone.all('adjustable', 'Time cursor')[0]!.props.accessibilityValue.text.slice(0, 10)
  expect(day()).toBe('2026-03-15')
  // Here 90 to the left is four days back, from the 15th to the 11th.
  await phone.drag(phone.all('adjustable', 'Time cursor')[0]!, { x: -90 })
  expect(day()).toBe('2026-03-11')
})

test('android: a list that follows her finger keeps it from the pager around it', async () => {
  const members = ['Ada', 'Bea', 'Cleo', 'Dora'].map((name) => ({ name: `${name} of the long name` }))
  const phone = await startPhone({ history: { members } })
  const selected = () => phone.all('tab').filter((tab) => tab.props.accessibilityState?.selected)
  await phone.open('ThemeSetting', { initKey: 'content' })
  await phone.drag(phone.all('radio', /^Ada/)[0]!, { x: 100 }, { flings: true })
  expect(selected().map(nameOf)).toEqual(['Content'])

  await phone.open('SettingIndex', { tabKey: 'FunctionSetting' })
  // Her thumb moves in an arc.
  const arc = [0, 9, 17, 60].map((down, step) => ({ x: 200 - [0, 6, 13, 120][step]!, y: 400 - down }))
  // The points are (200, 400), (194, 391), (187, 383) and (80, 340): at first more up than across,
  // then 107 to the left. The list has the touch by then, so the sideways end must not turn the
  // page.
  await phone.stroke(arc, { flings: true })
  expect(selected().map(nameOf)).toEqual(['Features'])
})

test('android: a drag over her note is for its text; over an empty field it turns the page', async () => {
  const events = [{ day: 0, event: EventType.Diary, value: 'Slept badly' }]
  const phone = await startPhone({ history: { events } })
  const tabAfterDrag = async (dateTime?: number) => {
    await phone.open('AddEvent', { eventType: EventType.Diary, dateTime })
    // The screen is opened twice, and the earlier one may still be in the tree, so the last match
    // is taken.
    await phone.drag(phone.all('textbox', 'My Notes').at(-1)!, { x: 100 }, { flings: true })
    return nameOf(
      phone
        .all('tab')
        .filter((tab) => tab.props.accessibilityState?.selected)
        .at(-1)!,
    )
  }
  // Without a time the note of day 0 is shown and the tab stays. The day before has no note, so
  // the same drag turns to Sports.
  expect(await tabAfterDrag()).toBe('Notes')
  expect(await tabAfterDrag(Date.now() - DAY_MS)).toBe('Sports')
})
