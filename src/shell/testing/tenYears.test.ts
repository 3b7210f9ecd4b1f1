import { expect, test } from 'vitest'

import { getEventInfo, getEventValueInfo } from '@/domain/events/eventCatalogue'

import { startTestApp } from './startTestApp'
import { tenYears } from './tenYears'

test('ten years load as 130 periods and 20,000 values that the catalogue knows, none in the future', async () => {
  const { SettingService: service } = await startTestApp({ now: '2026-03-15T10:00', history: tenYears() })
  const events = service.getRecords('events')
  const values = events.flatMap(({ eventType, detail }) => detail.values!.map(({ value }) => ({ eventType, value })))
  const choices = values.filter(({ eventType }) => getEventInfo(eventType)!.values.length > 1)

  expect(service.getRecords('periods')).toHaveLength(130)
  expect(values).toHaveLength(20_000)
  expect(choices.filter(({ eventType, value }) => !getEventValueInfo(eventType, value))).toEqual([])
  expect(events.filter(({ eventDate }) => eventDate > '2026-03-15')).toEqual([])
})
