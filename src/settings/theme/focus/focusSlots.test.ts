import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { startTestApp } from '@/shell/testing/startTestApp'

import { getSlotNameKey, toggleChoice, withFocusSlot } from './focusSlots'

const whole = { eventType: EventType.Head, value: null }
const zero = { eventType: EventType.Head, value: 0 }
const other = { eventType: EventType.Pain, value: null }

test.each([
  [whole, whole, null],
  [zero, zero, null],
  [zero, whole, whole],
  [whole, zero, zero],
  [other, whole, whole],
])('with %o chosen, a tap on %o leaves %o', (current, tapped, next) => {
  expect(toggleChoice(current, tapped)).toEqual(next)
})

const slot = { ...zero, iconKey: 'flag-red' }

test.each([
  { name: 'filling the third pads the list', before: [], index: 2, event: slot, after: [null, null, slot] },
  { name: 'clearing keeps the others in place', before: [slot, slot], index: 0, event: null, after: [null, slot] },
  { name: 'clearing beyond the end adds nothing', before: [slot], index: 2, event: null, after: [slot] },
])('$name', async ({ before, index, event, after }) => {
  const app = await startTestApp({ history: { setting: { focusEvents: before } } })
  expect(withFocusSlot(app.MemberService.getMe(), index, event).setting.focusEvents).toEqual(after)
})

test('a slot for the value 0 goes by the name of that value', () => {
  expect(getSlotNameKey(slot)).not.toBe(getSlotNameKey({ ...slot, value: null }))
})
