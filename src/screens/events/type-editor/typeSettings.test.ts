/*
 * Checks that writes to a member's event settings build on each other instead of overwriting. The
 * cases cover switches fired together, two groups sorted one after the other, and an order saved
 * while sync is off.
 */
import { expect, test } from 'vitest'

import { EventGroup, EventType } from '@/domain/events/EventType'
import { startTestApp } from '@/shell/testing/startTestApp'
import { startWorld, syncAll, tick } from '@/sync/testing/phones'

import { saveGroupOrder, switchType } from './typeSettings'

test('quick switches all count, for the member who is being edited', async () => {
  const app = await startTestApp({
    history: { members: [{ name: 'Mia', setting: { closedEvents: [EventType.Pain] } }] },
  })
  const mia = app.MemberService.getMembers().find(({ name }) => name === 'Mia')!.recordKey
  const own = app.EventService.getClosedEventTypes()

  // Started together without waiting. From Pain the closed list grows to Pain, Flow, then Pain,
  // Flow, Sleep; the repeated Sleep changes nothing, and opening Pain leaves Flow, Sleep.
  await Promise.all([
    switchType(app, mia, EventType.Flow, false),
    switchType(app, mia, EventType.Sleep, false),
    switchType(app, mia, EventType.Sleep, false),
    switchType(app, mia, EventType.Pain, true),
  ])

  expect(app.EventService.getClosedEventTypes(mia)).toEqual([EventType.Flow, EventType.Sleep])
  // The current member's own list must not change when another member is edited.
  expect(app.EventService.getClosedEventTypes()).toEqual(own)
})

test('reordering one group leaves the order of another as she made it', async () => {
  const app = await startTestApp({ history: {} })
  const orderOf = (group: EventGroup) => app.EventService.getSortedEventTypes(undefined, group, false)
  const [sports, status] = [orderOf(EventGroup.Sport).reverse(), orderOf(EventGroup.Status).reverse()]

  await saveGroupOrder(app, undefined, sports)
  // This moves the status types behind the sports in the stored list, but the sports keep their
  // order among themselves.
  await saveGroupOrder(app, undefined, status)

  expect([orderOf(EventGroup.Sport), orderOf(EventGroup.Status)]).toEqual([sports, status])
})

test('an order made while sync was off stays when she switches it on, and reaches her other phone', async () => {
  const { addPhone } = startWorld()
  const [app, other] = [await addPhone(), await addPhone()]
  await syncAll(app, other)
  const sports = app.EventService.getSortedEventTypes(undefined, EventGroup.Sport).reverse()

  await app.SyncService.shutdownSync()
  tick()
  // Saved between the shutdown and the reopening, so the order has to be picked up when sync
  // starts again.
  await saveGroupOrder(app, undefined, sports)
  await app.SyncService.openSync()
  await syncAll(app, other)

  // The first phone shows that reopening did not bring back the old order, the second that the new
  // one arrived.
  for (const { EventService } of [app, other]) {
    expect(EventService.getSortedEventTypes(undefined, EventGroup.Sport)).toEqual(sports)
  }
})
