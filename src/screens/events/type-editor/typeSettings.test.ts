import { expect, test } from 'vitest'

import { EventGroup, EventType } from '@/domain/events/EventType'
import { startTestApp } from '@/shell/testing/startTestApp'

import { saveGroupOrder, switchType } from './typeSettings'

test('quick switches all count, for the member who is being edited', async () => {
  const app = await startTestApp({
    history: { members: [{ name: 'Mia', setting: { closedEvents: [EventType.Pain] } }] },
  })
  const mia = app.MemberService.getMembers().find(({ name }) => name === 'Mia')!.recordKey
  const own = app.EventService.getClosedEventTypes()

  await Promise.all([
    switchType(app, mia, EventType.Flow, false),
    switchType(app, mia, EventType.Sleep, false),
    switchType(app, mia, EventType.Sleep, false),
    switchType(app, mia, EventType.Pain, true),
  ])

  expect(app.EventService.getClosedEventTypes(mia)).toEqual([EventType.Flow, EventType.Sleep])
  expect(app.EventService.getClosedEventTypes()).toEqual(own)
})

test('reordering one group leaves the order of another as she made it', async () => {
  const app = await startTestApp({ history: {} })
  const orderOf = (group: EventGroup) => app.EventService.getSortedEventTypes(undefined, group, false)
  const [sports, status] = [orderOf(EventGroup.Sport).reverse(), orderOf(EventGroup.Status).reverse()]

  await saveGroupOrder(app, undefined, sports)
  await saveGroupOrder(app, undefined, status)

  expect([orderOf(EventGroup.Sport), orderOf(EventGroup.Status)]).toEqual([sports, status])
})
