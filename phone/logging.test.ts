import { expect, test, vi } from 'vitest'

import { EventType } from '@/domain/events/EventType'

import { startPhone } from './NativePhone'
import { PHONES } from './phones'

const eventType = EventType.OtherStatus

test.for(PHONES)('$os, $size: with every item switched off, the screen says how to get them back', async (options) => {
  const phone = await startPhone({ ...options, history: { setting: { closedEvents: Object.values(EventType) } } })
  await phone.open('AddEvent')
  expect(phone.texts()).toContainEqual(expect.stringMatching(/^All log items are disabled/))
  expect(phone.all('tab')).toEqual([])
  await phone.check('Logging, all off')
})

test('the 200th name of her own is the last', async () => {
  const customStatus = Array.from({ length: 199 }, (_, index) => `Name ${index}`)
  const phone = await startPhone({ history: { settings: { customStatus } } })
  await phone.open('AddEvent', { eventType })
  for (const name of ['Last', 'Too many']) {
    await phone.tap('Add')
    await phone.type(/(?:)/, name)
    await phone.tap('OK')
  }
  expect(phone.texts()).toContain('You can add up to 200 custom items~')
  expect(phone.services.EventService.getCustomValues(eventType)).toEqual([...customStatus, 'Last'])
})

test.for([
  { records: 50, spinners: 0 },
  { records: 51, spinners: 1 },
])('renaming in $records records shows $spinners spinners meanwhile', async ({ records, spinners }) => {
  const events = Array.from({ length: records }, (_, index) => ({ day: -1 - index, event: eventType, value: 'Old' }))
  const phone = await startPhone({ history: { events, settings: { customStatus: ['Old'] } } })
  await phone.open('AddEvent', { eventType })
  await phone.tap('Edit', 'switch')
  await phone.tap(/Old/)
  await phone.type(/(?:)/, 'New')
  await phone.tap('OK')

  const service = phone.services.EventService
  const rewrite = service.replaceEventsValue.bind(service)
  const slowWrite = Promise.withResolvers<void>()
  vi.spyOn(service, 'replaceEventsValue').mockImplementation((...args) =>
    slowWrite.promise.then(() => rewrite(...args)),
  )
  await phone.tap('OK')
  expect(phone.all('progressbar')).toHaveLength(spinners)

  slowWrite.resolve()
  await phone.settle()
  expect(phone.all('progressbar')).toEqual([])
  expect(service.getMyEventsByValue(eventType, 'New')).toHaveLength(records)
})
