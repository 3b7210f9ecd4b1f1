import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { day, startCycle } from '@/engine/cycle/testing/startCycle'
import { getFixedT } from '@/texts/AppI18n'

import { getDrawerEvents } from './drawerEvents'

test('lists the newest first, water as one total, and nothing switched off or blank', async () => {
  const { app } = await startCycle({
    setting: { closedEvents: [EventType.Temper] },
    events: [
      { day: 0, event: EventType.Weight, value: 55, at: '08:00' },
      { day: 0, event: EventType.Weight, value: 56, at: '20:00' },
      { day: 0, event: EventType.DrinkWater, value: 200, at: '07:00' },
      { day: 0, event: EventType.DrinkWater, value: 300, at: '15:00' },
      { day: 0, event: EventType.BloodPressure, value: 1, systolic: 120, diastolic: 80, at: '06:00' },
      { day: 0, event: EventType.Temper, value: 36.5 },
      { day: 0, event: EventType.Diary, value: '  ' },
      { day: -1, event: EventType.Weight, value: 54 },
    ],
  })
  const names = getDrawerEvents(app, getFixedT('en'), day(0)).map(({ valueName }) => valueName)
  expect(names).toEqual(['56 kg', 'Total500ml', '55 kg', '120/80 mmHg'])
})
