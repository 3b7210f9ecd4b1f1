/*
 * Checks how changing one setting pulls others along, and how switching the record mode does the
 * same. Each table row lays its starting keys over the default settings and passes its changes
 * through applySettingChanges. The last test chains two applyRecordMode calls, feeding the
 * pregnancy result back in for the return to periods.
 */
import { expect, test } from 'vitest'

import { EventType } from '@/domain/events/EventType'
import { getDefaultMemberSetting, type MemberSetting } from '@/domain/members/MemberSetting'

import { applyRecordMode, applySettingChanges } from './settingRules'

type Keys = Partial<MemberSetting>

const ai: Keys = { predictionMethod: 'ai', periodMarker: 'periodProb' }
const fertile: Keys = { fertilityMarker: 'fertileProb' }

test.each<[string, Keys, Keys, Keys]>([
  ['the method "ai" brings its marker', {}, { predictionMethod: 'ai' }, ai],
  ['unless the marker is named too', {}, { predictionMethod: 'ai', periodMarker: 'none' }, { periodMarker: 'none' }],
  ['the marker brings its method', {}, { periodMarker: 'periodProb' }, ai],
  ['another method takes the marker away', ai, { predictionMethod: 'average' }, { periodMarker: 'none' }],
  ['the marker can be off under "ai"', ai, { periodMarker: 'none' }, { predictionMethod: 'ai', periodMarker: 'none' }],
  ['no start marker without periods', { recordMode: 'health' }, { predictionMethod: 'ai' }, { periodMarker: 'none' }],
  ['an adult may see her fertility', {}, fertile, fertile],
  ['a minor may not', { isMinor: true }, fertile, { fertilityMarker: 'none' }],
  ['switching intimacy off hides it', fertile, { closedEvents: [EventType.Sex] }, { fertilityMarker: 'none' }],
])('%s', (_name, before, changes, after) => {
  // Only the keys in after are compared, so the second row, for one, leaves predictionMethod
  // unchecked.
  expect(applySettingChanges({ ...getDefaultMemberSetting(), ...before }, changes)).toMatchObject(after)
})

test('a pregnancy switches off what belongs to periods, and their return leaves her own choices', () => {
  const { Weight, Pain, Flow, FlowColor, Ovulation } = EventType
  const pregnant = applyRecordMode(
    { ...ai, ...fertile, closedEvents: [Weight, Pain], calendarMarkersByMode: {} },
    'pregnancy',
  )
  // An extra key with a defined value fails toEqual, so the result must not carry
  // calendarMarkersByMode.
  expect(pregnant).toEqual({
    recordMode: 'pregnancy',
    predictionMethod: 'ai',
    calendarMarker: 'pregnancyWeekDay',
    closedEvents: [Weight, Pain, Flow, FlowColor, Ovulation],
    fertilityMarker: 'none',
    periodMarker: 'none',
  })
  // Arrays are compared whole: of the five closed events only Weight may remain, so Pain reopens
  // too, although it was closed before the pregnancy.
  expect(applyRecordMode(pregnant, 'period')).toMatchObject({ calendarMarker: 'none', closedEvents: [Weight] })
})
