import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { getDefaultMemberSetting, type MemberSetting } from '@/domain/members/MemberSetting'

import { getPreviewDays } from './previewDays'

const preview = (setting: Partial<MemberSetting>, isFertilityAvailable = true) =>
  getPreviewDays({ ...getDefaultMemberSetting(), ...setting }, isFertilityAvailable)

test.each([
  ['period', 'durationDay', '5,6,7,8,9,10'],
  ['period', 'postDay', ',,1,2,3,4'],
  ['health', 'postDay', ',,,,,'],
  ['pregnancy', 'pregnancyDay', '1,36,99,176,260,280'],
  ['pregnancy', 'pregnancyWeekDay', '1,2,3,4,5,6'],
  ['noPeriod', 'noPeriodDay', '1,2,3,4,5,'],
] as const)('in %s mode the marker %s writes %s', (recordMode, calendarMarker, numbers) => {
  expect(
    preview({ recordMode, calendarMarker })
      .map((day) => day.dayMarker)
      .join(),
  ).toBe(numbers)
})

test.each([
  ['luteal', ['follicular', 'luteal', 'luteal'], 2],
  ['none', ['normal', 'normal', 'normal'], 0],
] as const)('the ovulation type %s decides the middle days and the hearts', (ovulationType, middle, hearts) => {
  const days = preview({ ovulationType })
  expect(days.map((day) => day.dayType)).toEqual(['period', 'period', ...middle, 'predictPeriod'])
  expect(days.filter((day) => day.predictOvulation || day.recordOvulation)).toHaveLength(hearts)
})

test('a chance shows only where the calendar could show it', () => {
  const both = { fertilityMarker: 'fertileProb', periodMarker: 'periodProb' } as const
  const chances = (days: ReturnType<typeof preview>) =>
    days.map((day) => day.fertilityMarker ?? day.periodMarker).join()
  expect(chances(preview({ ...both, predictionMethod: 'ai' }))).toBe(',,,30%,,70%')
  expect(chances(preview(both, false))).toBe(',,,,,')
})

test('health mode keeps the focus icons and nothing else', () => {
  const days = preview({ recordMode: 'health', focusEvents: [null, { eventType: EventType.Head, iconKey: 'sun-red' }] })
  expect(days.map((day) => day.focusEventIcons).join()).toBe(',,,sun-red,,')
  expect(days[3]).toEqual({ dayType: 'normal', hasEvent: true, focusEventIcons: ['sun-red'] })
})
